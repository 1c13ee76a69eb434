#pragma once

#include "engine/Object.h"

#include <string>

/// The common popups: one at a time in the whole program. While one is open, further ones are refused: the
/// operations return none, and their actions never run. Actions get the tapped button, or none from the back
/// key, and run while the popup is still open.
class PopupManager : public Component {
public:
    using Action = Callback<Object*>;

    static PopupManager& Ins();
    void OnCreate() override;
    bool IsOpen() const { return bool(popupObject); }

    /// Shows a message with one button, which runs the action and closes the popup; so does a tap beside it.
    /// The back key only closes it. With `backbutton`, that key passes it by and closes what lies behind it.
    WeakRef<Object> PopupCommonMsg(const std::string& message, Action voidDelegate = {},
                                   WeakRef<Object> target_parent = {}, bool backbutton = false,
                                   bool closeButtonHide = false);
    WeakRef<Object> PopupCommonMsg(const std::string& message, int layer, Action voidDelegate = {});

    /// Asks a question and runs one of the two actions; the back key means no.
    WeakRef<Object> PopupCommonYesNo(const std::string& message, const std::string& title, Action onClickYes,
                                     Action onClickNo = {});
    WeakRef<Object> PopupCommonYesNo(const std::string& message, const std::string& title,
                                     WeakRef<Object> parents, Action onClickYes, Action onClickNo);
    WeakRef<Object> PopupCommonYesNoTypeDestoryIsNO(const std::string& message, const std::string& title,
                                                    Action onClickYes, Action onClickNo) {
        return PopupCommonYesNo(message, title, std::move(onClickYes), std::move(onClickNo));
    }
    void SetYesBtnTxt(const std::string& str);

    /// Asks before the game ends. The OK button runs the action.
    WeakRef<Object> PopupCommonMsgGameQuit(const std::string& message, Action voidDelegate,
                                           WeakRef<Object> target_parent = {});
    /// Shows the text of a push message. A tap beside the popup doesn't close it.
    WeakRef<Object> PopupCommonMsgPush(const std::string& message, WeakRef<Object> target_parent = {});

    /// Closes a popup whose message no longer holds, without running its actions. Harmless if it isn't open.
    void Close(WeakRef<Object> popup);

private:
    /// Shows a copy of the template below the parent; without one, below the scene's `popup_top`.
    WeakRef<Object> Open(const Object* prefab, const std::string& message, WeakRef<Object> parent,
                         bool backbutton = false);
    /// Makes a tap on this button run the action and then close the popup.
    void CloseOnTap(std::string_view path, const Action& action = {});
    void DestroyPopUpOneBtn(Object* go);
    void RemovePopup();

    WeakRef<Object> popupObject; // none: no popup is open
    Action OnClickNo;
};

/// Shows a localised text, given by its key, in the common popup.
WeakRef<Object> ShowMessage(std::string_view key, const std::vector<std::string>& values = {});
/// Asks the player whether to end the game, and ends it after a tap on OK.
void AskToQuit();
