#pragma once

/// The timers of the hero's anima rise, which all buff bars share.
struct AddAttackInfo {
    bool isAttackUpdate = false; // cooling down
    float maxAddAttackCoolSecond = 0;
    float curAddAttackCoolSecond = 0; // left
    float maxAddAttackTime = 0;
    float curAddAttackTime = 0;                // left
    bool isAddAttackSkillTimeUIUpdate = false; // a countdown has run since the login
};
