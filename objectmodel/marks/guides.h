#pragma once

#include "exposure/collection_base.h"
#include "exposure/script_enums.h"

class CLxDocument;
class CLxGuide;

// Everything here asks for the document to be active.
class CLxGuides : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25029;
    static constexpr FourCharID classID = 'cGCo';

    static LiveRef<CLxGuides> create(CLxDocument& document);
    explicit CLxGuides(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

    LiveRef<CLxGuide> add(Direction direction, const VxCore::UnitValue& coordinate);
    void removeAll();

private:
    uint32_t getGuideID(uint32_t position) const;
    const std::vector<uint32_t>& listGuideIDs();
    // The first one that was not there before; 0 when there is none.
    uint32_t findNewGuide(std::vector<uint32_t> former);

    uint32_t m_documentID;
};
