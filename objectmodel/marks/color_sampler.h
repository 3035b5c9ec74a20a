#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/marks/marks.h"

class CLxSolidColor;

// A place of a document whose colour the editor shows.
class CLxColorSampler : public TElementProxy<CLxColorSampler, CLxMarkKey>, public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25022;
    static constexpr FourCharID classID = 'CSS0';

    explicit CLxColorSampler(const Key& key);

    uint32_t getDocumentID() const override { return m_key.documentID; }
    uint32_t getIndex() const { return m_key.position; }
    Plexa::UnitPoint getPosition() const;
    LiveRef<CLxSolidColor> getColor();

    // Both ask for the document to be active.
    void move(const Plexa::UnitPoint& position);
    void remove();
};
