#pragma once

#include "core/model/PlayerGear.h"
#include "engine/ui/Table.h"
#include "gear/artifact/ArtifactBox.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"
#include "shell/widgets/TwoStateButton.h"
#include "shell/widgets/Waiting.h"

/// Exchanges copies of one artifact for copies of another, which the player needn't own yet.
class ArtifactChangePopupCtr : public PopupCtr {
public:
    void Open() override;

    void OnCreate() override;

private:
    /// The two sides of an exchange. Each has a tab on which its artifact is chosen.
    enum BtnState { CONSUME, REPLACE };
    struct Side {
        WeakRef<PF_ArtifactItemCtr> slot;
        WeakRef<Label> amount;
        WeakRef<Object> effects;                         // one for each step
        int Id() const { return slot->GetArtifactID(); } // 0: none is chosen
    };

    void BindSide(BtnState side, const std::string& path);
    void ResetState();
    void ChooseTab(int tab);
    void Showlist();
    void SetBottomCount();
    void SetBtnState();

    void ClickItem(Object* cell);
    void ClickMinBtn() { SetCount(1); }
    void ClickMinusBtn() { SetCount(count - 1); }
    void ClickPlusBtn() { SetCount(count + 1); }
    void ClickMaxBtn() {
        if (count < MaxCount()) SetCount(MaxCount());
    }
    void SetCount(int wanted);
    int MaxCount() const;

    bool IsEffectPlay() const { return request || !effect.Done(); }
    bool HasBoth() const { return sides[CONSUME].Id() > 0 && sides[REPLACE].Id() > 0; }
    bool CanChange() const;
    void ClickChangeBtn();
    void ChangeFinish(int result, std::shared_ptr<Model::p_artifact> last);
    Routine EffectPlay();

    BtnState state = CONSUME;
    Side sides[2];
    int count = 1; // copies to receive
    Pending request;
    RoutineHandle effect;

    TabRow tabs;
    WeakRef<Table> grid;
    WeakRef<Label> infoTxt;
    WeakRef<Label> countTxt;
    WeakRef<TwoStateButton> changeBtn;
};
