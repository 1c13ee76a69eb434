#include "engine/App.h"
#include "net/Define.h"

int main(int count, char** words) {
    AppOptions options;
    if (!options.Read(count, words)) return 2;
    const std::filesystem::path& host = options.join.empty() ? options.data : options.join;
    Define::Ins().ReadSettings(host / "server" / "settings.json");
    return App::Run(options, "StartScene", "Orvan Rise");
}
