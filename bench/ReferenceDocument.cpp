#include "Ratio.h"
#include "core/model/ReferenceData.h"

#include <nlohmann/json.hpp>
#include <simdjson.h>

// A reference document of 12 MB, from its text to all records, against the bare reading of the same columns.

namespace {

using nlohmann::ordered_json;

/// A document of the size of a live game's.
class Sample {
public:
    Sample() {
        ReferenceData data;
        Add(data.r_stage_list, 5000);
        Add(data.r_build_list, 4000);
        Add(data.r_equip_skill_list, 8000);
        Add(data.r_mission_list, 4000);
        Add(data.r_artifact_list, 2000);
        Add(data.r_unit_list, 600);
        Add(Model::List<Model::r_translation>(), 28'000);
        Add(Model::List<Model::r_shop_reward_rate>(), 1000);
        Add(Model::List<Model::r_shop>(), 0);
        std::apply([this](const auto&... tables) { (Add(tables, 80), ...); }, data.PlainTables());
        text = document_.dump();
    }

    std::string text;
    std::vector<std::pair<std::string, ordered_json>> tables; // with an example of their rows

private:
    template <class Record> void Add(const Model::List<Record>&, int rows) {
        std::string name(Record::TableName);
        if (document_.contains(name)) return;
        tables.emplace_back(name, ToJson(Record()));
        ordered_json& table = document_[name] = ordered_json::array();
        for (int number = 0; number < rows; number++) table.push_back(Fill(tables.back().second, number));
    }
    template <class Record> void Add(const std::shared_ptr<Record>&, int) { Add(Model::List<Record>(), 1); }

    static ordered_json Fill(ordered_json row, int number) {
        for (auto& [key, value] : row.items()) {
            if (value.is_number_integer())
                value = 710'000 + number;
            else if (value.is_number_float())
                value = 0.25 * number;
            else if (value == "0")
                value = std::to_string(number) + "000000000000";
            else if (value == "")
                value = key + " of row " + std::to_string(number);
            else
                value = "2021-03-01 12:00:00";
        }
        return row;
    }

    ordered_json document_;
};

struct Columns {
    std::vector<int64_t> numbers;
    std::vector<double> fractions;
    std::vector<std::string> texts;
};

Columns ReadBare(const Sample& sample, const simdjson::padded_string& text) {
    using namespace simdjson;
    Columns columns;
    ondemand::parser parser;
    ondemand::document document = parser.iterate(text);
    for (const auto& [name, example] : sample.tables) {
        for (ondemand::object row : document[name].get_array()) {
            for (const auto& [key, value] : example.items()) {
                if (value.is_number_integer())
                    columns.numbers.push_back(row[key].get_int64());
                else if (value.is_number_float())
                    columns.fractions.push_back(row[key].get_double());
                else
                    columns.texts.emplace_back(std::string_view(row[key].get_string()));
            }
        }
    }
    return columns;
}

void ReferenceDocument(benchmark::State& state) {
    Sample sample;
    simdjson::padded_string padded(sample.text);
    CompareToBare(
        state, [&] { return ReadReferenceDocument(Document(sample.text), false); },
        [&] { return ReadBare(sample, padded); });
    state.counters["megabytes"] = double(sample.text.size()) / 1e6;
}
BENCHMARK(ReferenceDocument)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
