#pragma once

#include "commerce/event/CardCtr.h"
#include "commerce/event/EventPanel.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "shell/widgets/Waiting.h"

/// The event in which the player finds pairs among cards that lie face down. The server deals the cards and
/// judges every pick.
class EventCtr_860104 : public EventPanel {
public:
    /// Does nothing during a pick, so that its result is always seen.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void Load() override;
    void Fill() override;
    void OnClosed() override { popupInfo->Close(); }
    void InitInfo();
    void ShowCards();
    void SelectCard(Object* card);
    bool IsPicking() const { return isSelect || !pickAnimation.Done(); }
    Routine ShowPick(WeakRef<CardCtr> card, int result);
    Routine MatchAction(int result);
    Routine TurnCardsBack();
    Routine CardShuffle();
    void OpenInfo();

    std::shared_ptr<Model::p_event_card_data> event_data;
    std::vector<WeakRef<CardCtr>> card_list;
    Pending isSelect;
    RoutineHandle pickAnimation;

    WeakRef<Table> grid;
    WeakRef<Label> labelDate;
    WeakRef<Label> labelCount;
    WeakRef<Label> labelStep;
    WeakRef<Label> labelNotice;
    WeakRef<PopupCtr> popupInfo;
};
