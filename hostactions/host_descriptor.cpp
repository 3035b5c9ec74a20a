/*
 * Adds to the typed getters and putters what is special to descriptors: optional keys, checked
 * enumerations, rectangles, comparison, bytes and copies. Getters that take an IfMissing ask
 * isPresent first, and that asks hasKey, so an ignored missing key never reaches the editor's
 * getter. Many methods treat an empty holder, which has no handle yet, as a case of its own.
 */
#include "hostactions/host_descriptor.h"

#include "hostactions/host_list.h"

namespace {

// Whether there is a value to read. A missing one is refused unless the caller wants it ignored.
bool isPresent(const CLxHostDescriptor& descriptor, TypeID key, IfMissing ifMissing)
{
    if (descriptor.hasKey(key))
        return true;
    if (ifMissing == IfMissing::Refuse)
        throwPluginError(Fault::SpecifiedKeyDoesNotExist);
    return false;
}

}

bool CLxHostDescriptor::hasKey(TypeID key) const
{
    // An empty holder has no handle to ask about, so it has no keys.
    return !isEmpty() && get(suite().hasKey, key);
}

HostID CLxHostDescriptor::getKey(uint32_t index) const
{
    return get(suite().getKey, index);
}

bool CLxHostDescriptor::getBoolean(TypeID key, IfMissing ifMissing) const
{
    return isPresent(*this, key, ifMissing) && TypedValues::getBoolean(key);
}

void CLxHostDescriptor::getString(TypeID key, VxCore::String& text, IfMissing ifMissing) const
{
    if (isPresent(*this, key, ifMissing))
        TypedValues::getString(key, text);
}

VxCore::String CLxHostDescriptor::getString(TypeID key, IfMissing ifMissing) const
{
    VxCore::String text;
    getString(key, text, ifMissing);
    return text;
}

void CLxHostDescriptor::getList(TypeID key, CLxHostList& list, IfMissing ifMissing) const
{
    if (isPresent(*this, key, ifMissing))
        TypedValues::getList(key, list);
}

HostID CLxHostDescriptor::getEnumeratedOfType(TypeID key, TypeID type) const
{
    // The type is compared before the value is handed out, since a value means something only
    // within its own type.
    const HostEnumerated found = getEnumerated(key);
    if (found.type != type)
        Plexa::throwError(Fault::Internal);
    return found.value;
}

void CLxHostDescriptor::putIntegerRect(TypeID key, const std::array<int32_t, 4>& rect)
{
    // The rectangle { 10, 20, 30, 40 } is stored as { 20, 10, 40, 30 }; getIntegerRect swaps the
    // same pairs again and so returns the original order.
    const int32_t stored[] = { rect[1], rect[0], rect[3], rect[2] };
    checkHostResult(suite().putIntegers(ensureMade(), key, 4, stored));
}

std::array<int32_t, 4> CLxHostDescriptor::getIntegerRect(TypeID key) const
{
    int32_t stored[4] = {};
    checkHostResult(suite().getIntegers(ensureMade(), key, 4, stored));
    return { stored[1], stored[0], stored[3], stored[2] };
}

void CLxHostDescriptor::erase(TypeID key)
{
    checkHostResult(suite().erase(getHandle(), key));
}

bool CLxHostDescriptor::isEqual(const CLxHostDescriptor& other) const
{
    bool isEqual = false;
    // Both sides are made first, so an empty holder is compared as a descriptor without keys
    // instead of as a null handle.
    checkHostResult(suite().isEqual(ensureMade(), other.ensureMade(), &isEqual));
    return isEqual;
}

void CLxHostDescriptor::toStream(VxCore::String& stream) const
{
    stream.clear();
    if (!isEmpty())
        stream = VxCore::Encoder::fromBinary(readHostMemory(CLxHostHandle(get(suite().toHandle))));
}

void CLxHostDescriptor::fromStream(const VxCore::String& stream)
{
    if (stream.isEmpty())
        return;
    // Two owners are at work here: the memory is freed when this function ends, while the new
    // descriptor handle passes to this holder, which frees the one it had.
    const CLxHostHandle memory = makeHostMemory(VxCore::Encoder::toBinary(stream));
    CLxHostDescriptorHandle handle = nullptr;
    checkHostResult(suite().fromHandle(memory.get(), &handle));
    adopt(handle);
}

void CLxHostDescriptor::copyTo(CLxHostDescriptor& target) const
{
    if (isEmpty())
        return target.release();
    // Handing over the bare handle would leave two holders that both free it. The value is
    // therefore put into a scratch descriptor and read back under the same key.
    CLxHostDescriptor scratch;
    scratch.putObject('xxxx', 'null', *this);
    scratch.getObject('xxxx', target);
}
