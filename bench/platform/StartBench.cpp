/*
 * Runs two programs to their end, one after the other, so each of them has to quit by itself.
 */
#include "bench/Ratio.h"

#include <QProcess>

namespace {

auto startOf(const char* program)
{
    return [program] { return [program] { QProcess::execute(QString::fromUtf8(program)); }; };
}

}  // namespace

BENCH(showsFirstFrame)
{
    bench::compare("start to first frame, to an empty window", 1.5, startOf(START_PROGRAM),
                   startOf(START_EMPTY));
}
