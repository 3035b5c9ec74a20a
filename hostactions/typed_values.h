/*
 * Gives descriptors and lists one shared set of typed put and get methods over the host's function
 * suites. Each method picks the suite function for its type and passes on the place, the value
 * and, where needed, a temporary host object. Getters with a single result go through the common
 * get; those with two results hand the suite two addresses and check the returned code themselves.
 * Objects, lists and references that are read are handed over to the wrapper the caller passes in.
 */
#pragma once

#include "hostactions/host_handles.h"
#include "hostactions/host_value.h"
#include "hostactions/identifiers.h"
#include <algorithm>
#include <cmath>

struct HostUnitDouble
{
    HostID unit;
    double value;
};

struct HostEnumerated
{
    HostID type;
    HostID value;
};

// What comes of ten pixels at no resolution, for one, never reaches the editor.
inline double requireFinite(double number)
{
    // Catches infinities and NaN. The check runs while the arguments are prepared, so nothing has
    // been put when it throws.
    if (!std::isfinite(number))
        Plexa::throwError(Fault::IllegalArgument, "Finite number expected");
    return number;
}

// The typed values of descriptors and lists. A descriptor puts and gets them by key; a list gets them by
// index and puts them at its end. What is put is copied. Getting a value that is missing or of another type
// fails.
template <class Handle, class Place, class... PutPlace> class TypedValues : public HostValue<Handle>
{
    using Descriptor = HostValue<CLxHostDescriptorHandle>;
    using List = HostValue<CLxHostListHandle>;
    using Reference = HostValue<CLxHostReferenceHandle>;

protected:
    using HostValue<Handle>::get;
    using HostValue<Handle>::put;
    using HostValue<Handle>::suite;

public:
    // The place is a parameter pack of the class: with a key it holds one argument, and for a list
    // it is empty, so the same method is called with the value alone.
    void putBoolean(PutPlace... place, bool value) { put(suite().putBoolean, place..., value); }
    void putInteger(PutPlace... place, int32_t value) { put(suite().putInteger, place..., value); }
    void putLargeInteger(PutPlace... place, int64_t value) { put(suite().putLargeInteger, place..., value); }
    void putDouble(PutPlace... place, double value)
    {
        put(suite().putDouble, place..., requireFinite(value));
    }
    void putUnitDouble(PutPlace... place, TypeID unit, double value)
    {
        put(suite().putUnitDouble, place..., unit, requireFinite(value));
    }
    void putString(PutPlace... place, const VxCore::String& text)
    {
        // The temporary host text lives until the end of the whole statement, so its handle stays
        // valid during the call.
        put(suite().putString, place..., makeHostText(text).get());
    }
    void putEnumerated(PutPlace... place, TypeID type, TypeID value)
    {
        put(suite().putEnumerated, place..., type, value);
    }
    void putClass(PutPlace... place, TypeID classID) { put(suite().putClass, place..., classID); }
    void putObject(PutPlace... place, TypeID classID, const Descriptor& object)
    {
        // An object that has had nothing put into it may not have a handle yet, and the host needs
        // one.
        put(suite().putObject, place..., classID, object.ensureMade());
    }
    void putList(PutPlace... place, const List& list) { put(suite().putList, place..., list.ensureMade()); }
    void putReference(PutPlace... place, const Reference& reference)
    {
        put(suite().putReference, place..., reference.ensureMade());
    }
    // The file need not exist.
    void putPath(PutPlace... place, const VxCore::FileSpec& file)
    {
        put(suite().putAlias, place..., makeHostAlias(file).get());
    }
    void putData(PutPlace... place, std::string_view bytes)
    {
        put(suite().putData, place..., static_cast<int32_t>(bytes.size()), bytes.data());
    }

    // An empty value answers 0 without asking the host.
    uint32_t getCount() const { return this->isEmpty() ? 0 : get(suite().getCount); }
    HostID getType(Place place) const { return get(suite().getType, place); }

    bool getBoolean(Place place) const { return get(suite().getBoolean, place); }
    int32_t getInteger(Place place) const { return get(suite().getInteger, place); }
    int64_t getLargeInteger(Place place) const { return get(suite().getLargeInteger, place); }
    double getDouble(Place place) const { return get(suite().getDouble, place); }
    HostUnitDouble getUnitDouble(Place place) const
    {
        // Both members start at zero, and a failed call throws before they are returned.
        HostUnitDouble result {};
        checkHostResult(suite().getUnitDouble(this->getHandle(), place, &result.unit, &result.value));
        return result;
    }
    // An empty text leaves "text" as it is.
    void getString(Place place, VxCore::String& text) const
    {
        readHostText(HostText(get(suite().getString, place)), text);
    }
    VxCore::String getString(Place place) const
    {
        VxCore::String text;
        getString(place, text);
        return text;
    }
    HostEnumerated getEnumerated(Place place) const
    {
        HostEnumerated result {};
        checkHostResult(suite().getEnumerated(this->getHandle(), place, &result.type, &result.value));
        return result;
    }
    HostID getClass(Place place) const { return get(suite().getClass, place); }
    // Answers the object's class.
    HostID getObject(Place place, Descriptor& object) const
    {
        HostID classID = 0;
        CLxHostDescriptorHandle handle = nullptr;
        checkHostResult(suite().getObject(this->getHandle(), place, &classID, &handle));
        // Comes after the check, so a failed call leaves the caller's object untouched.
        object.adopt(handle);
        return classID;
    }
    void getList(Place place, List& list) const { list.adopt(get(suite().getList, place)); }
    void getReference(Place place, Reference& reference) const
    {
        reference.adopt(get(suite().getReference, place));
    }
    void getPath(Place place, VxCore::FileSpec& file) const
    {
        readHostAlias(HostAlias(get(suite().getAlias, place)), file);
    }
    // One character for each byte.
    void getData(Place place, VxCore::String& data) const
    {
        // A length below 0 counts as 0. The string is given its full size first because the host
        // writes straight into it.
        std::string bytes(std::max(get(suite().getDataLength, place), 0), '\0');
        if (!bytes.empty())
            checkHostResult(suite().getData(this->getHandle(), place, bytes.data()));
        data = VxCore::Encoder::fromBinary(bytes);
    }
};
