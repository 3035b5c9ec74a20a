#pragma once

#include "hostactions/typed_values.h"
#include <array>

class CLxHostList;

enum class IfMissing { Refuse, Ignore };

// An ordered map from keys to typed values: the arguments of an event, its result, the value of a property.
class CLxHostDescriptor : public TypedValues<CLxHostDescriptorHandle, TypeID, TypeID>
{
public:
    bool hasKey(TypeID key) const;
    HostID getKey(uint32_t index) const;

    // These three may be told to ignore a missing key, which is error 8500 otherwise: the result is then
    // false, or what "text" or "list" held before.
    bool getBoolean(TypeID key, IfMissing ifMissing = IfMissing::Refuse) const;
    void getString(TypeID key, VxCore::String& text, IfMissing ifMissing = IfMissing::Refuse) const;
    VxCore::String getString(TypeID key, IfMissing ifMissing = IfMissing::Refuse) const;
    void getList(TypeID key, CLxHostList& list, IfMissing ifMissing = IfMissing::Refuse) const;

    // A value of another type is error 1200.
    HostID getEnumeratedOfType(TypeID key, TypeID type) const;

    // The editor keeps each pair of the four the other way round.
    void putIntegerRect(TypeID key, const std::array<int32_t, 4>& rect);
    std::array<int32_t, 4> getIntegerRect(TypeID key) const;

    void erase(TypeID key);
    bool isEqual(const CLxHostDescriptor& other) const;

    // As bytes, one character each, and back. An empty text changes nothing.
    void toStream(VxCore::String& stream) const;
    void fromStream(const VxCore::String& stream);

    void copyTo(CLxHostDescriptor& target) const;
};
