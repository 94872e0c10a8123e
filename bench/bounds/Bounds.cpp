/*
 * Runs each chosen case in a child process and prints what it cost. The first process starts an
 * HTTP server for the case, then launches its own executable with `--case`, the index of the case
 * and the server's address. The child runs that one body, while `turn` keeps the longest stretch
 * of work, and prints this time and its peak memory. Only a child that ends badly counts as a
 * failure; a figure above its limit is just marked in the output.
 */
#include "bench/bounds/Bounds.h"

#include "bench/Ratio.h"
#include "sample/kit/wire/HttpServer.h"

#include <cmath>
#include <cstdio>
#include <cstring>
#include <malloc.h>
#include <mutex>

#include <QCoreApplication>
#include <QEventLoop>
#include <QFile>
#include <QGuiApplication>
#include <QProcess>

using namespace Qt::StringLiterals;

namespace bench {

namespace {

constexpr double kMostSeconds = 2;
constexpr double kMostMegabytes = 600;

struct Case
{
    const char* what;
    void (*run)();
    Bound::Serve serve;
};

std::vector<Case>& cases()
{
    // The index of a case in this list is what the parent passes to the child. Both run the same
    // executable, so it means the same case in both.
    static std::vector<Case> all;
    return all;
}

double longestTurn = 0;
QString address;

// The most that this process held since `forgetPeak`.
double peakMegabytes()
{
    QFile status(u"/proc/self/status"_s);
    if (!status.open(QIODevice::ReadOnly))
        return NAN;
    const QByteArray all = status.readAll();
    // The line gives kibibytes, as in `VmHWM: 614400 kB`, which makes 600 here.
    return all.mid(all.indexOf("VmHWM:") + 6).trimmed().split(' ')[0].toDouble() / 1024;
}

// What a case took to write its answer, which is the server's work, doesn't count.
void forgetPeak()
{
    // Freed memory goes back to the system first, because the peak starts again from what the
    // process holds at that moment.
    malloc_trim(0);
    QFile peak(u"/proc/self/clear_refs"_s);
    if (peak.open(QIODevice::WriteOnly))
        peak.write("5");
}

int runHere(const Case& one)
{
    one.run();
    std::printf("%s\n", one.what);
    report("  seconds without an answer to the user", longestTurn, kMostSeconds);
    report("  megabytes", peakMegabytes(), kMostMegabytes);
    // What it holds goes with the process.
    std::_Exit(0);
}

int runApart(const Case& one, std::size_t number)
{
    sample::HttpServer server([&](const sample::HttpRequest& request, const sample::HttpReply& reply) {
        reply.send({.body = one.serve ? one.serve(request.address) : QByteArray(),
                    .headers = {{"Content-Disposition", "attachment; filename=\"Sales.pdf\""}}});
    });
    server.listen(0);
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    // While this loop waits for the child, it also lets the server in this process answer it.
    QEventLoop waiting;
    QObject::connect(&process, &QProcess::finished, &waiting, &QEventLoop::quit);
    process.start(QCoreApplication::applicationFilePath(),
                  {u"--case"_s, QString::number(number), u"http://127.0.0.1:%1/app"_s.arg(server.port())});
    waiting.exec();
    if (process.exitStatus() == QProcess::NormalExit && process.exitCode() == 0)
        return 0;
    std::printf("%s: DIED\n", one.what);
    return 1;
}

}  // namespace

Bound::Bound(const char* what, void (*run)(), Serve serve)
{
    cases().push_back({what, run, std::move(serve)});
}

int Bound::runAll(int argc, char** argv)
{
    if (argc == 4 && std::strcmp(argv[1], "--case") == 0) {
        address = QString::fromLocal8Bit(argv[3]);
        return runHere(cases().at(std::size_t(std::atoi(argv[2]))));
    }
    int failures = 0;
    for (std::size_t i = 0; i < cases().size(); ++i) {
        if (argc < 2 || std::strstr(cases()[i].what, argv[1]))
            failures += runApart(cases()[i], i);
    }
    return failures;
}

void turn(const std::function<void()>& run)
{
    // The peak is reset just before the first turn, so what a case builds ahead of that isn't
    // counted, unless it is still held.
    static std::once_flag isBegun;
    std::call_once(isBegun, forgetPeak);
    longestTurn = std::max(longestTurn, secondsOf(run));
}

void turnsUntil(const std::function<bool()>& isOver)
{
    while (!isOver()) {
        // `processEvents` leaves objects given to `deleteLater` alone when no event loop is
        // running, as here. Without this line they would pile up and count as memory.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        turn([] { QCoreApplication::processEvents(QEventLoop::AllEvents); });
    }
}

QString serverAddress()
{
    return address;
}

void figure(const char* what, double value, double most)
{
    report(what, value, most);
}

}  // namespace bench

int main(int argc, char** argv)
{
    // Both must be set before the application is made, which reads them. No screen is needed then,
    // and sizes aren't scaled by the machine's settings.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    const QGuiApplication application(argc, argv);
    return bench::Bound::runAll(argc, argv);
}
