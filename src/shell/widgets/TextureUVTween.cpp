#include "shell/widgets/TextureUVTween.h"

#include "engine/Fields.h"

COMPONENT(TextureUVTween);

void TextureUVTween::ChangeTween(Vec2 offset, float time) {
    const Vec2 now = object().Get<TiledSprite>()->Uv();
    ChangeTween(now, now + offset, time);
}

void TextureUVTween::ChangeTween(Vec2 from, Vec2 to, float time) {
    start = from;
    end = to;
    loopTime = time;
    Play();
}

void TextureUVTween::Play() {
    mainTween.Kill();
    const WeakRef<TiledSprite> texture = object().Get<TiledSprite>();
    texture->SetUv(start);
    mainTween = Tween::To(
        *this, [texture] { return texture->Uv(); }, [texture](Vec2 uv) { texture->SetUv(uv); }, end,
        loopTime);
    mainTween.Easing(easeType);
    if (ignorTimeScale) mainTween.InRealTime();
    if (isLoop) mainTween.Loops(-1, loopType);
}

void TextureUVTween::Fields(FieldList& field) {
    field("start", start);
    field("end", end);
    field("loopTime", loopTime);
    field("easeType", easeType, "linear inQuad outQuad inOutQuad");
    field("ignorTimeScale", ignorTimeScale);
    field("isLoop", isLoop);
    field("loopType", loopType, "restart thereAndBack addUp");
}
