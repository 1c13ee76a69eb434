#include "server/Content.h"

#include "core/model/ReferenceData.h"
#include "engine/File.h"
#include "server/ContentChanges.h"
#include "server/ContentNeeds.h"

#include <charconv>
#include <simdjson.h>
#include <stdexcept>
#include <zlib.h>

namespace Server {

using Cells = std::vector<std::string>;

/// The lines of a CSV file, without blank ones. A cell in quotes may hold commas, line breaks, and quotes
/// written as two.
static std::vector<Cells> ReadCsv(const std::filesystem::path& file) {
    const auto text = ReadFile(file);
    if (!text) throw std::runtime_error("can't read " + file.string());
    if (!simdjson::validate_utf8(*text)) throw std::runtime_error(file.string() + " isn't saved as UTF-8");
    std::vector<Cells> lines(1, Cells(1));
    bool quoted = false;
    constexpr std::string_view byteOrderMark = "\xef\xbb\xbf"; // some spreadsheets begin the file with it
    for (size_t i = text->starts_with(byteOrderMark) ? byteOrderMark.size() : 0; i < text->size(); ++i) {
        const char letter = (*text)[i];
        std::string& cell = lines.back().back();
        if (letter == '"') {
            if (quoted && text->substr(i + 1, 1) == "\"")
                cell += (*text)[++i];
            else
                quoted = !quoted;
        } else if (quoted) {
            cell += letter;
        } else if (letter == ',') {
            lines.back().emplace_back();
        } else if (letter == '\n') {
            lines.emplace_back(1);
        } else if (letter != '\r') {
            cell += letter;
        }
    }
    std::erase_if(lines, [](const Cells& cells) { return std::ranges::all_of(cells, &std::string::empty); });
    return lines;
}

/// A cell's value: a number if it would be written just like this, else a text, such as "007".
static Json Value(const std::string& cell) {
    const char* end = cell.data() + cell.size();
    long whole = 0;
    if (std::from_chars(cell.data(), end, whole).ptr == end && std::to_string(whole) == cell) return whole;
    double number = 0;
    if (std::from_chars(cell.data(), end, number).ptr == end && Json(number).dump() == cell) return number;
    return cell;
}

static void AddRows(Json& table, const std::filesystem::path& file) {
    const std::vector<Cells> lines = ReadCsv(file);
    for (size_t i = 1; i < lines.size(); ++i) {
        if (lines[i].size() != lines[0].size()) {
            throw std::runtime_error(file.string() + ": row " + std::to_string(i) + " has " +
                                     std::to_string(lines[i].size()) + " cells under " +
                                     std::to_string(lines[0].size()) + " headings");
        }
        Json row;
        for (size_t column = 0; column < lines[0].size(); ++column)
            row[lines[0][column]] = Value(lines[i][column]);
        table.push_back(std::move(row));
    }
}

static Tables ReadTables(const std::filesystem::path& folder) {
    Tables tables;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".csv") continue;
        Json& table = tables[entry.path().stem()] = Json::array();
        AddRows(table, entry.path());
    }
    return tables;
}

static Start ReadStart(const std::filesystem::path& starts, const std::string& name) {
    if (!std::filesystem::exists(starts / name / "start.csv"))
        throw std::runtime_error("there is no start named " + name);
    Tables own = ReadTables(starts / name);
    const Json traits = own.extract("start").mapped().at(0);
    const std::string base = Text(traits, "base");
    Start start = base.empty() ? Start{} : ReadStart(starts, base);
    start.traits.update(traits);
    for (auto& [table, rows] : own) start.tables[table] = std::move(rows);
    return start;
}

Content::Content(const std::filesystem::path& folder, const std::string& start, std::string_view keyDigest)
    : tables_(ReadTables(folder / "tables"))
    , beginner_(ReadStart(folder / "start", "new"))
    , chosen_(ReadStart(folder / "start", start)) {
    for (auto& [subject, texts] : ReadTables(folder / "texts")) {
        for (Json& row : texts) tables_["r_translation"].push_back(std::move(row));
    }
    for (const auto& [name, table] : tables_) {
        if (name.starts_with("r_"))
            document_ += (document_.empty() ? "{\"" : ",\"") + name + "\":" + table.dump();
    }
    document_ += '}';
    ReadReferenceDocument(::Document(document_), false); // throws if no client could read it
    CheckNeeds(*this);
    for (Start* start : {&beginner_, &chosen_}) {
        for (auto& [table, rows] : start->tables) {
            FitToContent(*this, table, rows); // nobody begins with what was dropped
            if (rows.empty() && beginner_.tables.contains(table))
                throw std::runtime_error("new players have no " + table);
        }
    }
    const uLong keySum = crc32(0, (const Bytef*)keyDigest.data(), uInt(keyDigest.size()));
    version_ = int(crc32(keySum, (const Bytef*)document_.data(), uInt(document_.size())) >> 2) + 1;
}

const Json& Content::operator[](std::string_view table) const {
    const auto found = tables_.find(table);
    if (found == tables_.end()) throw std::runtime_error("no table " + std::string(table));
    return found->second;
}

} // namespace Server
