#pragma once

#include "framework/drawing/icon_handle.h"
#include "framework/platform/font.h"
#include "framework/views/menus/text_item.h"
#include "framework/views/window_menu.h"

namespace Zalmo {

// An entry whose command goes to the menu's target when it is chosen (a CMenuCommand).
class CCommandItem : public CTextItem, public DrawnMenuEntry
{
public:
    using CTextItem::CTextItem;

    bool invoke(const CInvocation& invocation) override;

    // For entries that draw themselves.
    void measureItem(CSystemPort& port, MEASUREITEMSTRUCT& item) override { }
    void drawItem(CSystemPort& port, const CRect& rect, const DRAWITEMSTRUCT& item) override;
};

// A command with an icon in front of it. It has to be made in its menu: one that is inserted later is an
// ordinary entry.
class CIconCommandItem : public CCommandItem
{
public:
    // The icon may be shared; null is none. With the option kItem_BoldTitle the title is bold.
    using Icon = std::shared_ptr<const CIconHandle>;
    CIconCommandItem(Icon icon, const MenuItemParameters& parameters);
    CIconCommandItem(CGroupItem& parent, Icon icon, const MenuItemParameters& parameters);

    // In pixels, as all that the system has to do with menus.
    void measureItem(CSystemPort& port, MEASUREITEMSTRUCT& item) override;
    void drawItem(CSystemPort& port, const CRect& rect, const DRAWITEMSTRUCT& item) override;

private:
    CFont getFont(double scale) const;

    Icon m_icon;
};

}
