#pragma once

#include "commerce/RewardBox.h"
#include "commerce/event/EventRules.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Table.h"

/// One quest of an event: its progress, its reward, and the button that claims it.
class EventItemCtr : public Component {
public:
    /// `claimed` is called with the result of a claim, after the player has been told.
    void Init(std::shared_ptr<Model::r_event> quest, Callback<int> claimed = {});

    void OnCreate() override;

protected:
    /// Shows the rewards, and either the button that claims them or the reason why there is none.
    virtual void ShowState(QuestProgress::State state);

    std::shared_ptr<Model::r_event> r_event;
    WeakRef<Object> goReward;
    WeakRef<Label> labelStatus;

private:
    void SetData();
    void Reward(Object* button);

    Callback<int> onClaimed;
    WeakRef<Label> labelQuestName;
    WeakRef<Label> labelCnt;
    WeakRef<ProgressBar> progressBar;
};

/// Shows the quests in a table, one per row.
void FillQuestRows(Table& table, const Model::List<Model::r_event>& quests, Callback<int> claimed = {});
