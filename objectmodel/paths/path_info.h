#pragma once

#include "exposure/collection_base.h"
#include "objectmodel/binding/option_object.h"

// How scripts describe a part of a path. The objects of existing paths have their values under the same ids.
class PathInfo : public OptionObject
{
public:
    using OptionObject::OptionObject;

    void copyFrom(VxCore::LiveObject& part);
};

template <class Info> VxCore::Array describeAll(Plexa::LiveCollectionBase& parts)
{
    VxCore::Array infos;
    const uint32_t count = parts.getCount();
    for (uint32_t position = 0; position < count; ++position) {
        auto info = newProxy<Info>();
        info->copyFrom(*parts.getElement(position));
        infos.append(info);
    }
    return infos;
}
