/*
 * Gives scripts the collection of open documents and lets them create new ones. Lookups by
 * position or name ask the editor for a document's ID and hand it to CLxDocument::getOrCreate, so
 * the ID, not the position, identifies the resulting object. add fills a descriptor, plays the
 * event that makes the document and then picks up the active document as the new one. The
 * collection keeps no list of its own, so positions hold just until the set of open documents
 * changes.
 */
#include "objectmodel/documents/documents.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/units.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using VxCore::String;

namespace {

// The rows follow the order of add's parameters. The defaults given here as text appear again in
// add's value_or calls, such as "72" and value_or(72), so both places must change together.
constexpr ParameterDescription kAdd[] = {
    parameter("Width", 'Wdth', 'Ulen').optional(),
    parameter("Height", 'Hght', 'Ulen').optional(),
    parameter("Resolution", 'ResL', 'doub').optional("72"),
    parameter("Name", 'pnam', 'utxt').optional(),
    parameter("Mode", 'OMde', 'enum', 'e905').optional("NewRGB"),
    parameter("InitialFill", 'DiFl', 'enum', 'e110').optional("White"),
    parameter("PixelAspectRatio", 'Di26', 'doub').optional("1"),
    parameter("BitsPerChannel", 'DBch', 'enum', 'e815').optional("Document8Bits"),
    parameter("ColorProfileName", 'DcpN', 'utxt').optional(),
};

constexpr MethodRow<CLxDocuments> kMethods[] = {
    { method("add", 'docu', kAdd).returns('obj ', 'docu'), bind<&CLxDocuments::add> },
};

const TScriptClass<CLxDocuments> kClass(
    { "Documents", "The open documents" }, kMethods, kCollectionMembers<'docu', 'capp'>);

}

// Asks the application's class for the number, so the reference needs no document.
uint32_t getOpenDocumentCount()
{
    CLxHostReference reference;
    reference.putPropertyKey('NmbD');
    reference.putClass('capp');
    CLxHostDescriptor answer;
    getHostObject(reference, answer);
    return static_cast<uint32_t>(answer.getInteger('NmbD'));
}

namespace {

// The editor counts the documents from 1 on.
CLxHostDescriptor getFromDocumentAt(uint32_t position, TypeID key)
{
    // The property goes in before the document it belongs to. Position 0 becomes index 1.
    CLxHostReference reference;
    reference.putPropertyKey(key);
    reference.putIndex('Dcmn', position + 1);
    CLxHostDescriptor answer;
    getHostObject(reference, answer);
    return answer;
}

}

uint32_t getDocumentIDAtIndex(uint32_t position)
{
    return static_cast<uint32_t>(getFromDocumentAt(position, 'DocI').getInteger('DocI'));
}

LiveRef<CLxDocuments> CLxDocuments::create(VxCore::LiveObject* parent)
{
    auto documents = newProxy<CLxDocuments>();
    documents->setParent(parent);
    return documents;
}

CLxDocuments::CLxDocuments()
    : LiveCollectionBase(kClass, ElementNames::Yes)
{
}

LiveRef<VxCore::LiveObject> CLxDocuments::getElement(uint32_t position)
{
    // The check comes before the request, and it also keeps position + 1 from wrapping to 0 for
    // the largest uint32_t.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxDocument::getOrCreate(getDocumentIDAtIndex(position));
}

LiveRef<VxCore::LiveObject> CLxDocuments::getByName(const String& name)
{
    // Titles need not be unique: the first match in the editor's order wins. A match costs a
    // second request, as the title's answer is not used for the ID.
    const uint32_t count = getCount();
    for (uint32_t position = 0; position < count; ++position) {
        if (getFromDocumentAt(position, 'Ttl ').getString('Ttl ') == name)
            return CLxDocument::getOrCreate(getDocumentIDAtIndex(position));
    }
    throwError(Fault::NoSuchElement);
}

LiveRef<VxCore::LiveObject> CLxDocuments::getByID(int32_t id)
{
    // The ID goes on without a search among the open documents, unlike in getElement and
    // getByName.
    return CLxDocument::getOrCreate(static_cast<uint32_t>(id));
}

namespace {

// Creating a document takes other codes than CLxDocument::getMode reads back: RGB is 'RGBM' here
// but 'RGBC' or 'RGBF' there. The tables cannot be shared.
constexpr HostEnumValue kModes[] = {
    { NewDocumentMode::GRAYSCALE, 'Grys' },
    { NewDocumentMode::RGB, 'RGBM' },
    { NewDocumentMode::CMYK, 'CMYM' },
    { NewDocumentMode::LAB, 'LbCM' },
    { NewDocumentMode::BITMAP, 'BtmM' },
};
constexpr HostEnumValue kFills[] = {
    { DocumentFill::WHITE, 'Wht ' },
    { DocumentFill::BACKGROUNDCOLOR, 'BckC' },
    { DocumentFill::TRANSPARENT, 'Trns' },
};

}

LiveRef<CLxDocument> CLxDocuments::add(std::optional<UnitValue> width, std::optional<UnitValue> height,
    std::optional<double> resolution, const std::optional<String>& name, std::optional<NewDocumentMode> mode,
    std::optional<DocumentFill> fill, std::optional<double> pixelAspectRatio,
    std::optional<BitsPerChannelType> bitsPerChannel, const std::optional<String>& colorProfileName)
{
    const double pixelsPerInch = resolution.value_or(72);
    // No document exists yet that could supply a resolution, so lengths are converted at the one
    // being requested. At 144 pixels per inch, 720 pixels are 5 inches, or 360 points. The
    // fallback is already in points and is not converted.
    const auto toPoints = [&](const std::optional<UnitValue>& length, UnitAxis axis, double otherwise) {
        return length ? unitValueToHostAtResolution(*length, axis, '#Rlt', pixelsPerInch) : otherwise;
    };
    CLxHostDescriptor document;
    document.putUnitDouble('Rslt', '#Rsl', pixelsPerInch);
    // The defaults of 504 by 360 points are 7 by 5 inches. That makes 504 by 360 pixels at 72
    // pixels per inch, but 1008 by 720 at 144.
    document.putUnitDouble('Wdth', '#Rlt', toPoints(width, UnitAxis::Horizontal, 504));
    document.putUnitDouble('Hght', '#Rlt', toPoints(height, UnitAxis::Vertical, 360));
    // Without a name the key is left out altogether, not sent as an empty string; the same goes
    // for the profile below.
    if (name)
        document.putString('Nm  ', *name);
    document.putClass('Md  ', toHostValue(kModes, mode.value_or(NewDocumentMode::RGB)));
    document.putEnumerated('Fl  ', 'Fl  ', toHostValue(kFills, fill.value_or(DocumentFill::WHITE)));
    document.putDouble("pixelScaleFactor", pixelAspectRatio.value_or(1));
    document.putInteger('Dpth', static_cast<int32_t>(bitsPerChannel.value_or(BitsPerChannelType::EIGHT)));
    if (colorProfileName)
        document.putString("profile", *colorProfileName);

    CLxHostDescriptor arguments;
    arguments.putObject('Nw  ', 'Dcmn', document);
    playEvent('Mk  ', arguments);
    // The new document is taken to be the active one, so its ID must be read straight after the
    // event, before anything else can activate another document.
    return CLxDocument::getOrCreate(getActiveDocumentID());
}
