#pragma once

#include "engine/DateTime.h"

#include <array>
#include <nlohmann/json_fwd.hpp>
#include <string>

/// The secrets of the request envelope, the same for client and server. They come from a settings file.
struct CipherMaterial {
    std::string aesKey; // 16, 24 or 32 characters
    std::string salt;   // 16 characters
    std::array<std::string, 24> saltByHour;
    std::array<std::string, 60> saltByMinute;
    std::array<std::string, 60> saltBySecond; // one text from each of the three tables: 16 characters in all

    /// The initialisation vector of everything that belongs to a request sent at this time (UTC).
    std::string TimeSalt(DateTime sendTime) const;

    static CipherMaterial Random();
};

void to_json(nlohmann::ordered_json& json, const CipherMaterial& material);
void from_json(const nlohmann::ordered_json& json, CipherMaterial& material);
