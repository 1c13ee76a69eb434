/*
 * Writes the text for a stored key into the label on creation, on a new key and at each
 * LANGUAGE_CHANGE event.
 */
#include "shell/widgets/LabelTranslationCtr.h"

#include "core/state/Message.h"
#include "engine/Fields.h"

COMPONENT(LabelTranslationCtr);

void LabelTranslationCtr::Fields(FieldList& field) { field("keyword", keyword); }

void LabelTranslationCtr::OnCreate() {
    Translate();
    EventManager::Ins().AddListener(LANGUAGE_CHANGE, {this, &LabelTranslationCtr::OnEvent});
}

void LabelTranslationCtr::OnEvent(EVENT_TYPE, Component*, const Parameters&) { Translate(); }

void LabelTranslationCtr::SetTranslation(const std::string& key, const std::vector<std::string>& values) {
    if (key.empty()) return;
    keyword = key;
    // The values are kept with the key because a later change of language has to fill the
    // placeholders again.
    valueList = values;
    Translate();
}

void LabelTranslationCtr::Translate() {
    // Without a key, the label keeps the text that it already has.
    if (!keyword.empty()) object().Get<Label>()->SetText(Message::GetMessage(keyword, valueList));
}
