#pragma once

#include "TempFolder.h"
#include "TestHost.h"
#include "WaitForHttp.h"
#include "core/state/DataManager.h"
#include "net/Define.h"
#include "net/Envelope.h"

/// A game server of the test's own with the sample content. The client's configuration points to it.
struct LocalServer {
    TempFolder folder;
    std::optional<Server::TestHost> host;
    std::function<DateTime()> clock; // empty for this machine's

    std::string start;                                     // a folder of content/start
    std::filesystem::path content = SOURCE_DIR "/content"; // counts from the next Restart on

    explicit LocalServer(std::function<DateTime()> clock = {}, std::string start = "new")
        : clock(std::move(clock))
        , start(std::move(start)) {
        Restart();
    }
    void Restart() {
        host.reset();
        host.emplace(
            Server::Options{.content = content, .data = folder.path, .clock = clock, .start = start});
        Define::Ins().ReadSettings(host->SettingsFile());
    }

    /// Posts a form directly, without the client's queue, retries and login, and returns the reply. Throws
    /// for a transport error.
    static std::string Post(const std::string& endpoint, const Form& form) {
        Packet packet;
        const DateTime sendTime = Common::CallPacketContaner(packet, form);
        const auto request = HttpPost(Define::Ins().GetWebURL(endpoint), packet.body, packet.headers, 10);
        if (!WaitForHttp(request).error.empty()) throw std::runtime_error(request->error);
        return Common::DecryptPacket(request->text, sendTime);
    }
    /// Lets the server know the player of the client's login, after one that was posted directly.
    void NameLogin(int player_uid) {
        host->Change(player_uid,
                     [](Server::Account& account) { account.SingleRow("device")["login"] = Data().loginId; });
    }
};
