/*
 * Builds one specimen of each kind of pane for the gallery, which shows them in their states and
 * disturbs them during a press. A table names each exhibit with its size and the function that
 * makes it, and the fixture hands this table to the Gallery base, which does the work. Each
 * function takes a parent and parameters and returns a new pane. Some call a constructor directly,
 * others go through build, which imitates a layout description. Variants are template arguments,
 * so that each one is a function of its own with the same signature.
 */
#include "framework/panes/docks/size_bar.h"
#include "framework/panes/popups/edit_popup_slider.h"
#include "framework/panes/popups/menu_bar_pane.h"
#include "framework/panes/popups/menu_popup.h"
#include "framework/panes/popups/popup_slider.h"
#include "framework/panes/popups/radio_popup.h"
#include "framework/panes/popups/well_popup.h"
#include "framework/panes/rows/list_sheet.h"
#include "framework/panes/tabs/tabbed_frame.h"
#include "framework/panes/values/angle_slider.h"
#include "framework/panes/values/edit_slider.h"
#include "framework/panes/zoom/zoom_pane.h"
#include "framework/panes/zoom/zoom_panel.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/menus/command_item.h"
#include "tests/framework/controls/gallery.h"

namespace Zalmo {
namespace {

// A menu that belongs to the pane that opens it.
template <class Pane> class WithMenu : public Pane
{
public:
    // The menu is a member of this class and so does not exist yet while the Pane base is
    // constructed. Therefore it is set in the body rather than passed to the base.
    template <class... Arguments>
    explicit WithMenu(Arguments&&... arguments)
        : Pane(std::forward<Arguments>(arguments)...)
    {
        new CCommandItem(m_menu, { .id = "test/fit", .title = "Fit on screen" });
        Pane::setMenu(&m_menu);
    }

private:
    CMenu m_menu { { .id = "test/menu" } };
};

// As a description of a layout makes it.
struct Attribute
{
    const char* name;
    LayoutValue value;
};
// Makes a pane by its constructor for descriptions. The parameters are translated into the names
// and attributes that a layout would supply, and each slider gets a value of 33 out of 100.
// Further attributes are added by the caller, for what only one kind of pane needs.
template <class Pane>
CPane* build(CView& parent, const ViewParameters& parameters, std::initializer_list<Attribute> attributes)
{
    CBuildContext context;
    // Only whether there is an ID is passed on: all panes with one share "test/control", and the
    // others get "test/pane".
    context.define("view_id", parameters.id ? "test/control" : "test/pane")
        .define("view_options", static_cast<int32_t>(parameters.options))
        .define("slider_maximum", 100)
        .define("slider_value", 33);
    for (const auto& [name, value] : attributes)
        context.define(name, value);
    context.attributes.left = parameters.frame.left;
    context.attributes.top = parameters.frame.top;
    // A layout knows a position and a size instead of a frame, so the right and bottom edges are
    // converted.
    context.attributes.width = widthOf(parameters.frame);
    context.attributes.height = heightOf(parameters.frame);
    return new Pane(parent, context);
}

// Both variants hold 33 in a range from 0 to 100. A mixed field stands for several values at once,
// so it must look different in spite of the same number.
template <bool isMixed> CPane* makeNumber(CView& parent, const ViewParameters& parameters)
{
    auto& field = *new CEditNumber(
        parent, parameters, CDrawTools::instance(true)->getUIFont(), {}, { .values = { 33, 0, 100 } });
    field.setMixed(isMixed);
    return &field;
}

CPane* makeEditSlider(CView& parent, const ViewParameters& parameters)
{
    // The cast is sound because build has just made a pane of this very type. It is needed for
    // getInteriorRect, which gives the place of the label.
    auto* slider = static_cast<CEditSlider*>(build<CEditSlider>(
        parent, parameters, { { "number_format", kNumber_Integer }, { "text_digits", 3 } }));
    makeLabel(*slider, slider->getInteriorRect(CEditSlider::kLeft), "Size:");
    // Comes after the label, so that the label is part of the tree that is initialized.
    slider->initializeTree();
    return slider;
}

CPane* makeEditPopupSlider(CView& parent, const ViewParameters& parameters)
{
    return build<CEditPopupSlider>(parent, parameters, { { "number_format", kNumber_Integer } });
}

// The style is passed as an attribute, as a description would do it, and the icon is the same for
// all styles.
template <int32_t style> CPane* makePopupSlider(CView& parent, const ViewParameters& parameters)
{
    return build<CPopupSlider>(parent, parameters, { { "button_style", style }, { "icon", "Eye.png" } });
}

CPane* makeDial(CView& parent, const ViewParameters& parameters)
{
    return new CAngleSlider(parent, parameters, {}, { 45, 0, 360 });
}

// Serves the popups that need nothing but a parent and parameters. The menu comes from WithMenu,
// since a popup without one would have nothing to open.
template <class Pane> CPane* makeMenuPane(CView& parent, const ViewParameters& parameters)
{
    return new WithMenu<Pane>(parent, parameters);
}

// Has its own function because the size of the control is a further argument of the constructor.
CPane* makeSmallFlyout(CView& parent, const ViewParameters& parameters)
{
    return new WithMenu<CFlyoutPopup>(parent, parameters, nullptr, kControlSize_Small);
}

CPane* makeRadioPopup(CView& parent, const ViewParameters& parameters)
{
    auto& popup = *new CRadioPopup(parent, parameters, CDrawTools::instance(true)->getUIFont());
    // The items have to be there before a value is set. Painting is put off each time, as the
    // popup is not on the screen yet.
    for (const char* title : { "Normal", "Dissolve", "Multiply" })
        popup.appendItem({ .title = title }, Paint::Later);
    popup.setValue(2, Paint::Later);
    return &popup;
}

// Owns the menus it shows, so they live as long as the bar. They are constructed after the base
// class, which is why the body sets them.
class MenuBar : public CMenuBarPane
{
public:
    MenuBar(CView& parent, const ViewParameters& parameters)
        : CMenuBarPane(parent, parameters, CDrawTools::instance(true)->getUIFont())
    {
        setMenuBar({ &m_file, &m_edit }, Paint::Later);
    }

private:
    CMenu m_file { { .id = "test/file", .title = "File" } };
    CMenu m_edit { { .id = "test/edit", .title = "Edit" } };
};
CPane* makeMenuBar(CView& parent, const ViewParameters& parameters)
{
    return new MenuBar(parent, parameters);
}

// Differs from the combo below in two ways: it has a menu, and it does not lie in the gap beside a
// scroll bar.
CPane* makeZoomPanel(CView& parent, const ViewParameters& parameters)
{
    return new WithMenu<CZoomPanel>(parent, parameters, InScrollGap::No);
}
CPane* makeZoomCombo(CView& parent, const ViewParameters& parameters)
{
    return new CZoomProgressCombo(parent, parameters, InScrollGap::Yes);
}

// The frame is made first, since the pages are its children and take their place from its
// interior. The name serves as the ID, the title and the label of a page.
template <int32_t style> CPane* makeTabs(CView& parent, const ViewParameters& parameters)
{
    auto& frame = *new CTabbedFrame(
        parent, parameters, { getFontByKind(kFont_UI), getFontByKind(kFont_UIBold), style });
    for (const char* name : { "Color", "Styles" }) {
        auto& page = *new CTabbedPane(frame,
            { .frame = frame.getInteriorRect(0), .binding = kBind_Sizeable, .id = name }, name,
            CPicture("Eye.png"));
        makeLabel(page, { 4, 2, 100, 18 }, name);
    }
    // Waits until both pages exist, as a tab can be selected only when it is there.
    frame.selectTabAt(1);
    return &frame;
}

// Gives no panes to the bar, so it is shown and pressed without neighbors to resize.
template <int32_t orientation> CPane* makeSizeBar(CView& parent, const ViewParameters& parameters)
{
    return new CSizeBar(parent, parameters, { .orientation = orientation });
}

// A row with a text, as simple as a list sheet allows. It keeps only the pointer to its title, so
// the title must outlive the row; the literals used here do.
class Row : public CListSheetNode
{
public:
    explicit Row(const char* title)
        : m_title(title)
    {
    }
    void draw(const RowPaint& paint) override
    {
        const CListSheet& sheet = *getSheet();
        // Fills the whole rectangle, even beside the text, because the row claims all of it as
        // painted below.
        paint.port.fillRect(paint.rect,
            isSelected() ? CDrawTools::instance(true)->getBrush(kBrush_Selection)
                         : sheet.getBackgroundBrush().brush);
        CFont font = sheet.getTextFont();
        font.setTextColor(CDrawTools::instance(true)->getColor(kColor_Text));
        // Each level is indented by 10 pixels more: 4 at a depth of 0, 14 at a depth of 1.
        paint.port.drawAlignedText(m_title, movedRect(paint.rect, 4 + 10 * paint.depth, 0), font,
            HorizontalAlignment::Left, VerticalAlignment::Center);
        // Takes the row out of the region that still has to be painted, so that the sheet does not
        // draw its background over it.
        CRegion::subtract(paint.unpainted, CRegion(paint.rect), paint.unpainted);
    }

protected:
    // Three rows of this height take 48 pixels and fit into the 60 of the exhibit.
    CPoint measure() override { return { 80, 16 }; }

private:
    const char* m_title;
};
CPane* makeListSheet(CView& parent, const ViewParameters& parameters)
{
    auto& sheet = *new CListSheet(parent, parameters);
    for (const char* title : { "Layers", "Paths" })
        sheet.getRoot().appendChild(std::make_unique<Row>(title));
    // Puts a child under the first row, so that the sheet also shows a nested row.
    sheet.getRoot().getChildAt(0).toNode()->appendChild(std::make_unique<Row>("Sky"));
    sheet.initializeTree();
    // Without this the child would stay hidden, and the gallery would show just two rows.
    sheet.setNodeExpanded(*sheet.getRoot().getChildAt(0).toNode(), true, Paint::Later);
    return &sheet;
}

CPane* makeZoomPane(CView& parent, const ViewParameters& parameters)
{
    ViewParameters scrollable = parameters;
    // Adds to the options that the gallery asked for, but replaces the binding, which must let the
    // pane scroll.
    scrollable.options |= kView_DrawParts;
    scrollable.binding = kBind_Scrollable | kBind_LimitTopLeft;
    return new CZoomPane(parent, scrollable, { .size = { 60, 20 } }, 1, {});
}

// A name that begins with dots is a variant of the entry above it. The size is that of the pane,
// and the last value tells how the gallery may handle it: an entry without one is neither marked
// for use nor for a press. The makers are called by the gallery, so they must not depend on the
// order of the table.
const Exhibit kExhibits[] = {
    { "Edit number", { 60, 21 }, makeNumber<false>, Exhibit::ToUse },
    { "... mixed", { 60, 21 }, makeNumber<true> },
    { "Edit slider", { 112, 40 }, makeEditSlider, Exhibit::ToPress },
    { "Edit popup slider", { 60, 23 }, makeEditPopupSlider, Exhibit::ToPress },
    { "Popup slider", { 26, 23 }, makePopupSlider<kButtonStyle_Default>, Exhibit::ToPress },
    { "... bevel", { 26, 23 }, makePopupSlider<kButtonStyle_Bevel>, Exhibit::ToPress },
    { "... disclosure", { 26, 23 }, makePopupSlider<kButtonStyle_Disclosure>, Exhibit::ToPress },
    { "... tool", { 26, 23 }, makePopupSlider<kButtonStyle_Tool>, Exhibit::ToPress },
    { "... none", { 26, 23 }, makePopupSlider<kButtonStyle_None>, Exhibit::ToPress },
    { "Angle slider", { 36, 36 }, makeDial, Exhibit::ToPress },
    { "Well popup", { 50, 22 }, makeMenuPane<CWellPopup>, Exhibit::ToPress },
    { "Flyout popup", { 18, 13 }, makeMenuPane<CFlyoutPopup>, Exhibit::ToPress },
    { "... small", { 14, 7 }, makeSmallFlyout, Exhibit::ToPress },
    { "Radio popup", { 110, 21 }, makeRadioPopup, Exhibit::ToUse },
    { "Menu bar", { 110, 23 }, makeMenuBar, Exhibit::ToPress },
    { "Zoom panel", { 113, 18 }, makeZoomPanel, Exhibit::ToPress },
    { "Zoom combo", { 112, 16 }, makeZoomCombo },
    { "Tabbed frame", { 112, 50 }, makeTabs<kTabStyle_Default>, Exhibit::ToPress },
    { "... with icons", { 112, 70 }, makeTabs<kTabStyle_IconBar>, Exhibit::ToPress },
    { "Size bar", { 7, 40 }, makeSizeBar<kSizeBar_Vertical>, Exhibit::ToPress },
    { "... lying", { 60, 7 }, makeSizeBar<kSizeBar_Horizontal>, Exhibit::ToPress },
    { "List sheet", { 110, 60 }, makeListSheet },
    { "Zoom pane", { 110, 40 }, makeZoomPane },
};

// Only hands over the table. The tests below are short because the drawing, the states and the
// disturbances are all done by the base class.
class PaneGallery : public Gallery
{
protected:
    PaneGallery()
        : Gallery(kExhibits)
    {
    }
};

TEST_F(PaneGallery, ShowsEachInAllItsStates)
{
    // The name keeps the results of this table apart from those of other galleries.
    showAll("panes");
}

TEST_F(PaneGallery, BearsWhateverHappensDuringAPress)
{
    disturbAll();
}

}
}
