#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PageCtr.h"

/// The manual: a list of topics, and a page for the chosen one. The texts have keys such as "help_1".
class HelpCtr : public PopupCtr {
public:
    void Open() override;
    void OpenDetailPopup(const Model::r_help& topic);

    void OnCreate() override;

private:
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<PageCtr> help_detail_popup;
    WeakRef<Label> help_detail_popup_title;
    WeakRef<Label> help_detail_popup_txt;
    WeakRef<ScrollView> help_detail_popup_scrollview;
};

/// A topic in the list.
class PF_HelpCtr : public Component {
public:
    void Init(std::shared_ptr<Model::r_help> topic, HelpCtr& helpCtr);
};
