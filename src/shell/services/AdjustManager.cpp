#include "shell/services/AdjustManager.h"

#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/World.h"
#include "net/Define.h"
#include "phone/Attribution.h"
#include "phone/ServiceSettings.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

AdjustManager& AdjustManager::Ins() { return Single<AdjustManager>(); }

/// Reads a list of tokens by number and id. An entry has one token for all ids, or one for each; its key
/// begins with its number: "6 CLICK_SHOP_ITEM".
static std::map<std::pair<int, int>, std::string> ReadTokens(const char* name) {
    std::map<std::pair<int, int>, std::string> tokens;
    const auto list = ServiceSettings().value(name, nlohmann::ordered_json::object());
    for (const auto& [key, value] : list.items()) {
        const int number = std::atoi(key.c_str());
        if (value.is_string())
            tokens[{number, 0}] = value.get<std::string>();
        else
            for (const auto& [id, token] : value.items())
                tokens[{number, std::atoi(id.c_str())}] = token.get<std::string>();
    }
    return tokens;
}

void AdjustManager::OnCreate() {
    World::MakePersistent(object());
    events_ = ReadTokens("events");
    stages_ = ReadTokens("stages");
    hooks.stageReached = {this, &AdjustManager::AdjustStageProgress};
    hooks.orderBooked = {
        this, [this](int shop_id) { AdjustEventSend(State::ADJUST_STATE::BUY_SHOP_ITEM, shop_id); }};
}

void AdjustManager::init() {
    Attribution::Start(ServiceSettings().value("attributionApp", "r8tqz2kd6wn3"), Define::Ins().IsLive());
}

void AdjustManager::AdjustEventSend(State::ADJUST_STATE _state, int _event_id, const std::string& _tmp_str) {
    auto token = events_.find({_state, 0});
    if (token == events_.end()) token = events_.find({_state, _event_id});
    if (token == events_.end() || !Define::Ins().IsLive()) return;
    const bool paid = _state == State::ADJUST_STATE::BUY_SHOP_ITEM && !_tmp_str.empty();
    Attribution::Track({token->second, paid ? double(_event_id) : 0, paid ? _tmp_str : ""});
}

void AdjustManager::AdjustStageProgress() {
    const auto& progress = Data().p_info;
    const auto token = stages_.find({progress->last_chapter_id, progress->stage});
    if (token != stages_.end() && Define::Ins().IsLive()) Attribution::Track({token->second});
}
