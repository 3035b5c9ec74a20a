#pragma once

#include "exposure/collection_base.h"
#include "objectmodel/paths/path_key.h"

class CLxDocument;
class CLxPathItem;

// The paths of a document: the saved ones, then the work path, the vector mask and the text shape, as far as
// there are any.
class CLxPathItems : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25033;
    static constexpr FourCharID classID = 'PT01';

    static LiveRef<CLxPathItems> create(CLxDocument& document);
    explicit CLxPathItems(CLxDocument& document);

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;

    LiveRef<CLxPathItem> getLastSavedPath();
    // The path is made of SubPathInfo objects. It takes the place of the document's work path on its way.
    LiveRef<CLxPathItem> add(const VxCore::String& name, const VxCore::Array& entirePath);
    void removeAll();

private:
    int32_t m_documentID;
};
