#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/bars/BuffStrip.h"

#include <array>

/// The strip of icons with the hero's anima rise and the player's three bought buffs. It also counts the
/// seconds of the anima rise, and posts events when the skill is ready and when its effect ends. Several bars
/// have such a strip: they share one count, which goes on only while one of them shows.
class BuffInfoCtr : public BuffStrip {
public:
    void Init() override;
    void BuffInfoUpdate() override;
    void AddAttackSkillTimeUpdate() override;
    void AddAttackSkillTimeUIUpdate() override;
    void ResetAttack() override;

private:
    struct Icon {
        WeakRef<Sprite> sprite;
        WeakRef<Label> label;
        WeakRef<Object> unlimited;
        RoutineHandle countdown;

        void SetOn(bool isOn);
    };

    void BindIcon(Icon& icon, const std::string& path);
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnCoolSecondPassed();
    void AnimaRiseDuration();
    void OnActiveSecondPassed();
    void EndAnimaRise();
    Routine CountDown(int buff);

    Icon animaRise;
    std::array<Icon, 3> buffs; // by their number in p_buff
};
