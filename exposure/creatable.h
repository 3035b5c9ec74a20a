#pragma once

#include "exposure/live_ref.h"
#include "exposure/proxy_base.h"
#include "standins/engine/variant.h"
#include <map>

namespace Plexa {

// A value object that scripts make with "new" and that keeps what they write, unconverted, until the class
// turns it into a host value. A property that was never written gets its default with the first read, and
// counts as set from then on.
class CreatableCached : public TProxyBase<VxCore::LiveObject>
{
public:
    static constexpr bool isCreatable = true;

    using TProxyBase::TProxyBase;

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    // Writes the default of a property, which is what the class's tables answer; without one it is error
    // 1280.
    virtual void getDefault(FourCharID id, VxCore::Variant& value);

    bool isPropertySet(FourCharID id) const { return m_properties.contains(static_cast<int32_t>(id)); }

    // A property as the native value that an argument holder makes of it:
    //     double resolution = read<DoubleArg>('ResL');
    template <class Holder> auto read(FourCharID id) { return Holder(readProperty(id)).value(); }

    void clearPropertyCache() { m_properties.clear(); }
    void copyPropertyCache(const CreatableCached& source) { m_properties = source.m_properties; }

private:
    VxCore::Variant readProperty(FourCharID id);
    // Whether the value is this object or one that keeps it, directly or through others.
    bool isHeldBy(const VxCore::Variant& value) const;
    void copyObject(const VxCore::Variant& source);

    std::map<int32_t, VxCore::Variant> m_properties;
};

// A value object that scripts make with "new" and that keeps its values in fields of its own.
class CreatableDirect : public TProxyBase<VxCore::LiveObject>
{
public:
    static constexpr bool isCreatable = true;

    using TProxyBase::TProxyBase;

    // Reads every read-write property of the source and writes it here.
    void copyProperties(VxCore::LiveObject* source);
};

// Raises a result of an engine operation other than 0, with the entries that the operation left.
void throwOnEngineResult(int result, const VxCore::Error& error);

}
