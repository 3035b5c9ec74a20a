#pragma once

#include "hostactions/typed_values.h"

// Names an object of the editor: the property first, then its object, then what contains that.
//     reference.putPropertyKey('DocI');
//     reference.putTarget('Dcmn');
class CLxHostReference : public HostValue<CLxHostReferenceHandle>
{
public:
    void putPropertyKey(TypeID key) { putProperty('Prpr', key); }
    void putProperty(TypeID classID, TypeID key) { put(suite().putProperty, classID, key); }
    void putIdentifier(TypeID classID, uint32_t id) { put(suite().putIdentifier, classID, id); }
    // Counts from 1.
    void putIndex(TypeID classID, uint32_t index) { put(suite().putIndex, classID, index); }
    void putName(TypeID classID, const VxCore::String& name)
    {
        put(suite().putName, classID, makeHostText(name).get());
    }
    void putOffset(TypeID classID, int32_t offset) { put(suite().putOffset, classID, offset); }
    void putEnumerated(TypeID classID, TypeID type, TypeID value)
    {
        put(suite().putEnumerated, classID, type, value);
    }
    // The current object of the class.
    void putTarget(TypeID classID) { putEnumerated(classID, 'Ordn', 'Trgt'); }
    void putClass(TypeID classID) { put(suite().putClass, classID); }

    // These read the first item.
    HostID getForm() const { return get(suite().getForm); }
    HostID getDesiredClass() const { return get(suite().getDesiredClass); }
    HostID getProperty() const { return get(suite().getProperty); }
    uint32_t getIdentifier() const { return get(suite().getIdentifier); }
    uint32_t getIndex() const { return get(suite().getIndex); }
    VxCore::String getName() const;
    int32_t getOffset() const { return get(suite().getOffset); }
    HostEnumerated getEnumerated() const;

    // Everything but the first item.
    void getContainer(CLxHostReference& container) const { container.adopt(get(suite().getContainer)); }

    void copyTo(CLxHostReference& target) const;
};
