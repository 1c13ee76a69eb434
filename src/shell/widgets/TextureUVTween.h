#pragma once

#include "engine/Tween.h"
#include "engine/ui/Sprite.h"

/// Moves the texture of its object along when that is shown, such as clouds or a shimmering frame: once, or
/// with `isLoop` for as long as it shows.
class TextureUVTween : public Component {
public:
    void OnShow() override { Play(); }
    void OnHide() override { mainTween.Kill(); }
    void Fields(FieldList& field) override;

    /// Starts another movement: by `offset` from where the texture is now, or between two positions. Never
    /// called by the game, but agreed on with others.
    void ChangeTween(Vec2 offset, float time);
    void ChangeTween(Vec2 from, Vec2 to, float time);

private:
    void Play();

    Vec2 start;
    Vec2 end;
    float loopTime = 1; // seconds of one pass
    Ease easeType = Ease::Linear;
    bool ignorTimeScale = false;
    bool isLoop = false; // else one pass
    Loop loopType = Loop::Restart;
    Tween mainTween;
};
