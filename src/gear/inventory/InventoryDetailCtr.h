#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupCtr.h"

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
        BigInteger drawn; // what the boxes hold, or the memory stones that come with the tickets
    };

    BigInteger Held() const;
    /// How many can be used at once.
    int MaxUsable() const;
    void DetailUISetting(bool isUsable);
    void Choose(int count);

    void Use();
    /// The end callback of a use. The button is off until it runs, and `succeeded` runs on a success.
    Callback<int> UntilUsed(const Usage& usage, void (InventoryDetailCtr::*succeeded)(const Usage&));
    void UseInventoryItemFinish(const Usage& usage);
    void GachaSummonsFinish(const Usage& usage);
    void UseBuffBoxFinish(const Usage& usage);
    void CloseAfter(const Usage& usage);

    std::shared_ptr<Model::r_item> r_item;
    int num = 1; // the chosen count
    WeakRef<Label> labelName;
    WeakRef<Label> labelCount;
    WeakRef<Label> labelNum;
    WeakRef<Label> labelExplanation;
    WeakRef<Sprite> spriteItemBG;
    WeakRef<Sprite> sprIcon;
    WeakRef<Object> goButton;
    WeakRef<Object> goUseButton;
};
