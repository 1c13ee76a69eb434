#include "boot/LocalDataManager.h"

#include "core/state/DataManager.h"
#include "engine/Database.h"
#include "engine/Device.h"
#include "engine/File.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "net/Define.h"
#include "net/Envelope.h"
#include "shell/popups/PopupManager.h"

#include <cstdio>

static constexpr std::string_view fileName = "QZ_LocalDB.sqlite";
static constexpr size_t smallestFile = 20000; // bytes; anything shorter is an error page or a cut transfer

static std::filesystem::path DatabaseFile() { return Device::Folder() / fileName; }

/// Without a database, the game gets the reference document from the server.
static void RemoveDatabase() {
    std::error_code none;
    std::filesystem::remove(DatabaseFile(), none);
}

void GetInitRefData(const Document& document) {
    ReferenceData tables = ReadReferenceDocument(document, Define::Ins().CheckGlobal());
    if (tables.r_account_level_list.empty()) throw JsonError("r_account_level has no row");
    DataManager& data = Data();
    static_cast<ReferenceData&>(data) = std::move(tables);
    Label::TranslateAll();
    Post(EVENT_TYPE::LANGUAGE_CHANGE, &data);
}

LocalDataManager& LocalDataManager::Ins() { return Single<LocalDataManager>("LocalDB"); }

/// The version of the database in place: 0 when it can't be read, none when there is no database.
static std::optional<int> InstalledVersion() {
    std::error_code missing;
    if (std::filesystem::file_size(DatabaseFile(), missing) < smallestFile || missing) return {};
    try {
        return std::stoi(Database(DatabaseFile()).Run("SELECT sqlite_ver FROM bl_sqlite_ver").at(0).at(0));
    } catch (const std::exception& failure) {
        LogError(std::string("the reference database is damaged: ") + failure.what());
        return 0;
    }
}

static std::string DownloadAddress() {
    const Define& define = Define::Ins();
    const bool live = define.client_type == State::CLIENT_TYPE::LIVE;
    return (live ? define.cdnPath + "DownloadContentsOrvanRise/"
                 : define.webServerPath + "DownloadContents/") +
           std::string(fileName);
}

/// Logs a problem. If `isPass` is 1, the player sees it, too, as it is written here: the texts that would
/// translate it aren't there yet.
static void Report(const std::string& problem) {
    LogError(problem);
    if (Data().isPass == 1) ShowMessage(problem);
}

Routine LocalDataManager::InstallDB(int currentReleaseVer) {
    co_await NextFrame();
    if (InstalledVersion() == currentReleaseVer) co_return;

    for (int reloadCount = 0;;) {
        const auto download = HttpGet(DownloadAddress());
        co_await Until([download] { return download->Done(); });
        const bool whole = download->error.empty() && download->text.size() >= smallestFile;
        if (whole) {
            if (!WriteFile(DatabaseFile(), download->text)) RemoveDatabase(); // the old one is out of date
            Data().r_account_level_list.clear(); // LoadRefInitData keeps the tables in memory otherwise
            co_return;
        }
        if (++reloadCount > 300) {
            Report("SQL error : small_file");
            reloadCount = 0;
        }
        co_await RealSeconds(1);
    }
}

/// A time of day, from "hour|minute|second". Its date means nothing.
static DateTime ReadTime(const std::string& text) {
    int hour = 0, minute = 0, second = 0;
    if (std::sscanf(text.c_str(), "%d|%d|%d", &hour, &minute, &second) != 3)
        throw std::runtime_error("no sealing time");
    return DateTime(1, 1, 1, hour, minute, second);
}

static void LoadFromDatabase() {
    const auto row = Database(DatabaseFile()).Run("SELECT ts_data, ref_data FROM r_data").at(0);
    GetInitRefData(Document(Common::DecryptPacket(row[1], ReadTime(Common::DecryptPacket(row[0])))));
}

Routine LocalDataManager::LoadRefInitData(std::function<Routine()> emergency_load) {
    if (!Data().r_account_level_list.empty()) co_return;
    co_await NextFrame();
    try {
        LoadFromDatabase();
        co_return;
    } catch (const std::exception& failure) {
        LogError(std::string("the reference database can't be used: ") + failure.what());
        RemoveDatabase(); // the next start downloads it anew
    }
    if (!emergency_load) co_return;
    Report("SQL error : emergency_refdata_load");
    co_await emergency_load();
}
