/*
 * Sends the purchases, upgrades and exchanges of artifacts, and takes the changed artifacts and
 * items from the replies. BuyArtifact and ChangeArtifact also hand the artifact gained to their
 * callback, by way of the member tmp_p_artifact. A purchase in the artifact store also announces
 * the stat that it changes.
 */
#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/EventManager.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

static void ApplyArtifact(Reply& reply) {
    reply.ArtifactSetting();
    reply.ItemSetting();
}

void DataUpdateManager::BuyArtifact(Callback<int, std::shared_ptr<Model::p_artifact>> end) {
    // tmp_p_artifact is read when the answer has come, not when the request is sent. Without an
    // answer `end` gets 0 and a null artifact.
    Request("api/Artifact/BuyArtifactEX")
        .Player()
        .OnSuccess(ApplyArtifact)
        .Send([=, this](int code) { end(code, tmp_p_artifact); }, [=] { end(0, nullptr); });
}

void DataUpdateManager::ArtifactLevelUp(int artifact, int type, int levelUp, const BigInteger& elixirBefore,
                                        const BigInteger& elixirAfter, int highElixir, int level,
                                        Callback<int> end) {
    // Names the item that both totals below and the log text are of. For a type other than 0 they
    // are sent with item 0.
    const int elixir = type == 0 ? Item::Elixir : 0;
    Request("api/Artifact/ArtifactLevelUpEX")
        .Player()
        .Add("artifact_id", artifact)
        .Add("level_up", levelUp)
        .Add("type", type)
        .Add("before_elixir", ItemTotal{elixir, elixirBefore})
        .Add("after_elixir", ItemTotal{elixir, elixirAfter})
        .Add("high_elixir", highElixir)
        .AddLogText("log_elixir", {elixir, elixirAfter})
        .Add("cur_level", level)
        .RaisesFrom(level,
                    [=] {
                        // Reads the level whenever it is called, so it sees a level that has
                        // changed since the request was made.
                        return OwnLevel(Data().p_artifact_list.Find(artifact),
                                        &Model::p_artifact::artifact_level);
                    })
        .OnReply(ApplyArtifact)
        .Send(end, 0);
}

void DataUpdateManager::ArtifactAdvanceUp(int artifact, Callback<int> end) {
    Request("api/Artifact/ArtifactAdvanceUpEX")
        .Player()
        .Add("artifact_id", artifact)
        .OnReply(ApplyArtifact)
        .Send(end, 0);
}

void DataUpdateManager::ChangeArtifact(int consumed, int wanted, int count,
                                       Callback<int, std::shared_ptr<Model::p_artifact>> end) {
    // Only artifacts are taken from this reply, and only on success; ItemSetting isn't called.
    Request("api/Artifact/ChangeArtifactEX")
        .Player()
        .Add("consume_id", consumed)
        .Add("replace_id", wanted)
        .Add("change_count", count)
        .BlockClicks()
        .OnSuccess([](Reply& reply) { reply.ArtifactSetting(); })
        .Send([=, this](int code) { end(code, tmp_p_artifact); }, [=] { end(0, nullptr); });
}

/// Posts which stat the artifact raises, so that it is computed anew. Does nothing for an artifact that the
/// player doesn't own.
static void PostOptionChange(int artifact) {
    const auto own = Data().p_artifact_list.Find(artifact);
    if (!own) return;
    // An artifact has a row for each upgrade, so both the id and the player's current upgrade must
    // match. Without such a row nothing is posted.
    const auto step = FindFirst(Data().r_artifact_list, [&](const Model::r_artifact& each) {
        return each.artifact_id == artifact && each.upgrade == own->artifact_upgrade;
    });
    if (step) Post(ARTIFACT_OPTION_UPDATE, &DataUpdateManager::Ins(), {step->hold_effect});
}

void DataUpdateManager::BuyArtifactStore(int artifact, Callback<int> end) {
    // `end` gets -99 if no answer comes, where the other calls here give 0.
    Request("api/Artifact/BuyArtifactStoreEX")
        .Player()
        .Add("artifact_id", artifact)
        .BlockClicks()
        .OnReply([artifact](Reply& reply) {
            ApplyArtifact(reply);
            // Posted on commit, so that PostOptionChange finds the artifact just bought and its
            // new upgrade in Data().
            reply.OnCommit([artifact] { PostOptionChange(artifact); });
            reply.ReplaceRows(Data().p_artifact_store_list, &Model::p_artifact_store::artifact_id);
        })
        .Send(end, -99);
}
