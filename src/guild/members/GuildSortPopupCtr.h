#pragma once

#include "core/model/Model.h"
#include "guild/GuildPopup.h"
#include "shell/widgets/TabRow.h"

/// Chooses the order of the member list, which the device remembers.
class GuildSortPopupCtr : public GuildPopup {
public:
    enum SORT { ROLE = 1, RANK, FLAG };
    enum ORDER { ASCENDING = 1, DECENDING };

    void OnCreate() override;
    void Open() override;

private:
    void ClickSortByButton(int index) { Choose(sortState, ROLE + index); }
    void ClickOrderByButton(int index) { Choose(orderState, ASCENDING + index); }
    static void Choose(int& state, int tapped);
    void ClickConfirmButton(Object* button);

    TabRow sortButtons;
    TabRow orderButtons;
    int sortState = ROLE;
    int orderState = ASCENDING;
};

/// The members in the order chosen here. Equal ones stay in the server's order.
Model::List<Model::p_guild_member> SortGuildMemeberList();
