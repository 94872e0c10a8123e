#pragma once

#include <benchmark/benchmark.h>
#include <chrono>
#include <vector>

// Benches print ratios, since machines differ: how long something takes against the bare limit, both measured
// in one run.
namespace bench {

// One measurement of a program. BENCH(readsXml) { compare(...); }
class Bench
{
public:
    Bench(const char* name, void (*run)());
    // Runs those whose name contains the text.
    static void runAll(const char* text);
};

#define BENCH(name)                                               \
    static void name();                                           \
    static const ::bench::Bench name##Registration(#name, &name); \
    static void name()

// Prints a number beside the most that it should be.
void report(const char* what, double value, double most);

double medianOf(std::vector<double> values);

template <class F>
double secondsOf(F&& run)
{
    const auto start = std::chrono::steady_clock::now();
    run();
    benchmark::ClobberMemory();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Reports the median of the ratios of several runs in turn. Both are functions that prepare one run, untimed,
// and give the function to time; what that holds is freed untimed, too.
template <class Measured, class Bare>
void compare(const char* what, double most, Measured measured, Bare bare, int runs = 11)
{
    const auto timeOf = [](auto prepare) {
        auto run = prepare();
        return secondsOf(run);
    };
    std::vector<double> ratios;
    // The first runs only warm up.
    for (int i = -2; i < runs; ++i) {
        const double limit = timeOf(bare);
        const double taken = timeOf(measured);
        if (i >= 0)
            ratios.push_back(taken / limit);
    }
    report(what, medianOf(std::move(ratios)), most);
}

}  // namespace bench
