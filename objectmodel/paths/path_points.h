#pragma once

#include "exposure/collection_base.h"
#include "objectmodel/paths/path_key.h"

class CLxSubPathItem;

// The points of a component of a path, in their order along the line.
class CLxPathPoints : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25035;
    static constexpr FourCharID classID = 'PT02';

    explicit CLxPathPoints(CLxSubPathItem& subPath);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

private:
    CLxSubPathItemKey m_subPath;
};
