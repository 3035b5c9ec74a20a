/*
 * The collection of a document's channels is both the list that scripts count and index and,
 * through addTarget, the target that the host is asked about.
 */
#pragma once

#include "exposure/collection_base.h"
#include "hostactions/action_utils.h"

class CLxChannel;
class CLxDocument;

// The channels of a document, in the editor's order: the component channels first.
class CLxChannels : public Plexa::LiveCollectionBase, public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25028;
    static constexpr FourCharID classID = 'cChC';

    static LiveRef<CLxChannels> create(CLxDocument& document);
    explicit CLxChannels(CLxDocument& document);

    void addTarget(CLxHostReference& reference) const override;
    uint32_t getCount() override;
    // Takes a position from 0 on, one less than CLxChannel::getItemIndex gives for the same
    // channel.
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;

    LiveRef<CLxChannel> add();
    void remove(CLxChannel* channel);
    // Component channels stay.
    void removeAll();

private:
    uint32_t m_documentID;
};
