/*
 * Opens windows from a description and tells what is on the screen: the state of a window, its
 * texts and where they are, the items of a menu, the pixels. The texts come from two sources, the
 * titles of visible child windows and the texts that the surface has noted while it was drawn on.
 * labelsOf joins both, and findText and describeWindow build on its order. Places are answered in
 * screen coordinates, so what is known within a window is first moved by its corner.
 */
#include "standins/windows/windows_driver.h"

#include "standins/windows/controls/control.h"
#include "standins/windows/controls/menu_table.h"
#include "standins/windows/controls/popup_menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/window_frame.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>

namespace {

// Halves are cut off: 10 to 15 gives 12.
POINT middleOf(const RECT& area)
{
    return { (area.left + area.right) / 2, (area.top + area.bottom) / 2 };
}

// The property under which openWindow leaves the procedure of a window for describedProcedure.
constexpr const WCHAR* kProcedure = u"Procedure";

// Such a window is drawn all the same: one that answers nothing would be asked to draw for ever.
LRESULT describedProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Null until openWindow has set the property, so what comes before that goes to
    // DefWindowProcW.
    const auto procedure = reinterpret_cast<WNDPROC>(GetPropW(window, kProcedure));
    return (procedure && message != WM_PAINT ? procedure : DefWindowProcW)(window, message, wParam, lParam);
}

void requireClass(const std::u16string& name)
{
    // The procedure is the same for every class made here; what differs is kept with each window.
    // A system colour serves as a brush when 1 is added, so that colour 0 is not taken for no
    // brush.
    WindowClasses::instance().add({ .name = name,
        .procedure = describedProcedure,
        .background = reinterpret_cast<HBRUSH>(UINT_PTR { COLOR_BTNFACE + 1 }) });
}

// A hidden child takes its whole branch with it. One that is covered or has no text only gives no
// label itself; its children are still visited.
void collectControls(const Window& parent, std::vector<WindowsDriver::Label>& labels)
{
    for (const Window* child : parent.children) {
        if (!child->has(WS_VISIBLE))
            continue;
        // The place is the middle of what is left visible, not of the whole child: if only 0 to 40
        // of a width of 100 shows, x is 20.
        const Region area = visibleArea(*child, TargetPart::Window);
        if (!area.isEmpty() && !child->text.empty())
            labels.push_back({ withoutMnemonic(child->text), middleOf(area.bounds()) });
        collectControls(*child, labels);
    }
}

// Only what can be read within the window counts, also when it is a child.
void collectDrawnTexts(const Window& window, std::vector<WindowsDriver::Label>& labels)
{
    const DrawingTarget target = drawingTarget(window.handle, TargetPart::Client);
    if (!target.surface)
        return;
    const Window& top = topLevelOf(const_cast<Window&>(window));
    // The texts are noted relative to the corner of the top-level window, even for a child. With
    // that corner at (100, 50), a middle of (30, 12) becomes (130, 62).
    const POINT corner = top.origin();
    for (const Surface::Text& drawn : target.surface->texts()) {
        const POINT middle = middleOf(drawn.place);
        // The middle decides: a text that shows only at its edge is left out.
        if (target.visible.contains(middle))
            labels.push_back({ drawn.text, { middle.x + corner.x, middle.y + corner.y } });
    }
}

// The result is flat: the items of a submenu follow the item that opens it, and nothing tells the
// depth. Separators are included.
void collectItems(HMENU handle, std::vector<WindowsDriver::ShownMenu::Item>& items)
{
    const auto menu = MenuTable::instance().find(handle);
    if (!menu)
        return;
    for (const Menu::Item& item : menu->items) {
        items.push_back({ item.id, withoutMnemonic(item.text), !(item.state & MFS_DISABLED),
            (item.state & MFS_CHECKED) != 0, (item.type & MFT_SEPARATOR) != 0 });
        if (item.submenu)
            collectItems(item.submenu, items);
    }
}

}

namespace WindowsDriver {

// The order matters: the described procedure is set last, so it gets none of the messages that
// creating, enabling, showing and the first drawing lead to.
HWND openWindow(const WindowDescription& description)
{
    requireClass(description.className);
    const RECT& place = description.place;
    // The description has edges, the call wants a size: 10 to 110 is a width of 100. With a
    // parent, the place counts from the corner of its client area.
    const HWND window = CreateWindowExW(0, description.className.c_str(), description.title.c_str(),
        description.parent ? WS_CHILD : WS_POPUP, place.left, place.top, place.right - place.left,
        place.bottom - place.top, description.parent, nullptr, nullptr, nullptr);
    EnableWindow(window, description.enabled);
    if (description.visible)
        ShowWindow(window, SW_SHOW);
    UpdateWindow(window);
    if (description.procedure)
        SetPropW(window, kProcedure, reinterpret_cast<HANDLE>(description.procedure));
    return window;
}

void closeWindow(HWND window)
{
    DestroyWindow(window);
}

// An unknown handle and the desktop give an empty state, which describeWindow relies on when no
// window is active.
WindowState stateOf(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return {};
    const Desktop& desktop = Desktop::instance();
    const POINT client = window->clientOrigin();
    const SIZE size = window->clientSize();
    // Kept in a variable, since both ends of the range below must come from the same list.
    const auto update = window->update.rectangles();
    // The values go by position, so their order has to follow the fields of WindowState. A
    // top-level window answers no parent.
    return { window->windowClass->name, window->text, window->isTopLevel() ? nullptr : window->parent->handle,
        window->owner, window->style, window->extendedStyle, placeOnScreen(*window),
        { client.x, client.y, client.x + size.cx, client.y + size.cy }, window->isVisible(),
        !window->has(WS_DISABLED), desktop.active == handle, desktop.focus == handle, window->opacity,
        { update.begin(), update.end() } };
}

// Empty when nothing has the focus or the window that has it is not a control.
RECT placeOfCaret()
{
    const WindowHold window = windowOf(GetFocus());
    if (!window || !window->control)
        return {};
    const POINT corner = window->clientOrigin();
    return moved(window->control->caret(), corner.x, corner.y);
}

std::vector<HWND> topLevelWindows()
{
    return Desktop::instance().windows.childrenOf(nullptr);
}

// The title must match as a whole. Of several windows with the same title, the first in the order
// of topLevelWindows wins.
HWND findWindow(std::u16string_view title)
{
    for (const HWND handle : topLevelWindows()) {
        const WindowHold window = windowOf(handle);
        if (window && window->isVisible() && window->text == title)
            return handle;
    }
    return nullptr;
}

// Open menus come first, whatever window is asked about, so findText prefers a menu item to a
// control with the same text. A text may occur twice, as a title and as drawn.
std::vector<Label> labelsOf(HWND handle)
{
    std::vector<Label> labels;
    for (const HWND other : topLevelWindows())
        if (const WindowHold menu = windowOf(other); menu && menu->windowClass->name == kMenuClass)
            collectDrawnTexts(*menu, labels);
    const WindowHold window = windowOf(handle);
    if (window && !window->isDesktop()) {
        collectControls(*window, labels);
        collectDrawnTexts(*window, labels);
    }
    return labels;
}

std::optional<POINT> findText(HWND window, std::u16string_view text)
{
    const std::vector<Label> labels = labelsOf(window);
    const auto found = std::ranges::find(labels, text, &Label::text);
    return found == labels.end() ? std::nullopt : std::optional(found->place);
}

std::optional<POINT> findCloseBox(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return std::nullopt;
    // In coordinates of the window, hence the move below; empty for a frame without a close box.
    const RECT box = framePartsOf(*window, window->size()).closeBox;
    const POINT corner = window->origin();
    return isEmpty(box) ? std::nullopt : std::optional(middleOf(moved(box, corner.x, corner.y)));
}

std::u16string describeWindow(HWND window)
{
    std::u16string description = u'"' + stateOf(window).title + u'"';
    std::vector<Label> labels = labelsOf(window);
    // In reading order: by row, then from left to right. Labels count as one row only if their
    // middles have the same y.
    std::ranges::stable_sort(
        labels, {}, [](const Label& label) { return std::pair(label.place.y, label.place.x); });
    std::vector<std::u16string> texts;
    for (const Label& label : labels) {
        // Repeated texts and those of several lines are left out. A window "Save" with two buttons
        // "Yes" and one "No" gives: "Save" with "Yes", "No".
        if (std::ranges::find(texts, label.text) != texts.end()
            || label.text.find_first_of(u"\r\n") != label.text.npos)
            continue;
        description += (texts.empty() ? u" with \"" : u", \"") + label.text + u'"';
        texts.push_back(label.text);
    }
    return description;
}

std::vector<ShownMenu::Item> itemsOf(HMENU menu)
{
    std::vector<ShownMenu::Item> items;
    collectItems(menu, items);
    return items;
}

// Null stands for the screen. The part counts from the corner of the window and is cut to its
// size, so the picture may be smaller than asked for.
Picture pictureOf(HWND window, const std::optional<RECT>& part)
{
    const DrawingTarget target = drawingTarget(window, TargetPart::Window);
    if (!target.surface)
        return {};
    const RECT whole { 0, 0, target.size.cx, target.size.cy };
    const RECT area = part ? intersection(*part, whole) : whole;
    // The screen begins at its corner, whatever the monitors call that.
    const POINT corner = window ? target.origin : POINT {};
    const RECT place = moved(area, corner.x, corner.y);
    Picture picture { area.right - area.left, area.bottom - area.top, {} };
    // What lies off the surface is not copied below and keeps this initial value.
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height);
    // For a place from x = -10 to 90 on a surface that begins at 0, each row takes 90 pixels and
    // puts them 10 to the right in the picture.
    const RECT drawn = intersection(place, target.surface->bounds());
    for (INT y = drawn.top; y < drawn.bottom; ++y)
        std::copy_n(target.surface->row(y) + drawn.left, drawn.right - drawn.left,
            picture.pixels.data() + static_cast<std::size_t>(y - place.top) * picture.width
                + (drawn.left - place.left));
    return picture;
}

RECT takeScreenChanges()
{
    // One rectangle around all changes, so it may also hold places between them that have not
    // changed.
    return screenSurface().takeChanges().bounds();
}

}
