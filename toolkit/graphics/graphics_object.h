#pragma once

#include "exposure/component_table.h"
#include "toolkit/engine_types.h"

namespace Vantix {

// A script object that C++ code recognises by the interface id of its class: objectAs<UIBrush>(value).
template <class Object> class GraphicsObject : public Plexa::TableObject<Object>
{
public:
    using Plexa::TableObject<Object>::TableObject;

    void* getAs(uint32_t number) const override
    {
        if (number == Object::kInterfaceID)
            return const_cast<Object*>(static_cast<const Object*>(this));
        return LiveObject::getAs(number);
    }
    using LiveObject::getAs;
};

// One for which the back end may hold something native. That has to go before the toolkit ends.
template <class Object> class NativeObject : public GraphicsObject<Object>
{
protected:
    NativeObject(const char* className, const typename GraphicsObject<Object>::Table& table);

    // At the end of the toolkit. A back end lets go of its own part too.
    virtual void cleanup();

private:
    bool notify(VxCore::Broadcaster* sender, VxCore::Message& message) override;
};

// Whether the listener hears of the end of the toolkit.
void listenForExit(VxCore::Listener& listener, bool isListening);
bool isExit(const VxCore::Message& message);

template <class Object>
NativeObject<Object>::NativeObject(const char* className, const typename GraphicsObject<Object>::Table& table)
    : GraphicsObject<Object>(className, table)
{
    listenForExit(*this, true);
}

template <class Object> void NativeObject<Object>::cleanup()
{
    listenForExit(*this, false);
}

template <class Object> bool NativeObject<Object>::notify(VxCore::Broadcaster*, VxCore::Message& message)
{
    // What it lets go of may hold it.
    const Ref<LiveObject> self(this);
    if (isExit(message))
        cleanup();
    return false;
}

}
