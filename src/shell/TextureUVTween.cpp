/*
 * Moves a texture's UV from `start` to `end` whenever its object is shown, beginning anew each
 * time.
 */
#include "shell/TextureUVTween.h"

#include "engine/Fields.h"

COMPONENT(TextureUVTween);

void TextureUVTween::OnShow() {
    const Ref<Texture> texture = object().Get<Texture>();
    // Must come before the tween is made: that gets its present value from the texture, and isn't
    // told `start`.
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
