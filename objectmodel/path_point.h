#pragma once

#include "exposure/proxy_base.h"
#include "objectmodel/path_key.h"

class CLxSubPathItem;
enum class PointKind;

// A point of a path: where the line passes, and where it comes from and goes to.
class CLxPathPoint : public Plexa::TProxyBase<VxCore::LiveObject>
{
public:
    static constexpr ClassNumber kClassNumber = 25017;
    static constexpr FourCharID classID = 'PT04';
    using Key = CLxPathPointKey;

    static LiveRef<CLxPathPoint> getOrCreate(const Key& key);
    explicit CLxPathPoint(const Key& key);
    ~CLxPathPoint() override;

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    void* castTo(ClassNumber number) override;

    VxCore::Point getAnchor() const;
    VxCore::Point getLeftDirection() const;
    VxCore::Point getRightDirection() const;
    PointKind getKind() const;
    LiveRef<CLxSubPathItem> getParent() const;
    int32_t getIndex() const { return m_key.index; }

private:
    Key m_key;
};
