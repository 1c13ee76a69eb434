#include "battle/BattleBackGroundCtr.h"

#include "battle/BattleSceneManager.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/motion/Particles.h"
#include "shell/MainSceneState.h"
#include "shell/UIManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(BattleBackGroundCtr);

void BattleBackGroundCtr::OnCreate() {
    BindLayer(back, "BackGound1");
    BindLayer(front, "BackGound2");
    front.width = 2304;
    back.width = Find<Sprite>("BackGound1/ForeSprite")->Width();
    Bind(effectPos, "EffectPos");
    Bind(damagePanel, "DamagePanel");
    Bind(goGuildRaidBackGround, "GuildRaidBackground");
    Bind(spriteGuildRaidBackGround, "GuildRaidBackground/BackSprite");
    damagePanel->SetParent(*front.object);
    EventManager::Ins().AddListener(
        {BOSS_KILL_CHANGE, NEXT_CONTINENT, NEXT_STAGE, GOLEMDUNGEON_JOIN, GOLEMDUNGEON_BATTLE_END, MAP_CHANGE,
         GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_END_MAP_CHANGE, ARENA_BATTLE_JOIN, ARENA_BATTLE_MAP_CHANGE,
         ARENA_BATTLE_END_MAP_CHANGE, EXPEDITION_JOIN, EXPEDITION_MAP_CHANGE, EXPEDITION_END_MAP_CHANGE,
         STAGE_REFRESH, GUILDRAID_JOIN, GUILDRAID_BATTLE_MAP_CHANGE, GUILDRAID_BATTLE_END_MAP_CHANGE},
        {this, &BattleBackGroundCtr::OnEvent});
}

void BattleBackGroundCtr::BindLayer(Layer& layer, const char* path) {
    Bind(layer.object, path);
    for (int i = 0; i < 3; ++i) layer.sprites[i] = layer.object->Child(i)->Get<Sprite>();
}

void BattleBackGroundCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case NEXT_CONTINENT:
    case NEXT_STAGE:
        if (mainScene.mode != Mode::Stage) break;
        if (parameters[0].Int() != checkContinentID) MapChange(parameters[0].Int());
        MapMove(moveSpeed);
        break;
    case STAGE_REFRESH:
        if (mainScene.mode != Mode::Stage) break;
        MapChange(parameters[0].Int());
        MapMove(moveSpeed);
        hooks.releaseAssets();
        break;
    case MAP_CHANGE:
    case GOLEMDUNGEON_MAP_CHANGE:
    case GOLEMDUNGEON_END_MAP_CHANGE:
    case ARENA_BATTLE_MAP_CHANGE:
    case ARENA_BATTLE_END_MAP_CHANGE:
    case EXPEDITION_MAP_CHANGE:
    case EXPEDITION_END_MAP_CHANGE:
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        MapMoveStop();
        MapChange(parameters[0].Int());
        hooks.releaseAssets();
        break;
    case GUILDRAID_BATTLE_MAP_CHANGE:
        MapMoveStop();
        GuildRaidMapChange(*parameters[0].Record<Model::r_guild_raid_boss>());
        break;
    default: // the fight ends or is about to move to another map
        MapMoveStop();
        break;
    }
}

// ---- scrolling

void BattleBackGroundCtr::Layer::Move(float step, float seconds) {
    Stop();
    move = MoveXTo(*object, object->Position().x - step, seconds)
               .Easing(Ease::Linear)
               .InRealTime()
               .OnEnd({object.Get(), [this] { Stop(); }});
}

/// Ends a scroll. The layer steps back by the width of one picture, which nobody sees: the pictures repeat.
void BattleBackGroundCtr::Layer::Stop() {
    move.Kill();
    const Vec2 position = object->Position();
    if (position.x < 0) object->SetPosition({position.x + width, position.y});
}

void BattleBackGroundCtr::MapMove(float seconds) {
    constexpr float step = 1024;      // as far as the monster walks
    constexpr float longWay = 100000; // farther out, floats are too coarse to move particles smoothly
    moveSpeed = seconds;
    back.Move(step / 2, seconds);
    front.Move(step, seconds);
    moveEffects.Kill();
    if (effectPos->Position().x < -longWay) effectPos->SetPosition({});
    moveEffects = MoveBy(*effectPos, {-step, 0}, seconds).Easing(Ease::Linear).InRealTime();
}

void BattleBackGroundCtr::MapMoveStop() {
    back.Stop();
    front.Stop();
    moveEffects.Kill();
    effectPos->SetPosition({});
}

// ---- maps

void BattleBackGroundCtr::Layer::Show(const std::string& atlas, const std::string& sprite) {
    for (const WeakRef<Sprite>& each : sprites) {
        each->SetAtlas(atlas);
        each->SetSprite(sprite);
    }
}

/// The atlas of a map and the name with which its pictures begin. A map without an atlas gets those of the
/// other one.
static std::pair<std::string, std::string> MapArt(int map, int other) {
    const auto atlas = [](int id) {
        return LoadAssetBundle::Ins().GetAtlas("BattleBackground", std::to_string(id) + "Atlas");
    };
    const int shown = atlas(map).empty() ? other : map;
    return {atlas(shown), std::to_string(shown)};
}

void BattleBackGroundCtr::MapChange(int continent_id) {
    checkContinentID = continent_id;
    const auto [atlas, name] = MapArt(continent_id, 310101);
    back.Show(atlas, name + "_background");
    front.Show(atlas, name + "_front");
    if (continent_id != oldBgID) ShowBgEffect(continent_id);

    if (mainScene.isSavingOn) return;
    if (!Ui().CheckGuildRaidPopup()) SoundManager::Instance().PlayMapBGM(continent_id);
    ShowGuildRaid(false);
}

void BattleBackGroundCtr::ShowBgEffect(int continent_id) {
    oldBgID = continent_id;
    if (goBgEffect) goBgEffect->Destroy();
    goBgEffect = PrefabManager::Ins().LoadBgEffectprefab(continent_id, *back.object);
    if (!goBgEffect) return;
    goBgEffect->SetScale(back.sprites[0]->Width() / 2048);
    goBgEffect->SetPosition(back.sprites[1]->object().Position());
    // The layer steps back now and then. The particles in the air mustn't step back with it.
    for (Particles* each : goBgEffect->GetInChildren<Particles>()) {
        each->SetSpace(&object());
        each->Play();
    }
}

void BattleBackGroundCtr::GuildRaidMapChange(const Model::r_guild_raid_boss& boss) {
    const auto raid = FindOne(Data().r_guild_raid_list, &Model::r_guild_raid::raid_boss, boss.raid_boss_id);
    const auto [atlas, name] = MapArt(raid->background, 330101);
    spriteGuildRaidBackGround->SetAtlas(atlas);
    spriteGuildRaidBackGround->SetSprite(name);
    SoundManager::Instance().PlayBGM(raid->bgm);
    ShowGuildRaid(true);
}

void BattleBackGroundCtr::ShowGuildRaid(bool isShown) {
    back.object->SetActive(!isShown);
    front.object->SetActive(!isShown);
    goGuildRaidBackGround->SetActive(isShown);
    damagePanel->SetParent(isShown ? *goGuildRaidBackGround : *front.object);
    // In a raid the hero and both partners strike at once: smaller numbers hide less of the boss.
    damagePanel->SetScale(isShown ? 0.56f : 0.8f);
}
