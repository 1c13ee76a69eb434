#pragma once

#include "core/state/State.h"
#include "engine/Callback.h"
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
    Callback<> secondPassed;             // updates the red dots that depend on the time
    Callback<bool, bool> progressSynced; // red dots: for unread mail, for a mission's reward
    Callback<> stageHpLoaded;            // gives the battle the hit points of the saved stage
    Callback<> chapterCleared;           // updates the red dot of the chapter rewards
    Callback<std::shared_ptr<Model::r_stage>> stageEntered; // lets the battle go on in this chapter
    Callback<> stageReached;                                // reports the stage to the attribution service
    Callback<> releaseAssets;                               // gives freed memory back to the system

    // ---- for the server calls
    Callback<bool> setClickPrevention; // nothing can be tapped while it is on
    Callback<> reconnected;            // the network is back after so long that the player is paid for it
    Callback<> endLoading;             // hides the loading indicator
    /// Opens the common popup with one button, which calls `pressed`. Returns none while another popup is
    /// open.
    std::function<WeakRef<Object>(const std::string& message, Callback<> pressed)> showMessage;
    std::function<void(WeakRef<Object> popup)> closeMessage;

    // ---- for purchases
    Callback<std::vector<std::shared_ptr<Model::reward_item>>> showPurchase; // the popup with what was bought
    Callback<> mailArrived;    // lets the mailbox load the new mail
    Callback<> shopChanged;    // lets the open shop show the change
    Callback<int> orderBooked; // reports a store purchase to the attribution service

    /// Opens the common popup with two buttons: its message, title, the text of yes, and the callback of yes.
    Callback<std::string, std::string, std::string, Callback<>> askYesNo;

    /// The store that the settings name. It decides which store page is opened, and which maintenance notice
    /// applies.
    State::STORE_TYPE storeType = State::STORE_TYPE::PLAYSTORE;
};

inline Hooks hooks;
