#pragma once

#include "core/state/State.h"
#include "net/CipherMaterial.h"

#include <array>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The server configuration: which server this client talks to, by which addresses and with which secrets.
/// All of it comes from a settings file.
class Define : public CipherMaterial {
public:
    static Define& Ins();

    /// A file that can't be read is logged and changes nothing.
    bool ReadSettings(const std::filesystem::path& file);

    State::STORE_TYPE store_type = State::STORE_TYPE::PLAYSTORE;
    State::SERVER_TYPE server_type = State::SERVER_TYPE::DEV;
    State::CLIENT_TYPE client_type = State::CLIENT_TYPE::DEVELOPMENT;
    std::string clientIdentity;
    int client_major_version = 0;
    int client_minor_version = 1;

    // Base addresses, each ending with "/".
    std::string webServerPath; // of every request
    std::string cdnPath;       // of downloads
    std::string serverPath;    // of web pages
    std::string loginPath;
    std::string chatAddress; // of the chat service and its dashboard

    std::string chatKey; // the dashboard's secret

    /// Sets the addresses of the configured server type, and goes back to that type after ChangeServerType.
    void SetServer();
    /// Sets the server type that goes with `loginPath`, after the server has sent this client to other
    /// addresses.
    void ChangeServerType();
    /// Whether this is the global edition.
    bool CheckGlobal() const;
    /// Whether this is one of the editions that players use.
    bool IsLive() const;
    /// The full address of an endpoint such as "api/Orvan/OrvanLevelUpEX".
    std::string GetWebURL(std::string_view path) const;

private:
    std::array<std::string, 6> addresses_; // by server kind
    std::string cdnAddress_;
    std::optional<State::SERVER_TYPE> configuredType_; // while another one is in use
};
