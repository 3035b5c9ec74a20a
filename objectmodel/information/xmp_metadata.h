#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/layers/layer_key.h"

// The XMP packet of a document or of one of its layers, as text.
class CLxXMPMetadata : public TElementProxy<CLxXMPMetadata, CLxLayerKey>,
                       public CLxDocumentObjectBase,
                       public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25023;
    static constexpr FourCharID classID = 'cXMd';

    explicit CLxXMPMetadata(const Key& key);
    static LiveRef<CLxXMPMetadata> forDocument(uint32_t documentID);

    uint32_t getDocumentID() const override { return m_key.documentId; }
    void addTarget(CLxHostReference& reference) const override;

    VxCore::String getRawData() const;
    // It is not checked to be XML.
    void setRawData(const VxCore::String& text);
    // The document or the layer.
    LiveRef<VxCore::LiveObject> getParent() const;

private:
    bool isOfDocument() const;
};
