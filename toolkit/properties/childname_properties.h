#pragma once

#include "standins/engine/live_property_manager.h"
#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The children of one container that have names, as members of the container. It is attached before all other
// components, so that a child called "add" or "text" hides nothing.
class ChildnameProperties : public UIElementProperties
{
public:
    ChildnameProperties();

    // A child has one name of its own, and may have more, under which a resource text gave it to the
    // container.
    enum class Label { Own, Given };
    // A child of the same name is forgotten.
    void add(const String& name, ElementBase& child, Label label = Label::Own);
    void remove(const ElementBase& child);
    // Null for an unknown name.
    ElementBase* find(const String& name) const;

    int get(LiveObject& object, uint32_t id, Variant& value, Error* error) override;
    int put(LiveObject& object, uint32_t id, const Variant& value, Error* error) override;

private:
    struct NamedChild
    {
        uint32_t id;
        ElementBase* child;
        Label label;
    };
    ElementBase* find(uint32_t id) const;
    void forget(uint32_t id);
    template <class Test> void forgetAll(Test test);

    VxCore::LivePropertyManager m_names;
    std::vector<NamedChild> m_children;
};

}
