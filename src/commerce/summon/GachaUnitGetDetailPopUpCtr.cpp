#include "commerce/summon/GachaUnitGetDetailPopUpCtr.h"

#include "core/state/Message.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"
#include "growth/unit/UnitLooks.h"
#include "shell/services/SoundManager.h"
#include "shell/services/UnitVoices.h"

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
    constexpr int rarityUUR = 5; // lower rarities have no such art
    const std::string suffix = unit.rare_type >= rarityUUR ? RarityName(unit.rare_type) : "";
    charInfo->Find("sprRare")->Get<Sprite>()->SetSprite("rare_icon_" + suffix);
    charInfo->Find("sprMentBG/Sprite")->Get<Sprite>()->SetSprite("cha_intro_" + suffix);
    charInfo->Find("LabelName")->Get<Label>()->SetText(Message::GetMessage(unit.unit_name_tk));
    ShowStars(*charInfo->Find("grade")->Get<Table>(), unit.grade);
}

void GachaUnitGetDetailPopUpCtr::Speak(const Model::r_unit& unit) {
    const auto line = PickVoice(unit.unit_id, Occasion::Get);
    Label& bubble = *charInfo->Find("LabelMent")->Get<Label>();
    if (!line) return bubble.SetText("Not_Data");
    bubble.SetText(Message::GetMessage(line->voice_text_tk));
    SoundManager::Instance().LoadAndVoiceSFX_OnlyOne_Detail(line->voice_id, unit.unit_id,
                                                            SoundManager::DETAIL);
}

void GachaUnitGetDetailPopUpCtr::OpenCostumeDetail(const Model::r_unit& unit) {
    Skeleton& figure = *Find<Skeleton>("Figure");
    ShowFullUnit(figure, unit.unit_id, false);

    figure.object().SetScale(0.3f);
    ScaleTo(figure.object(), {1, 1}, 0.4f).Easing(Ease::OutBack);
}
