#include "core/state/Message.h"

#include "core/state/DataManager.h"
#include "engine/Preferences.h"

#include <algorithm>
#include <array>

namespace Message {

TRANSLATION Translation = KR;

namespace {

struct Language {
    std::string_view code; // as the preference "GameLang" has it
    std::string Model::r_translation::* text;
};

// In the order of TRANSLATION.
constexpr Language languages[] = {{"ko", &Model::r_translation::kr},
                                  {"ja", &Model::r_translation::jp},
                                  {"en", &Model::r_translation::en},
                                  {"zh-CN", &Model::r_translation::cn},
                                  {"zh-TW", &Model::r_translation::tw}};

struct BuiltIn {
    std::string_view keyword;
    std::array<const char*, std::size(languages)> texts;
};

// Texts that are needed before the reference document is there. Empty ones are empty on purpose.
constexpr BuiltIn builtIn[] = {
    {"GUEST_LOGIN",
     {"GUEST로 로그인", "GUESTでログイン", "Log in GUEST", "以来宾身份登录", "以來賓身份登錄"}},
    {"GOOGLE_LOGIN", {"GOOGLE로 로그인", "GOOGLEでログイン", "Sign in Google", "登录Google", "登錄Google"}},
    {"APPLE_LOGIN",
     {"Sign in with Apple", "Sign in with Apple", "Sign in with Apple", "Sign in with Apple",
      "Sign in with Apple"}},
    {"START_LOGIN", {"로그인", "ログイン", "login", "登录", "登錄"}},
    {"START_GAME_CHECK", {"점검", "メインテナンス", "check", "查看", "查看"}},
    {"START_CONFIRM", {"확 인", "確認", "OK", "确认", "確認"}},
    {"START_UPDATE", {"업데이트", "アップデート", "update", "更新", "更新"}},
    {"START_MOVE", {"이동", "移動", "move", "移动", "移動"}},
    {"CONECT_ERROR",
     {"네트워크 연결이 끊어졌거나 불안정합니다.\n다시 연결을 시도합니다.",
      "ネットワーク接続が不安定です。\n接続を再トライします。", "Network is unstable.\nTrying to reconnect.",
      "破碎或不稳定的网络连接。\n次尝试重新连接。", "破碎或不穩定的網絡連接。\n次嘗試重新連接。"}},
    {"LINK_GUIDE",
     {"동료의 강화레벨이 100이 될 경우\n링크 버튼이 활성화 됩니다.",
      "仲間の強化レベルが100になる場合は、\nリンクボタンが活性化されます。",
      "The link button is enabled when \n the enhanced level of colleague is 100.",
      "当同事的提高水平是100 \n连接按钮将被启用。", "當同事的提高水平是100 \n連接按鈕將被啟用。"}},
    {"GAME_QUIT_TITLE", {"알림", "通知", "Notification", "注意", "注意"}},
    {"APPEAR_NEW_VERSION",
     {"새로운 버전이 있습니다.\n스토어에서 새로운 버전을 받아주세요.",
      "新しいアップデート情報があります。\nストアに移動して新しいバージョンに更新してください。", "",
      "有新的游戏版本，\n请至商店下载最新版本", "有新的遊戲版本，\n請至商店下載最新版本"}},
    {"GO_TO_COMMUNITY", {"커뮤니티로 이동", "コミュニティへ移動", "", "移至官方网站", "移至官方網站"}},
    {"GO_TO_UPDATE", {"업데이트", "アップデート", "", "更新", "更新"}},
    {"NOW_GAME_CHECKING",
     {"점검 중입니다.\n자세한 내용은 공식카페에서 확인해주세요.",
      "現在メンテナンス中です。\n詳細は公式サイトをご確認ください。", "",
      "目前正在维护中，\n详细内请至官方网站确认", "目前正在維護中，\n詳細內請至官方網站確認"}},
    {"COMMON_QUIT", {"종료", "終了", "End", "结尾", "結尾"}},
};

static_assert(std::ranges::all_of(builtIn, [](const BuiltIn& each) { return each.texts.back(); }),
              "a built-in text is missing in the last language");

void FollowPreference() {
    const std::string code = Preferences::GetText("GameLang", "ko");
    const auto found = std::ranges::find(languages, code, &Language::code);
    if (found != std::end(languages)) Translation = TRANSLATION(found - languages);
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view by) {
    for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
        text.replace(at, what.size(), by);
}

} // namespace

std::vector<std::string> Languages() {
    std::vector<std::string> codes;
    for (const Language& language : languages) codes.emplace_back(language.code);
    return codes;
}

std::string GetMessage(std::string_view keyword, const std::vector<std::string>& values) {
    FollowPreference();
    const auto fixed = std::ranges::find(builtIn, keyword, &BuiltIn::keyword);
    if (fixed != std::end(builtIn)) return fixed->texts[Translation];

    const auto& texts = Data().r_translation_dic;
    const auto row = texts.find(std::string(keyword));
    if (row == texts.end()) return std::string(keyword);
    std::string text = (*row->second).*languages[Translation].text;
    if (text.empty() && !values.empty()) return std::string(keyword);
    for (size_t i = 0; i < values.size(); ++i) ReplaceAll(text, "#value" + std::to_string(i + 1), values[i]);
    return text;
}

std::string GetMessageWith(std::string_view keyword, std::string_view value) {
    std::string text = GetMessage(keyword);
    ReplaceAll(text, text.find("#value") != text.npos ? "#value" : "#val", value); // some texts have #val
    return text;
}

std::string GetOptionMsg(const Model::r_option& option, int value) {
    return GetMessage(option.option_text_tk) + " " + std::to_string(value) +
           (option.option_value > 0 ? "%" : "");
}

} // namespace Message
