#include "toolkit/elements/group_element.h"
#include "toolkit/peers/ui_widget.h"
#include <benchmark/benchmark.h>

using namespace Vantix;

namespace {

// A dialog of fifty elements in ten groups, from its text to its end, without widgets.
void makeElementsFromText(benchmark::State& state)
{
    String text = "{ ";
    for (int group = 0; group < 10; ++group) {
        text += "Group" + String::fromNumber(group) + ": Group { orientation: 'column', ";
        for (int element = 0; element < 5; ++element)
            text += "e" + String::fromNumber(element) + ": Group { helpTip: 'Help', spacing: 5 }, ";
        text += "}, ";
    }
    text += "}";

    newObject<GroupElement>([](ElementBase&, int) { return std::unique_ptr<UIWidget>(); });
    for (auto _ : state) {
        const auto dialog = newObject<GroupElement>(nullptr, "group");
        dialog->applyResourceText(text);
    }
    ElementRegistry::get().clear();
}
BENCHMARK(makeElementsFromText)->Unit(benchmark::kMicrosecond);

}
