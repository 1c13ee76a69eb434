#pragma once

#include "battle/OfflineReward.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TwoStateButton.h"

/// Welcomes the player back with what the battles of the offline time would have given. It's paid as the
/// popup opens, and once more for an advert.
class PF_OfflinePopupCtr : public ScreenCtr {
public:
    void Open() override;
    void Fields(FieldList& field) override;
    /// Shows these texts and drops. It pays nothing.
    void SetPopup(const std::string& lastStage, const std::string& kills, const std::string& time,
                  Model::List<Model::reward_item> drops);

private:
    void ShowReward();
    void SetRewardObj();
    void AddRow(int item_id, const BigInteger& count);
    Model::List<Model::reward_item> AllItems() const;
    Routine StayUntilSaved();
    void OnSaved(bool isSaved);
    void ClosePopup(Object* button);
    void End();
    void Click_Get_Btn(Object* button);
    void Click_Ad_Btn(Object* button);
    void OnAdvertWatched(bool);

    WeakRef<Label> lastStageTxt;
    WeakRef<Label> killMonsterTxt;
    WeakRef<Label> timeTxt;
    WeakRef<TwoStateButton> adButton;
    WeakRef<Table> grid;
    WeakRef<Object> goItem;
    WeakRef<Object> goHighlight;

    OfflineReward reward;
    bool commu = false; // a save is pending
    RoutineHandle stay; // until it ends nothing closes the popup
    bool adViewed = false;
};
