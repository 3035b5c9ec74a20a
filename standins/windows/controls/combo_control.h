#pragma once

#include "standins/windows/controls/control.h"

// "COMBOBOX": shows the chosen item, and all of them in a window of its own while it is open.
class ComboControl : public Control
{
public:
    using Control::Control;

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

    // For the open list.
    void pointAt(POINT place);
    void pressAt(POINT place);
    void paintList();

private:
    struct Item
    {
        std::u16string text;
        LPARAM data;
    };

    enum class Outcome { Chosen, Cancelled };

    LRESULT handleListMessage(UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT insert(std::size_t index, LPARAM text);
    Item* itemAt(WPARAM index);
    void choose(INT index);
    void open();
    void close(Outcome outcome);
    void pressKey(INT key);
    INT rowAt(POINT place) const;
    void setHeights(INT item, INT height);
    void paint() override;
    void paintItem(HWND where, INT index, const RECT& area, UINT state);

    std::vector<Item> m_items;
    INT m_chosen = -1;
    INT m_fieldHeight = 15;
    INT m_itemHeight = 15;
    // What the window was made for: the field and the open list below it.
    INT m_wholeHeight = 0;
    INT m_listWidth = 0;
    HWND m_list = nullptr;
};

// The window of the open list.
class ComboListControl : public Control
{
public:
    using Control::Control;

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;
};

inline constexpr const WCHAR* kComboListClass = u"ComboLBox";
