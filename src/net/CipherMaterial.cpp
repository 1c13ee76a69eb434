/*
 * Holds a key, a salt and tables of short texts from which a salt for a given time is put
 * together. It can be filled at random or from JSON.
 */
#include "net/CipherMaterial.h"

#include "engine/RandomText.h"

#include <nlohmann/json.hpp>

std::string CipherMaterial::TimeSalt(DateTime sendTime) const {
    // The order is second, hour, minute. 14:05:09 takes saltBySecond[9], saltByHour[14] and
    // saltByMinute[5], which with the lengths in Random makes 6 + 5 + 5 = 16 characters.
    return saltBySecond[sendTime.Second()] + saltByHour[sendTime.Hour()] + saltByMinute[sendTime.Minute()];
}

CipherMaterial CipherMaterial::Random() {
    CipherMaterial made;
    made.aesKey = RandomText(32);
    made.salt = RandomText(16);
    for (std::string& text : made.saltBySecond) text = RandomText(6);
    for (std::string& text : made.saltByHour) text = RandomText(5);
    for (std::string& text : made.saltByMinute) text = RandomText(5);
    return made;
}

void to_json(nlohmann::ordered_json& json, const CipherMaterial& material) {
    json["aesKey"] = material.aesKey;
    json["salt"] = material.salt;
    json["saltByHour"] = material.saltByHour;
    json["saltByMinute"] = material.saltByMinute;
    json["saltBySecond"] = material.saltBySecond;
}

void from_json(const nlohmann::ordered_json& json, CipherMaterial& material) {
    // at() throws if a key is missing, so incomplete JSON isn't accepted.
    json.at("aesKey").get_to(material.aesKey);
    json.at("salt").get_to(material.salt);
    json.at("saltByHour").get_to(material.saltByHour);
    json.at("saltByMinute").get_to(material.saltByMinute);
    json.at("saltBySecond").get_to(material.saltBySecond);
}
