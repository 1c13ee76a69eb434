#include "shell/popups/ItemGetPopUpCtr.h"

#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(ItemGetPopUpCtr);

static constexpr size_t boxesInRow = 5;
static constexpr size_t boxesThatScroll = 16;

void ShowRewards(const Model::List<Model::reward_item>& rewards, const RewardOptions& options) {
    Ui().itemGetPopUpCtr->Open(rewards, options);
}

void ItemGetPopUpCtr::OnCreate() {
    Bind(btnBlackBG, "BlackBG");
    Bind(btnClose, "btnClose");
    Bind(hint, "LabelHint");
    Bind(band, "Band");
    Bind(titleLabel, "LabelTitle");
    Bind(scrollView, "ScrollView");
    Bind(grid, "ScrollView/Grid");
    BindClick(this, "BlackBG", &ItemGetPopUpCtr::ClickClose);
    BindClick(this, "btnClose", &ItemGetPopUpCtr::ClickClose);
    // The list covers the backdrop, so a tap on it does what a tap on the backdrop does.
    SetClick(scrollView->object(), {this, [this](Object*) { ClickClose(btnBlackBG.Get()); }});

    hooks.showPurchase = {this, [this](auto rewards) { Open(rewards, {}); }};
}

void ItemGetPopUpCtr::Init() {
    EventManager::Ins().AddListener(GET_SPECIALREWARD, {this, &ItemGetPopUpCtr::OnEvent});
}

void ItemGetPopUpCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    Open(parameters[0].List<std::shared_ptr<Model::reward_item>>(), {});
}

void ItemGetPopUpCtr::Open(Model::List<Model::reward_item> rewards, RewardOptions options) {
    constexpr const char* titles[] = {"COMMON_GET_UNIT", "COMMON_GET_EQUIP", "COMMON_GET_ITEM"};
    if (!Showing()) {
        itemBoxCtrList.clear();
        title = options.title;
        isRewardAD = false;
        isSkip = true;
    }
    if (title != options.title) title = ITEM_GET;
    isRewardAD |= options.isRewardAD;
    actions.push_back(std::move(options.closed));
    btnClose->SetActive(isRewardAD);
    hint->SetActive(!isRewardAD);
    titleLabel->SetText(Message::GetMessage(titles[int(title)]));
    const size_t before = itemBoxCtrList.size();
    Add(rewards);
    Open();
    SoundManager::Instance().PlaySFX(SoundManager::SFX_GET_REWARD);
    if (reveal.Done()) reveal = Start(PlayGetEffect(before)); // a running one goes on to these
}

void ItemGetPopUpCtr::Add(const Model::List<Model::reward_item>& rewards) {
    const size_t before = itemBoxCtrList.size(), count = before + rewards.size();
    itemBoxCtrList =
        before == 0 ? ShowRows<ItemBoxCtr>(*grid, count) : MakeRows<ItemBoxCtr>(grid->object(), count);
    for (size_t i = before; i < count; ++i) {
        itemBoxCtrList[i]->scrollView = scrollView;
        itemBoxCtrList[i]->Init(*rewards[i - before]);
    }
    if (std::ranges::any_of(rewards, [](const auto& reward) { return reward->first; })) isSkip = false;
    FitTo(count);
    grid->SetMiddle(count < boxesThatScroll);
    grid->Reposition();
    if (before == 0) scrollView->Reset();
}

/// Makes the band as high as its rows, up to four and a half: the half row tells that there is more.
void ItemGetPopUpCtr::FitTo(size_t count) {
    constexpr float rowHeight = 190, maxRows = 4.5f, margin = 40;
    const float rows = std::clamp(float((count + boxesInRow - 1) / boxesInRow), 1.f, maxRows);
    const float edge = rows * rowHeight / 2 + margin;
    scrollView->SetHeight(rows * rowHeight + margin);
    band->SetHeight(2 * edge);
    titleLabel->object().SetPosition({0, edge + 70});
    hint->SetPosition({0, -edge - 60});
    btnClose->SetPosition({0, -edge - 100});
}

Routine ItemGetPopUpCtr::PlayGetEffect(size_t from) {
    co_await NextFrame();
    for (size_t i = from; i < itemBoxCtrList.size(); ++i) {
        const size_t count = itemBoxCtrList.size();
        const bool endsLaterRow = i > boxesInRow && (i + 1) % boxesInRow == 0;
        const bool scrollNext = endsLaterRow && count >= boxesThatScroll && i != count - 1;
        co_await itemBoxCtrList[i]->GetEffect(scrollNext, i <= 30 ? 0.5f : 0.75f);
    }
    isSkip = true;
}

void ItemGetPopUpCtr::ClickClose(Object* button) {
    if (isGachaPlaying || (isRewardAD && button == btnBlackBG.Get())) return;
    SoundManager::Click();
    if (!isSkip) {
        for (const WeakRef<ItemBoxCtr>& box : itemBoxCtrList) box->isSkip = true;
        return;
    }
    Close();
    for (const Callback<>& action : std::exchange(actions, {})) action(); // which may open the popup again
}
