/*
 * Benches register themselves as static objects while the program starts; `runAll` then runs those
 * chosen by a part of their name, and `report` prints a number beside its limit.
 */
#include "bench/Ratio.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace bench {

namespace {

struct Entry
{
    const char* name;
    void (*run)();
};

std::vector<Entry>& entries()
{
    // Made at the first call, so a `Bench` in another file can register whichever of the files is
    // initialised first.
    static std::vector<Entry> all;
    return all;
}

}  // namespace

Bench::Bench(const char* name, void (*run)())
{
    entries().push_back({name, run});
}

void Bench::runAll(const char* text)
{
    for (const Entry& entry : entries()) {
        if (std::strstr(entry.name, text))
            entry.run();
    }
}

void report(const char* what, double value, double most)
{
    std::printf("%-70s %8.3f  (at most %g)%s\n", what, value, most, value > most ? "  TOO MUCH" : "");
    std::fflush(stdout);
}

double medianOf(std::vector<double> values)
{
    // Of 11 values this is the one at index 5; of an even number it is the upper of the two middle
    // ones. There must be at least one value.
    const auto middle = values.begin() + std::ptrdiff_t(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

}  // namespace bench
