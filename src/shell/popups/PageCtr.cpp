#include "shell/popups/PageCtr.h"

#include "engine/Fields.h"

COMPONENT(PageCtr);

void PageCtr::Fields(FieldList& field) { field("replaces", replaces); }

void PageCtr::OnOpened() { replaces->SetActive(false); }

void PageCtr::OnClosed() {
    Close(); // if the whole screen was hidden, the page mustn't come back with it
    if (replaces) replaces->SetActive(true);
}
