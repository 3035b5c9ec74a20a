/*
 * Declares the scripting collection of a document's counted items, which counts them, hands out an
 * element by position, adds one and clears the list.
 */
#pragma once

#include "exposure/collection_base.h"
#include "exposure/unit_values.h"

class CLxCountItem;
class CLxDocument;

class CLxCountItems : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25037;
    static constexpr FourCharID classID = 'CT04';

    static LiveRef<CLxCountItems> create(CLxDocument& document);
    explicit CLxCountItems(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

    // Both ask for the document to be active.
    LiveRef<CLxCountItem> add(const Plexa::UnitPoint& position);
    void removeAll();

private:
    // The document is kept by its ID, under which its mark list is asked for.
    uint32_t m_documentID;
};
