#pragma once

#include "engine/Object.h"

#include <string>

/// The common popups: one at a time in the whole program. While one is open, further requests are refused:
/// they give none, and their actions never run. Actions get the tapped button, or none from the back key, and
/// run while the popup is still open.
class PopupManager : public Component {
public:
    using Action = Call<Object*>;

    static PopupManager& Ins();
    void OnCreate() override;

    /// A message with one button, which runs the action and closes; so does a tap beside the popup. The back
    /// key only closes, unless `backbutton` is true: then it does nothing.
    Ref<Object> PopupCommonMsg(const std::string& message, Action voidDelegate = {},
                               Ref<Object> target_parent = {}, bool backbutton = false,
                               bool closeButtonHide = false);
    Ref<Object> PopupCommonMsg(const std::string& message, int layer, Action voidDelegate = {});

    /// A question. One of the two actions runs; the back key means no.
    Ref<Object> PopupCommonYesNo(const std::string& message, const std::string& title, Action onClickYes,
                                 Action onClickNo = {});
    Ref<Object> PopupCommonYesNo(const std::string& message, const std::string& title, Ref<Object> parents,
                                 Action onClickYes, Action onClickNo);
    Ref<Object> PopupCommonYesNoTypeDestoryIsNO(const std::string& message, const std::string& title,
                                                Action onClickYes, Action onClickNo) {
        return PopupCommonYesNo(message, title, std::move(onClickYes), std::move(onClickNo));
    }
    /// Renames the yes of the open question.
    void SetYesBtnTxt(const std::string& str);

    /// The question before the end of the game: its OK runs the action.
    Ref<Object> PopupCommonMsgGameQuit(const std::string& message, Action voidDelegate,
                                       Ref<Object> target_parent = {});
    /// The text of a push message. A tap beside it doesn't close.
    Ref<Object> PopupCommonMsgPush(const std::string& message, Ref<Object> target_parent = {});

    /// Closes a popup without running anything, when what it told is over. Harmless when it isn't the open
    /// one.
    void Close(Ref<Object> popup);

private:
    /// Copies the template under the parent, or where popups hang in this scene.
    Ref<Object> Open(const Object* prefab, const std::string& message, Ref<Object> parent,
                     bool backbutton = false);
    /// At a tap the action runs, then the popup closes.
    void CloseOnTap(std::string_view path, const Action& action = {});
    void DestroyPopUpOneBtn(Object* go);

    Ref<Object> popupObject; // none: no popup is open
    Action OnClickNo;
};

/// The common popup with the text of a key.
Ref<Object> ShowMessage(std::string_view key, const std::vector<std::string>& values = {});
