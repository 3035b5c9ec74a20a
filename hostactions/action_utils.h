#pragma once

#include "hostactions/host_descriptor.h"
#include "hostactions/host_list.h"
#include "hostactions/host_reference.h"
#include "standins/engine/file_spec.h"

// A script object that stands for an object of the editor.
class CLxTargetGenerator
{
public:
    virtual ~CLxTargetGenerator() = default;
    // Adds the items that name the object and what contains it.
    virtual void addTarget(CLxHostReference& reference) const = 0;
};

// The object by itself, or one of its properties.
CLxHostReference referenceTo(const CLxTargetGenerator& target);
CLxHostReference referenceTo(const CLxTargetGenerator& target, TypeID property);

// A script object that belongs to a document.
class CLxDocumentObjectBase
{
public:
    virtual ~CLxDocumentObjectBase() = default;
    virtual uint32_t getDocumentID() const = 0;
};

// Reads one property of an object: CLxActionUtils().getInteger(*this, 'NmbL').
class CLxActionUtils
{
public:
    // The answer holds the value under the property's own key.
    virtual void getObjectDescriptor(
        const CLxTargetGenerator& target, TypeID key, CLxHostDescriptor& result) const;
    virtual ~CLxActionUtils() = default;

    // A missing boolean, string or list is error 8500.
    bool getBoolean(const CLxTargetGenerator& target, TypeID key) const;
    int32_t getInteger(const CLxTargetGenerator& target, TypeID key) const;
    HostUnitDouble getUnitDouble(const CLxTargetGenerator& target, TypeID key) const;
    VxCore::String getString(const CLxTargetGenerator& target, TypeID key) const;
    // A value of another type is error 1200.
    HostID getEnumerated(const CLxTargetGenerator& target, TypeID key, TypeID type) const;
    VxCore::FileSpec getPath(const CLxTargetGenerator& target, TypeID key) const;
    CLxHostList getList(const CLxTargetGenerator& target, TypeID key) const;
    // Answers the object's class.
    HostID getObject(const CLxTargetGenerator& target, TypeID key, CLxHostDescriptor& object) const;

private:
    CLxHostDescriptor read(const CLxTargetGenerator& target, TypeID key) const;
};
