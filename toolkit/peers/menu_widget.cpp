#include "toolkit/peers/menu_widget.h"

#include "toolkit/runtime_error.h"

namespace Vantix {

UIWidgetMenu::UIWidgetMenu(ElementBase& element)
    : UIWidget(element)
{
    if (mWidgetCount++ == 0)
        mFactoryWidget = this;
}

UIWidgetMenu::~UIWidgetMenu()
{
    if (--mWidgetCount == 0 || mFactoryWidget == this)
        mFactoryWidget = nullptr;
}

std::unique_ptr<UIWidgetMenu> UIWidgetMenu::newExistingMenuWidget(ElementBase&, const String&)
{
    return nullptr;
}

int UIWidgetMenu::getIndex() const
{
    throw RuntimeError(VxCore::kNotAvailable);
}

UIWidgetMenu::MenuType UIWidgetMenu::getMenuType()
{
    throw RuntimeError(VxCore::kNotAvailable);
}

bool UIWidgetMenu::getChecked() const
{
    throw RuntimeError(VxCore::kNotAvailable);
}

void UIWidgetMenu::setChecked(bool)
{
    throw RuntimeError(VxCore::kNotAvailable);
}

}
