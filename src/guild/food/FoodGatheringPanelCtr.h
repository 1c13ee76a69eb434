#pragma once

#include "core/model/Model.h"
#include "guild/GuildPopup.h"
#include "guild/GuildRows.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/TabRow.h"

class ExpeditionItemCtr;

/// The guild's job board: the player's own jobs on one tab, on the other those that the player may support.
class FoodGatheringPanelCtr : public PopupCtr {
public:
    enum EXPEDITION_PANAL_STATE { GATHERING, SUPPORT };
    /// Whether a request for the list also asks for new offers.
    enum Renewal { None, Paid, Free };

    void OnCreate() override;
    void Open() override;
    /// Returns to the lobby.
    void ClickClose(Object* button) override;

    // ---- requests; `done` runs first when the answer has come
    void GuildExpeditionList(Renewal renewal, Callback<> done = {});
    void GuildExpeditionSet(const Model::p_guild_product& job);
    void GuildExpeditionSupportSet(const Model::p_guild_product& job);
    void GuildExpeditionRewardGet(const Model::p_guild_product& job, bool isSupport);
    void UpdateFoodGatheringPanel();

private:
    void OnListed(Renewal renewal, int code);
    void OnJobTaken(int code);
    void OnClaimed(const Model::p_guild_product& job, int code);

    void ClickTabButton(int tab);
    void ClickReflashButton();
    void UpdateAllowance();
    void UpdateRows();
    void OnReflashReady();
    void OnSupportReady();

    EXPEDITION_PANAL_STATE state = GATHERING;
    bool isListed = false; // the list has arrived since the panel was opened
    TabRow tabs;
    WeakRef<Label> allowanceTitle;
    WeakRef<Label> allowanceCount;
    WeakRef<Object> goReflashTime;
    WeakRef<Object> goSupportCoolTime;
    WeakRef<Countdown> reflashTimeCount;
    WeakRef<Countdown> supportCoolTimeCount;
    WeakRef<GuildRows> rows;
    WeakRef<Object> goEmpty;
    std::vector<WeakRef<ExpeditionItemCtr>> items;
    Pending action; // the player's own request, about a job or new offers
};

/// Asks before the offers are renewed for diamonds.
class InitGatheringListPopupCtr : public GuildDialog {
public:
    void Open() override;

private:
    void OnConfirm() override;
};
