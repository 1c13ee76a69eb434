/*
 * Looks up shared templates by path and keeps plain pointers to them, which stay null until
 * LoadTemplates has run. The two copying methods work without those fields: they build a path from
 * their argument and ask SceneFile directly.
 */
#include "shell/services/PrefabManager.h"

#include "engine/World.h"
#include "engine/ui/SceneFile.h"

#include <string>

PrefabManager& PrefabManager::Ins() { return Single<PrefabManager>(); }
void PrefabManager::OnCreate() { World::MakePersistent(object()); }

// Each call sets every field anew, so a repeated start replaces the earlier pointers.
void PrefabManager::LoadTemplates() {
    const auto load = [](const char* name) { return SceneFile::Template(name); };
    PF_CommonMsg = load("Prefab/PF_CommonMsg");
    PF_CommonYesNo = load("Prefab/PF_CommonYesNo");
    PF_CommonMsg_GameQuit = load("Prefab/PF_CommonMsg_GameQuit");
    PF_AttackEffect = load("Prefab/PF_AttackEffect");
    PF_CoinEffect = load("Prefab/PF_CoinEffect");
    PF_Fever = load("Skill/Debuff/PF_Fever");
    PF_Poison = load("Skill/Debuff/PF_Poison");
    PF_Stun = load("Skill/Debuff/PF_Stun");
    PF_Paralysis = load("Skill/Debuff/PF_Paralysis");
    PF_EnhanceEffect = load("Prefab/PF_EnhanceEffect");
    PF_EnhanceEffect2 = load("Prefab/PF_EnhanceEffect2");
    PF_TouchEffect = load("Prefab/PF_TouchEffect");
    // From here on several files are named differently from their fields, so search by path when
    // changing one.
    PF_Shop_Item = load("Prefab/PF_Shop_Item_List");
    PF_Dia_Shop_Item = load("Prefab/PF_Dia_Shop_Item_List");
    PF_Event_Shop_Item = load("Prefab/PF_Event_Shop_Item_List");
    PF_Welcome_Shop_Item = load("Prefab/PF_Welcome_Shop_Item_List");
    PF_Package_Shop_Item = load("Prefab/PF_Package_List");
    PF_Offline_Popup = load("Prefab/PF_OfflinePopup");
    PF_Webview = load("Prefab/PF_Webview");
    PF_WebViewPage = load("Prefab/PF_FAQ");
}

// Number 3 becomes "BgEffect/3".
WeakRef<Object> PrefabManager::LoadBgEffectprefab(int bgID, Object& parent) const {
    return SceneFile::Copy("BgEffect/" + std::to_string(bgID), parent);
}

// The argument is the path below "Skill/", so it may include a folder, as "Debuff/PF_Stun" would.
WeakRef<Object> PrefabManager::GetSkillPrefabs(std::string_view skillPrefab, Object& parent) const {
    return SceneFile::Copy("Skill/" + std::string(skillPrefab), parent);
}
