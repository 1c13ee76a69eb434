#pragma once

#include "core/model/Model.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Label.h"
#include "shell/widgets/LabelTranslationCtr.h"

#include <array>

/// Five members stand in the lobby: the best of the raid, or any five while nobody has fought in it.
class GuildRoom : public Component {
public:
    void OnCreate() override;
    void GuildMemberSpineModelUpdate();

private:
    struct Slot {
        WeakRef<Skeleton> figure;
        WeakRef<Object> plate;
        WeakRef<Label> nickname;
        WeakRef<LabelTranslationCtr> rank;
    };

    void OnRaidEnded();
    static void Fill(const Slot& slot, const std::shared_ptr<Model::p_account>& account, const char* rankKey);

    std::array<Slot, 5> slots;
};
