#include "engine/App.h"

int main(int count, char** words) {
    AppOptions options;
    if (!options.Read(count, words)) return 2;
    return App::Run(options, "StartScene");
}
