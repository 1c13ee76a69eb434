/*
 * Fills the three sections of a profile, from the shared game data for the player's own and from
 * the arguments for another player's. ShowInfo and ShowStats serve both; the callers differ in how
 * an option's value is summed and in which sections are open. A closed section keeps its rows but
 * shows the PRIVATE text in place of the values. LayOut comes last, because the sections can be
 * placed only once their rows exist.
 */
#include "boot/profile/ProfileStatsCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"
#include "core/state/Stages.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/TableRows.h"

COMPONENT(ProfileStatsCtr);

std::string ProfileStatText(const Model::r_option& option, const BigInteger& value) {
    const BigInteger whole = Num::OptionValueConversionBigInt(value);
    // Decimals are taken from `value` itself, since `whole` can't hold them: 12500000 millionths
    // are 12.5.
    const bool hasDecimals = Common::isOptionFloatMark(option.option_id);
    return WithUnit(option, whole,
                    hasDecimals ? Num::Text(Num::OptionValueConversionFloat(value)) : whole.Text());
}

static std::string FurthestStageText(const Model::p_info& info) {
    const auto chapter = ChapterWithId(info.last_chapter_id);
    if (!chapter) return "-";
    // The chapter's number comes from the stage table, the stage from the player's progress:
    // chapter 3 and stage 7 end the text with "3-7".
    return ContinentName(chapter->continent_id) + " " + std::to_string(chapter->chapter) + "-" +
           std::to_string(info.stage);
}

void ProfileStatsCtr::OnCreate() {
    Bind(scrollView, "");
    for (const Section section : {Info, Battle, Contents})
        SetClick(*SectionObject(section).Find("OpenOff/Open"),
                 {this, [this, section](Object*) { ClickOpenProfileBtn(section); }});
}

// The section's number is the index of its child, so the children of "Option" must stand in the
// order of the enum. SetOpenProfileState gets the same number.
Object& ProfileStatsCtr::SectionObject(Section section) const { return *Find("Option")->Child(section); }

void ProfileStatsCtr::ShowOwn() {
    const auto sum = [](State::OPTION option) { return Common::OptionValueSum(option); };
    // Players see all of their own values. Their privacy flags set just the look of the switches,
    // in SetOpenBtnState.
    ShowInfo(*Data().p_account, *Data().p_info, true);
    ShowStats(Battle, sum, true);
    ShowStats(Contents, sum, true);
    for (const Section section : {Info, Battle, Contents}) SetOpenBtnState(section);
    LayOut();
}

void ProfileStatsCtr::ShowOther(const Model::p_account& account, const Model::p_info& info,
                                const Model::List<Model::p_option>& options) {
    // Refers to `options` without copying them. That suffices because ShowStats calls it while
    // this method is still running.
    const auto sum = [&](State::OPTION option) { return Common::OptionValueSum(option, options); };
    ShowInfo(account, info, account.open_profile_info > 0);
    ShowStats(Battle, sum, account.open_profile_battle > 0);
    ShowStats(Contents, sum, account.open_profile_contents > 0);
    // Hides the switches, which belong to the player's own profile. ShowOwn doesn't turn these
    // parts on again, so one instance can't serve for both.
    for (const Section section : {Info, Battle, Contents})
        for (const char* part : {"OpenOff/Open", "OpenOff/On"})
            SectionObject(section).Find(part)->SetActive(false);
    LayOut();
}

void ProfileStatsCtr::ShowInfo(const Model::p_account& account, const Model::p_info& info, bool isOpen) {
    const auto write = [&](const char* path, const std::string& text) {
        SectionObject(Info).Find(path)->Get<Label>()->SetText(isOpen ? text : Message::GetMessage("PRIVATE"));
    };
    write("MaxStage/Label", FurthestStageText(info));
    write("AllMonsterKill/Label", Num::MarkNum(info.monster_kill));
    // Counts from the creation of the account, not the time spent in play. If that lies ahead of
    // the server's clock, the negative span is raised to zero.
    write("PlayTime/Label", HoursText(std::max(ServerNow() - account.create_datetime, TimeSpan())));
}

void ProfileStatsCtr::ShowStats(Section section, const StatSum& sum, bool isOpen) {
    auto options = Data().r_option_list;
    // Battle takes the options whose `option_battle` is 1, Contents those with 0. An option with
    // another value appears in neither.
    std::erase_if(options,
                  [=](const auto& each) { return each->option_battle != (section == Battle ? 1 : 0); });
    std::ranges::sort(options, {}, [](const auto& each) { return each->option_id; });

    Table& table = *SectionObject(section).Find("Table")->Get<Table>();
    const auto rows = ShowRows<Widget>(table, options.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        const Model::r_option& option = *options[i];
        rows[i]->Find<Label>("TitleLabel")->SetText(Message::GetMessage(option.option_text_tk));
        rows[i]->Find<Label>("Label")->SetText(isOpen ? ProfileStatText(option, sum(option.option_id))
                                                      : Message::GetMessage("PRIVATE"));
    }
    // Follows the filling of the inner table, whose rows decide how much room the section needs.
    SectionObject(section).Get<Table>()->Reposition();
}

void ProfileStatsCtr::LayOut() {
    Find<Table>("Option")->Reposition();
    scrollView->Reset();
}

// ---- what others may see

void ProfileStatsCtr::ClickOpenProfileBtn(Section section) {
    SoundManager::Click();
    // The result isn't looked at. The switch is drawn from the account data, so it keeps its look
    // if the flag there hasn't changed.
    DataUpdateManager::Ins().SetOpenProfileState(section,
                                                 {this, [this, section](int) { SetOpenBtnState(section); }});
}

void ProfileStatsCtr::SetOpenBtnState(Section section) {
    constexpr Color OPEN_BUTTON_ON = Color::Hex(0xffd54f), OPEN_BUTTON_OFF = Color::Hex(0xb7b7b7);
    const Model::p_account& account = *Data().p_account;
    // Indexed by `section`, so the order has to be that of the enum.
    const int flags[] = {account.open_profile_info, account.open_profile_battle,
                         account.open_profile_contents};
    const bool isOpen = flags[section] == 1;
    SectionObject(section).Find("OpenOff/On/Sprite")->SetActive(isOpen);
    Label& label = *SectionObject(section).Find("OpenOff/On/Label")->Get<Label>();
    label.SetText(isOpen ? "ON" : "OFF");
    label.SetColor(isOpen ? OPEN_BUTTON_ON : OPEN_BUTTON_OFF);
}
