#pragma once

#include "exposure/script_enums.h"
#include "hostactions/action_utils.h"
#include "hostactions/units.h"
#include "objectmodel/binding/element_proxy.h"

struct CLxGuideKey
{
    uint32_t documentID = 0;
    uint32_t guideID = 0;

    friend auto operator<=>(const CLxGuideKey&, const CLxGuideKey&) = default;
};

// A line to place things at. Guides are read and changed whether or not their document is the active one.
class CLxGuide : public TElementProxy<CLxGuide, CLxGuideKey>,
                 public CLxTargetGenerator,
                 public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25010;
    static constexpr FourCharID classID = 'cGid';

    explicit CLxGuide(const Key& key);

    void addTarget(CLxHostReference& reference) const override;
    uint32_t getDocumentID() const override { return m_key.documentID; }

    Direction getDirection() const;
    void setDirection(Direction direction);
    // From the left or the upper edge of the image. The length has the wanted unit already.
    void getCoordinate(VxCore::UnitValue& length) const;
    void setCoordinate(const VxCore::UnitValue& length);
    void remove();

private:
    // Error 1302 when the guide is gone.
    CLxHostDescriptor getDescriptor() const;
};

// Along which lengths a guide of that direction lies.
UnitAxis axisAcross(Direction direction);
