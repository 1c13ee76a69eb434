#include "gear/ancient/AncientSetRow.h"

#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "gear/ancient/AncientRules.h"
#include "shell/widgets/TableRows.h"

COMPONENT(AncientEquip);
COMPONENT(AncientSetRow);

// ---- a piece

void AncientEquip::OnCreate() {
    Bind(spriteEquip, "Background/Sprite");
    Bind(labelLevel, "Level");
    Bind(labelAmount, "LabelAmount");
}

void AncientEquip::Show(int ancient_equip_id, const std::string& level, const std::string& amount) {
    constexpr Color owned{1, 1, 1}, missing{0.4f, 0.4f, 0.4f};
    spriteEquip->SetSprite(std::to_string(ancient_equip_id));
    spriteEquip->SetColor(OwnedPiece(ancient_equip_id) ? owned : missing);
    labelLevel->SetText(level);
    labelAmount->SetText(amount);
}

void AncientEquip::ShowCopies(const Model::r_ancient_equip& piece) {
    const auto own = OwnedPiece(piece.ancient_equip_id);
    SetTouchable(object(), bool(own));
    if (!own) return Show(piece.ancient_equip_id, "Lv.0", "");
    Show(piece.ancient_equip_id, "Lv." + std::to_string(own->enhance_lv),
         std::to_string(own->amount) + "/" + std::to_string(piece.upgrade_count));
}

void AncientEquip::ShowCombat(const Model::r_ancient_equip& piece) {
    const auto own = OwnedPiece(piece.ancient_equip_id);
    if (!own) return Show(piece.ancient_equip_id, "", "");
    Show(piece.ancient_equip_id, Message::GetMessage("TREASURE_LEVEL", {std::to_string(own->enhance_lv)}),
         Num::MarkNum(piece.combat_power * own->enhance_lv));
}

// ---- a set

void AncientSetRow::OnCreate() {
    Bind(labelTitle, "TitleBG/Label");
    Bind(labelSetAmount, "TitleBG/LabelAmount");
    Bind(goInfo, "InfoButton");
    Bind(grid, "Grid");
}

void AncientSetRow::Show(const Model::r_ancient_equip_set& set, Callback<int> info, Callback<Piece> raise) {
    const int set_id = set.ancient_equip_set_id;
    labelTitle->SetText(Message::GetMessage(set.tk));
    labelSetAmount->SetText("[" + std::to_string(LevelsOfSet(set_id).size()) + "/6]");
    SetClick(*goInfo, {this, [info, set_id](Object*) { info(set_id); }});

    const auto pieces = PiecesOfSet(set_id);
    const auto slots = ShowRows<AncientEquip>(*grid, pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) {
        slots[i]->ShowCopies(*pieces[i]);
        SetClick(slots[i]->object(), {this, [raise, piece = pieces[i]](Object*) { raise(piece); }});
    }
}
