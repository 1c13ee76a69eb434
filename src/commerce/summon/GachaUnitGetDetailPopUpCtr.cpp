#include "commerce/summon/GachaUnitGetDetailPopUpCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

COMPONENT(GachaUnitGetDetailPopUpCtr);

void GachaUnitGetDetailPopUpCtr::OnCreate() {
    Bind(charInfo, "CharUI/AnchorBottom/CharInfo");
    BindClick(this, "CharUI/AnchorTop/btnClose", &GachaUnitGetDetailPopUpCtr::ClickClose);
}

void GachaUnitGetDetailPopUpCtr::Introduce(std::shared_ptr<Model::r_unit> unit) {
    InfoSetting(*unit);
    Speak(*unit);
    OpenCostumeDetail(*unit);
    Open();
}

void GachaUnitGetDetailPopUpCtr::InfoSetting(const Model::r_unit& unit) {
    const int rarity = unit.rare_type;
    const std::string suffix = rarity == 7 ? "ss" : rarity == 6 ? "s" : rarity == 5 ? "uur" : "";
    charInfo->Find("sprRare")->Get<Sprite>()->SetSprite("rare_icon_" + suffix);
    charInfo->Find("sprMentBG/Sprite")->Get<Sprite>()->SetSprite("cha_intro_" + suffix);
    charInfo->Find("LabelName")->Get<Label>()->SetText(Message::GetMessage(unit.unit_name_tk));

    const Object& stars = *charInfo->Find("grade");
    for (int i = 0; i < stars.ChildCount(); ++i) stars.Child(i)->SetActive(i < unit.grade);
    stars.Get<Table>()->Reposition();
}

void GachaUnitGetDetailPopUpCtr::Speak(const Model::r_unit& unit) {
    constexpr int introduction = 1;
    const auto line = FirstOrNone(Data().r_voice_list, [&](const Model::r_voice& each) {
        return each.unit_id == unit.unit_id && each.type == introduction;
    });
    Label& bubble = *charInfo->Find("LabelMent")->Get<Label>();
    if (!line) return bubble.SetText("Not_Data");
    bubble.SetText(Message::GetMessage(line->voice_text_tk));
    SoundManager::Instance().LoadAndVoiceSFX_OnlyOne_Detail(line->voice_id, unit.unit_id,
                                                            SoundManager::DETAIL);
}

void GachaUnitGetDetailPopUpCtr::OpenCostumeDetail(const Model::r_unit& unit) {
    constexpr int firstUnit = 111001;
    const auto load = [](int id) { return LoadAssetBundle::Ins().GetSpine("Unit_Full", std::to_string(id)); };
    Skeleton& figure = *Find<Skeleton>("Figure");
    figure.data = load(unit.unit_id);
    if (!figure.data.HasSkeleton()) figure.data = load(firstUnit);
    figure.data.scale = 1;
    figure.Restart();
    figure.Play("Idle", true);

    const Vec2 fullSize{1.5f, 1.5f};
    figure.object().SetScale(0.3f);
    ScaleTo(figure.object(), fullSize, 0.4f).Easing(Ease::OutBack);
}
