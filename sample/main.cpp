/*
 * Reads the command line, sets up a SampleServer with it and runs the event loop until the program
 * ends. The options for trouble take effect at once or wait for a named event. The server listens
 * before it is told where to keep saved data, and a failure of either step ends the program with
 * code 1.
 */
#include "sample/kit/SampleServer.h"
#include "sample/kit/wire/Fault.h"

#include <cstdio>

#include <QCommandLineParser>
#include <QGuiApplication>
#include <QTimer>

using namespace Qt::StringLiterals;

int main(int argc, char** argv)
{
    // It draws charts, but shows no window.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    // Qt picks its platform plugin in this constructor, so the variable has to be set before it.
    QGuiApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.setApplicationDescription(u"A small server with a few dashboards, for this machine only."_s);
    arguments.addHelpOption();
    arguments.addOptions({
        {u"port"_s, u"Listen at this port."_s, u"number"_s, u"8090"_s},
        {u"folder"_s, u"Answer from the files of this folder."_s, u"path"_s,
         QString::fromUtf8(SAMPLE_FOLDER)},
        {u"saved"_s, u"Keep in this file what users save."_s, u"path"_s},
        {u"login"_s, u"Ask for a name and a password (see users.txt)."_s},
        {u"slow"_s, u"Wait before each answer."_s, u"milliseconds"_s, u"0"_s},
        {u"drop"_s, u"Leave the first requests without an answer."_s, u"number"_s, u"0"_s},
        {u"cut"_s, u"End the first answers in the middle."_s, u"number"_s, u"0"_s},
        {u"overtake"_s, u"Answer so many events so late that others overtake them."_s, u"number"_s, u"0"_s},
        {u"fail-tiles"_s, u"Fail the first tiles of charts."_s, u"number"_s, u"0"_s},
        {u"at"_s, u"Begin those four at the first such event: ApplySelectionListEvent."_s, u"name"_s},
        {u"end-session"_s, u"End all sessions every so often."_s, u"seconds"_s, u"0"_s},
    });
    // This call ends the program itself after --help or an unknown option.
    arguments.process(application);

    sample::SampleServer server(arguments.value(u"folder"_s));
    server.askForLogin(arguments.isSet(u"login"_s));
    server.setDelay(arguments.value(u"slow"_s).toInt());
    // Collects the four kinds of trouble so that they can begin together, now or later. Text that
    // isn't a number counts as 0.
    const auto makeTrouble = [&] {
        server.dropNext(arguments.value(u"drop"_s).toInt());
        server.cutNext(arguments.value(u"cut"_s).toInt());
        server.overtakeNext(arguments.value(u"overtake"_s).toInt());
        server.failTiles(arguments.value(u"fail-tiles"_s).toInt());
    };
    if (!arguments.isSet(u"at"_s))
        makeTrouble();
    bool hasBegun = false;
    server.heard = [&](const sample::Event& event) {
        // The exchange is reached only when the name matches, so other events don't use up the one
        // start. A second event of that name finds hasBegun true and changes nothing.
        if (event.name() == arguments.value(u"at"_s) && !std::exchange(hasBegun, true))
            makeTrouble();
    };
    server.log = [](const QString& line) {
        std::puts(line.toUtf8().constData());
        // Output to a pipe or file is buffered, so without the flush a line could show up much
        // later.
        std::fflush(stdout);
    };
    QTimer end;
    QObject::connect(&end, &QTimer::timeout, [&] { server.endSessions(); });
    // The timer isn't started for 0, the default, because an interval of 0 would fire on each pass
    // of the event loop. A value of 30 gives 30,000 milliseconds.
    if (const int seconds = arguments.value(u"end-session"_s).toInt(); seconds > 0)
        end.start(seconds * 1000);

    if (!server.listen(arguments.value(u"port"_s).toUShort())) {
        std::fputs("The port is taken; name another one with --port.\n", stderr);
        return 1;
    }
    try {
        if (arguments.isSet(u"saved"_s))
            server.keepIn(arguments.value(u"saved"_s));
    } catch (const sample::Fault& fault) {
        std::fprintf(stderr, "%s\n", fault.text.toUtf8().constData());
        return 1;
    }
    // Printed only after both steps have succeeded, so whoever waits for this line can begin to
    // send requests.
    std::printf("Listening at %s\n", server.address().toUtf8().constData());
    std::fflush(stdout);
    return application.exec();
}
