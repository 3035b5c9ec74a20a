#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"

struct CLxHistoryStateKey
{
    uint32_t stateID = 0;
    uint32_t documentID = 0;

    friend auto operator<=>(const CLxHistoryStateKey&, const CLxHistoryStateKey&) = default;
};

// What a document was like after one of the user's steps, or in a snapshot. The editor keeps the history of
// the active document only at hand, so everything here asks for that document to be active.
class CLxHistoryState : public TElementProxy<CLxHistoryState, CLxHistoryStateKey>,
                        public CLxTargetGenerator,
                        public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25011;
    static constexpr FourCharID classID = 'cHst';

    explicit CLxHistoryState(const Key& key);

    void addTarget(CLxHostReference& reference) const override;
    uint32_t getDocumentID() const override { return m_key.documentID; }

    VxCore::String getName() const;
    bool isSnapshot() const;
    int32_t getIndex() const;
};
