/*
 * Finds continents and chapters by going through the reference lists up to the first row with the
 * id. Callers of ChapterWithId must be ready for a null pointer.
 */
#include "core/state/Places.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"

std::string ContinentName(int continent_id) {
    const auto isIt = [=](const Model::r_continent& each) { return each.continent_id == continent_id; };
    const auto continent = FirstOrNone(Data().r_continent_list, isIt);
    return continent ? Message::GetMessage(continent->continent_name_tk) : "";
}

std::shared_ptr<Model::r_stage> ChapterWithId(int chapter_id) {
    const auto isIt = [=](const Model::r_stage& each) { return each.chapter_id == chapter_id; };
    return FirstOrNone(Data().r_stage_list, isIt);
}
