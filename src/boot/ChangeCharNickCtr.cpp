#include "boot/ChangeCharNickCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/TextRules.h"
#include "engine/Device.h"
#include "engine/Utf8.h"
#include "engine/motion/Figures.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/TopInfoCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

COMPONENT(ChangeCharNickCtr);

constexpr int dia = 710101;
constexpr int costDia = 300;
constexpr size_t max_nick_length = 10;

constexpr Color colorBtnSelectOn = Color::Hex(0x5c320f);
constexpr Color colorBtnSelectOff = Color::Hex(0x414141);
constexpr Color colorCostOff = Color::Hex(0xd8413a);
constexpr Color colorNickErrorOn = Color::Hex(0x67c8ff);
constexpr Color colorNickErrorOff = Color::Hex(0xb02020);

static BackButtons& BackStack() { return SceneManager::Ins().BackButtonList; }
static bool CanPay() { return DataManager::Ins().GetMarkItemAmount(dia) >= costDia; }

static void Show(const Ref<Object>& panel, const char* child, bool shown) {
    panel->Find(child)->SetActive(shown);
}
static void SetText(const Ref<Object>& panel, const char* label, const std::string& text) {
    panel->Find(label)->Get<Label>()->SetText(text);
}

/// Nothing of the game may show behind the free choice.
static void SetBackdrop(const Ref<Object>& panel, bool first) {
    panel->Find("BlackBG")->Get<Sprite>()->SetAlpha(first ? 1 : 150 / 255.f);
}

static void SwitchButton(const Ref<Object>& button, bool on) {
    button->Get<Sprite>()->SetSprite(on ? "ok_btn2" : "ok_btn3");
    button->Find("Label")->Get<Label>()->SetColor(on ? colorBtnSelectOn : colorBtnSelectOff);
    SetTouchable(*button, on);
}

/// The same for a button with the price on it.
static void SwitchPaidButton(const Ref<Object>& button, bool allowed) {
    SwitchButton(button, allowed && CanPay());
    const Color covered = allowed ? colorBtnSelectOn : colorBtnSelectOff;
    button->Find("LabelCount")->Get<Label>()->SetColor(CanPay() ? covered : colorCostOff);
}

// ---- set-up

void ChangeCharNickCtr::UISetting() {
    if (charPopup) return;
    Bind(charPopup, "ChangeCharPopup");
    Bind(charConfirm, "ChangeCharConfirmPopup");
    Bind(nickPopup, "ChangeNickPopup");
    Bind(nickConfirm, "ChangeNickConfirmPopup");
    Bind(input, "ChangeNickPopup/Input");
    Bind(labelError, "ChangeNickPopup/LabelError");
    characters = {charPopup->Find("CharLeft"), charPopup->Find("CharRight")};
    if (const auto top = object().Parent()->Find("TopUI")) keyboardLift_ = top->Position().y / 2;

    for (const auto& character : characters) SetClick(*character, {this, &ChangeCharNickCtr::ClickUnitChar});
    for (const char* button :
         {"ChangeCharPopup/BtnSelect", "ChangeCharPopup/BtnChange", "ChangeCharConfirmPopup/BtnComplete"})
        BindClick(this, button, &ChangeCharNickCtr::ClickChangeCharBtn);
    for (const char* button :
         {"ChangeNickPopup/BtnChange", "ChangeNickPopup/BtnNext", "ChangeNickConfirmPopup/BtnCreatComplete",
          "ChangeNickConfirmPopup/BtnChangeComplete"})
        BindClick(this, button, &ChangeCharNickCtr::ClickChangeNickBtn);
    for (const auto& panel : {charPopup, charConfirm, nickPopup, nickConfirm})
        SetClick(*panel->Find("CloseButton"), {this, &ChangeCharNickCtr::ClickCloseBtn});

    BindClick(this, "ChangeNickPopup/BlackBG", &ChangeCharNickCtr::InputSubmit);
    input->SetClick({this, &ChangeCharNickCtr::InputClick});
    input->OnChange({this, &ChangeCharNickCtr::InputChange});
    input->OnSubmit({this, &ChangeCharNickCtr::InputSubmit});
    SetText(nickPopup, "Input/LabelLineBreak", Message::GetMessage("INPUT_NICKNAME"));

    const std::string price = "x" + std::to_string(costDia);
    SetText(charPopup, "BtnChange/LabelCount", price);
    SetText(charConfirm, "BtnComplete/LabelCount", price);
    SetText(nickPopup, "BtnChange/LabelCount", price);
    SetText(nickConfirm, "BtnChangeComplete/LabelCount", price);
}

void ChangeCharNickCtr::Init() {
    const auto& account = DataManager::Ins().p_account;
    if (account->nickname == account->player_id) CharPopUpSetting(true);
}

// ---- character

void ChangeCharNickCtr::CharPopUpSetting(bool first) {
    UISetting();
    first_ = first;
    SetBackdrop(charPopup, first);
    const int gender = DataManager::Ins().p_account->gender;
    const char* figures[] = {"100001", "110001"};
    for (int i : {Left, Right}) {
        Skeleton& skeleton = *characters[size_t(i)]->GetInChildren<Skeleton>().at(0);
        skeleton.data = LoadAssetBundle::Ins().GetSpine("Unit", figures[i]);
        if (!skeleton.data.HasSkeleton()) skeleton.data = Figures::Get(figures[i]); // goes without the bundle
        skeleton.Restart();
        Show(characters[size_t(i)], "LabelUsing", !first && gender == i);
    }
    Show(charPopup, "LabelTitleSelect", first);
    Show(charPopup, "LabelTitleChange", !first);
    Show(charPopup, "BtnSelect", first);
    Show(charPopup, "BtnChange", !first);
    Show(charPopup, "CloseButton", !first);
    charPopup->SetActive(true);
    Select(first ? None : Character(gender));
    if (!first) BackStack().Add({this, &ChangeCharNickCtr::CloseCharPopup});
}

void ChangeCharNickCtr::ClickUnitChar(Object* character) {
    SoundManager::Click();
    const Character tapped = character->name == "CharLeft" ? Left : Right;
    Select(tapped == selectedGender ? None : tapped);
}

/// The chosen one runs, the other stands.
void ChangeCharNickCtr::Select(Character character) {
    selectedGender = character;
    for (int i : {Left, Right}) {
        characters[size_t(i)]->GetInChildren<Skeleton>().at(0)->Play(i == character ? "Run" : "Idle", true);
        Show(characters[size_t(i)], "SelectBG/SelectCheck", i == character);
    }
    SwitchButton(charPopup->Find("BtnSelect"), character != None);
    const bool other = character != None && character != DataManager::Ins().p_account->gender;
    SwitchPaidButton(charPopup->Find("BtnChange"), other);
}

void ChangeCharNickCtr::ClickChangeCharBtn(Object* button) {
    SoundManager::Click();
    if (button->name == "BtnComplete") {
        SetTouchable(*button, false); // a second tap would pay twice
        return DataUpdateManager::Ins().UpdateGender(costDia, selectedGender,
                                                     {this, &ChangeCharNickCtr::GenderChanged});
    }
    if (button->name == "BtnSelect") {
        NickPopUpSetting(true);
    } else {
        BackStack().Add({this, &ChangeCharNickCtr::CloseCharConfirmPopup});
        BackStack().Remove({this, &ChangeCharNickCtr::CloseCharPopup});
        charConfirm->SetActive(true);
    }
    charPopup->SetActive(false);
}

/// What a paid change costs, and where it shows.
static void PayAndRefresh() {
    DataManager::Ins().MinusDia(costDia, false);
    UIManager& screens = *SceneManager::Ins().uiManager;
    screens.topInfoCtr->Init();
    screens.profileCtr->Close();
    screens.profileCtr->Open();
}

static void TellRefusal(const char* key) { PopupManager::Ins().PopupCommonMsg(Message::GetMessage(key)); }

void ChangeCharNickCtr::GenderChanged(int result) {
    SetTouchable(*charConfirm->Find("BtnComplete"), true);
    if (result != 1) return TellRefusal(result == -2 ? "BUY_LAKE_MONEY" : "COMMON_REQUEST_FAILED");
    PayAndRefresh();
    CloseAll();
    EventManager::Ins().PostNotification(COSTUME_WEAR, this);
    SceneManager::Ins().uiManager->orvanEquipCtr->Refresh(); // each character has costumes of its own
}

// ---- nickname

void ChangeCharNickCtr::NickPopUpSetting(bool first) {
    UISetting();
    first_ = first;
    SetBackdrop(nickPopup, first);
    input->SetValue("");
    nicknameBefore_.clear();
    usable_ = false;
    HideError();
    SetText(nickPopup, "Input/LabelByte", "0/" + std::to_string(max_nick_length));
    Show(nickPopup, "LabelSelect", first);
    Show(nickPopup, "LabelChange", !first);
    Show(nickPopup, "BtnNext", first);
    Show(nickPopup, "BtnChange", !first);
    ShowNickButtons();
    if (!first) BackStack().Add({this, &ChangeCharNickCtr::CloseNickPopup});
    nickPopup->SetPosition({});
    nickPopup->SetActive(true);
}

void ChangeCharNickCtr::ShowNickButtons() {
    SwitchButton(nickPopup->Find("BtnNext"), usable_);
    SwitchPaidButton(nickPopup->Find("BtnChange"), usable_);
}

void ChangeCharNickCtr::InputClick() {
    if (Device::HasScreenKeyboard()) nickPopup->SetPosition({0, keyboardLift_});
    HideError();
}

/// The first letter too many stays and is pointed out; further ones don't come in.
void ChangeCharNickCtr::InputChange() {
    usable_ = false;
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
    SetText(nickPopup, "Input/LabelByte",
            std::to_string(Characters(name).size()) + "/" + std::to_string(max_nick_length));
}

void ChangeCharNickCtr::ShowError(const char* key, Color color) {
    labelError->SetText(Message::GetMessage(key));
    labelError->SetColor(color);
    labelError->SetBold(!usable_);
    labelError->object().SetActive(true);
    Show(nickPopup, "ErrorBG", !usable_); // dark red needs a light ground
}

void ChangeCharNickCtr::HideError() {
    labelError->object().SetActive(false);
    Show(nickPopup, "ErrorBG", false);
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
    usable_ = result == 1;
    const auto refusal = refusals.find(result);
    if (usable_)
        ShowError("NICKNAME_USABLE", colorNickErrorOn);
    else
        ShowError(refusal != refusals.end() ? refusal->second : "NICKNAME_BEFORE_USE", colorNickErrorOff);
    ShowNickButtons();
}

void ChangeCharNickCtr::ClickChangeNickBtn(Object* button) {
    SoundManager::Click();
    if (button->name == "BtnNext" || button->name == "BtnChange") {
        if (!usable_) return;
        NickConfirmPopUpSetting();
        nickPopup->SetActive(false);
        return;
    }
    SetTouchable(*button, false); // once is enough, and may be paid
    DataUpdateManager& server = DataUpdateManager::Ins();
    if (first_)
        server.SetNicknameGender(selectedGender, input->Value(), {this, &ChangeCharNickCtr::Created});
    else
        server.UpdateNickname(costDia, input->Value(), {this, &ChangeCharNickCtr::NicknameChanged});
}

void ChangeCharNickCtr::NickConfirmPopUpSetting() {
    SetBackdrop(nickConfirm, first_);
    Show(nickConfirm, "BtnCreatComplete", first_);
    Show(nickConfirm, "LabelCreat", first_);
    Show(nickConfirm, "BtnChangeComplete", !first_);
    Show(nickConfirm, "LabelChange", !first_);
    if (!first_) BackStack().Add({this, &ChangeCharNickCtr::CloseNickConfirmPopup});
    SetText(nickConfirm, "InputBG/Label", input->Value());
    nickConfirm->SetActive(true);
}

void ChangeCharNickCtr::Created(int result) {
    SetTouchable(*nickConfirm->Find("BtnCreatComplete"), true);
    if (result != 1) return TellRefusal(result == -3 ? "NICKNAME_BEFORE_USE" : "COMMON_REQUEST_FAILED");
    SceneManager::Ins().uiManager->topInfoCtr->Init();
    EventManager::Ins().PostNotification(COSTUME_WEAR, this);
    CloseAll();
}

void ChangeCharNickCtr::NicknameChanged(int result) {
    SetTouchable(*nickConfirm->Find("BtnChangeComplete"), true);
    if (result == -3) return TellRefusal("NICKNAME_BEFORE_USE");
    if (result != 1) return TellRefusal(result == -2 ? "BUY_LAKE_MONEY" : "COMMON_REQUEST_FAILED");
    PayAndRefresh();
    CloseAll();
}

// ---- closing: each button leads back to the panel before

void ChangeCharNickCtr::ClickCloseBtn(Object* button) {
    SoundManager::Click();
    if (button->IsBelow(*charPopup)) return CloseCharPopup();
    if (button->IsBelow(*nickPopup)) {
        CloseNickPopup();
        if (first_) charPopup->SetActive(true);
    } else if (button->IsBelow(*charConfirm)) {
        BackStack().Remove({this, &ChangeCharNickCtr::CloseCharConfirmPopup});
        charConfirm->SetActive(false);
        charPopup->SetActive(true);
    } else {
        BackStack().Remove({this, &ChangeCharNickCtr::CloseNickConfirmPopup});
        nickConfirm->SetActive(false);
        nickPopup->SetActive(true);
    }
}

/// After a success: the player may have stepped back to another panel while the server was asked.
void ChangeCharNickCtr::CloseAll() {
    CloseCharConfirmPopup();
    CloseNickConfirmPopup();
    CloseCharPopup();
    CloseNickPopup();
}

void ChangeCharNickCtr::CloseCharPopup() {
    BackStack().Remove({this, &ChangeCharNickCtr::CloseCharPopup});
    charPopup->SetActive(false);
}

void ChangeCharNickCtr::CloseNickPopup() {
    BackStack().Remove({this, &ChangeCharNickCtr::CloseNickPopup});
    nickPopup->SetActive(false);
}

void ChangeCharNickCtr::CloseCharConfirmPopup() {
    BackStack().Remove({this, &ChangeCharNickCtr::CloseCharConfirmPopup});
    charConfirm->SetActive(false);
    BackStack().Add({this, &ChangeCharNickCtr::CloseCharPopup});
    charPopup->SetActive(true);
}

void ChangeCharNickCtr::CloseNickConfirmPopup() {
    BackStack().Remove({this, &ChangeCharNickCtr::CloseNickConfirmPopup});
    nickConfirm->SetActive(false);
    BackStack().Add({this, &ChangeCharNickCtr::CloseNickPopup});
    nickPopup->SetActive(true);
}
