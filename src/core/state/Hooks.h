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

/// Callbacks through which the game's state reaches the screens, the battle and the services, which are built
/// on top of it. Each of these sets its own when it is created. A callback that isn't set, or whose owner is
/// gone, does nothing.
struct Hooks {
    Call<> secondPassed;                                // updates the red dots that depend on the time
    Call<bool, bool> progressSynced;                    // red dots: for unread mail, for a mission's reward
    Call<> stageHpCame;                                 // gives the battle the hit points of the saved stage
    Call<> chapterCleared;                              // updates the red dot of the chapter rewards
    Call<std::shared_ptr<Model::r_stage>> stageEntered; // lets the battle go on in this chapter
    Call<> stageReached;                                // reports the stage to the attribution service
    Call<> releaseAssets;                               // gives freed memory back to the system

    // ---- for the server calls
    Call<bool> setClickPrevention; // nothing can be tapped while it is on
    Call<> reconnected;            // the network is back: the time without it was spent away
    Call<> endLoading;             // hides the loading indicator
    /// Opens the common popup with one button, which calls `pressed`. Returns none while another popup is
    /// open.
    std::function<Ref<Object>(const std::string& message, Call<> pressed)> showMessage;
    std::function<void(Ref<Object> popup)> closeMessage;

    // ---- for purchases
    Call<std::vector<std::shared_ptr<Model::reward_item>>> showPurchase; // the popup with what was bought
    Call<> mailCame;                                                     // lets the mailbox load the new mail
    Call<> shopChanged;                                                  // lets the open shop show the change
    Call<int> orderBooked; // reports a store purchase to the attribution service

    /// Opens the common popup with two buttons: its message, title, the text of yes, and the callback of yes.
    Call<std::string, std::string, std::string, Call<>> askYesNo;

    /// The store that the settings name. It decides which store page is opened, and which maintenance notice
    /// applies.
    State::STORE_TYPE storeType = State::STORE_TYPE::PLAYSTORE;
};

inline Hooks hooks;
