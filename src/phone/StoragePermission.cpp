/*
 * Counts the permission as given if the last dialog ended with "allow" or the current answer is
 * "granted".
 */
#include "phone/StoragePermission.h"

#include "engine/World.h"
#include "phone/Answers.h"

static std::string PermissionAnswer() { return PhoneAnswer("permission", "granted"); }

StoragePermission& StoragePermission::Ins() { return Single<StoragePermission>(); }
void StoragePermission::OnCreate() { World::MakePersistent(object()); }

bool StoragePermission::Granted() const { return granted_ || PermissionAnswer() == "granted"; }
void StoragePermission::Ask(Callback<> focus) { Start(Answer(std::move(focus))); }

Routine StoragePermission::Answer(Callback<> focus) {
    // Waits at least once, then for as long as the answer is "asking". The result is stored before
    // `focus` runs, so its handler can rely on Granted.
    do co_await RealSeconds(0.5);
    while (PermissionAnswer() == "asking");
    granted_ = PermissionAnswer() == "allow";
    focus();
}
