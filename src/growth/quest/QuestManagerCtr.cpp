#include "growth/quest/QuestManagerCtr.h"

#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "shell/widgets/TableRows.h"

using State::OPTION;

COMPONENT(QuestManagerCtr);

static constexpr int batches[] = {100, 10, 1}; // levels per tap, by tab

void QuestManagerCtr::Init() {
    Bind(slide, "");
    for (EVENT_TYPE type : {ORVAN_INFO_UPDATE, ORVAN_INFO_UPDATE2, ORVAN_INFO_UPDATE_OPTION,
                            UNIT_OPTION_CAL_COMPLETE, GUILD_TREASURE_UPDATE, EQUIP_REMODELING_CAL_COMPLETE,
                            ANCIENT_EQUIP_SET_CAL_COMPLETE, QUESET_LEVEL_UP, COSTUME_ENHANCE})
        EventManager::Ins().AddListener(type, {this, &QuestManagerCtr::OnEvent});
}

void QuestManagerCtr::UISetting() {
    Bind(filter, "MaxOnOff");
    Bind(scrollView, "ScrollView");
    Bind(table, "ScrollView/Table");
    tabs.Bind(*this, {"Button/100UpButton", "Button/10UpButton", "Button/1UpButton"}, TabRow::listLook,
              {this, &QuestManagerCtr::ClickTabButton});
    tabs.Select(2);
    filter->OnChange({this, &QuestManagerCtr::MaxOnoff});

    const auto& quests = Data().r_quest_list;
    questCtrList = MakeRows<QuestCtr>(table->object(), quests.size());
    for (size_t i = 0; i < quests.size(); ++i) questCtrList[i]->init(quests[i]);
    MaxOnoff();
}

void QuestManagerCtr::Open() {
    if (questCtrList.empty()) OptionCal();
    filter->Apply(questCtrList, *table);
    ScreenCtr::Open();
}

void QuestManagerCtr::Close() {
    slide->Lower();
    ScreenCtr::Close();
}

void QuestManagerCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case ORVAN_INFO_UPDATE:
        if (std::exchange(isHeroKnown, true)) return; // later changes come with the events below
        [[fallthrough]];
    case ORVAN_INFO_UPDATE2:
    case UNIT_OPTION_CAL_COMPLETE:
    case GUILD_TREASURE_UPDATE:
    case EQUIP_REMODELING_CAL_COMPLETE:
    case ANCIENT_EQUIP_SET_CAL_COMPLETE:
        OptionCal();
        GetGoldPS();
        break;
    case ORVAN_INFO_UPDATE_OPTION:
        OptionCal(OPTION(parameters[1].Int()));
        break;
    case COSTUME_ENHANCE:
        if (parameters.size() == 0) break;
        Data().AllOption();
        OptionCal(OPTION(parameters[0].Int()));
        break;
    default: // a quest has a higher level
        GetGoldPS();
    }
}

// ---- the player's stats

void QuestManagerCtr::OptionCal() {
    if (questCtrList.empty()) UISetting();
    const auto percent = [](OPTION option) { return Num::Percent(Common::OptionValueSum(option)); };
    const QuestOptions options{
        .rewardUp = percent(OPTION::QUEST_REWARD_UP),
        .rewardEnhance = percent(OPTION::QUEST_REWARD_ENHANCE),
        .costDown = percent(OPTION::QUEST_UPGRADE_COST_DOWN),
        .costEnhance = percent(OPTION::QUEST_COST_REDUCE_ENHANCE),
        .timeDown = Num::OptionValueConversionInt(Common::OptionValueSum(OPTION::QUEST_TIME_DOWN)),
    };
    for (const auto& quest : questCtrList) quest->SetOption(options);
}

void QuestManagerCtr::OptionCal(OPTION option) {
    switch (option) {
    case OPTION::QUEST_REWARD_UP:
    case OPTION::QUEST_REWARD_ENHANCE:
    case OPTION::QUEST_TIME_DOWN:
        OptionCal();
        GetGoldPS();
        break;
    case OPTION::QUEST_UPGRADE_COST_DOWN:
    case OPTION::QUEST_COST_REDUCE_ENHANCE:
        OptionCal();
        break;
    default:
        break;
    }
}

BigInteger QuestManagerCtr::GetGoldPSData() const {
    BigInteger sum;
    for (const auto& quest : questCtrList) sum += quest->GetGoldPS();
    return sum;
}

void QuestManagerCtr::GetGoldPS() { Post(GET_GOLD_UPDATE, this, {GetGoldPSData()}); }

// ---- what is shown

void QuestManagerCtr::ClickTabButton(int tab) {
    for (const auto& quest : questCtrList) quest->QuestCostUIUpdate(batches[tab]);
    MaxOnoff();
}

void QuestManagerCtr::MaxOnoff() {
    filter->Apply(questCtrList, *table);
    scrollView->Reset();
}
