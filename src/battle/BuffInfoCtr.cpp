/*
 * Drives the icons of the anima rise and of the bought buffs. The anima rise is counted by
 * one-second timers whose handles and remaining seconds live in DataManager, so a strip can carry
 * on where another left off. The effect's time runs down first; its end fills the cool-down, and
 * the end of that makes the skill ready. Bought buffs need no such count, as a routine for each
 * icon reads the time left anew. Init has to come first, since it binds the icons and registers
 * for the events that start all this.
 */
#include "battle/BuffInfoCtr.h"

#include "battle/HeroCtr.h"
#include "battle/HeroStats.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "shell/widgets/Countdown.h"

COMPONENT(BuffInfoCtr);

using State::OPTION;

void BuffInfoCtr::Init() {
    // A bound sprite shows that Init has run. A second pass would register the listener again.
    if (animaRise.sprite) return;
    BindIcon(animaRise, "AddAttack");
    // The order is the buff's number: 0 attack, 1 speed, 2 gold. IsUnlimited and GetBuffTime are
    // asked by the same number.
    BindIcon(buffs[0], "AttackUp");
    BindIcon(buffs[1], "MoveSpeedUp");
    BindIcon(buffs[2], "GetGoldUp");
    EventManager::Ins().AddListener({GET_GIFT, ANIMARISE_USE, GUILDRAID_BATTLE_END, ORVAN_INFO_UPDATE_OPTION},
                                    {this, &BuffInfoCtr::OnEvent});
}

void BuffInfoCtr::BindIcon(Icon& icon, const std::string& path) {
    Bind(icon.sprite, path + "/SkillIcon");
    Bind(icon.label, path + "/Label");
    Bind(icon.unlimited, path + "/UnLimitSprite");
    icon.unlimited->SetActive(false);
}

void BuffInfoCtr::Icon::SetOn(bool isOn) {
    sprite->SetColor(isOn ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
}

void BuffInfoCtr::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    AddAttackInfo& info = Data().addAttackInfo;
    switch (type) {
    case GET_GIFT:
        BuffInfoUpdate();
        break;
    case ANIMARISE_USE:
        if (!dynamic_cast<HeroCtr*>(sender)) break;
        animaRise.SetOn(true);
        animaRise.label->object().SetActive(true);
        // Hidden strips come here too, but they only write the same full time; AnimaRiseDuration
        // sets a timer just for one that shows.
        info.curAddAttackTime = info.maxAddAttackTime;
        AnimaRiseDuration();
        break;
    case GUILDRAID_BATTLE_END: // the raid's end cuts the anima rise short
        // Ending sets the time to 0, so a second strip that shows finds nothing left to end and
        // ANIMARISE_END isn't posted twice.
        if (Showing() && info.curAddAttackTime > 0) EndAnimaRise();
        break;
    case ORVAN_INFO_UPDATE_OPTION: {
        const int option = parameters[1].Int();
        if (option == OPTION::ANIMA_RISE_COOL_DOWN || option == OPTION::ANIMARISE_MOVE_SPEED_UP ||
            option == OPTION::ADD_ATTACK)
            AddAttackSkillTimeUpdate();
        break;
    }
    default:
        break;
    }
}

// ---- anima rise

static bool HasAnimaRise() { return Data().p_orvan_skill_list.Has(Model::animaRiseSkill); }

void BuffInfoCtr::AddAttackSkillTimeUpdate() {
    if (!Showing()) return;
    if (!HasAnimaRise()) return AddAttackSkillTimeUIUpdate();
    DataManager& data = Data();
    AddAttackInfo& info = data.addAttackInfo;
    const auto skill =
        FindOne(data.r_orvan_skill_list, &Model::r_orvan_skill::skill_id, Model::animaRiseSkill);
    info.maxAddAttackCoolSecond = SkillCoolTime(*skill);
    // A shorter cool-down also shortens the one under way: with 50 seconds left and a new maximum
    // of 40, 40 remain, while 30 would stay 30. An effect that is already running keeps its time.
    info.curAddAttackCoolSecond = std::min(info.curAddAttackCoolSecond, info.maxAddAttackCoolSecond);
    info.maxAddAttackTime = SkillDuration(*skill);
    // Only the call that finds the flag unset goes on, and starts the first cool-down count. Later
    // calls just refresh the limits, so a change of options doesn't begin a new cool-down.
    if (std::exchange(info.isAddAttackSkillTimeUIUpdate, true)) return;
    info.isAttackUpdate = true;
    AddAttackSkillTimeUIUpdate();
}

void BuffInfoCtr::AddAttackSkillTimeUIUpdate() {
    if (!Showing()) return;
    DataManager& data = Data();
    const AddAttackInfo& info = data.addAttackInfo;
    // The effect goes before the cool-down: while it lasts, the label belongs to its count.
    if (info.curAddAttackTime > 0) return AnimaRiseDuration();
    animaRise.SetOn(false);
    animaRise.label->object().SetActive(info.isAttackUpdate);
    if (!info.isAttackUpdate) return; // the anima rise is ready, or not learnt yet
    animaRise.label->SetText(ClockText(int(info.curAddAttackCoolSecond)));
    // Strips share this timer, so the pending one has to go first. Two at once would take two
    // seconds off for each that passes.
    data.tween_add_attack_skill_ui.Kill();
    data.tween_add_attack_skill_ui =
        CallAfter(*this, 1, {this, &BuffInfoCtr::OnCoolSecondPassed}).InRealTime();
}

void BuffInfoCtr::OnCoolSecondPassed() {
    AddAttackInfo& info = Data().addAttackInfo;
    // A tick on a hidden strip takes nothing off, and AddAttackSkillTimeUIUpdate then sets no new
    // timer. The count rests until a strip that shows calls it again.
    if (Showing()) info.curAddAttackCoolSecond -= 1;
    // Fractions are rounded up to a whole tick: 2.5 seconds go to 1.5, 0.5 and -0.5, so the skill
    // is ready after three.
    if (info.curAddAttackCoolSecond > 0) return AddAttackSkillTimeUIUpdate();
    info.isAttackUpdate = false;
    animaRise.label->object().SetActive(false);
    Post(ANIMARISE_READY, this);
}

void BuffInfoCtr::AnimaRiseDuration() {
    if (!Showing()) return;
    DataManager& data = Data();
    animaRise.label->SetText(ClockText(int(data.addAttackInfo.curAddAttackTime)));
    data.tween_anima_duration.Kill();
    data.tween_anima_duration = CallAfter(*this, 1, {this, &BuffInfoCtr::OnActiveSecondPassed}).InRealTime();
}

void BuffInfoCtr::OnActiveSecondPassed() {
    AddAttackInfo& info = Data().addAttackInfo;
    if (Showing()) info.curAddAttackTime -= 1;
    if (info.curAddAttackTime > 0) return AnimaRiseDuration();
    EndAnimaRise();
}

void BuffInfoCtr::EndAnimaRise() {
    DataManager& data = Data();
    AddAttackInfo& info = data.addAttackInfo;
    // When the raid's end calls this, a tick is still pending and would end the effect a second
    // time.
    data.tween_anima_duration.Kill();
    // Must be 0 before AddAttackSkillTimeUIUpdate, which would otherwise go on with the effect's
    // count. The cool-down starts only now, at full length: 10 seconds of effect and 60 of
    // cool-down make 70 between uses.
    info.curAddAttackTime = 0;
    info.curAddAttackCoolSecond = info.maxAddAttackCoolSecond;
    info.isAttackUpdate = true;
    AddAttackSkillTimeUIUpdate();
    Post(ANIMARISE_END, this);
}

/// Puts the anima rise back to its state after a login: it's ready a second later.
void BuffInfoCtr::ResetAttack() {
    // Killed before the record is cleared, or a late tick would run EndAnimaRise on the blank one.
    Data().tween_anima_duration.Kill();
    Data().addAttackInfo = {};
}

// ---- bought buffs

void BuffInfoCtr::BuffInfoUpdate() {
    for (int i = 0; i < int(buffs.size()); ++i) {
        // The old routine has to stop, or two would write to the same icon. Starting anew also
        // wakes icons whose routine ended when their buff ran out.
        buffs[i].countdown.Stop();
        buffs[i].countdown = Start(CountDown(i));
    }
}

static bool IsUnlimited(int buff) {
    const Model::p_buff& buffs = *Data().p_buff;
    return std::array{buffs.attack_up_unlimit, buffs.speed_up_unlimit, buffs.get_gold_unlimit}[buff] == 1;
}

static std::string TimeText(TimeSpan left) {
    if (left.Days() > 0) return std::to_string(left.Days()) + Message::GetMessage("BATTLE_BUFF_TIME");
    // ClockText gets minutes here, not seconds as for the anima rise: 2 hours and 5 minutes go in
    // as 125. The last minute stays at "00:01", so a buff that is still on never shows zero.
    return left.TotalMinutes() > 1 ? ClockText(left.Hours() * 60 + left.Minutes()) : "00:01";
}

Routine BuffInfoCtr::CountDown(int buff) {
    Icon& icon = buffs[buff];
    const bool isUnlimited = IsUnlimited(buff);
    icon.unlimited->SetActive(isUnlimited);
    icon.label->SetText("");
    icon.SetOn(isUnlimited);
    if (isUnlimited) co_return;
    for (;;) {
        // Read anew on each pass rather than counted down, so late wake-ups don't add up to an
        // error. Exactly 0 ticks still counts as on; below that the icon turns grey and the
        // routine ends.
        const TimeSpan left = Model::p_buff::GetBuffTime(buff);
        const bool isOn = left.ticks >= 0;
        icon.SetOn(isOn);
        icon.label->SetText(isOn ? TimeText(left) : "");
        if (!isOn) co_return;
        co_await Seconds(1);
    }
}
