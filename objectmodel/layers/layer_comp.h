#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"

struct CLxLayerCompKey
{
    uint32_t compID = 0;
    uint32_t documentID = 0;

    friend auto operator<=>(const CLxLayerCompKey&, const CLxLayerCompKey&) = default;
};

// What the layers of a document looked like once: which ones could be seen, where they stood and how they
// were blended, as far as the comp is to keep that.
class CLxLayerComp : public TElementProxy<CLxLayerComp, CLxLayerCompKey>,
                     public CLxTargetGenerator,
                     public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25014;
    static constexpr FourCharID classID = 'LC01';

    explicit CLxLayerComp(const Key& key);

    // Names all comps of the document: the editor gives them out together only.
    void addTarget(CLxHostReference& reference) const override;
    uint32_t getDocumentID() const override { return m_key.documentID; }

    // Error 1302 when the comp is gone.
    CLxHostDescriptor getCompDescriptor() const;
    void setCompDescriptor(const CLxHostDescriptor& comp);

    int32_t getIndex() const;
    // Where it was found in the editor's list of so many.
    void setPosition(uint32_t position, uint32_t count) { m_placeFromEnd = count - 1 - position; }

    void apply();
    void recapture();
    // Takes the layers back to the comp that was applied last, whichever that is.
    void resetFromComp();
    void remove();

private:
    void playAtComp(TypeID event);

    // The editor puts new comps first, so this one changes only when an older comp goes.
    mutable std::size_t m_placeFromEnd = 0;
};

// The editor looks for comps in the active document. Afterwards the script goes on with its own: error 8100
// when the editor refuses the way back.
void playCompEvent(uint32_t documentID, TypeID event, const CLxHostDescriptor& arguments);

// The list of a document's comps, for the functions of marks.h.
inline constexpr char kCompList[] = "compsList";
