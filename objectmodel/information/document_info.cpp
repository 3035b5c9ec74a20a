/*
 * Gives scripts the file information of a document, mostly through tables and not through methods.
 * A field in kFields names its key in the 'FlIn' record and a codec; reading fetches the record
 * and decodes that key, while writing sends a new descriptor with that key alone. Writing needs
 * the document to be in front, reading does not. The EXIF tags lie outside that record, so
 * getEXIF() asks for them separately and splits the text it gets.
 */
#include "objectmodel/information/document_info.h"

#include "exposure/property_binding.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/information/document_record.h"
#include "objectmodel/information/exif_records.h"

using namespace Plexa;
using VxCore::Variant;
using Info = CLxDocumentInfo;

namespace {

// Changes keeps its default, InActiveDocument, so setting a field of a document that is not in
// front is refused.
constexpr DocumentRecord kFileInfo = { 'FlIn', 'FlIn' };

constexpr HostEnumValue kCopyrightValues[] = {
    { CopyrightedType::COPYRIGHTEDWORK, "copyrightedWork" },
    { CopyrightedType::PUBLICDOMAIN, "publicDomain" },
    { CopyrightedType::UNMARKED, "unmarked" },
};
constexpr RecordChoices kCopyright = { "copyrightStatus", kCopyrightValues, CopyrightedType::UNMARKED };

// The editor has names for some urgencies and numbers for the others.
constexpr HostEnumValue kNamedUrgencies[] = {
    { Urgency::NONE, 'None' },
    { Urgency::LOW, 'Low ' },
    { Urgency::NORMAL, 'Nrml' },
    { Urgency::HIGH, 'High' },
};

// Decides the form in which an urgency travels: an enumerated value for those in the table, an
// integer for the rest. Reading and writing both use it, so they stay in step when a row is added.
bool isNamed(int32_t urgency)
{
    return std::ranges::find(kNamedUrgencies, urgency, &HostEnumValue::number) != std::end(kNamedUrgencies);
}

// Accepts both forms and turns whatever it cannot place into NONE, so an odd value in a file does
// not stop a script from reading.
Urgency readUrgency(const CLxHostDescriptor& info, TypeID key)
{
    if (!info.hasKey(key))
        return Urgency::NONE;
    if (info.getType(key) == 'long') {
        const int32_t number = info.getInteger(key);
        // HIGH is taken as the largest number. A number that belongs to a named urgency is refused
        // as well: the number of LOW stored as an integer gives NONE, because LOW counts only as
        // the enumerated 'Low '.
        const bool isKnown = number >= 0 && number <= static_cast<int32_t>(Urgency::HIGH) && !isNamed(number);
        return isKnown ? Urgency(number) : Urgency::NONE;
    }
    const HostID id = info.getEnumeratedOfType(key, 'Urgn');
    // The table is searched by host ID here and by number in isNamed(). An ID without a row ends
    // as NONE.
    const auto named =
        std::ranges::find(kNamedUrgencies, id, [](const HostEnumValue& row) { return row.id.code; });
    return named == std::end(kNamedUrgencies) ? Urgency::NONE : Urgency(named->number);
}

constexpr RecordValue kUrgency = {
    [](const CLxHostDescriptor& info, const MemberDescription& member, uint32_t, Variant& value) {
        setEnumValue(readUrgency(info, keyOf(member)), value);
    },
    [](CLxHostDescriptor& values, const MemberDescription& member, uint32_t, const Variant& value) {
        const int32_t urgency = readEnumNumber(value, member.valueClass);
        // toHostValue() is reached only with a number that has a row. HIGH goes out as the
        // enumerated 'High', and an urgency without a row as its bare number.
        if (isNamed(urgency))
            values.putEnumerated(keyOf(member), 'Urgn', toHostValue(kNamedUrgencies, urgency));
        else
            values.putInteger(keyOf(member), urgency);
    },
};

// Shortens the rows for plain text, which differ only in their names, ID and key.
constexpr RecordMember<Info> text(const char* name, int id, const char* terminologyName, HostKey key)
{
    return { property(name, id, Kind::ReadWrite, 'utxt').names(terminologyName).host(key), kFileInfo, kText };
}

// A row's host key must be the one used inside the record, since keyOf() takes it from there for
// reading and for writing.
constexpr RecordMember<Info> kFields[] = {
    text("title", 'Di22', "title", 'ObjN'),
    text("author", 'Di21', "author", 'Byln'),
    text("authorPosition", 'Di23', "author position", 'BylT'),
    text("caption", 'Di01', "caption", 'Cptn'),
    text("captionWriter", 'Di02', "caption writer", 'CptW'),
    text("jobName", 'Di24', "job name", "jobName"),
    { property("copyrighted", 'Di19', Kind::ReadWrite, 'enum', 'e850').host("copyrightStatus"), kFileInfo,
        kChoice<kCopyright> },
    text("copyrightNotice", 'Di20', "copyright notice", 'CprN'),
    text("ownerUrl", 'pUrl', "owner url", 'URL '),
    { property("keywords", 'Di05', Kind::ReadWrite, 'utxt')
            .list()
            .host('Kywd')
            .help("set the whole list: keywords.push(\"x\") changes nothing"),
        kFileInfo, kTexts },
    text("category", 'Di06', "category", 'Ctgr'),
    { property("supplementalCategories", 'Di07', Kind::ReadWrite, 'utxt')
            .names("supplemental categories")
            .list()
            .host('SplC'),
        kFileInfo, kTexts },
    text("creationDate", 'Di14', "creation date", 'DtCr'),
    text("city", 'Di15', "city", 'City'),
    text("provinceState", 'Di16', "province or state", 'PrvS'),
    text("country", 'Di17', "country", 'CntN'),
    text("credit", 'Di11', "credit", 'Crdt'),
    text("source", 'Di12', "source", 'Srce'),
    text("headline", 'Di03', "headline", 'Hdln'),
    text("instructions", 'Di04', "instructions", 'SpcI'),
    text("transmissionReference", 'Di18', "transmission reference", 'OrgT'),
    { property("urgency", 'Di08', Kind::ReadWrite, 'enum', 'e100').host('Urgn'), kFileInfo, kUrgency },
};

// These are answered by functions because neither is a value of the record.
constexpr PropertyRow<Info> kProperties[] = {
    { property("exif", 'Di25', Kind::ReadOnly, '****')
            .names("EXIF")
            .list()
            .help("lists of name, text and tag number"),
        reading<&Info::getEXIF> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
};
const TScriptClass<Info> kClass(
    { "DocumentInfo", "Information that a document carries about its author, content and rights" }, kFields,
    kProperties, kUsualMembers);

}

CLxDocumentInfo::CLxDocumentInfo(Key documentID)
    : TElementProxy(kClass, documentID)
{
}

VxCore::Array CLxDocumentInfo::getEXIF() const
{
    const TypeID key = "EXIF";
    CLxHostDescriptor answer;
    // A document that cannot tell has no tags.
    if (getHostObjectUnchecked(referenceTo(DocumentTarget(getDocumentID()), key), answer) != 0)
        return {};
    VxCore::Array tags;
    // An answer without the text counts as empty text instead of raising an error.
    const VxCore::String text = answer.getString(key, IfMissing::Ignore);
    // The number is kept beside the name, so a script can tell tags apart without relying on the
    // wording of exifTagName().
    for (const EXIFRecord& record : splitEXIF(text))
        tags.append(VxCore::Array { exifTagName(record.tag), VxCore::String(record.value), record.tag });
    return tags;
}
