/*
 * Shows the three balances and the amounts that come and go. The events fall into two groups: the
 * plain ones read a balance again and rewrite its label, while those ending in EFFECT only pop up
 * the amount they carry and leave the balance as it is. Whoever changes a balance therefore needs
 * an event of the first group, or a direct call of an update method, for the new total to appear.
 * The plus buttons lead to the shop.
 */
#include "shell/bars/ResourceInfoCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/bars/BottomInfoCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(ResourceInfoCtr);

void ResourceInfoCtr::Init() {
    Bind(elixir_txt, "Elixir/Label");
    Bind(gold_txt, "Gold/Label");
    Bind(dia_txt, "Dia/Label");
    Bind(elixir_txt_get.label, "Elixir/LabelGet");
    Bind(gold_txt_get.label, "Gold/LabelGet");
    Bind(dia_txt_get.label, "Dia/LabelGet");
    BindClick(this, "Gold/PlusBtn", &ResourceInfoCtr::ClickGoldBtn);
    BindClick(this, "Dia/PlusBtn", &ResourceInfoCtr::ClickDiaBtn);
    // The labels are filled once here, since the events only report later changes.
    UpdateResourceInfo();
    for (EVENT_TYPE type : {GET_GOLD, ORVAN_LEVEL_UP, QUESET_LEVEL_UP, GET_GOLD_EFFECT, CONSUM_GOLD_EFFECT,
                            GET_ELIXIR, GET_HIGH_ELIXIR, GET_ELIXIR_EFFECT, CONSUM_ELIXIR_EFFECT, GET_DIA,
                            GET_DIA_EFFECT, CONSUM_DIA_EFFECT, GACHA, MAIL_REFRESH})
        EventManager::Ins().AddListener(type, {this, &ResourceInfoCtr::OnEvent});
}

// ---- balances

void ResourceInfoCtr::UpdateGoldInfo() { gold_txt->SetText(BalanceText(Item::Gold)); }
void ResourceInfoCtr::UpdateElixirInfo() { elixir_txt->SetText(BalanceText(Item::Elixir)); }
void ResourceInfoCtr::UpdateDiaInfo() { dia_txt->SetText(BalanceText(Item::Dia)); }

void ResourceInfoCtr::UpdateResourceInfo() {
    UpdateGoldInfo();
    UpdateElixirInfo();
    UpdateDiaInfo();
}

void ResourceInfoCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GET_GOLD:
    case ORVAN_LEVEL_UP:
    case QUESET_LEVEL_UP:
        return UpdateGoldInfo();
    case GET_ELIXIR:
    case GET_HIGH_ELIXIR:
        // The further event goes out only while this bar shows, but the elixir label is refreshed
        // either way.
        if (Showing()) Post(ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE, this);
        return UpdateElixirInfo();
    case GET_DIA:
        return UpdateDiaInfo();
    // A summon refreshes elixir and diamonds but not gold.
    case GACHA:
        UpdateElixirInfo();
        return UpdateDiaInfo();
    case MAIL_REFRESH:
        return UpdateResourceInfo();

    case GET_GOLD_EFFECT:
        return gold_txt_get.Show(Num::MarkNum(parameters[0].Big()), true);
    case CONSUM_GOLD_EFFECT:
        // The last argument picks sign and colour, so the event should carry the amount spent
        // without a minus of its own.
        return gold_txt_get.Show(Num::MarkNum(parameters[0].Big()), false);
    case GET_ELIXIR_EFFECT:
        return elixir_txt_get.Show(Num::MarkNum(parameters[0].Big()), true);
    case CONSUM_ELIXIR_EFFECT:
        return elixir_txt_get.Show(Num::MarkNum(parameters[0].Big()), false);
    // Diamonds are written out in full.
    case GET_DIA_EFFECT:
        return dia_txt_get.Show(parameters[0].Big().Text(), true);
    case CONSUM_DIA_EFFECT:
        return dia_txt_get.Show(parameters[0].Big().Text(), false);
    default:
        return;
    }
}

// ---- the way to the shop

void ResourceInfoCtr::ClickGoldBtn(Object* go) { OpenShop(go, 1); }
void ResourceInfoCtr::ClickDiaBtn(Object* go) { OpenShop(go, 0); }

void ResourceInfoCtr::OpenShop(Object* go, int tab) {
    if (go) SoundManager::Click();
    const WeakRef<UIManager> ui = SceneManager::Ins().uiManager;
    // This only moves the highlight in the bottom bar, as the tap didn't happen there. The shop
    // itself is opened by the next call.
    ui->bottomInfoCtr->AllCloseAndShopOpen();
    ui->ShopOpen(tab);
}
