#include "core/state/Stages.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"

std::string ContinentName(int continent_id) {
    const auto continent =
        FindFirst(Data().r_continent_list, &Model::r_continent::continent_id, continent_id);
    return continent ? Message::GetMessage(continent->continent_name_tk) : "";
}

/// A word with its number, which follows the word if the translation has no "#value" for it.
static std::string NumberedName(std::string_view key, int number) {
    const std::string digits = std::to_string(number), word = Message::GetMessage(key);
    return word.find("#value") == word.npos ? word + " " + digits : Message::GetMessageWith(key, digits);
}

std::string ChapterName(int chapter) { return NumberedName("COMMON_CHAPTER", chapter); }
std::string StageName(int stage) { return NumberedName("COMMON_STAGE", stage); }

std::string StageLine(const Model::p_stage& position, int field, int fields) {
    const std::string waves =
        position.boss_kill == 1 ? std::to_string(field) + "/" + std::to_string(fields) : "∞";
    return Message::GetMessage("STAGE_LINE", {StageName(position.cur_stage), waves});
}

std::shared_ptr<Model::r_stage> ChapterAt(int continent_id, int chapter) {
    return FindFirst(Data().r_stage_list, [=](const Model::r_stage& each) {
        return each.continent_id == continent_id && each.chapter == chapter;
    });
}

std::shared_ptr<Model::r_stage> ChapterWithId(int chapter_id) {
    return FindFirst(Data().r_stage_list, &Model::r_stage::chapter_id, chapter_id);
}
