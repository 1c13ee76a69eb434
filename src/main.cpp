#include "engine/App.h"
#include "net/Define.h"

int main(int count, char** words) {
    AppOptions options;
    if (!options.Read(count, words)) return 2;
    Define::Ins().ReadSettings(options.data / "server" / "settings.json");
    return App::Run(options, "StartScene", "Orvan Rise");
}
