#include "core/model/PlainTables.h"

#include <algorithm>

namespace {

/// The records of a table. Throws where the document lacks it.
template <class Record> Model::List<Record> Rows(const Document& document) {
    document.Need(Record::TableName);
    return document.Rows<Record>();
}

/// Throws where a table is empty that the game can't do without.
template <class Record> void NeedRows(const Model::List<Record>& table) {
    if (table.empty()) throw JsonError(std::string(Record::TableName) + " has no row");
}

template <class Record> void Read(const Document& document, Model::List<Record>& table) {
    table = Rows<Record>(document);
}

template <class Record> void Read(const Document& document, std::shared_ptr<Record>& single) {
    const Model::List<Record> rows = Rows<Record>(document);
    NeedRows(rows);
    single = rows.back();
}

/// Whether this edition sells a product. Its column is 0 for both editions, 1 for the domestic, 2 for the
/// global one.
bool IsSold(const Row& row, bool global) {
    int edition = row.Get<int>("product_use_server");
    return edition <= 0 || edition == (global ? 2 : 1);
}

void ReadShops(const Document& document, ReferenceData& data, bool global) {
    document.Need("r_shop");
    for (Row row : document.Table("r_shop")) {
        auto product = row.Make<Model::r_shop>();
        if (product->price_type == 0)
            data.tmp_shop_id_list.push_back("j_" + std::to_string(product->shop_id));
        if (IsSold(row, global)) data.r_shop_list.push_back(std::move(product));
    }
    for (auto& rate : Rows<Model::r_shop_reward_rate>(document)) {
        data.r_shop_reward_rate_list[rate->shop_id].push_back(std::move(rate));
    }
}

void ReadTranslations(const Document& document, ReferenceData& data) {
    document.Need("r_translation");
    const RowList rows = document.Table("r_translation");
    data.r_translation_dic.reserve(rows.size());
    for (Row row : rows) {
        const auto text = row.Make<Model::r_translation>();
        const bool isNew = data.r_translation_dic.try_emplace(text->keyword, text).second;
        if (!isNew) throw JsonError(row.Location("keyword") + " is \"" + text->keyword + "\" once more");
    }
}

template <class Record> void Sort(Model::List<Record>& table, int Record::* key) {
    std::stable_sort(table.begin(), table.end(), [key](auto& a, auto& b) { return *a.*key < *b.*key; });
}

} // namespace

ReferenceData ReadReferenceDocument(const Document& document, bool global) {
    ReferenceData data;
    std::apply([&document](auto&... tables) { (Read(document, tables), ...); }, PlainTables(data));
    NeedRows(data.r_stage_list);
    NeedRows(data.r_continent_list);
    NeedRows(data.r_option_list);
    ReadTranslations(document, data);
    ReadShops(document, data, global);

    Sort(data.r_quest_list, &Model::r_quest::quest_id);
    Sort(data.r_unit_list, &Model::r_unit::unit_id);
    Sort(data.r_ancient_equip_set_list, &Model::r_ancient_equip_set::ancient_equip_set_id);
    Sort(data.r_hideout_step_list, &Model::r_hideout_step::build_count);
    return data;
}
