/*
 * Declares a collection that finds its components through the path's key instead of storing them.
 */
#pragma once

#include "exposure/collection_base.h"
#include "objectmodel/paths/path_key.h"

class CLxPathItem;

// The components of a path.
class CLxSubPathItems : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25034;
    static constexpr FourCharID classID = 'PT44';

    explicit CLxSubPathItems(CLxPathItem& path);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

private:
    // A copy made in the constructor; later changes to the item's own key do not reach it.
    CLxPathItemKey m_path;
};
