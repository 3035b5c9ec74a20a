#pragma once

#include "exposure/creatable.h"
#include "hostactions/errors.h"

// What ActionDescriptor, ActionList and ActionReference have in common: each is a thin shell around a value
// of the editor, and empty until something is put into it. The rows of their tables work on that value. Class
// has a kClass.
template <class Class, class Holder> class ActionObject : public Plexa::CreatableCached
{
public:
    ActionObject()
        : CreatableCached(Class::kClass)
    {
    }

    // For handing the value to the editor, which takes an empty one but not none.
    const Holder& makeHostValue() const
    {
        m_value.ensureMade();
        return m_value;
    }

    bool putProperty(FourCharID id, const VxCore::Variant& value) override
    {
        constexpr FourCharID kObjectValue = 0;
        if (id != kObjectValue)
            return CreatableCached::putProperty(id, value);
        auto* source = liveCast<Class>(value.getLiveObject());
        if (!source)
            Plexa::throwError(
                Fault::IllegalArgument, VxCore::String(getClassDescription()->name) + " expected");
        static_cast<ActionObject*>(source)->m_value.copyTo(m_value);
        return true;
    }

    LiveRef<VxCore::LiveObject> cloneObject() override
    {
        if (m_value.isEmpty())
            Plexa::throwError(Fault::UnsupportedOperation);
        auto copy = newProxy<Class>();
        m_value.copyTo(static_cast<ActionObject&>(*copy).m_value);
        return copy;
    }

    // Nothing is kept but the value.
    bool getProperty(FourCharID id, VxCore::Variant& value) override
    {
        return TProxyBase::getProperty(id, value);
    }

protected:
    Holder m_value;
};
