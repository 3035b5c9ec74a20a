#pragma once

#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/paths/path_key.h"

class CLxSubPathItem;
enum class PointKind;

// A point of a path: where the line passes, and where it comes from and goes to.
class CLxPathPoint : public TElementProxy<CLxPathPoint, CLxPathPointKey>
{
public:
    static constexpr ClassNumber kClassNumber = 25017;
    static constexpr FourCharID classID = 'PT04';

    explicit CLxPathPoint(const Key& key);

    VxCore::Point getAnchor() const;
    VxCore::Point getLeftDirection() const;
    VxCore::Point getRightDirection() const;
    PointKind getKind() const;
    LiveRef<CLxSubPathItem> getParent() const;
    int32_t getIndex() const { return m_key.index; }
};
