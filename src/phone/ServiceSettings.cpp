/*
 * Reads the file on the first call and keeps the result for the whole run; if it can't be read as
 * an object, callers get an empty one.
 */
#include "phone/ServiceSettings.h"

#include "engine/File.h"
#include "engine/Log.h"

#include <nlohmann/json.hpp>

const nlohmann::ordered_json& ServiceSettings() {
    static const nlohmann::ordered_json settings = [] {
        auto read =
            nlohmann::ordered_json::parse(ReadFile("settings/services.json").value_or(""), nullptr, false);
        if (read.is_object()) return read;
        LogError("can't read settings/services.json");
        return nlohmann::ordered_json::object();
    }();
    return settings;
}
