#include "guild/chat/ChatTitle.h"

#include "core/state/Message.h"
#include "engine/Utf8.h"

COMPONENT(ChatTitle);

static Color RankingColor(int ranking) {
    static constexpr struct {
        int last;
        uint32_t color;
    } bands[] = {{10, 0xff56e9},   {30, 0xfff71d},   {100, 0xff1d1d}, {300, 0xff671d},
                 {1000, 0x3d5dff}, {3000, 0x13c5ff}, {5000, 0x1fd657}};
    for (const auto& band : bands)
        if (ranking <= band.last) return Color::Hex(band.color);
    return Color::Hex(0xffffff);
}

std::string GuildTag(const Model::p_chat_data& message) {
    return Utf16Length(message.guild_name) > 1 ? "<" + message.guild_name + ">" : "";
}

void ChatTitle::OnCreate() {
    Bind(ranking, "Ranking");
    Bind(name, "Name");
    Bind(guild, "Guild");
}

void ChatTitle::Show(const Model::p_chat_data& message) {
    const std::string rank = Message::GetMessage("ARENA_RANKING", {std::to_string(message.ranking)});
    ranking->SetText(message.ranking > 0 ? "[" + rank + "]" : "");
    ranking->SetColor(RankingColor(message.ranking));
    name->SetText(message.player_name);
    guild->SetText(GuildTag(message));

    constexpr float gap = 12;
    std::vector<WeakRef<Label>> parts;
    float width = -gap;
    for (const WeakRef<Label>& part : {ranking, name, guild}) {
        if (part->Text().empty()) continue;
        parts.push_back(part);
        width += part->Width() + gap;
    }
    float x = -width * object().Get<Widget>()->Pivot().x;
    for (const WeakRef<Label>& part : parts) {
        part->object().SetPosition({x, 0});
        x += part->Width() + gap;
    }
}

void FillBubble(Sprite& bubble, Label& label, const std::string& text) {
    constexpr float widestText = 750;
    constexpr Vec2 rim{42, 28};
    label.SetSize({widestText, 0});
    label.SetText(text);
    const Vec2 size = Vec2{std::trunc(label.Width()), std::trunc(label.Height())} + rim;
    bubble.SetSize(size);
    label.SetPivot({0, 1});
    const Rect area = bubble.Area();
    label.object().SetPosition({area.left + rim.x / 2, area.top - rim.y / 2});
}
