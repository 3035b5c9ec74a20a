/*
 * Builds a tab enclosure whose panels come from texts in the layout language. The pane is its own
 * model: its constructor passes the pane itself to createDocks, and the model's two questions, how
 * many docks and which record stands at an address, are answered from a fixed array. A record
 * turns its text into a pane when createPane is called on it. The records are part of the pane
 * object, so the docks have to be disposed of while the array still exists.
 */
#pragma once

#include "framework/layout/layout_builder.h"
#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_enclosure.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

// A palette whose panel is written as a description.
class Palette : public CTabRecord
{
public:
    Palette(const char* title, const TabAddress& address, const char* text)
        : CTabRecord(address)
        , m_title(title)
        , m_text(text)
    {
        // The first tab of each dock starts in front, here "Colour" at { 0, 0, 0 } and "Brush
        // tips" at { 0, 1, 0 }.
        CTabRecord::setSelected(address.tab == 0);
    }
    CStr getTabText() const override { return m_title; }
    CTabPane* createPane(CTabDock& dock) override
    {
        // The cast gives null if the text builds something other than a CTabPane, so each
        // description has to have one as its outermost view.
        return dynamic_cast<CTabPane*>(buildPaneFromText(m_text, dock, static_cast<CTabRecord*>(this)));
    }

private:
    // Title and text are kept as pointers without a copy, so both must outlive the palette, as
    // string literals do.
    const char* m_title;
    const char* m_text;
};

// Two docks, the upper one with three palettes. Descriptions can have them as "PaletteDocks".
class PaletteDocks : public CTabEnclosurePane, private CTabModel
{
public:
    PaletteDocks(CView& parent, const CBuildContext& context)
        : CTabEnclosurePane(parent, context)
    {
        // Members are initialized before this body runs, so m_palettes can already be searched.
        createDocks(*this);
    }
    // Before the palettes.
    ~PaletteDocks() override { dispose(); }

private:
    // Has to stay one more than the highest dock number in m_palettes.
    uint32_t countDocks(uint32_t) override { return 2; }
    CTabRecord* getTabRecord(const TabAddress& address) override
    {
        // Enclosure, dock and tab must all match; { 0, 0, 3 }, just after "Styles", gives null.
        const auto found = std::ranges::find(m_palettes, address, &Palette::getAddress);
        return found == std::end(m_palettes) ? nullptr : &*found;
    }

    Palette m_palettes[4] {
        { "Colour", { 0, 0, 0 }, R"(
            CTabPane (width: 220, margin: 10, panel_min_y: 40, panel_max_y: 400)
            {
                CEditSlider (slider_value: 200, slider_maximum: 255, text_digits: 3, width: 200)
                    { CStaticText (text: 'Red:', frame_interior: 1); }
                CEditSlider (slider_value: 90, slider_maximum: 255, text_digits: 3, width: 200)
                    { CStaticText (text: 'Green:', frame_interior: 1); }
            })" },
        { "Swatches", { 0, 0, 1 }, "CTabPane (width: 220, height: 90, panel_max_y: 400) { }" },
        { "Styles", { 0, 0, 2 }, "CTabPane (width: 220, height: 90, panel_max_y: 400) { }" },
        { "Brush tips", { 0, 1, 0 }, R"(
            CTabPane (width: 220, margin: 10, panel_min_y: 40, panel_max_y: 400)
            {
                CCheckButton (button_label: 'Smooth edges', width: 120, height: 18, button_value: kOn);
                CPushButton (button_label: 'New tip', width: 90, height: 25);
            })" },
    };
};

}
