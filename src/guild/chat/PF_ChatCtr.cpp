#include "guild/chat/PF_ChatCtr.h"

#include "core/state/DataManager.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "shell/widgets/Portrait.h"

COMPONENT(PF_ChatCtr);

void PF_ChatCtr::OnCreate() {
    BindSide(mine, "My_Chat");
    BindSide(other, "Other_Chat");
}

void PF_ChatCtr::BindSide(Side& side, const std::string& path) {
    Bind(side.root, path);
    Bind(side.portrait, path + "/UserChar");
    Bind(side.title, path + "/Title");
    Bind(side.bubble, path + "/Bubble");
    Bind(side.text, path + "/Bubble/Text");
    Bind(side.emoticon, path + "/Emoticon");
    Bind(side.time, path + "/Time");
    BindClick(this, path + "/UserChar", &PF_ChatCtr::ClickPortrait);
}

void PF_ChatCtr::SetData(Line data) {
    if (chat_data == data) return;
    chat_data = std::move(data);
    const bool isOwn = chat_data->player_uid == Data().p_account->player_uid;
    mine.root->SetActive(isOwn);
    other.root->SetActive(!isOwn);
    const Side& side = isOwn ? mine : other;

    side.title->Show(*chat_data);
    side.portrait->ShowCostume(chat_data->char_icon);
    if (!isOwn) CostumeBorderLineSetting(*side.portrait->object().Get<Sprite>(), 0); // always the plain frame

    const bool isEmoticon = chat_data->isSystemMessage == Model::p_chat_data::emoticon;
    side.emoticon->object().SetActive(isEmoticon);
    side.bubble->object().SetActive(!isEmoticon);
    if (isEmoticon)
        side.emoticon->SetSprite(chat_data->chat_text);
    else
        FillBubble(*side.bubble, *side.text, chat_data->chat_text);

    // The row is as high as the bubble or the emoticon, and the time stands at its foot.
    constexpr float timeGap = 12;
    const Rect said = Extent((isEmoticon ? side.emoticon : side.bubble)->object());
    side.time->SetText(LocalTime(chat_data->chat_time).Text("HH:mm"));
    side.time->object().SetPosition({isOwn ? said.left - timeGap : said.right + timeGap, said.bottom});
    object().Get<Widget>()->SetHeight(-said.bottom);
}
