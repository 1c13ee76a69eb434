#pragma once

#include "EventCount.h"
#include "GameTest.h"

/// A grown player on the partners' tab.
struct UnitPopupTest : GameTest {
    // Attackers of rarity R, SR and UR, one that isn't owned, the highest one, and a defender
    static constexpr int archer = 111001, fox = 112001, sage = 114001, ninja = 111002, unicorn = 117001,
                         turtle = 121001;
    static constexpr int bondCrystal = 710120;
    static inline const std::string popup = "UnitList/UnitPopup/", enhance = popup + "Enhance/",
                                    change = popup + "Change/", release = popup + "GoodBye/",
                                    link = enhance + "Link/", detail = enhance + "Detail/";

    UnitPopupTest()
        : GameTest("grown") {
        frameRate = 15;
        OpenList();
    }

    void OpenList() { Tap("BottomUI/Button/ButtonFriend"); }
    Object& Card(int unit_id) {
        const auto& units = Data().r_unit_list;
        const auto index = std::ranges::find(units, unit_id, &Model::r_unit::unit_id) - units.begin();
        return *At("UnitList/ScrollView/Table").Child(int(index));
    }
    /// Opens a tab of a unit's popup, after closing the popup that is open.
    void Open(int unit_id, const std::string& tab = "Enhance") {
        ClosePopup();
        if (!Card(unit_id).Showing())
            Tap(unit_id < turtle ? "UnitList/Button/ButtonAttack" : "UnitList/Button/ButtonDeffence");
        Tap(Card(unit_id));
        Tap(popup + "Button/Button" + tab);
    }
    void ClosePopup() {
        while (IsPopupShown()) PressBack();
    }
    bool IsPopupShown() { return IsShown("UnitList/UnitPopup"); }
    Model::p_unit& Unit(int unit_id) { return *Data().p_unit_list.Find(unit_id); }
    /// Sets a unit's level on the device and on the server.
    void SetLevel(int unit_id, int level) {
        Unit(unit_id).enhance_lv = level;
        ChangeAccount([=](Server::Account& account) {
            account.FindOrAddRow("p_unit", {{"unit_id", unit_id}})["enhance_lv"] = level;
        });
    }
    std::vector<std::string> Values(const std::string& table) {
        std::vector<std::string> values;
        for (int i = 0; i < RowCount(enhance + table + "/Option"); ++i)
            values.push_back(TextIn(Row(enhance + table + "/Option", i), "Value"));
        return values;
    }
};
