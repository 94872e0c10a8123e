/*
 * Starts the touch client. The server options are taken off the command line first, so that the
 * application gets the other arguments alone; it then makes the splash and the root component
 * through the callbacks handed to it.
 */
#include "fl/control/ServerLog.h"
#include "mobile/QuorvaneMobile.h"
#include "mobile/data/ServerManager.h"
#include "mobile/preloaders/WelcomePreloader.h"
#include "platform/app/Application.h"
#include "platform/store/KeyStore.h"

#include <cstring>

using platform::Text;

namespace {

// "--server NAME=ADDRESS" puts a server into the list of a first start. What is left is for the application.
void takeServers(int& argc, char** argv)
{
    // Place 0 keeps the program's name. `kept` never passes `i`, so only arguments already read
    // are overwritten: `app --server A=b x` becomes `app x`, with an `argc` of 2.
    int kept = 1;
    for (int i = 1; i < argc; ++i) {
        if (std::strcmp(argv[i], "--server") != 0 || i + 1 == argc) {
            argv[kept++] = argv[i];
            continue;
        }
        const QString server = QString::fromLocal8Bit(argv[++i]);
        // The first `=` divides: `A=b?c=d` gives the name `A` and the address `b?c=d`.
        mobile::ServerManager::offer(Text(server.section(u'=', 0, 0)), Text(server.section(u'=', 1)));
    }
    argc = kept;
    argv[argc] = nullptr;
}

platform::Ref<platform::Component> makeRoot()
{
    fl::ServerLog::start();
    return platform::make<mobile::QuorvaneMobile>();
}

}  // namespace

int main(int argc, char** argv)
{
    takeServers(argc, argv);
    platform::SystemKeyStore keyStore;
    return platform::Application::current().run(argc, argv,
                                                {.name = u"Quorvane",
                                                 .version = u"12.1.0",
                                                 .splash = []() -> platform::Ref<platform::Component> {
                                                     return platform::make<mobile::WelcomePreloader>();
                                                 },
                                                 .root = &makeRoot});
}
