/*
 * Times the way of a large reference document into records: from its plain text, against simdjson,
 * and from a sealed copy in an SQLite file. Sample builds the text from default records and notes
 * the name and column types of each table, which ReadBare follows. For the second benchmark, Cache
 * writes that text into a temporary folder, and LocalDataManager loads it again in each iteration.
 */
#include "Ratio.h"
#include "boot/LocalDataManager.h"
#include "core/model/PlainTables.h"
#include "core/state/DataManager.h"
#include "engine/App.h"
#include "engine/Database.h"
#include "engine/Device.h"
#include "engine/RandomText.h"
#include "net/Define.h"
#include "net/Envelope.h"

#include <nlohmann/json.hpp>
#include <simdjson.h>

// A reference document of 12 MB, from its text to all records, against the bare reading of the same columns.

namespace {

using nlohmann::ordered_json;

/// What the bare reader must know of a table.
struct Table {
    std::string name;
    std::vector<std::pair<std::string, ordered_json::value_t>> columns;
};

/// A document as large as that of a live game.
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
        // No rows, but the name is now taken, so a later Add can't fill this table.
        Add(Model::List<Model::r_shop>(), 0);
        // Gives 80 rows to the tables not sized above, since Add returns at once for a name that
        // the document has. A single record behind a shared_ptr picks the other overload and gets
        // one row.
        std::apply([this](const auto&... tables) { (Add(tables, 80), ...); }, PlainTables(data));
        text = document_.dump();
    }

    std::string text;
    std::vector<Table> tables;

private:
    template <class Record> void Add(const Model::List<Record>&, int rows) {
        std::string name(Record::TableName);
        if (document_.contains(name)) return;
        // A default record supplies the keys and the type of each column.
        const ordered_json example = ToJson(Record());
        auto& columns = tables.emplace_back(name).columns;
        for (const auto& [key, value] : example.items()) columns.emplace_back(key, value.type());
        ordered_json& table = document_[name] = ordered_json::array();
        for (int number = 0; number < rows; number++) table.push_back(Fill(example, number));
    }
    template <class Record> void Add(const std::shared_ptr<Record>&, int) { Add(Model::List<Record>(), 1); }

    // Keeps numbers as numbers and turns everything else into text, on which ReadBare relies when
    // it reads each other column as a string. In row 7 an integer becomes 710007, a fraction 1.75
    // and the text "0" becomes "7000000000000"; an empty text gets its key and row, and what is
    // left gets a date.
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

// The values of all tables by type, each list in the order of reading.
struct Columns {
    std::vector<int64_t> numbers;
    std::vector<double> fractions;
    std::vector<std::string> texts;
};

Columns ReadBare(const Sample& sample, const simdjson::padded_string& text) {
    using namespace simdjson;
    Columns columns;
    // Owns the buffers that the document reads from, so it must outlive it. Strings come as views
    // into them and are copied for that reason.
    ondemand::parser parser;
    // The sample lists tables and columns in the order in which they were written, so each lookup
    // by name finds its key just ahead instead of searching around.
    ondemand::document document = parser.iterate(text);
    for (const auto& [name, kinds] : sample.tables) {
        for (ondemand::object row : document[name].get_array()) {
            for (const auto& [key, kind] : kinds) {
                if (kind == ordered_json::value_t::number_integer)
                    columns.numbers.push_back(row[key].get_int64());
                else if (kind == ordered_json::value_t::number_float)
                    columns.fractions.push_back(row[key].get_double());
                else
                    columns.texts.emplace_back(std::string_view(row[key].get_string()));
            }
        }
    }
    return columns;
}

void ReferenceDocument(benchmark::State& state) {
    const Sample sample;
    // simdjson reads a little past the end and needs padding there. The copy is made once, outside
    // the timed work.
    simdjson::padded_string padded(sample.text);
    CompareToBare(
        state, [&] { return ReadReferenceDocument(Document(sample.text), false); },
        [&] { return ReadBare(sample, padded); });
    state.counters["megabytes"] = double(sample.text.size()) / 1e6;
}
BENCHMARK(ReferenceDocument)->UseManualTime()->Unit(benchmark::kMillisecond); // at most 3 times bare

/// Puts the document on the device as a download leaves it there.
void Cache(const std::string& document) {
    const DateTime noon(2021, 3, 1, 12);
    Database file(Device::Folder() / "QZ_LocalDB.sqlite", Database::Use::Write);
    file.Run("CREATE TABLE r_data (ts_data TEXT, ref_data BLOB)");
    // The first column holds the moment as sealed text, and the document is sealed with that same
    // moment, so the two belong together.
    file.Run("INSERT INTO r_data VALUES (?, ?)",
             {Common::EncryptPacketByJob(noon.Text("H|m|s")), Common::EncryptPacketByJob(document, noon)});
}

/// What every start but the first spends on the document: from the sealed file into the registry.
void StartWithTheCachedDatabase(benchmark::State& state) {
    // A folder with a random name keeps runs apart; it is removed at the end.
    Device::Open(std::filesystem::temp_directory_path() / ("bench-" + RandomText(8)));
    // Must come before Cache, which seals with this material; the loading below needs the same.
    static_cast<CipherMaterial&>(Define::Ins()) = CipherMaterial::Random();
    Cache(Sample().text);
    ReferenceData& tables = Data();
    LocalDataManager& local = LocalDataManager::Ins();
    for (auto _ : state) {
        state.PauseTiming();
        // Empties only the ReferenceData part of Data(), outside the timing, so that each load
        // starts without tables.
        tables = {};
        state.ResumeTiming();
        const RoutineHandle loading = local.Start(local.LoadRefInitData({}));
        while (!loading.Done()) App::Frame(1 / 60.0);
    }
    // Looks at the last load only, as each iteration starts by emptying the tables.
    if (tables.r_stage_list.empty()) state.SkipWithError("the tables weren't loaded");
    std::filesystem::remove_all(Device::Folder());
}
BENCHMARK(StartWithTheCachedDatabase)->UseRealTime()->Unit(benchmark::kMillisecond); // under 500 ms

} // namespace

BENCHMARK_MAIN();
