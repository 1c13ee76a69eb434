#pragma once

#include "core/state/State.h"
#include "engine/Call.h"
#include "engine/Object.h"

#include <memory>
#include <string>
#include <vector>

namespace Model {
struct r_stage;
struct reward_item;
} // namespace Model

/// Where screens, battle and services join in that are built on top of the game's state. Each sets its own
/// when it is created. The state does without those that aren't there, or not any more.
struct Hooks {
    Call<> secondPassed;                                // red dots that depend on the time
    Call<bool, bool> progressSynced;                    // red dots: unread mail, a mission reward to take
    Call<> stageHpCame;                                 // for the stage in which the device goes on
    Call<> chapterCleared;                              // red dot of the chapter rewards
    Call<std::shared_ptr<Model::r_stage>> stageEntered; // the battle goes on in this chapter
    Call<> stageReached;                                // tells the attribution service
    Call<> releaseAssets;                               // pictures and sounds that nothing uses any more

    // ---- of the server calls
    Call<bool> setClickPrevention; // nothing can be tapped while it is on
    Call<> reconnected;            // the network is back: the time without it was spent away
    Call<> endLoading;             // takes the loading indicator away
    /// The common popup with one button, and what the button does. None while another popup is open.
    std::function<Ref<Object>(const std::string& message, Call<> pressed)> showMessage;
    std::function<void(Ref<Object> popup)> closeMessage;

    // ---- of purchases
    Call<std::vector<std::shared_ptr<Model::reward_item>>> showPurchase; // the popup with what was bought
    Call<> mailCame;                                                     // the mailbox loads it
    Call<> shopChanged;                                                  // the open shop shows it
    Call<int> orderBooked; // tells the attribution service of a purchase in the store

    /// The common popup with two buttons: its message, title, the text of yes, and what yes does.
    Call<std::string, std::string, std::string, Call<>> askYesNo;

    /// As the settings say. It chooses the store's page and its maintenance notice.
    State::STORE_TYPE storeType = State::STORE_TYPE::PLAYSTORE;
};

inline Hooks hooks;
