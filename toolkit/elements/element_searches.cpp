// Finding elements below a container and beside an element, and writing them as source text.
#include "toolkit/elements/controls/button_elements.h"
#include "toolkit/properties/property_ids.h"

namespace Vantix {

ElementBase* ElementBase::findElementByProperty(uint32_t id, const Variant& value, const Filter& filter)
{
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        const Variant present = child->readProperty(id);
        if (present.isUndefined() || !(present == value)) {
            if (ElementBase* found = child->findElementByProperty(id, value, filter))
                return found;
        } else if (!filter || filter(*child)) {
            return child.get();
        }
    }
    return nullptr;
}

ElementBase* ElementBase::findElementByClassAndText(const String& className, const String& text, Match match)
{
    Variant member;
    if (match == Match::Member)
        get(text, member, nullptr);
    const uint32_t id = match == Match::Name ? kVnProperty_Name : kVnProperty_Text;
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        if (child->getClassName() != className) {
            if (ElementBase* found = child->findElementByClassAndText(className, text, match))
                return found;
        } else if (match == Match::Member ? member == Variant(child.get())
                                          : child->readProperty(id).toString().ucmp(text) == 0) {
            return child.get();
        }
    }
    return nullptr;
}

ElementBase* ElementBase::findChild(uint32_t interfaceID, std::size_t& index) const
{
    for (std::size_t i = index; i < m_children.size(); ++i) {
        if (!m_children[i]->getAs(interfaceID))
            continue;
        index = i;
        return m_children[i];
    }
    return nullptr;
}

std::vector<ElementBase*> ElementBase::getRadioGroup() const
{
    std::vector<ElementBase*> group;
    const ElementBase* parent = getParent();
    if (!parent)
        return group;
    const auto& siblings = parent->getChildren();
    for (std::size_t i = siblings.size(); i-- > 0;) {
        if (siblings[i]->getAs(RadioButtonElement::kClass.interfaceID))
            group.push_back(siblings[i]);
        else if (std::find(group.begin(), group.end(), this) != group.end())
            return group;
        else
            group.clear();
    }
    const bool isIncluded = std::find(group.begin(), group.end(), this) != group.end();
    return isIncluded ? group : std::vector<ElementBase*>();
}

String ElementBase::toSource()
{
    return getClassName() + " {" + appendPropertySource() + "}";
}

String ElementBase::appendPropertySource()
{
    String source;
    for (uint32_t id : listProperties()) {
        const Variant value = hasPropertyValue(id) ? readProperty(id) : Variant();
        if (value.isUndefined())
            continue;
        String name;
        if (getNameForID(id, name, VxCore::kNamingMask))
            name = String::fromNumber(id, 16);
        if (!source.isEmpty())
            source += ",";
        source += name + ":" + value.toString();
    }
    return source;
}

}
