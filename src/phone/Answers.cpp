#include "phone/Answers.h"

#include "engine/Device.h"
#include "engine/File.h"

#include <nlohmann/json.hpp>

nlohmann::ordered_json PhoneAnswers() {
    static auto answers = nlohmann::ordered_json::object();
    const std::string text = ReadFile(Device::Folder() / "phone.json").value_or("{}");
    auto read = nlohmann::ordered_json::parse(text, nullptr, false);
    if (read.is_object()) answers = std::move(read);
    return answers;
}

std::string PhoneAnswer(std::string_view service, std::string_view usual) {
    const auto answers = PhoneAnswers();
    const auto answer = answers.find(service);
    return answer != answers.end() && answer->is_string() ? answer->get<std::string>() : std::string(usual);
}
