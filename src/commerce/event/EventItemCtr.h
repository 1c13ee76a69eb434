#pragma once

#include "commerce/RewardBox.h"
#include "commerce/event/EventRules.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Table.h"

/// One quest of an event: how far it is, what it pays, and the button that claims that.
class EventItemCtr : public Component {
public:
    /// `claimed` hears the result of a claim, after the player has.
    void Init(std::shared_ptr<Model::r_event> quest, Call<int> claimed = {});

    void OnCreate() override;

protected:
    /// The rewards, and either the button or a word on why there is none.
    virtual void ShowState(QuestProgress::State state);

    std::shared_ptr<Model::r_event> r_event;
    Ref<Object> goReward;
    Ref<Label> labelStatus;

private:
    void SetData();
    void Reward(Object* button);
    void Refresh(int result);

    Call<int> onClaimed;
    Ref<Label> labelQuestName;
    Ref<Label> labelCnt;
    Ref<ProgressBar> progressBar;
};

/// Gives each quest a row of the table.
void FillQuestRows(Table& table, const Model::List<Model::r_event>& quests, Call<int> claimed = {});
