/*
 * Declares the scripting collection of a document's color samplers, which counts them, hands out
 * an element by position, adds one and removes all.
 */
#pragma once

#include "exposure/collection_base.h"
#include "exposure/unit_values.h"

class CLxColorSampler;
class CLxDocument;

class CLxColorSamplers : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25038;
    static constexpr FourCharID classID = 'CSS4';

    static LiveRef<CLxColorSamplers> create(CLxDocument& document);
    explicit CLxColorSamplers(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

    // Both ask for the document to be active.
    LiveRef<CLxColorSampler> add(const Plexa::UnitPoint& position);
    void removeAll();

private:
    // The only state this class adds; samplers are looked up under it at each call.
    uint32_t m_documentID;
};
