#pragma once

#include "tests/toolkit/recording_widget.h"
#include "toolkit/peers/list_interfaces.h"

// The lines of a list or a node, as a native list has them: it knows them by their places.
class RecordingLines : public Vantix::UIWidgetListInterface
{
public:
    struct Line
    {
        VxCore::String text;
        bool isSelected = false;
        bool isEnabled = true;
    };
    std::vector<Line> lines;
    // How often one was read.
    int looks = 0;

    std::string texts() const;
    Line& lineOf(const Vantix::ListItemElement& item);

    void addItem(Vantix::UIWidget& itemWidget, int index) override;
    void removeItem(Vantix::UIWidget& itemWidget, Row row) override;
    Vantix::Size itemGetPreferredSize(Vantix::ListItemElement& item) const override;
    VxCore::String itemGetText(Vantix::ListItemElement& item) override { return lineOf(item).text; }
    void itemSetText(Vantix::ListItemElement& item, const VxCore::String& text) override;
    void itemSetEnabled(Vantix::ListItemElement& item, bool isEnabled) override;
    bool itemGetSelected(Vantix::ListItemElement& item) const override;
};

// The widget of a list box, a drop-down list or a tree. Its user selects lines.
class RecordingList : public RecordingWidget, public RecordingLines
{
public:
    using RecordingWidget::RecordingWidget;

    void select(std::initializer_list<std::size_t> places);

    void* getInterface(UIWidgetInterfaceID id) const override;
    Vantix::Size getFrameSize(Vantix::Size content) override
    {
        return { content.width + 4, content.height + 4 };
    }

    Vantix::Size getItemSize() const override { return itemSize; }
    void setItemSize(Vantix::Size size) override { itemSize = size; }
    Items getSelectedItems() const override;
    bool allowsSeveralItems() const override;
    bool setSelectedItems(const Items& items) override;
    bool deselectItem(Vantix::ListItemElement& item) override
    {
        return std::exchange(lineOf(item).isSelected, false);
    }
    void setColumnTitle(unsigned column, const VxCore::String& title) override;
    void setColumnWidth(unsigned column, unsigned width) override;
    void revealItem(const Vantix::UIWidget& itemWidget) override;
    void itemInvalidate(Vantix::ListItemElement&) override { note("drawn"); }

    Vantix::UIWidgetGState& getGState() const override
    {
        return state ? *state : RecordingWidget::getGState();
    }

    Vantix::Size itemSize;
    Vantix::UIWidgetGState* state = nullptr;
};

// An item has its line in the list around it, and lines of its own when it is a node.
class RecordingListItem : public RecordingWidget,
                          public RecordingLines,
                          public Vantix::UIWidgetListItemInterface
{
public:
    RecordingListItem(Vantix::ElementBase& element, Log& log);

    bool isValid() const override { return RecordingWidget::isValid() && getListWidget(); }
    void* getInterface(UIWidgetInterfaceID id) const override;
    Vantix::Size getPreferredSize() const override { return getList().itemGetPreferredSize(getItem()); }
    bool getEnabled() const override { return getList().itemGetEnabled(getItem()); }
    void setEnabled(bool isEnabled) override { getList().itemSetEnabled(getItem(), isEnabled); }
    VxCore::String getText() override { return getList().itemGetText(getItem()); }
    void setText(const VxCore::String& text) override { getList().itemSetText(getItem(), text); }
};
