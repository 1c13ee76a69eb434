/*
 * Keeps the sign-in as a single flag in the preferences: Answer sets it, SignOut deletes it and
 * CurrentUser reads it, so it outlives the run without any field in the component. The user isn't
 * stored, but computed from the device id at each call.
 */
#include "phone/CloudAuth.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "phone/Answers.h"

#include <array>
#include <openssl/evp.h>

static constexpr std::string_view signedInKey = "cloudUser";

CloudAuth& CloudAuth::Ins() { return Single<CloudAuth>(); }
void CloudAuth::OnCreate() { World::MakePersistent(object()); }

void CloudAuth::SignIn(Callback<bool> end) { Start(Answer(std::move(end))); }

Routine CloudAuth::Answer(Callback<bool> end) {
    co_await RealSeconds(0.3);
    const std::string answer = PhoneAnswer("signIn", "ok");
    if (answer == "failed") LogError("the Google sign-in failed");
    if (answer == "ok") Preferences::SetInt(signedInKey, 1);
    // The flag is set before this call, so a handler that asks CurrentUser already finds the user.
    end(answer == "ok");
}

void CloudAuth::SignOut() { Preferences::Delete(signedInKey); }

/// The id of the made-up user. It is a hash of the device id, which can't be found out from it.
static std::string MadeUpId() {
    std::array<unsigned char, 32> digest{};
    const std::string text = "google " + Device::Id();
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    std::string id;
    // The low five bits of a byte pick the character, so the alphabet must keep 32 of them: byte
    // 37 gives 37 & 31 = 5, an "f".
    for (int i = 0; i < 28; ++i) id += "abcdefghijklmnopqrstuvwxyz012345"[digest[size_t(i)] & 31];
    return id;
}

std::optional<CloudAuth::User> CloudAuth::CurrentUser() const {
    if (!Preferences::GetInt(signedInKey)) return {};
    return User{MadeUpId(), "player@example.com"};
}
