#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"

#include <string>
#include <vector>

/// Remembers the key of its label's text, so that it can follow a change of the language.
class LabelTranslationCtr : public Component {
public:
    /// The values fill the text's placeholders. An empty key changes nothing.
    void SetTranslation(const std::string& key, const std::vector<std::string>& values = {});

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Translate();

    std::string keyword;
    std::vector<std::string> valueList;
};
