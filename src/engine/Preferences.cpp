#include "engine/Preferences.h"

#include "engine/File.h"
#include "engine/Log.h"

#include <chrono>
#include <nlohmann/json.hpp>

static nlohmann::json values = nlohmann::json::object();
static std::filesystem::path file;
static bool changed = false;
static std::chrono::steady_clock::time_point lastTry;
static Preferences::Presets presetTexts;

static void WritePresets() {
    for (const auto& [key, text] : presetTexts)
        if (!Preferences::Has(key)) Preferences::SetText(key, text);
}

static void ReadValues() {
    values = nlohmann::json::object();
    const auto text = ReadFile(file);
    std::error_code ignored;
    if (!text && !std::filesystem::exists(file, ignored)) return;
    auto read = nlohmann::json::parse(text.value_or(""), nullptr, false);
    if (read.is_object()) {
        values = std::move(read);
        return;
    }
    const std::filesystem::path aside = file.string() + ".damaged";
    std::filesystem::rename(file, aside, ignored);
    LogError("the preferences can't be read and start anew; the old file is " + aside.string());
}

void Preferences::Open(const std::filesystem::path& folder, Presets presets) {
    file = folder / "preferences.json";
    presetTexts = std::move(presets);
    changed = false;
    ReadValues();
    WritePresets();
}

int Preferences::GetInt(std::string_view key, int fallback) {
    const auto found = values.find(key);
    return found != values.end() && found->is_number_integer() ? found->get<int>() : fallback;
}

float Preferences::GetFloat(std::string_view key, float fallback) {
    const auto found = values.find(key);
    return found != values.end() && found->is_number_float() ? found->get<float>() : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
    const auto found = values.find(key);
    return found != values.end() && found->is_string() ? found->get<std::string>() : std::string(fallback);
}

static void Set(std::string_view key, nlohmann::json value) {
    nlohmann::json& held = values[std::string(key)];
    if (held == value && held.type() == value.type()) return;
    held = std::move(value);
    changed = true;
}

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, value); }

bool Preferences::Has(std::string_view key) { return values.contains(key); }

void Preferences::Delete(std::string_view key) {
    changed |= values.erase(key) > 0;
    WritePresets();
}

void Preferences::DeleteAll(std::string_view kept) {
    const auto goes = [&](const auto& entry) {
        return kept.empty() || entry.first.find(kept) == std::string::npos;
    };
    changed |= std::erase_if(values.get_ref<nlohmann::json::object_t&>(), goes) > 0;
    WritePresets();
}

void Preferences::Flush() {
    if (changed && std::chrono::steady_clock::now() - lastTry >= std::chrono::seconds(1)) Save();
}

void Preferences::Save() {
    if (!changed || file.empty()) return;
    lastTry = std::chrono::steady_clock::now();
    // A nickname cut in the middle of a letter must not keep everything else from being saved.
    const std::string text = values.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
    if (WriteFile(file, text)) {
        changed = false;
        return;
    }
    static bool told = false;
    if (!told) LogError("the preferences can't be saved to " + file.string());
    told = true;
}
