/*
 * Sets the effects of the guild's present level beside those of a level that the player steps
 * through. Open fills both sides and starts the comparison at the guild's own level; after that,
 * the arrows change only skillLevel and the target side.
 */
#include "guild/lobby/GuildLevelEffectPopupCtr.h"

#include "core/state/Message.h"
#include "core/state/Num.h"
#include "guild/GuildRules.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(GuildLevelEffectPopupCtr);

// The texts go to the children by position, so the labels in the layout must be in the order of
// this list: the member count first, the coin bonus fifth.
static void SetLevelEffect(const Object& labels, const Model::r_guild_level& level) {
    int line = 0;
    for (const std::string& key :
         {level.member_count_ex_tk, level.vice_guild_master_count_ex_tk, level.make_box_count_ex_tk,
          level.box_make_support_ex_tk, level.guild_coin_ratio_bonus_ex_tk})
        labels.Child(line++)->Get<Label>()->SetText(Message::GetMessage(key));
}

void GuildLevelEffectPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    Bind(currentEffects, "Panel/Main/CurrentEffect/Info/EffectText");
    Bind(targetEffects, "Panel/Main/TargetEffect/Info/EffectText");
    Bind(targetEffectTitleLabel, "Panel/Main/TargetEffect/Title");
    Bind(levelLabel, "Panel/Main/LevelSelecter/LevelLabel");
    BindClick(this, "Panel/Main/LevelSelecter/LeftButton", &GuildLevelEffectPopupCtr::ClickLeftButton);
    BindClick(this, "Panel/Main/LevelSelecter/RightButton", &GuildLevelEffectPopupCtr::ClickRightButton);
}

void GuildLevelEffectPopupCtr::Open() {
    // Needs a loaded guild. Starting here also drops the level that was browsed to the last time.
    skillLevel = Data().Guild->guild_level;
    SetLevelEffect(*currentEffects, *Guilds::Level(skillLevel));
    UpdateTargetEffect();
    GuildPopup::Open();
}

void GuildLevelEffectPopupCtr::Browse(int step) {
    SoundManager::Click();
    // Keeps the level within the table, since UpdateTargetEffect dereferences the row it looks up.
    // If the highest level is 20, a step right from 20 stays at 20, though the click is still
    // heard.
    skillLevel = std::clamp(skillLevel + step, Guilds::LowestLevel(), Guilds::HighestLevel());
    UpdateTargetEffect();
}

void GuildLevelEffectPopupCtr::UpdateTargetEffect() {
    const std::string level = Num::TwoDigits(skillLevel);
    targetEffectTitleLabel->SetText(Message::GetMessage("GUILD_LEVEL_EFFECT_LEVEL", {level}));
    levelLabel->SetText("Lv." + level);
    SetLevelEffect(*targetEffects, *Guilds::Level(skillLevel));
}
