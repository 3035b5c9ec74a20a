#pragma once

#include "toolkit/properties/property_row.h"

namespace Vantix {

// Brings the members of one table to the elements that it is attached to. All elements of a class share one,
// so that nothing of a single element may be kept here.
//
//     class DisplayProperties : public UIElementProperties
//     {
//     public:
//         DisplayProperties();      // : UIElementProperties(kTable)
//     };
class UIElementProperties : public VxCore::LiveComponent
{
public:
    explicit UIElementProperties(const PropertyTable& table);

    int get(LiveObject& object, uint32_t id, Variant& value, Error* error) override;
    int put(LiveObject& object, uint32_t id, const Variant& value, Error* error) override;
    int call(
        LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override;

    // Told of each element that gets the component.
    virtual void initialize(ElementBase& element);
    // For all elements of the class, in place of the row's initial value.
    virtual void setDefaultValue(uint32_t id, const Variant& value);
    // Leaves the value when the widget does not know it.
    virtual void getViewProperty(ElementBase& element, uint32_t id, Variant& value);
    // Answers whether the widget has the value now.
    virtual bool setViewProperty(ElementBase& element, uint32_t id, const Variant& value);

    // Stores a value that needs no further look and tells the widget.
    void store(ElementBase& element, uint32_t id, const Variant& value);

private:
    const PropertyTable& m_table;
    std::vector<std::pair<uint32_t, Variant>> m_defaults;
};

}
