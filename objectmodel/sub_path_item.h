#pragma once

#include "exposure/proxy_base.h"
#include "objectmodel/path_key.h"

class CLxPathItem;
class CLxPathPoints;
enum class ShapeOperation;

// A component of a path: one open or closed line, and how it joins the components before it.
class CLxSubPathItem : public Plexa::TProxyBase<VxCore::LiveObject>
{
public:
    static constexpr ClassNumber kClassNumber = 25016;
    static constexpr FourCharID classID = 'PT43';
    using Key = CLxSubPathItemKey;

    static LiveRef<CLxSubPathItem> getOrCreate(const Key& key);
    explicit CLxSubPathItem(const Key& key);
    ~CLxSubPathItem() override;

    const Key& getSubPathKey() const { return m_key; }
    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    void* castTo(ClassNumber number) override;

    bool isClosed() const;
    ShapeOperation getOperation() const;
    LiveRef<CLxPathPoints> getPathPoints();
    // As PathPointInfo objects.
    VxCore::Array getEntireSubPath();
    LiveRef<CLxPathItem> getParent() const;
    int32_t getIndex() const { return m_key.index; }

private:
    Key m_key;
};
