#include "boot/help/HelpCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(HelpCtr);
COMPONENT(PF_HelpCtr);

static int TopicNumber(const Model::r_help& topic) { return topic.help_id % 100; }

/// The text of a topic; that of the first one for a topic which is newer than this program.
static std::string ManualText(int topic) {
    constexpr int unused = 10, last = 13;
    if (topic == unused) return "";
    return Message::GetMessage("help_" + std::to_string(topic >= 1 && topic <= last ? topic : 1));
}

void HelpCtr::OnCreate() {
    Bind(scrollView, "Popup/ScrollView");
    Bind(table, "Popup/ScrollView/Table");
    Bind(help_detail_popup, "Detail");
    Bind(help_detail_popup_title, "Detail/Popup/Title");
    Bind(help_detail_popup_txt, "Detail/Popup/ScrollView/Label");
    Bind(help_detail_popup_scrollview, "Detail/Popup/ScrollView");
    BindClick(this, "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClick(help_detail_popup.Get(), "Popup/CloseButton", &PopupCtr::ClickClose);
}

void HelpCtr::Open() {
    const auto& topics = Data().r_help_list;
    const auto rows = ShowRows<PF_HelpCtr>(*table, topics.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(topics[i], *this);
    scrollView->Reset();
    PopupCtr::Open();
}

void HelpCtr::OpenDetailPopup(const Model::r_help& topic) {
    help_detail_popup_title->SetText(Message::GetMessage(topic.help_name_tk));
    help_detail_popup_txt->SetText(ManualText(TopicNumber(topic)));
    help_detail_popup_scrollview->Reset();
    help_detail_popup->Open();
}

void PF_HelpCtr::Init(std::shared_ptr<Model::r_help> topic, HelpCtr& helpCtr) {
    Find<Label>("LabelNum")->SetText(std::to_string(TopicNumber(*topic)));
    Find<Label>("LabelHelpName")->SetText(Message::GetMessage(topic->help_name_tk));
    BindClickWithSound(this, "BtnShortcut", [topic, &helpCtr](Object*) { helpCtr.OpenDetailPopup(*topic); });
}
