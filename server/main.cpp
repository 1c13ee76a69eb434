#include "engine/Log.h"
#include "server/Host.h"

#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <iostream>
#include <sys/mman.h>
#include <unistd.h>

/// The clock of a client whose time runs faster: a file that holds the seconds since 1970 as one double. It
/// is empty until that client starts.
static std::function<DateTime()> SharedClock(const char* path) {
    const int file = open(path, O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const void* memory = file < 0 || ftruncate(file, sizeof(double))
                             ? MAP_FAILED
                             : mmap(nullptr, sizeof(double), PROT_READ, MAP_SHARED, file, 0);
    if (file >= 0) close(file);
    if (memory == MAP_FAILED) throw std::runtime_error(std::string("can't read the clock ") + path);
    return [seconds = static_cast<const volatile double*>(memory)] { return DateTime::Since1970(*seconds); };
}

static int Usage() {
    std::cerr << "usage: gameserver --content DIR --data DIR [--start NAME] [--port N] [--clock FILE]\n";
    return 2;
}

int main(int count, char** arguments) {
    sigset_t end; // waited for below; blocked in all threads before any starts
    sigemptyset(&end);
    sigaddset(&end, SIGINT);
    sigaddset(&end, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);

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
            else if (name == "--port")
                options.port = std::atoi(value);
            else if (name == "--clock")
                options.clock = SharedClock(value);
            else
                return Usage();
        }
        if (options.content.empty() || options.data.empty()) return Usage();
        const Server::Host host(options);
        std::cout << "The game server is ready: " << host.SettingsFile().string() << std::endl;
        int signal = 0;
        sigwait(&end, &signal);
        return 0;
    } catch (const std::exception& error) {
        LogError(error.what());
        return 1;
    }
}
