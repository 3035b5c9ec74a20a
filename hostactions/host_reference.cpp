/*
 * Reads the name and the enumerated value of a reference, and copies a reference by putting it
 * into a scratch descriptor and reading it out again.
 */
#include "hostactions/host_reference.h"

#include "hostactions/host_descriptor.h"

VxCore::String CLxHostReference::getName() const
{
    VxCore::String name;
    // The temporary HostText owns the editor's text and frees it after the reading.
    readHostText(HostText(get(suite().getName)), name);
    return name;
}

HostEnumerated CLxHostReference::getEnumerated() const
{
    HostEnumerated result {};
    checkHostResult(suite().getEnumerated(getHandle(), &result.type, &result.value));
    return result;
}

void CLxHostReference::copyTo(CLxHostReference& target) const
{
    if (isEmpty())
        return target.release();
    CLxHostDescriptor scratch;
    scratch.putReference('xxxx', *this);
    scratch.getReference('xxxx', target);
}
