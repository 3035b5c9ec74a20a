/*
 * Declares the script collection of a document's layer comps, which is made for a document and
 * afterwards knows it by id. Elements are looked up in the editor's list on request, by position
 * or name, and handed out as comp proxies.
 */
#pragma once

#include "exposure/collection_base.h"
#include <optional>

class CLxDocument;
class CLxLayerComp;

class CLxLayerComps : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25031;
    static constexpr FourCharID classID = 'LC00';

    static LiveRef<CLxLayerComps> forDocument(CLxDocument& document);
    explicit CLxLayerComps(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    // The first one of that name.
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;

    // Keeps the visibility of the layers unless told otherwise.
    LiveRef<CLxLayerComp> add(const VxCore::String& name, const std::optional<VxCore::String>& comment,
        std::optional<bool> appearance, std::optional<bool> position, std::optional<bool> visibility);
    void removeAll();

private:
    // Positions count from 0 in the editor's order, newest comp first.
    LiveRef<CLxLayerComp> compAt(uint32_t position) const;

    uint32_t m_documentID;
};
