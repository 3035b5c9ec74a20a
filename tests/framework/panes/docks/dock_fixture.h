/*
 * Sets up tab docks over a model that is a plain list of panels, each of which knows its own
 * address. The model answers questions about docks and tabs by searching this list, so there is no
 * second structure to keep in step when a panel moves. The area showing the panels records the
 * notifications it gets instead of acting on them. Model and area write their arrangement in the
 * same notation, so a test can compare what should be shown with what is.
 */
#pragma once

#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_stack.h"
#include "framework/views/builders/view_builder.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {

// A record that counts the panes made for it and can run a hook once, at its next move or
// selection.
class Panel : public CTabRecord
{
public:
    Panel(const char* name, const TabAddress& address, const SizeLimits& limits)
        : CTabRecord(address, limits)
        , name(name)
    {
    }
    CStr getTabText() const override { return name.c_str(); }
    CMenu* getMenu() const override { return menu; }
    CTabPane* createPane(CTabDock& dock) override
    {
        ++paneCount;
        return new CTabPane(dock, *this);
    }
    void moveTo(const TabAddress& address) override
    {
        CTabRecord::moveTo(address);
        // The hook is taken out before it runs, so it may move the panel again or set a new hook
        // without being called twice.
        run(std::exchange(onMoved, {}));
    }

    void setSelected(bool isSelected) override
    {
        CTabRecord::setSelected(isSelected);
        // Deselecting leaves the hook in place for the next selection.
        if (isSelected)
            run(std::exchange(onSelected, {}));
    }

    std::string name;
    CMenu* menu = nullptr;
    int paneCount = 0;
    Hook onMoved;
    Hook onSelected;
};

// Panels that only know their places.
class Panels : public CTabModel
{
public:
    // "AB|C" are two docks, and the first tab of each is in front.
    void add(uint32_t enclosure, std::string_view docks,
        const SizeLimits& limits = { { 200, 60 }, { 50, 20 }, { 400, 300 } })
    {
        // For "AB|C" the dock and tab numbers are A 0 0, B 0 1 and C 1 0.
        TabAddress address { enclosure };
        for (const char name : docks) {
            if (name == '|') {
                ++address.dock;
                address.tab = 0;
                continue;
            }
            all.push_back(std::make_unique<Panel>(std::string(1, name).c_str(), address, limits));
            // The panel already has its address; the increment afterwards is for the next one.
            all.back()->setSelected(address.tab++ == 0);
        }
    }
    Panel& operator[](char name)
    {
        // The name must exist, as the result is dereferenced unchecked. Of several panels with one
        // name, the first is taken.
        return **std::ranges::find(all, std::string(1, name), [](const auto& panel) { return panel->name; });
    }

    // As DockArea has it.
    std::string arrangement(uint32_t enclosure)
    {
        std::string text;
        for (TabAddress address { enclosure }; address.dock < countDocks(enclosure); ++address.dock) {
            text += address.dock ? "|" : "";
            address.tab = 0;
            // A dock ends at the first tab number without a panel, so panels after a gap would not
            // be listed.
            for (; const CTabRecord* panel = getTabRecord(address); ++address.tab)
                text += panel->getTabText().toStdString() + (panel->isSelected() ? "*" : "");
        }
        return text;
    }

    uint32_t countDocks(uint32_t enclosure) override
    {
        // The highest dock number plus one, or 0 without panels. An empty dock below the highest
        // still counts.
        uint32_t count = 0;
        for (const auto& panel : all)
            if (panel->getAddress().enclosure == enclosure)
                count = std::max(count, panel->getAddress().dock + 1);
        return count;
    }
    CTabRecord* getTabRecord(const TabAddress& address) override
    {
        const auto found =
            std::ranges::find(all, address, [](const auto& panel) { return panel->getAddress(); });
        return found == all.end() ? nullptr : found->get();
    }
    bool allowsFloating() override { return canFloat; }
    // A fixed number, so that tests can expect it in "floated", such as "7 at 30 40".
    uint32_t newEnclosureIndex() override { return 7; }
    void openFloatingEnclosure(uint32_t enclosure, CPoint point) override
    {
        floated =
            std::to_string(enclosure) + " at " + std::to_string(point.x) + ' ' + std::to_string(point.y);
    }

    // Held by pointer, so that records given out by getTabRecord stay where they are when the list
    // grows.
    std::vector<std::unique_ptr<Panel>> all;
    bool canFloat = false;
    std::string floated;
};

// Docks for the panels of a model, and what they tell.
class DockArea : public CTabEnclosurePane
{
public:
    enum class Heights : bool { Shared, OfPanels };

    DockArea(CView& parent, const CBuildContext& context, Panels& panels, Heights heights = Heights::Shared)
        : CTabEnclosurePane(parent, context)
        , m_heights(heights)
    {
        // In this body m_heights is set and virtual calls reach DockArea, so usesPanelSizes() can
        // already answer.
        createDocks(panels);
    }

    bool usesPanelSizes() override { return m_heights == Heights::OfPanels; }
    void tabsChanged() override { ++changeCount; }
    // Adds up the changes, so growing by 10 and shrinking by 10 leaves 0.
    void enclosureResized(int32_t, int32_t dy) override { grown += dy; }
    void enclosureEmptied() override { isEmptied = true; }
    void moveEnclosureTo(CPoint point) override { movedTo = point; }

    CTabStack& stack() { return *getTabStack(); }
    CTabDock& dock(uint32_t index) { return *stack().getDockAt(index); }
    // "A*B|C*" as in the model, with a star at each tab in front.
    std::string arrangement()
    {
        std::string text;
        for (const CTabDock* dock : stack().getDocks()) {
            text += dock->getDockIndex() ? "|" : "";
            for (uint32_t index = 0; index < dock->countTabs(); ++index) {
                const CTabPane* tab = dock->getTabAt(index);
                text += tab->getRecord()->getTabText().toStdString();
                // The star follows the pane in front, not the record's own selection, so a
                // disagreement between the two shows up against Panels::arrangement.
                text += tab == dock->getCurrentTab() ? "*" : "";
            }
        }
        return text;
    }
    std::vector<int32_t> heights()
    {
        std::vector<int32_t> all;
        for (const CTabDock* dock : stack().getDocks())
            all.push_back(dock->getHeight());
        return all;
    }

    int changeCount = 0;
    int32_t grown = 0;
    bool isEmptied = false;
    CPoint movedTo;

private:
    Heights m_heights;
};

class DockFixture : public WindowFixture
{
protected:
    DockFixture() { window->setInnerSize(200, 300); }
    // Members of this class are destroyed before those of the base class, so without the reset the
    // panels would go while the window's docks still refer to them.
    ~DockFixture() override { window.reset(); }

    // As wide as the window.
    DockArea& makeArea(
        uint32_t enclosure = 0, DockArea::Heights heights = DockArea::Heights::Shared, CWindow* in = nullptr)
    {
        CBuildContext context;
        // Has to be the enclosure number given to Panels::add, as the model finds panels by it.
        context.define("enclosure_index", static_cast<int32_t>(enclosure));
        context.attributes.width = 200;
        context.attributes.height = 300;
        auto& area = *new DockArea(in ? *in : *window, context, panels, heights);
        area.initializeTree();
        return area;
    }

    // All areas of a test share this model, so a panel can change from one enclosure to another.
    Panels panels;
};

}
