#include "boot/ChangeCharNickCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/TextRules.h"
#include "engine/Device.h"
#include "engine/Utf8.h"
#include "engine/art/Figures.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/TopInfoCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ChangeCharNickCtr);

static constexpr size_t max_nick_length = 10;

static constexpr Color colorBtnSelectOn = Color::Hex(0x5c320f), colorBtnSelectOff = Color::Hex(0x414141);
static constexpr Color colorNickErrorOn = Color::Hex(0x67c8ff), colorNickErrorOff = Color::Hex(0xb02020);

void ChangeCharNickCtr::OnCreate() {
    Bind(charPopup, "ChangeCharPopup");
    Bind(charConfirm, "ChangeCharConfirmPopup");
    Bind(nickPopup, "ChangeNickPopup");
    Bind(nickConfirm, "ChangeNickConfirmPopup");
    Bind(characters[Left], "ChangeCharPopup/CharLeft");
    Bind(characters[Right], "ChangeCharPopup/CharRight");
    Bind(input, "ChangeNickPopup/Input");
    Bind(labelError, "ChangeNickPopup/LabelError");
    Bind(land, "Land");
    Bind(hero, "Land/Hero");

    for (const Character each : {Left, Right})
        SetClick(*characters[each], {this, [this, each](Object*) { ClickUnitChar(each); }});
    BindClickWithSound(this, "ChangeCharPopup/BtnSelect", &ChangeCharNickCtr::ClickSelect);
    BindClickWithSound(this, "ChangeCharPopup/BtnChange", &ChangeCharNickCtr::ClickChangeChar);
    BindClick(this, "ChangeCharConfirmPopup/BtnComplete", &ChangeCharNickCtr::UpdateGender);

    input->SetClick({this, &ChangeCharNickCtr::InputClick});
    input->OnChange({this, &ChangeCharNickCtr::InputChange});
    input->OnSubmit({this, &ChangeCharNickCtr::InputSubmit});
    BindClick(this, "ChangeNickPopup/BlackBG", &ChangeCharNickCtr::InputSubmit);
    BindClickWithSound(this, "ChangeNickPopup/BtnNext", &ChangeCharNickCtr::ClickTakeName);
    BindClickWithSound(this, "ChangeNickPopup/BtnChange", &ChangeCharNickCtr::ClickTakeName);
    BindClick(this, "ChangeNickConfirmPopup/BtnCreatComplete", &ChangeCharNickCtr::SetNicknameGender);
    BindClick(this, "ChangeNickConfirmPopup/BtnChangeComplete", &ChangeCharNickCtr::UpdateNickname);

    for (const auto& panel : {charPopup, charConfirm, nickPopup, nickConfirm})
        SetClick(*panel->Find("CloseButton"), {this, &ChangeCharNickCtr::ClickClose});
    for (const char* price :
         {"ChangeCharPopup/BtnChange/LabelCount", "ChangeCharConfirmPopup/BtnComplete/LabelCount",
          "ChangeNickPopup/BtnChange/LabelCount", "ChangeNickConfirmPopup/BtnChangeComplete/LabelCount"})
        Find<Label>(price)->SetText("x" + std::to_string(profileChangePrice));
}

void ChangeCharNickCtr::Init() {
    const Model::p_account& account = *Data().p_account;
    if (account.nickname == account.player_id) CharPopUpSetting(true);
}

// ---- the panels

void ChangeCharNickCtr::SetFirst(bool first) {
    first_ = first;
    for (const char* free : {"ChangeCharPopup/LabelTitleSelect", "ChangeCharPopup/BtnSelect",
                             "ChangeNickPopup/LabelSelect", "ChangeNickPopup/BtnNext",
                             "ChangeNickConfirmPopup/LabelCreat", "ChangeNickConfirmPopup/BtnCreatComplete"})
        Find(free)->SetActive(first);
    for (const char* paid :
         {"ChangeCharPopup/LabelTitleChange", "ChangeCharPopup/BtnChange", "ChangeCharPopup/CloseButton",
          "ChangeNickPopup/LabelChange", "ChangeNickPopup/BtnChange", "ChangeNickConfirmPopup/LabelChange",
          "ChangeNickConfirmPopup/BtnChangeComplete"})
        Find(paid)->SetActive(!first);
    // Nothing of the game may show behind the free choice.
    for (const auto& panel : {charPopup, nickPopup, nickConfirm})
        panel->Find("BlackBG")->Get<Sprite>()->SetAlpha(first ? 1 : 150 / 255.f);
}

void ChangeCharNickCtr::ShowPanel(const Object* shown) {
    for (const auto& panel : {charPopup, charConfirm, nickPopup, nickConfirm})
        panel->SetActive(panel.Get() == shown);
    land->SetActive(first_ && shown);
    hero->object().SetActive(shown != charPopup.Get());
    BackStack& backButtons = SceneManager::Ins().BackButtonList;
    if (shown && shown->Find("CloseButton")->Active())
        backButtons.Add({this, &ChangeCharNickCtr::ClickClose}, BackStack::OverScreens);
    else
        backButtons.Remove({this, &ChangeCharNickCtr::ClickClose});
}

void ChangeCharNickCtr::ClickClose(Object* button) {
    if (button) SoundManager::Click();
    if (nickConfirm->Active()) return ShowPanel(nickPopup.Get());
    if (charConfirm->Active() || first_) return ShowPanel(charPopup.Get());
    ShowPanel(nullptr);
}

// ---- buttons

static void SwitchButton(Object& button, bool on) {
    button.Get<Sprite>()->SetSprite(on ? "ok_btn2" : "ok_btn3");
    button.Find("Label")->Get<Label>()->SetColor(on ? colorBtnSelectOn : colorBtnSelectOff);
    SetTouchable(button, on);
}

/// Switches a button that shows a price. It can only be tapped if the player also has the diamonds.
static void SwitchPaidButton(Object& button, bool allowed) {
    const bool canPay = CanPay(Item::Dia, profileChangePrice);
    button.Get<PayButton>()->ShowEnabled(canPay, allowed);
    SetTouchable(button, allowed && canPay);
}

static void TellRefusal(const char* key) { ShowMessage(key); }

// ---- character

void ChangeCharNickCtr::CharPopUpSetting(bool first) {
    SetFirst(first);
    const int gender = Data().p_account->gender;
    const char* figures[] = {"100001", "110001"};
    for (const Character each : {Left, Right}) {
        Skeleton& skeleton = *characters[each]->GetInChildren<Skeleton>().at(0);
        skeleton.data = LoadAssetBundle::Ins().GetSpine("Unit", figures[each]);
        if (!skeleton.data.HasSkeleton())
            skeleton.data = Figures::Get(figures[each]); // the program's own figure
        skeleton.Rebuild();
        characters[each]->Find("LabelUsing")->SetActive(!first && gender == each);
    }
    ShowPanel(charPopup.Get());
    Select(first ? None : Character(gender));
}

void ChangeCharNickCtr::ClickUnitChar(Character character) {
    SoundManager::Click();
    Select(character == selectedGender ? None : character);
}

/// Selects a character: its figure runs, the other one stands.
void ChangeCharNickCtr::Select(Character character) {
    selectedGender = character;
    for (const Character each : {Left, Right}) {
        characters[each]->GetInChildren<Skeleton>().at(0)->Play(each == character ? "Run" : "Idle", true);
        characters[each]->Find("SelectBG/SelectCheck")->SetActive(each == character);
    }
    SwitchButton(*charPopup->Find("BtnSelect"), character != None);
    SwitchPaidButton(*charPopup->Find("BtnChange"),
                     character != None && character != Data().p_account->gender);
}

void ChangeCharNickCtr::ClickSelect() { NickPopUpSetting(true); }

void ChangeCharNickCtr::ClickChangeChar() { ShowPanel(charConfirm.Get()); }

void ChangeCharNickCtr::UpdateGender(Object* button) {
    SoundManager::Click();
    DataUpdateManager::Ins().UpdateGender(
        profileChangePrice, selectedGender,
        DisableButtonUntil(*button, this, &ChangeCharNickCtr::OnGenderChanged));
}

/// Pays for a change, and shows it in the top bar and the profile.
static void PayAndRefresh() {
    Data().MinusDia(profileChangePrice, false);
    Ui().topInfoCtr->Init();
    if (Ui().profileCtr->Showing()) Ui().profileCtr->Open();
}

void ChangeCharNickCtr::OnGenderChanged(int result) {
    if (result != 1) return TellRefusal(result == -2 ? "BUY_LAKE_MONEY" : "COMMON_REQUEST_FAILED");
    PayAndRefresh();
    // The panel of the nickname stays, if the player has opened that meanwhile.
    if (charPopup->Active() || charConfirm->Active()) ShowPanel(nullptr);
    Post(COSTUME_WEAR, this);
    Ui().orvanEquipCtr->Refresh(); // each character has costumes of its own
}

// ---- nickname

void ChangeCharNickCtr::NickPopUpSetting(bool first) {
    SetFirst(first);
    if (first) {
        hero->data = characters[selectedGender]->GetInChildren<Skeleton>().at(0)->data;
        hero->Rebuild();
        hero->Play("Idle", true);
    }
    input->SetValue("");
    InputChange();
    ShowNickButtons();
    nickOpening = std::make_unique<Opening>();
    nickPopup->SetPosition({});
    ShowPanel(nickPopup.Get());
}

void ChangeCharNickCtr::ShowNickButtons() {
    SwitchButton(*nickPopup->Find("BtnNext"), isNameAvailable_);
    SwitchPaidButton(*nickPopup->Find("BtnChange"), isNameAvailable_);
}

void ChangeCharNickCtr::InputClick() {
    const auto top = object().Parent()->Find("TopUI");
    if (Device::HasScreenKeyboard() && top) nickPopup->SetPosition({0, top->Position().y / 2});
    HideError();
}

/// Checks the name while it is typed. The change that makes it too long stays, and shows an error. Each
/// further change that leaves it too long is undone, even a deletion.
void ChangeCharNickCtr::InputChange() {
    isNameAvailable_ = false;
    const auto isTooLong = [](const std::string& name) { return Characters(name).size() > max_nick_length; };
    std::string name = input->Value();
    const bool korean = std::ranges::any_of(Characters(name), Common::IsKorean);
    const bool tooLong = !korean && isTooLong(name);
    if (korean)
        ShowError("NICKNAME_ERROR_MESSAGE", colorNickErrorOff);
    else if (tooLong)
        ShowError("NICKNAME_INFO_1", colorNickErrorOff);
    else
        HideError();

    if (tooLong && isTooLong(nicknameBefore_)) input->SetValue(name = nicknameBefore_);
    nicknameBefore_ = name;
    Find<Label>("ChangeNickPopup/Input/LabelByte")
        ->SetText(std::to_string(Characters(name).size()) + "/" + std::to_string(max_nick_length));
}

void ChangeCharNickCtr::ShowError(const char* key, Color color) {
    labelError->SetText(Message::GetMessage(key));
    labelError->SetColor(color);
    labelError->SetBold(!isNameAvailable_);
    labelError->object().SetActive(true);
    nickPopup->Find("ErrorBG")->SetActive(!isNameAvailable_); // dark red needs a light background
    nickPopup->Find("Hint")->SetActive(!isNameAvailable_);
}

void ChangeCharNickCtr::HideError() {
    labelError->object().SetActive(false);
    nickPopup->Find("ErrorBG")->SetActive(false);
    nickPopup->Find("Hint")->SetActive(true);
}

void ChangeCharNickCtr::InputSubmit() {
    nickPopup->SetPosition({});
    const std::string name = input->Value();
    const auto checked = [this, name](int result) {
        if (input->Value() == name) NicknameChecked(result); // it may have been changed since
    };
    DataUpdateManager::Ins().CheckNickname(name, {this, checked});
}

void ChangeCharNickCtr::NicknameChecked(int result) {
    static const std::map<int, const char*> refusals = {{-6, "NICKNAME_INFO_3"},
                                                        {-5, "NICKNAME_UNAVAILABLE"},
                                                        {-4, "NICKNAME_INFO_1"},
                                                        {-3, "NICKNAME_NO_WORD"},
                                                        {-2, "NICKNAME_ERROR_MESSAGE"}};
    isNameAvailable_ = result == 1;
    const auto refusal = refusals.find(result);
    if (isNameAvailable_)
        ShowError("NICKNAME_USABLE", colorNickErrorOn);
    else
        ShowError(refusal != refusals.end() ? refusal->second : "NICKNAME_BEFORE_USE", colorNickErrorOff);
    ShowNickButtons();
}

void ChangeCharNickCtr::ClickTakeName() {
    if (!isNameAvailable_) return;
    Find<Label>("ChangeNickConfirmPopup/InputBG/Label")->SetText(input->Value());
    ShowPanel(nickConfirm.Get());
}

void ChangeCharNickCtr::SetNicknameGender(Object* button) {
    SoundManager::Click();
    DataUpdateManager::Ins().SetNicknameGender(
        selectedGender, input->Value(), DisableButtonUntil(*button, this, &ChangeCharNickCtr::OnCreated));
}

void ChangeCharNickCtr::OnCreated(int result) {
    if (result != 1) return TellRefusal(result == -3 ? "NICKNAME_BEFORE_USE" : "COMMON_REQUEST_FAILED");
    Ui().topInfoCtr->Init();
    Post(COSTUME_WEAR, this);
    ShowPanel(nullptr);
}

void ChangeCharNickCtr::UpdateNickname(Object* button) {
    SoundManager::Click();
    const auto answered = [this, opening = WeakRef(nickOpening.get())](int result) {
        OnNicknameChanged(result, bool(opening));
    };
    DataUpdateManager::Ins().UpdateNickname(profileChangePrice, input->Value(),
                                            DisableButtonUntil(*button, this, answered));
}

/// `isSameOpening`: whether the panel hasn't been opened anew since, for another name.
void ChangeCharNickCtr::OnNicknameChanged(int result, bool isSameOpening) {
    if (result == -3) return TellRefusal("NICKNAME_BEFORE_USE");
    if (result != 1) return TellRefusal(result == -2 ? "BUY_LAKE_MONEY" : "COMMON_REQUEST_FAILED");
    PayAndRefresh();
    if (!isSameOpening)
        ShowNickButtons(); // the diamonds may no longer suffice
    else if (nickPopup->Active() || nickConfirm->Active())
        ShowPanel(nullptr);
}
