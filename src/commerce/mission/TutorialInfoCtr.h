#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/Waiting.h"

/// The guide beside the battle that leads a new player from one mission to the next.
///
/// Sends one request at a time. Each is repeated until it is answered, so of two at once an old report could
/// arrive last, and undo on the server what a newer one, or the claim, has changed.
class TutorialInfoCtr : public ScreenCtr {
public:
    void Init() override;

    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PickMission();
    void TutorialProgressCheck();
    void CountFromState();
    void TutorialCountUpdate(State::TUTORIAL kind, int count);
    void GetReward(Object* button);
    void SendNext();
    void OnReported();
    void OnClaimed(int result);
    void AnnounceReward();

    std::shared_ptr<Model::p_tutorial_mission> p_tutorial_mission; // none: the tutorial is over
    std::shared_ptr<Model::r_tutorial_mission> r_tutorial_mission;
    Pending report;
    bool isReportDue = false;
    Callback<int> dueClaim; // the callback of a claim that waits for the reports

    WeakRef<Object> progress;
    WeakRef<LabelTranslationCtr> progressName;
    WeakRef<Label> labelCount;
    WeakRef<Object> complete;
    WeakRef<LabelTranslationCtr> completeName;
};
