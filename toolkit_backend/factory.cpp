/*
 * Ties each class of elements to the widget that shows it and makes the drawing objects of
 * scripts. One constant table drives it all: the constructor runs its entries to create the
 * prototypes, and makesClass and getClasses read the class descriptions from it. The two static
 * methods therefore work without a factory and without creating a prototype. Fonts, images,
 * brushes and pens are made on request from the script's arguments.
 */
#include "toolkit_backend/factory.h"

#include "toolkit/elements/controls/button_elements.h"
#include "toolkit/elements/controls/custom_element.h"
#include "toolkit/elements/controls/drop_down_list_element.h"
#include "toolkit/elements/controls/image_elements.h"
#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/elements/controls/player_element.h"
#include "toolkit/elements/controls/text_elements.h"
#include "toolkit/elements/controls/value_elements.h"
#include "toolkit/elements/group_element.h"
#include "toolkit/elements/panel_element.h"
#include "toolkit/elements/windows/window_element.h"
#include "toolkit_backend/graphics/zalmo_font.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/graphics/zalmo_pen.h"
#include "toolkit_backend/widgets/button_widget.h"
#include "toolkit_backend/widgets/checkbox_widget.h"
#include "toolkit_backend/widgets/custom_widget.h"
#include "toolkit_backend/widgets/drop_down_list_widget.h"
#include "toolkit_backend/widgets/edit_text_widget.h"
#include "toolkit_backend/widgets/group_widget.h"
#include "toolkit_backend/widgets/icon_button_widget.h"
#include "toolkit_backend/widgets/image_widget.h"
#include "toolkit_backend/widgets/list_box_widget.h"
#include "toolkit_backend/widgets/list_item_widget.h"
#include "toolkit_backend/widgets/panel_widget.h"
#include "toolkit_backend/widgets/player_widget.h"
#include "toolkit_backend/widgets/progressbar_widget.h"
#include "toolkit_backend/widgets/radio_button_widget.h"
#include "toolkit_backend/widgets/scrollbar_widget.h"
#include "toolkit_backend/widgets/slider_widget.h"
#include "toolkit_backend/widgets/static_text_widget.h"
#include "toolkit_backend/widgets/tree_view_widget.h"
#include "toolkit_backend/windows/window_widget.h"
#include <algorithm>

namespace Vantix {

namespace {

// The int is ignored here; it is in the signature so that this function can be passed to the
// element in the same place as the panel's own make function.
template <class Widget> std::unique_ptr<UIWidget> makeWidget(ElementBase& element, int)
{
    return std::make_unique<Widget>(element);
}

// The prototype lives on in the registry of the classes.
struct Prototype
{
    // Refers to the element's static description, so reading it creates nothing.
    const ElementClass& elementClass;
    // A plain function pointer, which lambdas without captures convert to; that lets the whole
    // table be constant.
    void (*make)();
};
// Builds one table entry from a pair of types. The lambda only names the work: the object is
// created when the constructor calls make, with makeWidget for that widget type as its maker.
template <class Element, class Widget>
constexpr Prototype prototype { Element::kClass, [] { newObject<Element>(makeWidget<Widget>); } };

// The one place to add a class: an entry here is created, found by makesClass and listed by
// getClasses. The order is that of creation and of the list. The panel is written out because its
// widgets come from ZalmoPanelWidget::make and not from makeWidget.
constexpr Prototype kPrototypes[] = {
    prototype<WindowElement, ZalmoWindowWidget>,
    prototype<ButtonElement, ZalmoButtonWidget>,
    prototype<EditTextElement, ZalmoEditTextWidget>,
    prototype<MoviraPlayerElement, ZalmoMoviraPlayerWidget>,
    prototype<GroupElement, ZalmoGroupWidget>,
    { PanelElement::kClass, [] { newObject<PanelElement>(ZalmoPanelWidget::make); } },
    prototype<StaticTextElement, ZalmoStaticTextWidget>,
    prototype<ImageElement, ZalmoImageWidget>,
    prototype<CheckboxElement, ZalmoCheckboxWidget>,
    prototype<RadioButtonElement, ZalmoRadioButtonWidget>,
    prototype<IconButtonElement, ZalmoIconButtonWidget>,
    prototype<ProgressbarElement, ZalmoProgressbarWidget>,
    prototype<ScrollbarElement, ZalmoScrollbarWidget>,
    prototype<SliderElement, ZalmoSliderWidget>,
    prototype<CustomElement, ZalmoCustomWidget>,
    prototype<DropDownListElement, ZalmoDropDownListWidget>,
    prototype<ListBoxElement, ZalmoListBoxWidget>,
    prototype<TreeViewElement, ZalmoTreeViewWidget>,
    prototype<ListItemElement, ZalmoListItemWidget>,
};

}

// m_info is constructed only after the base class, so the constructor of Factory must not read
// from it yet. The prototypes are made in the body, when both are complete.
ZalmoVantixFactory::ZalmoVantixFactory(ResourceNameService& names)
    : Factory(names, m_info)
{
    for (const Prototype& each : kPrototypes)
        each.make();
}

bool ZalmoVantixFactory::makesClass(const String& className)
{
    // Compares the UTF-16 name with the narrow one unit by unit, without converting either. The
    // case of letters counts, and the names in the table have to be plain ASCII to match.
    return std::ranges::any_of(kPrototypes, [&](const Prototype& each) {
        return std::ranges::equal(className.view(), std::string_view(each.elementClass.name));
    });
}

std::vector<const ElementClass*> ZalmoVantixFactory::getClasses()
{
    std::vector<const ElementClass*> classes;
    // The pointers lead to the classes' own descriptions; the caller does not own them and must
    // not delete them.
    for (const Prototype& each : kPrototypes)
        classes.push_back(&each.elementClass);
    return classes;
}

uint32_t ZalmoVantixFactory::getVersion(Version version) const
{
    // Any version other than the core's gets the second number.
    return version == Version::Core ? 0x60202 : 0x30209;
}

Ref<UIFont> ZalmoVantixFactory::newFont(const BasicArray& arguments)
{
    return newObject<ZalmoUIFont>(arguments);
}

Ref<UIImage> ZalmoVantixFactory::newImage(const BasicArray& arguments)
{
    return newObject<ZalmoUIImage>(arguments);
}

Ref<UIBrush> ZalmoVantixFactory::newBrush(const BasicArray& arguments)
{
    // The toolkit's own class serves here, while fonts, images and pens have a class of this back
    // end.
    return newObject<UIBrush>(arguments);
}

Ref<UIPen> ZalmoVantixFactory::newPen(const BasicArray& arguments)
{
    return newObject<ZalmoUIPen>(arguments);
}

}
