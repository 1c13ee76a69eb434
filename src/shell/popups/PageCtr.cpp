#include "shell/popups/PageCtr.h"

#include "engine/Fields.h"

COMPONENT(PageCtr);

void PageCtr::Fields(FieldList& field) { field("replaces", replaces); }

void PageCtr::Shown() { replaces->SetActive(false); }

void PageCtr::Hidden() {
    Close(); // if the whole screen was hidden, the page mustn't come back with it
    if (replaces) replaces->SetActive(true);
}
