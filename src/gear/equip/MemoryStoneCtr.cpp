/*
 * Shows how many stones have gathered, counting back from the time at which the storage will be
 * full, and claims them. MemoryStoneGetInfoUpdate takes rate and storage time from the stats and
 * must run before anything is drawn; after that OnFrame redraws as the server's time moves on. A
 * claim asks for the amount last drawn.
 */
#include "gear/equip/MemoryStoneCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "engine/ui/Fades.h"
#include "gear/equip/EquipRules.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/Waiting.h"

#include <cmath>

COMPONENT(MemoryStoneCtr);

static constexpr int claimableAfterSeconds = 60;

void MemoryStoneCtr::OnCreate() {
    Bind(buttonGet, "ButtonGet");
    Bind(labelTime, "Time/LabelTime");
    Bind(spriteTimeBar, "Time/ForeSprite");
    Bind(labelGetAmount, "LabelAmount");
    BindClick(this, "ButtonGet", &MemoryStoneCtr::GetMemoryStone);
}

void MemoryStoneCtr::Init() {
    EventManager::Ins().AddListener(ORVAN_INFO_UPDATE, {this, &MemoryStoneCtr::MemoryStoneGetInfoUpdate});
    EventManager::Ins().AddListener(ORVAN_INFO_UPDATE_OPTION, {this, &MemoryStoneCtr::OnOption});
}

void MemoryStoneCtr::OnOption(EVENT_TYPE, Component*, const Parameters& parameters) {
    const int option = parameters[1].Int();
    // Only these two stats enter into the rate and the storage time, so changes to others are
    // ignored.
    if (option == State::OPTION::MEMORYSTONE_GET_UP_PS || option == State::OPTION::MEMORYSTONE_STORAGE_UP)
        MemoryStoneGetInfoUpdate();
}

// ---- gathering

void MemoryStoneCtr::MemoryStoneGetInfoUpdate() {
    if (!OwnedEquip(stoneGatherer)) return object().SetActive(false);
    using Common::OptionValueSum;
    rewardTime = memoryStoneStorage +
                 Num::OptionValueConversionInt(OptionValueSum(State::OPTION::MEMORYSTONE_STORAGE_UP));
    stonesPerSecond = Num::OptionValueConversionFloat(OptionValueSum(State::OPTION::MEMORYSTONE_GET_UP_PS));
    // Comes before ShowAtOnce, because the drawing is skipped while this isn't showing.
    object().SetActive(true);
    ShowAtOnce();
}

void MemoryStoneCtr::ShowAtOnce() {
    MemoryStoneGetInfoUIUpdate();
    // The drawing starts the bar's movement; completing it here spares the player a bar that
    // creeps up from an old position.
    barTween.Complete();
}

void MemoryStoneCtr::OnFrame() {
    if (shownAt != ServerNow()) MemoryStoneGetInfoUIUpdate();
}

void MemoryStoneCtr::MemoryStoneGetInfoUIUpdate() {
    // rewardTime is 0 until the stats have been read, and the bar's fill divides by it.
    if (rewardTime == 0 || !Showing()) return;
    shownAt = ServerNow();
    // The client's clock may be a little behind the server's, so the time left is cut to that of an empty
    // storage.
    const double left = std::nearbyint(TimeLeft(Data().p_equip_memorystone->max_time).TotalSeconds());
    const int remainSeconds = int(std::min<double>(left, rewardTime));
    // With a storage of 3600 seconds and 3000 left, 600 seconds have gathered, which at 0.5 a
    // second makes 300 stones.
    const int gatheredSeconds = rewardTime - remainSeconds;
    gathered = Num::MultiplyFloor(gatheredSeconds, stonesPerSecond);

    labelTime->SetText(HoursText(TimeSpan::FromSeconds(remainSeconds)));
    labelGetAmount->SetText(Num::MarkNum(gathered) + "/" +
                            Num::MarkNum(Num::MultiplyFloor(rewardTime, stonesPerSecond)));
    barTween.Kill();
    // Aims one second ahead, which is how long the movement takes, so the bar glides on between
    // redraws instead of lagging behind. The cut to 1 keeps a full storage from overshooting.
    barTween = FillTo(*spriteTimeBar, std::min(float(gatheredSeconds + 1) / float(rewardTime), 1.f), 1)
                   .Easing(Ease::Linear)
                   .InRealTime();

    buttonGet->SetEnabled(gatheredSeconds >= claimableAfterSeconds);
}

// ---- the claim

void MemoryStoneCtr::GetMemoryStone(Object* button) {
    // The button goes by time, not by amount: at 0.01 a second, 60 seconds enable it but round
    // down to 0 stones.
    if (gathered < 1) return;
    // Keeps the amount that was sent, as OnFrame may change gathered before the reply.
    const auto finish = [this, amount = gathered](int result) {
        if (result == 1) GetMemoryStoneResult(amount);
    };
    DataUpdateManager::Ins().GetMemoryStone(BalanceWith({Item::MemoryStone, gathered}),
                                            DisableButtonUntil(*button, this, finish));
}

void MemoryStoneCtr::GetMemoryStoneResult(const BigInteger& amount) {
    MemoryStoneGetInfoUpdate();
    Ui().getRewardLineCtr->GetObject({Item::MemoryStone, amount});
}
