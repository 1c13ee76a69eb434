#pragma once

#include "battle/BattleUnit.h"
#include "core/state/EventManager.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "growth/Prices.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/AimedSparks.h"

#include <array>

/// The tab of the hero's level: shows how strong the hero is, and has buttons that buy 1, 10, 100 or as many
/// levels as the gold pays for.
class OrvanLevelCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void OnShow() override;

private:
    struct Button {
        WeakRef<Sprite> sprite;
        WeakRef<Sprite> priceGround;
        WeakRef<Label> gold;
        WeakRef<Label> caption;
        WeakRef<Label> levels;
        WeakRef<Object> maxMark; // shown instead when too few levels are left
    };
    enum { MaxButton = 3 };

    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate(EVENT_TYPE type, const Parameters& parameters);
    void SetPlayer();
    void BannerUpdate();
    void RankUpdate();
    void LevelUpdate();
    void StatUpdate(const Model::battle_unit& unit);

    void CostUpdate();
    void GoldUpdate();
    void MaxButtonLevelUp(bool refresh);
    void ShowButton(Button& button, const BigInteger& price);
    int LevelsLeft() const;
    int LevelsPayable();

    void LevelUp(int button);
    void LevelUpEnd(int result, int button, int levels, const BigInteger& spent);
    void PlayEnhanceEffect(const Button& button, int levels);

    std::array<Button, 4> buttons;
    LevelPrices prices;        // known once the battle has posted the hero's stats
    BigInteger maxLevelUpGold; // the price on the last button

    WeakRef<Label> labelOrvanLevel;
    WeakRef<Label> labelOrvanAttack;
    WeakRef<Label> labelOrvanHp;
    WeakRef<Label> labelOrvanAttackSpeed;
    WeakRef<Label> labelOrvanMoveSpeed;
    WeakRef<Label> labelOrvanCritical;
    WeakRef<Label> labelOrvanCriticalDamage;
    WeakRef<Sprite> spriteCurEvolution;
    WeakRef<Sprite> spriteCurEvolution_rare;
    WeakRef<Skeleton> skeAni;
    WeakRef<Label> labelName;
    WeakRef<Sprite> spriteBanner;
    WeakRef<Label> labelBanner;
    AimedSparks sparks;
};
