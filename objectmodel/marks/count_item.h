#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/marks/marks.h"

// Something that the counting tool has marked in a document.
class CLxCountItem : public TElementProxy<CLxCountItem, CLxMarkKey>, public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25021;
    static constexpr FourCharID classID = 'CT03';

    explicit CLxCountItem(const Key& key);

    uint32_t getDocumentID() const override { return m_key.documentID; }
    uint32_t getIndex() const { return m_key.position; }
    Plexa::UnitPoint getPosition() const;

    // Asks for the document to be active.
    void remove();
};
