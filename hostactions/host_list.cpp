/*
 * Converts between script arrays and lists of the editor, in which only numbers and strings take
 * part, and copies lists by way of a scratch descriptor.
 */
#include "hostactions/host_list.h"

#include "hostactions/host_descriptor.h"
#include "standins/engine/array.h"

void CLxHostList::putScriptArray(const VxCore::BasicArray& array)
{
    // Other items are skipped without a gap, so later ones move up: 1, undefined, "a" becomes a
    // list of two.
    for (const VxCore::Variant& item : array) {
        if (item.isNumber())
            putInteger(item.toInteger());
        else if (const VxCore::String* text = item.getString())
            putString(*text);
    }
}

void CLxHostList::toScriptArray(VxCore::Array& array) const
{
    if (isEmpty())
        return;
    array.clear();
    // The full length is set first, so each item keeps its index even when one before it has a
    // type that is not converted.
    array.setLength(getCount());
    for (uint32_t index = 0; index < array.length(); ++index) {
        const HostID type = getType(index);
        if (type == 'TEXT')
            array.put(index, getString(index));
        else if (type == 'long')
            array.put(index, getInteger(index));
    }
}

void CLxHostList::copyTo(CLxHostList& target) const
{
    if (isEmpty())
        return target.release();
    CLxHostDescriptor scratch;
    scratch.putList('xxxx', *this);
    scratch.getList('xxxx', target);
}
