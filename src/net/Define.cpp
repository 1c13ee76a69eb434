#include "net/Define.h"

#include "core/state/Hooks.h"
#include "engine/File.h"
#include "engine/Log.h"

#include <algorithm>
#include <nlohmann/json.hpp>

using State::SERVER_TYPE;

Define& Define::Ins() {
    static Define only;
    return only;
}

bool Define::ReadSettings(const std::filesystem::path& file) {
    try {
        const auto settings = nlohmann::ordered_json::parse(ReadFile(file).value_or(""));
        Define read;
        settings.get_to<CipherMaterial>(read);
        settings.at("server_type").get_to(read.server_type);
        read.store_type = settings.value("store_type", read.store_type);
        settings.at("client_type").get_to(read.client_type);
        settings.at("clientIdentity").get_to(read.clientIdentity);
        settings.at("client_major_version").get_to(read.client_major_version);
        settings.at("client_minor_version").get_to(read.client_minor_version);
        settings.at("addresses").get_to(read.addresses_);
        settings.at("cdnAddress").get_to(read.cdnAddress_);
        read.chatAddress = settings.value("chatAddress", "");
        read.chatKey = settings.value("chatKey", "");
        read.SetServer();
        *this = std::move(read);
        hooks.storeType = store_type;
        return true;
    } catch (const nlohmann::json::exception&) { // isn't logged: its text may quote a secret
        LogError("can't read the server settings " + file.string());
        return false;
    }
}

void Define::SetServer() {
    if (configuredType_) server_type = *std::exchange(configuredType_, {});
    const auto kind = size_t(server_type);
    if (kind >= addresses_.size()) return;
    serverPath = loginPath = webServerPath = addresses_[kind];
    cdnPath = cdnAddress_;
}

void Define::ChangeServerType() {
    if (!configuredType_) configuredType_ = server_type;
    const auto is = [&](SERVER_TYPE kind) { return loginPath == addresses_[size_t(kind)]; };
    server_type = is(SERVER_TYPE::GLOBAL_DEV)    ? SERVER_TYPE::GLOBAL_DEV
                  : is(SERVER_TYPE::GLOBAL_LIVE) ? SERVER_TYPE::GLOBAL_LIVE
                                                 : SERVER_TYPE::GLOBAL_BALANCE;
}

bool Define::CheckGlobal() const { return server_type > SERVER_TYPE::LIVE; }

bool Define::IsLive() const {
    return server_type == SERVER_TYPE::LIVE || server_type == SERVER_TYPE::GLOBAL_LIVE;
}

std::string Define::GetWebURL(std::string_view path) const {
    std::string url = webServerPath;
    if (path.starts_with('/')) url.clear();
    if (!url.empty() && !path.empty() && !url.ends_with('/')) url += '/';
    url += path;
    std::ranges::replace(url, '\\', '/');
    return url;
}
