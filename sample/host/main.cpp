/*
 * Starts the designer, the viewer or the wizard, as the command line asks. readOptions fills the
 * two globals, main passes a shortened argument list to the application, and makeRoot later builds
 * the Host from the options.
 */
#include "fl/control/ServerLog.h"
#include "platform/app/Application.h"
#include "sample/host/Host.h"

#include <cstdio>

#include <QCommandLineParser>

using namespace Qt::StringLiterals;
using host::Host;
using platform::Text;

namespace {

// Global because the application takes makeRoot as a plain function, which can't carry data.
Host::Options options;
// The path of the viewsheet to open. A second start of the program hands it to the first one.
QByteArray path;

// False when the arguments can't be understood.
bool readOptions(int argc, char** argv)
{
    QCommandLineParser parser;
    parser.addOptions({
        {u"server"_s, {}, u"address"_s, u"http://127.0.0.1:8090/"_s},
        QCommandLineOption(u"viewer"_s),
        QCommandLineOption(u"wizard"_s),
        {u"open"_s, {}, u"path"_s},
        {u"page"_s, {}, u"name=value"_s},
    });
    QStringList arguments;
    // The program's name is included, since parse skips the first argument.
    for (int i = 0; i < argc; ++i)
        arguments << QString::fromLocal8Bit(argv[i]);
    if (!parser.parse(arguments) || !parser.positionalArguments().isEmpty())
        return false;

    // The viewer wins if both switches are given.
    options.kind = parser.isSet(u"viewer"_s)   ? Host::Kind::viewer
                   : parser.isSet(u"wizard"_s) ? Host::Kind::wizard
                                               : Host::Kind::designer;
    options.server = Text(parser.value(u"server"_s));
    path = parser.value(u"open"_s).toLocal8Bit();
    // A viewer without a path still needs something to show.
    if (path.isEmpty() && options.kind == Host::Kind::viewer)
        options.viewsheet = u"Company Overview";
    // With an id, the window of a viewer closes along with its last tab.
    options.parameters[u"windowId"] = u"host";
    // Split at the first "=": "a=b=c" sets a to "b=c". Coming last, these pairs can replace the
    // windowId above.
    for (const QString& pair : parser.values(u"page"_s))
        options.parameters[Text(pair.section(u'=', 0, 0))] = Text(pair.section(u'=', 1));
    return true;
}

platform::Ref<platform::Component> makeRoot()
{
    // Started before the Host, so that the log is running when it is made.
    fl::ServerLog::start();
    return platform::make<Host>(options);
}

}  // namespace

int main(int argc, char** argv)
{
    if (!readOptions(argc, argv)) {
        std::fputs(
            "designerhost [--viewer | --wizard] [--server ADDRESS] [--open PATH] [--page NAME=VALUE]...\n",
            stderr);
        return 2;
    }
    // The options are left out, having been read already. With "--viewer --open a/b" the
    // application gets the program's name and "a/b", so taken is 2.
    char* arguments[] = {argv[0], path.data(), nullptr};
    int taken = path.isEmpty() ? 1 : 2;
    const Text name = options.kind == Host::Kind::viewer   ? Text(u"Quorvane Viewer")
                      : options.kind == Host::Kind::wizard ? Text(u"Quorvane Wizard")
                                                           : Text(u"Quorvane Designer");
    return platform::Application::current().run(
        taken, arguments,
        {.name = name, .version = u"12.1.0", .size = {1440, 900}, .growsWhole = true, .root = &makeRoot});
}
