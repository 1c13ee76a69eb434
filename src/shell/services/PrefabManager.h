#pragma once

#include "engine/Object.h"

#include <string_view>

/// The templates that several screens copy. One whose file is missing is null.
class PrefabManager : public Component {
public:
    static PrefabManager& Ins();
    void OnCreate() override;

    /// Called at every start of the start scene, so that the first popup can open.
    void LoadTemplates();

    // Put a copy of a continent's background effect, or of the effect of a raid boss's skill, below `parent`.
    // None if there is no such effect.
    WeakRef<Object> LoadBgEffectprefab(int bgID, Object& parent) const;
    WeakRef<Object> GetSkillPrefabs(std::string_view skillPrefab, Object& parent) const;

    const Object* PF_CommonMsg = nullptr;
    const Object* PF_CommonYesNo = nullptr;
    const Object* PF_CommonMsg_GameQuit = nullptr;
    const Object* PF_AttackEffect = nullptr;
    const Object* PF_CoinEffect = nullptr;
    const Object* PF_Fever = nullptr;
    const Object* PF_Poison = nullptr;
    const Object* PF_Stun = nullptr;
    const Object* PF_Paralysis = nullptr;
    const Object* PF_EnhanceEffect = nullptr;
    const Object* PF_EnhanceEffect2 = nullptr;
    const Object* PF_TouchEffect = nullptr;
    const Object* PF_Shop_Item = nullptr;
    const Object* PF_Dia_Shop_Item = nullptr;
    const Object* PF_Event_Shop_Item = nullptr;
    const Object* PF_Welcome_Shop_Item = nullptr;
    const Object* PF_Package_Shop_Item = nullptr;
    const Object* PF_Offline_Popup = nullptr;
    const Object* PF_Webview = nullptr;
    const Object* PF_WebViewPage = nullptr;
};
