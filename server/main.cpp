#include "engine/Log.h"
#include "engine/SharedClock.h"
#include "server/Host.h"

#include <cstdio>
#include <iostream>

/// The clock that the games share, which may run faster than real time.
static std::function<DateTime()> ClockOfGames(const char* path) {
    const auto clock = std::make_shared<SharedClock>(path);
    if (clock->Time() == 0) throw std::runtime_error("there is no clock");
    return [clock] { return DateTime::Since1970(clock->Time()); };
}

static int Usage() {
    std::cerr << "usage: gameserver --content DIR --data DIR [--start NAME] [--clock FILE]\n";
    return 2;
}

int main(int count, char** arguments) {
    try {
        Server::Options options;
        for (int i = 1; i < count; i += 2) {
            const std::string name = arguments[i];
            const char* value = arguments[i + 1];
            if (!value) return Usage();
            if (name == "--content")
                options.content = value;
            else if (name == "--data")
                options.data = value;
            else if (name == "--start")
                options.start = value;
            else if (name == "--clock")
                options.clock = ClockOfGames(value);
            else
                return Usage();
        }
        if (options.content.empty() || options.data.empty()) return Usage();
        const Server::Host host(options);
        std::cout << "The game server is ready: " << host.SettingsFile().string() << std::endl;
        while (std::getchar() != EOF) {
        } // whoever has started the server ends it by closing its standard input
        return 0;
    } catch (const std::exception& error) {
        LogError(error.what());
        return 1;
    }
}
