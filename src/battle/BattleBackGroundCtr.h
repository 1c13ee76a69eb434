#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Sprite.h"

#include <array>

/// The battle's background: two layers that scroll while the hero runs, the nearer one twice as fast. Plays
/// the map's music too.
class BattleBackGroundCtr : public Component {
public:
    WeakRef<Object> effectPos;   // moves with the ground, as do the coins and particles that lie there
    WeakRef<Object> damagePanel; // holds the damage numbers, which scroll with the ground

    /// Scrolls on by the distance that the next monster walks, within `seconds`.
    void MapMove(float seconds);

    void OnCreate() override;

private:
    /// Pictures in a row that repeat without end.
    struct Layer {
        WeakRef<Object> object;
        std::array<WeakRef<Sprite>, 3> sprites;
        float width = 0; // of one picture
        Tween move;

        void Show(const std::string& atlas, const std::string& sprite);
        void Move(float step, float seconds);
        void Stop();
    };

    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void MapMoveStop();
    void MapChange(int continent_id);
    void ShowBgEffect(int continent_id);
    void GuildRaidMapChange(const Model::r_guild_raid_boss& boss);
    void ShowGuildRaid(bool isShown);

    void BindLayer(Layer& layer, const char* path);

    Layer back;
    Layer front;
    Tween moveEffects;
    float moveSpeed = 1;      // seconds of the last step
    int checkContinentID = 0; // the map that is drawn
    int oldBgID = 0;          // the map whose decoration shows
    WeakRef<Object> goBgEffect;
    WeakRef<Sprite> spriteGuildRaidBackGround;
    WeakRef<Object> goGuildRaidBackGround;
};
