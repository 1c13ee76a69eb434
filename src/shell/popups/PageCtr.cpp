#include "shell/popups/PageCtr.h"

#include "engine/Fields.h"

COMPONENT(PageCtr);

void PageCtr::Fields(FieldList& field) { field("replaces", replaces); }

void PageCtr::Shown() { replaces->SetActive(false); }

void PageCtr::Hidden() {
    Close(); // also when it has gone with its screen
    if (replaces) replaces->SetActive(true);
}
