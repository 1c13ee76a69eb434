#include "engine/App.h"
#include "net/Define.h"

#include <unistd.h>

int main(int count, char** words) {
    // What ./play keeps open, such as its lock, ends with the game, not with a browser that the game opens.
    close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
    AppOptions options;
    if (!options.Read(count, words)) return 2;
    const std::filesystem::path& host = options.join.empty() ? options.data : options.join;
    Define::Ins().ReadSettings(host / "server" / "settings.json");
    return App::Run(options, "StartScene", "Orvan Rise");
}
