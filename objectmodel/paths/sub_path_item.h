#pragma once

#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/paths/path_key.h"

class CLxPathItem;
class CLxPathPoints;
enum class ShapeOperation;

// A component of a path: one open or closed line, and how it joins the components before it.
class CLxSubPathItem : public TElementProxy<CLxSubPathItem, CLxSubPathItemKey>
{
public:
    static constexpr ClassNumber kClassNumber = 25016;
    static constexpr FourCharID classID = 'PT43';

    explicit CLxSubPathItem(const Key& key);

    const Key& getSubPathKey() const { return m_key; }

    bool isClosed() const;
    ShapeOperation getOperation() const;
    LiveRef<CLxPathPoints> getPathPoints();
    // As PathPointInfo objects.
    VxCore::Array getEntireSubPath();
    LiveRef<CLxPathItem> getParent() const;
    int32_t getIndex() const { return m_key.index; }
};
