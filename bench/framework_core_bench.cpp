/*
 * Times the framework's string class and its ids in small single operations: making, copying,
 * appending, comparing and localizing. Texts that are not part of the measurement are made before
 * the loop, and the results go through DoNotOptimize so that the work is not dropped.
 */
#include "framework/core/text/string.h"
#include "framework/core/values/object_id.h"
#include <benchmark/benchmark.h>

namespace {

using Zalmo::CObjID;
using Zalmo::CStr;

void makeShortString(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(CStr(u"Layer 1"));
}
BENCHMARK(makeShortString);

void copyString(benchmark::State& state)
{
    const CStr text("The operation could not be completed.");
    for (auto _ : state)
        benchmark::DoNotOptimize(CStr(text));
}
BENCHMARK(copyString);

void buildPath(benchmark::State& state)
{
    const CStr folder("C:\\Users\\somebody\\Documents");
    const CStr name(u"\u00DCbersicht.jsx");
    for (auto _ : state) {
        // The copy belongs to the measurement, as "folder" must stay unchanged for the next turn.
        CStr path(folder);
        path.ensureTrailingSeparator();
        path += name;
        benchmark::DoNotOptimize(path);
    }
}
BENCHMARK(buildPath);

void appendCharacters(benchmark::State& state)
{
    for (auto _ : state) {
        // Starts empty in each iteration, so the growing of the text is measured too.
        CStr text;
        for (int64_t i = 0; i < state.range(0); ++i)
            text.appendChar('a');
        benchmark::DoNotOptimize(text);
    }
    // Reports characters per second, which makes the runs of 100 and 100,000 comparable.
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(appendCharacters)->Arg(100)->Arg(100000);

void compareEqualStrings(benchmark::State& state)
{
    // Two strings built separately with equal text, so there is no early difference to stop at.
    const CStr left("Background copy");
    const CStr right("Background copy");
    for (auto _ : state)
        benchmark::DoNotOptimize(left == right);
}
BENCHMARK(compareEqualStrings);

void collateStrings(benchmark::State& state)
{
    const CStr left("Background copy");
    // Without regard to case the two differ only after their first 15 characters.
    const CStr right("Background Copy 2");
    for (auto _ : state)
        benchmark::DoNotOptimize(left.compare(right, CStr::Case::Ignore));
}
BENCHMARK(collateStrings);

void lookUpId(benchmark::State& state)
{
    // Makes the id before the loop, which therefore meets one that exists already.
    const CObjID known("Zalmo/Message/WindowResize");
    for (auto _ : state)
        benchmark::DoNotOptimize(CObjID("Zalmo/Message/WindowResize"));
}
BENCHMARK(lookUpId);

void resolveLocalizedText(benchmark::State& state)
{
    // Stays unresolved; each turn localizes a copy, whose cost is included.
    const CStr text("$$$/Zalmo/Exception/Task=The operation could not be completed.");
    for (auto _ : state)
        benchmark::DoNotOptimize(CStr(text).localize());
}
BENCHMARK(resolveLocalizedText);

} // namespace
