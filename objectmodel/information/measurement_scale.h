#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"

// How long so many pixels of a document are in reality: 50 pixels are 2 millimetres.
class CLxMeasurementScale : public TElementProxy<CLxMeasurementScale, uint32_t>, public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25019;
    static constexpr FourCharID classID = 'cMSc';

    struct Scale
    {
        VxCore::String name;
        int32_t pixelLength;
        double logicalLength;
        VxCore::String logicalUnits;
    };

    explicit CLxMeasurementScale(Key documentID);

    uint32_t getDocumentID() const override { return m_key; }
    Scale readScale() const;
    // Error 1281 for a negative length and for a scale without units.
    void writeScale(const Scale& scale);
};
