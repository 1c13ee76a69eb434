#pragma once

#include "core/model/PlayerItems.h"
#include "engine/ui/Table.h"
#include "shell/ScreenCtr.h"

#include <deque>

/// Up to three lines that tell what the player has just got. They vanish together soon after the last one.
class GetRewardLineCtr : public ScreenCtr {
public:
    void Init() override;
    void GetObject(const Model::reward_item& reward);
    void ShowLine(const std::string& text);
    /// Hides all lines at once.
    void InitEffect();

private:
    void ReturnObject();
    Routine Fade();

    WeakRef<Table> grid;
    std::deque<WeakRef<Object>> objectQueue; // free lines
    std::deque<WeakRef<Object>> popedQueue;  // those on show, the oldest first
    RoutineHandle c;
    double count_float = 0;
};
