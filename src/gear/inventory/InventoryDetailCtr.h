#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/CountSelector.h"

/// One item of the inventory: what it is, and for boxes and tickets how many to use.
class InventoryDetailCtr : public PopupCtr {
public:
    void OpenItem(std::shared_ptr<Model::r_item> item);
    void Close() override;

    void OnCreate() override;

private:
    /// A use as it was tapped: by the time of its reply the popup may show another item or count.
    struct Usage {
        std::shared_ptr<Model::r_item> item;
        int count;
        BigInteger rewardAmount; // in the boxes, or memory stones that come with the tickets
        WeakRef<Opening> opening;
    };

    BigInteger Balance() const;
    /// How many can be used at once.
    int MaxUsable() const;
    void ShowBalance();
    void DetailUISetting(bool isUsable);

    void Use();
    /// Disables the button until the returned end callback runs, which calls `succeeded` on a success.
    Callback<int> DisableUntilUsed(const Usage& usage, void (InventoryDetailCtr::*succeeded)(const Usage&));
    void UseInventoryItemFinish(const Usage& usage);
    void GachaSummonsFinish(const Usage& usage);
    void UseBuffBoxFinish(const Usage& usage);
    void CloseAfter(const Usage& usage);

    std::shared_ptr<Model::r_item> r_item;
    WeakRef<Label> labelName;
    WeakRef<Label> labelCount;
    WeakRef<CountSelector> num;
    WeakRef<Label> labelNum;
    WeakRef<Label> labelExplanation;
    WeakRef<Sprite> spriteItemBG;
    WeakRef<Sprite> sprIcon;
    WeakRef<Object> goButton;
    WeakRef<Object> goUseButton;
};
