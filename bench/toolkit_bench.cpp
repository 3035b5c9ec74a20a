/*
 * Times how a dialog's elements are made from resource text and laid out, and the layout alone.
 * Both benchmarks first add their element classes with factories that give no widget, and clear
 * the registry at the end, because the runner may call each function several times.
 */
#include "toolkit/elements/controls/button_elements.h"
#include "toolkit/elements/controls/text_elements.h"
#include "toolkit/elements/group_element.h"
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget.h"
#include <benchmark/benchmark.h>

using namespace Vantix;

namespace {

// Five elements in each group.
String dialogText(int64_t groups)
{
    // Each group's number makes its name unique: two groups give group0 and group1.
    String text = "{ orientation: 'column', alignChildren: 'fill', ";
    for (int64_t group = 0; group < groups; ++group)
        text += "group" + String::fromNumber(static_cast<double>(group))
            + ": Group { margins: 5,"
              " label: StaticText { text: 'Name:' },"
              " name: EditText { text: 'Untitled', characters: 20, alignment: ['fill', 'center'] },"
              " fits: Checkbox { text: 'Fit', value: true },"
              " other: Checkbox { text: 'Other', enabled: false },"
              " choose: Button { text: 'Choose...', helpTip: 'Takes another one' } }, ";
    return text + "}";
}

// The fold calls newObject once for each class in the list, with a factory that returns a null
// widget.
template <class... Elements> void addClasses()
{
    (newObject<Elements>([](ElementBase&, int) { return std::unique_ptr<UIWidget>(); }), ...);
}

// The elements of a dialog from its text to its end, with their places but without widgets.
void makeDialogFromText(benchmark::State& state)
{
    addClasses<GroupElement, StaticTextElement, EditTextElement, CheckboxElement, ButtonElement>();
    const String text = dialogText(state.range(0));
    for (auto _ : state) {
        const auto dialog = newObject<GroupElement>(nullptr, "group");
        dialog->applyResourceText(text);
        layoutElement(*dialog, LayoutMode::Recalculate);
        // Proves that the layout gave the dialog a size, so that a text which failed to apply is
        // not timed as a success.
        if (!valueAs<Dimension>(dialog->readProperty(kVnProperty_PreferredSize)))
            state.SkipWithError("no layout");
    }
    // Gives the group count to Complexity(), which fits the times for 10, 40 and 160 to a growth
    // curve.
    state.SetComplexityN(state.range(0));
    ElementRegistry::get().clear();
}
BENCHMARK(makeDialogFromText)->Arg(10)->Arg(40)->Arg(160)->Complexity()->Unit(benchmark::kMicrosecond);

// A layout of a finished one, as after each change of its size.
void layOutDialog(benchmark::State& state)
{
    addClasses<GroupElement, StaticTextElement, EditTextElement, CheckboxElement, ButtonElement>();
    {
        // The inner block destroys the dialog before the registry is cleared.
        const auto dialog = newObject<GroupElement>(nullptr, "group");
        dialog->applyResourceText(dialogText(10));
        for (auto _ : state)
            layoutElement(*dialog, LayoutMode::Recalculate);
    }
    ElementRegistry::get().clear();
}
BENCHMARK(layOutDialog)->Unit(benchmark::kMicrosecond);

}
