/*
 * Gives scripted tests a back end that knows the controls. The constructor registers the element
 * classes before a test body starts, pairing the panel and the list kinds with recording widgets,
 * and expectAnswers then runs a test's scripts one after another.
 */
#pragma once

#include "tests/toolkit/recording_lists.h"
#include "tests/toolkit/recording_panel.h"
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/elements/controls/button_elements.h"
#include "toolkit/elements/controls/custom_element.h"
#include "toolkit/elements/controls/drop_down_list_element.h"
#include "toolkit/elements/controls/image_elements.h"
#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/elements/controls/text_elements.h"
#include "toolkit/elements/controls/value_elements.h"
#include "toolkit/elements/panel_element.h"

// Scripts with all controls.
class ControlTest : public ToolkitTest
{
protected:
    ControlTest()
    {
        using namespace Vantix;
        addClasses<ButtonElement, CheckboxElement, RadioButtonElement, IconButtonElement, ImageElement,
            StaticTextElement, EditTextElement, ProgressbarElement, SliderElement, ScrollbarElement,
            CustomElement>();
        backEnd.addClass<PanelElement, RecordingPanel>();
        backEnd.addClass<DropDownListElement, RecordingList>();
        backEnd.addClass<ListBoxElement, RecordingList>();
        backEnd.addClass<TreeViewElement, RecordingList>();
        backEnd.addClass<ListItemElement, RecordingListItem>();
    }

    // Compares the beginning of what each script answers.
    void expectAnswers(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        // Cases run in order in one script engine, so a later script can use a variable that an
        // earlier one declared. As just the beginning counts, "10" would also pass for an expected
        // "1".
        for (auto [script, answer] : cases)
            EXPECT_THAT(run(script), testing::StartsWith(answer)) << script;
    }

private:
    // The fold over the comma operator registers the classes from left to right.
    template <class... Elements> void addClasses() { (backEnd.addClass<Elements>(), ...); }
};
