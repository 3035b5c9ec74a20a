/*
 * Reads and writes the XMP text of a document or a layer through one class. The key decides which:
 * addTarget turns it into a reference to the document or the layer, getParent into the matching
 * object, and getRawData and setRawData use the object itself as the target of their requests.
 */
#include "objectmodel/information/xmp_metadata.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer.h"

using namespace Plexa;
using VxCore::String;
using XMP = CLxXMPMetadata;

namespace {

// Stands for the document itself in place of a layer.
constexpr uint32_t kNoLayer = 0xFFFFFFFF;
// The same name serves as the property in the reference and as the key in the descriptor.
constexpr char kPacket[] = "XMPMetadataAsUTF8";

constexpr PropertyRow<XMP> kProperties[] = {
    { property("rawData", 'pRMd', Kind::ReadWrite, 'utxt')
            .names("raw data")
            .help("once it has been written, document.info and it do not follow each other"),
        reading<&XMP::getRawData>, writingOrTypeError<&XMP::setRawData> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ').names("container"), reading<&XMP::getParent> },
};
const TScriptClass<XMP> kClass(
    { "xmpMetadata", "The XMP metadata of a document or a layer" }, kProperties, kUsualMembers);

}

CLxXMPMetadata::CLxXMPMetadata(const Key& key)
    : TElementProxy(kClass, key, "XMP Metadata")
{
}

LiveRef<CLxXMPMetadata> CLxXMPMetadata::forDocument(uint32_t documentID)
{
    return getOrCreate({ documentID, kNoLayer, false });
}

// The flag is tested as well, since a background layer is known by it and not by its layer ID.
bool CLxXMPMetadata::isOfDocument() const
{
    return !m_key.isBackground && m_key.layerId == kNoLayer;
}

void CLxXMPMetadata::addTarget(CLxHostReference& reference) const
{
    if (isOfDocument())
        reference.putIdentifier('Dcmn', getDocumentID());
    else
        LayerTarget(m_key).addTarget(reference);
}

String CLxXMPMetadata::getRawData() const
{
    CLxHostDescriptor answer;
    getHostObject(referenceTo(*this, kPacket), answer);
    // An answer without the key is an error and not an empty text, so a script can tell the two
    // apart.
    if (!answer.hasKey(kPacket))
        throwPluginError(Fault::ValueMissing);
    return answer.getString(kPacket);
}

void CLxXMPMetadata::setRawData(const String& text)
{
    // The document must be frontmost before anything is sent; getRawData sets no such condition.
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor values;
    values.putString(kPacket, text);
    playSetEvent(referenceTo(*this, kPacket), kPacket, values);
}

LiveRef<VxCore::LiveObject> CLxXMPMetadata::getParent() const
{
    if (isOfDocument())
        return CLxDocument::getOrCreate(getDocumentID());
    return CLxLayer::proxyForKey(m_key);
}
