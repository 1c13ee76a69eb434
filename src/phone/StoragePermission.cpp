#include "phone/StoragePermission.h"

#include "engine/World.h"
#include "phone/Answers.h"

static std::string Answered() { return PhoneAnswer("permission", "granted"); }

StoragePermission& StoragePermission::Ins() { return Single<StoragePermission>(); }
void StoragePermission::OnCreate() { World::Keep(object()); }

bool StoragePermission::Granted() const { return granted_ || Answered() == "granted"; }
void StoragePermission::Ask(Call<> focus) { Start(Answer(std::move(focus))); }

Routine StoragePermission::Answer(Call<> focus) {
    do co_await RealSeconds(0.5);
    while (Answered() == "asking");
    granted_ = Answered() == "allow";
    focus();
}
