/*
 * Gives scripts the print settings of a document, which the editor spreads over several
 * properties. A row in kSettings joins a member to the record that holds it and to a codec, and
 * the shared row functions read the record or send one changed key. What does not fit that pattern
 * has methods: the registration marks, the background colour, and the page position, which sends
 * several keys in one event. Lengths pass through putLength() on their way out. The record also
 * decides whether the document must be in front for a change; reading makes no such demand.
 */
#include "objectmodel/information/document_print_settings.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/units.h"
#include "objectmodel/colors/solid_color.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/information/document_record.h"

using namespace Plexa;
using VxCore::UnitValue;
using VxCore::Variant;
using Settings = CLxDocumentPrintSettings;

namespace {

// Where the editor keeps the settings.
constexpr auto kAnyDocument = DocumentRecord::Changes::InAnyDocument;
// kMarks and kPage read the same property but send their changes as objects of different classes,
// so a setting must use the record of the class it belongs to.
constexpr DocumentRecord kMarks = { "printOutputOptions", "printOutputOptions" };
constexpr DocumentRecord kPage = { "printOutputOptions", 'PgSt' };
constexpr DocumentRecord kProof = { "printOutput", "printOutput" };
// Differs from kProof only in who may change it: printer name, profile and intent can be set while
// another document is in front, hardProof and mapBlack cannot.
constexpr DocumentRecord kPrinter = { "printOutput", "printOutput", kAnyDocument };
constexpr DocumentRecord kHandling = { "printColorHandling", "printColorHandling", kAnyDocument };
// A single value and not an object, so read() hands back the answer itself. The member's host key
// therefore has to equal the property's name, as it does for the copies, the current printer and
// the list of printers.
constexpr DocumentRecord kCopies = { "printCopies", "printCopies" };
constexpr DocumentRecord kCurrentPrinter = { "printCurrentPrinter", "printCurrentPrinter", kAnyDocument };
constexpr DocumentRecord kPrinters = { "printerList", "printerList" };

constexpr HostEnumValue kIntentValues[] = {
    { Intent::PERCEPTUAL, 'Img ' },
    { Intent::SATURATION, 'Grp ' },
    { Intent::RELATIVECOLORIMETRIC, 'Clrm' },
    { Intent::ABSOLUTECOLORIMETRIC, 'AClr' },
};
constexpr HostEnumValue kHandlingValues[] = {
    { PrintColorHandling::PRINTERMANAGED, "printerManaged" },
    { PrintColorHandling::LUMIVOREXMANAGED, "lumivorexManaged" },
    { PrintColorHandling::SEPARATIONS, "printSeparations" },
};
constexpr HostEnumValue kPositionValues[] = {
    { DocPositionStyle::PRINTCENTERED, 'PgPC' },
    { DocPositionStyle::SIZETOFIT, 'StrF' },
    { DocPositionStyle::USERDEFINED, "userDefined" },
};
// The last value is what a script gets when the record lacks the key, here PERCEPTUAL.
constexpr RecordChoices kIntents = { 'Inte', kIntentValues, Intent::PERCEPTUAL };
constexpr RecordChoices kColorHandling = { "printColorHandling", kHandlingValues,
    PrintColorHandling::PRINTERMANAGED };
constexpr RecordChoices kPositions = { "pagePosition", kPositionValues, DocPositionStyle::PRINTCENTERED };

// A document without the record reads as false, and the key is then not asked for.
constexpr RecordValue kFlag = {
    [](const CLxHostDescriptor& record, const MemberDescription& member, uint32_t, Variant& value) {
        value = !record.isEmpty() && record.getBoolean(keyOf(member));
    },
    [](CLxHostDescriptor& values, const MemberDescription& member, uint32_t, const Variant& value) {
        values.putBoolean(keyOf(member), BoolArg(value).value());
    },
};
constexpr RecordValue kWholeNumber = {
    [](const CLxHostDescriptor& record, const MemberDescription& member, uint32_t, Variant& value) {
        value = record.getInteger(keyOf(member));
    },
    [](CLxHostDescriptor& values, const MemberDescription& member, uint32_t, const Variant& value) {
        values.putInteger(keyOf(member), IntegerArg(value).value());
    },
};
// Has no writer, so it suits read-only members alone, such as the scale. A writable row with this
// codec would call a null pointer.
constexpr RecordValue kNumber = {
    [](const CLxHostDescriptor& record, const MemberDescription& member, uint32_t, Variant& value) {
        value = record.getDouble(keyOf(member));
    },
};
// An empty name is sent as none at all.
constexpr RecordValue kProfile = {
    kText.read,
    [](CLxHostDescriptor& values, const MemberDescription& member, uint32_t documentID,
        const Variant& value) {
        // With an empty name the descriptor stays empty, and the caller still sends it. The
        // profile is then left out of the event, not set to an empty text.
        if (!StringArg(value).value().isEmpty())
            kText.write(values, member, documentID, value);
    },
};

// Used by the kLength codec and by setPagePosition(), so that every length leaves in '#Rlt'
// whatever unit the script gave. The axis and the document go into the conversion.
void putLength(
    CLxHostDescriptor& values, TypeID key, const UnitValue& length, UnitAxis axis, uint32_t documentID)
{
    values.putUnitDouble(key, '#Rlt', unitValueToHost(length, axis, '#Rlt', documentID));
}

// The axis is a template argument because the codec consists of plain function pointers. Lambdas
// that become such pointers cannot capture it.
template <UnitAxis axis>
constexpr RecordValue kLength = {
    [](const CLxHostDescriptor& record, const MemberDescription& member, uint32_t documentID,
        Variant& value) {
        UnitValue length;
        // Has to come before the conversion, which takes length both as its input and as the place
        // for the result.
        copyUnitOf(value, length);
        hostDoubleToUnitValue(record.getUnitDouble(keyOf(member)), axis, documentID, length);
        value = length;
    },
    [](CLxHostDescriptor& values, const MemberDescription& member, uint32_t documentID,
        const Variant& value) {
        putLength(values, keyOf(member), UnitValueArg(value).value(), axis, documentID);
    },
};

// Only JavaScript has the settings.
constexpr MemberDescription setting(
    const char* name, int id, int valueType, HostKey key, int valueClass = 0, Kind kind = Kind::ReadWrite)
{
    return property(name, id, kind, valueType, valueClass).onlyInScripts().host(key);
}
// A setting that scripts can read but not assign. The position, offsets and scale are facts
// because they are changed together through setPagePosition().
constexpr MemberDescription fact(const char* name, int id, int valueType, HostKey key, int valueClass = 0)
{
    return setting(name, id, valueType, key, valueClass, Kind::ReadOnly);
}

// The record in a row matters as much as the key: it settles where the value is read, the class it
// is sent as and whether the document must be in front.
constexpr RecordMember<Settings> kSettings[] = {
    { setting("caption", 'PCap', 'bool', 'Cptn'), kMarks, kFlag },
    { setting("labels", 'PLbl', 'bool', 'Lbls'), kMarks, kFlag },
    { setting("cornerCropMarks", 'PCpM', 'bool', 'CrnC'), kMarks, kFlag },
    { setting("centerCropMarks", 'PCnM', 'bool', 'CntC'), kMarks, kFlag },
    { setting("colorBars", 'PCBr', 'bool', 'Clbr'), kMarks, kFlag },
    { setting("negative", 'PNeg', 'bool', 'Ngtv'), kMarks, kFlag },
    { setting("flip", 'PPfp', 'bool', 'EmlD'), kMarks, kFlag },
    { setting("interpolate", 'PItp', 'bool', 'Intr'), kMarks, kFlag },
    { setting("vectorData", 'PPvc', 'bool', "vectorData"), kMarks, kFlag },
    { setting("hardProof", 'PHPf', 'bool', "hardProof"), kProof, kFlag },
    { setting("mapBlack", 'PMpB', 'bool', "mapBlack"), kProof, kFlag },
    { setting("printSpace", 'PSpc', 'utxt', 'Nm  '), kPrinter, kProfile },
    { setting("printerName", 'PNam', 'utxt', "printerName"), kPrinter, kText },
    { setting("renderIntent", 'PRIn', 'enum', 'Inte', 'e130'), kPrinter, kChoice<kIntents> },
    { setting("printBorder", 'PBdr', 'Ulen', 'BrdT'), kPage, kLength<UnitAxis::Horizontal> },
    { setting("bleedWidth", 'PBWh', 'Ulen', 'Bld '), kPage, kLength<UnitAxis::Horizontal> },
    { setting("colorHandling", 'PSCh', 'enum', "printColorHandling", 'e065'), kHandling,
        kChoice<kColorHandling> },
    { setting("copies", 'PCps', 'long', "printCopies"), kCopies, kWholeNumber },
    { setting("activePrinter", 'PCtP', 'utxt', "printCurrentPrinter"), kCurrentPrinter, kText },
    { fact("docPosition", 'PGPp', 'enum', "pagePosition", 'e060'), kPage, kChoice<kPositions> },
    { fact("posX", 'PosX', 'Ulen', "left"), kPage, kLength<UnitAxis::Horizontal> },
    { fact("posY", 'PosY', 'Ulen', "top"), kPage, kLength<UnitAxis::Vertical> },
    { fact("scale", 'PScl', 'doub', "scale"), kPage, kNumber },
    { fact("printers", 'Pnts', 'utxt', "printerList").list(), kPrinters, kTexts },
};

// The registration marks have a writer but no reading function in their row. The background colour
// has both, since it is an object and no codec here handles one.
constexpr PropertyRow<Settings> kProperties[] = {
    { setting("registrationMarks", 'PRgM', 'bool', 'RgsM'), nullptr,
        writingOrInternalError<&Settings::setRegistrationMarks> },
    { setting("backgroundColor", 'PBgC', 'obj ', {}, 'Cvlu'), reading<&Settings::getBackgroundColor>,
        writingOrInternalError<&Settings::setBackgroundColor> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').onlyInScripts(),
        reading<lookupDocumentOfTarget> },
};

// The order must match the parameters of setPagePosition(), to which bind passes them.
constexpr ParameterDescription kPagePosition[] = {
    parameter("DocPosition", 0, 'enum', 'e060'),
    parameter("PosX", 0, 'Ulen').optional(),
    parameter("PosY", 0, 'Ulen').optional(),
    parameter("Scale", 0, 'doub').optional("100.0"),
};
constexpr MethodRow<Settings> kMethods[] = {
    { method("setPagePosition", 'PSPp', kPagePosition).onlyInScripts(), bind<&Settings::setPagePosition> },
};
constexpr MemberDescription kOtherMembers[] = {
    kTypenameMember,
    kApplicationMember.available(kAbsent, kAbsent, kAbsent),
    kBestTypeMember.available(kAbsent, kAbsent, kAbsent),
    kDefaultTypeMember.available(kAbsent, kAbsent, kAbsent),
    kClassMember.available(kAbsent, kAbsent, kAbsent),
};
const TScriptClass<Settings> kClass({ "DocumentPrintSettings", "How a document is printed" }, kOnlyInScripts,
    kSettings, kProperties, kMethods, kOtherMembers);

}

CLxDocumentPrintSettings::CLxDocumentPrintSettings(Key documentID)
    : TElementProxy(kClass, documentID)
{
}

// The property comes first and then the document that holds it, so the reference means the 'PgSt'
// of this document and not of the one in front.
void CLxDocumentPrintSettings::addTarget(CLxHostReference& reference) const
{
    reference.putPropertyKey('PgSt');
    reference.putIdentifier('Dcmn', getDocumentID());
}

void CLxDocumentPrintSettings::setRegistrationMarks(bool isOn)
{
    CLxHostDescriptor values;
    values.putBoolean('RgsM', isOn);
    // Sent through kMarks like the other marks, although addTarget() points at 'PgSt'. change()
    // also checks that the document is in front.
    kMarks.change(getDocumentID(), values);
}

LiveRef<CLxSolidColor> CLxDocumentPrintSettings::getBackgroundColor()
{
    CLxHostDescriptor components;
    // The class comes back apart from the components, and both are needed to build the colour, as
    // the same components mean nothing without their colour model.
    const HostID colorClass = kPage.read(getDocumentID()).getObject('Bckg', components);
    const LiveRef<CLxSolidColor> color = createSolidColorFromDescriptor(components, colorClass);
    // The colour is a new object, so without this a script's changes to it would stay in the
    // script. 'PBgC' is the ID of the backgroundColor member, whose writer is
    // setBackgroundColor().
    attachAutostore(*this, *color, 'PBgC');
    return color;
}

void CLxDocumentPrintSettings::setBackgroundColor(CLxSolidColor* color)
{
    // change() makes this check too, but here it comes before the colour is looked at, so a
    // document that is not in front is reported ahead of a missing colour.
    requireFrontmostDocument(getDocumentID());
    requireObject(color);
    CLxHostDescriptor components, values;
    const HostID colorClass = color->putToDescriptor(components);
    values.putObject('Bckg', colorClass, components);
    kPage.change(getDocumentID(), values);
}

void CLxDocumentPrintSettings::setPagePosition(DocPositionStyle position, const std::optional<UnitValue>& x,
    const std::optional<UnitValue>& y, std::optional<double> scale)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor values;
    values.putEnumerated('PgPs', 'PgPs', toHostValue(kPositionValues, position));
    // Each offset is sent only when given. With x alone, "left" goes out and "top" does not appear
    // in the event.
    if (x)
        putLength(values, "left", *x, UnitAxis::Horizontal, getDocumentID());
    if (y)
        putLength(values, "top", *y, UnitAxis::Vertical, getDocumentID());
    // A missing scale counts as 100 and is sent, whereas 0 leaves the key out. So 50 sends 50, no
    // argument sends 100, and 0 sends no scale.
    if (const double percent = scale.value_or(100); percent != 0)
        values.putDouble("scale", percent);
    // One event carries the style, offsets and scale together, so no half-changed position lies
    // between them.
    kPage.change(getDocumentID(), values);
}
