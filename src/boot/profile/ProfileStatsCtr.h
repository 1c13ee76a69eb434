#pragma once

#include "core/model/Model.h"
#include "core/state/State.h"
#include "engine/ui/ScrollView.h"

#include <functional>

/// A profile's three sections: progress, battle stats and other stats. In the player's own, each has a switch
/// that opens it to others.
class ProfileStatsCtr : public Component {
public:
    void ShowOwn();
    void ShowOther(const Model::p_account& account, const Model::p_info& info,
                   const Model::List<Model::p_option>& options);

    void OnCreate() override;
    void OnShow() override { scrollView->Reset(); }

private:
    enum Section { Info, Battle, Contents }; // as the server numbers them
    using StatSum = std::function<BigInteger(State::OPTION)>;

    Object& SectionObject(Section section) const;
    void ShowInfo(const Model::p_account& account, const Model::p_info& info, bool isOpen);
    void ShowStats(Section section, const StatSum& sum, bool isOpen);
    void LayOut();
    void ClickOpenProfileBtn(Section section);
    void SetOpenBtnState(Section section);

    WeakRef<ScrollView> scrollView;
};

/// The text of a value in millionths: "12.5%", "30s", "10.00a".
std::string ProfileStatText(const Model::r_option& option, const BigInteger& value);
