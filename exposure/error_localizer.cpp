/*
 * Turns a numeric error code into a message string that holds a localization key and its English
 * text. getErrorMsg searches the table of codes in this source first, puts the common key start
 * before the text it finds, and returns true. A code that is not in the table goes to
 * Localizer::getErrorMsg, whose result is returned unchanged. The table is constant, so lookups in
 * it change no shared state and need no earlier call.
 */
#include "exposure/error_localizer.h"
#include <algorithm>
#include <iterator>
#include <string>

namespace Plexa {

namespace {

// Rows are not sorted by code: 1302 stands between 1250 and 1209, and 1241 comes after 1249. The
// lookup therefore scans linearly, and a binary search would miss codes. Codes 1225 and 1333 have
// the same text, so their messages cannot be told apart.
constexpr struct
{
    // Must be unique: the search stops at the first match, so a second row with the same code
    // would never be reached.
    int code;
    // The part before '=' ends the key, and the part after it is the English text. The %1 in the
    // row for 5001 is not filled in here, so it is still in the message handed back.
    const char* text; // after the common start of the key
} kMessages[] = {
    { 1050, "GenericMacOS=Generic Mac OS error occurred" },
    { 1051, "GenericMacOSOSA=Generic Mac OS error occurred in the OSA subsystem" },
    { 1052, "GenericWindows=Generic Windows error occurred" },
    { 1200, "Internal=Internal error" },
    { 1201, "Memory=Memory Error" },
    { 1202, "NotImplemented=Not implemented" },
    { 1205, "Unknown=Unknown exception" },
    { 1206, "HostBusy=Host is busy" },
    { 1207, "InternalRequire=Internal error (require failed)" },
    { 1208, "NULL=NULL pointer was encountered" },
    { 1250, "IndexBounds=Index out of bounds" },
    { 1302, "NoSuchElement=No such element" },
    { 1209, "Clone=clone not allowed" },
    { 1238, "RequiredValue=Required value is missing" },
    { 1239, "GreaterThanMaximum=Specified value greater than maximum allowed value" },
    { 1240, "LessThanMinimum=Specified value less than minimum allowed value" },
    { 1220, "IllegalArgument=Illegal Argument" },
    { 1221, "WrongNumberArguments=Wrong number of arguments" },
    { 1222, "TooManyArguments=Too many arguments" },
    { 1223, "StringExpected=String value expected" },
    { 1224, "NumericExpected=Numeric value expected" },
    { 1225, "ObjectExpected=Object expected" },
    { 1226, "EnumeratedValueExpected=Enumerated value expected" },
    { 1227, "WrongEnumerated=Wrong type of enumerated value" },
    { 1228, "BooleanExpected=Boolean value expected" },
    { 1229, "ArrayExpected=Array expected" },
    { 1230, "FileFolderExpected=File/Folder expected" },
    { 1233, "ExpectedReference=Expected a reference to an existing File/Folder" },
    { 1231, "Pointexpected=Point value expected" },
    { 1232, "RectangleExpected=Rectangle value expected" },
    { 1235, "NumericUnitExpected=Numeric value (optionally in units) expected" },
    { 1236, "PointUnitExpected=Point value (optionally in units) expected" },
    { 1237, "RectangleUnitExpected=Rectangle value (optionally in units) expected" },
    { 1242, "Argument1=Illegal argument - argument 1" },
    { 1243, "Argument2=Illegal argument - argument 2" },
    { 1244, "Argument3=Illegal argument - argument 3" },
    { 1245, "Argument4=Illegal argument - argument 4" },
    { 1246, "Argument5=Illegal argument - argument 5" },
    { 1247, "Argument6=Illegal argument - argument 6" },
    { 1248, "Argument7=Illegal argument - argument 7" },
    { 1249, "Argument8=Illegal argument - argument 8" },
    { 1241, "UnsupportedType=Unsupported type" },
    { 1351,
        "DuplicateArguments=Duplicate method got invalid arguments. If you omit the relative object then the "
        "location should also be omitted." },
    { 1352, "StringTooBig=String provided is too big for intended use." },
    { 1353, "FileCreationFailed=File could not be created." },
    { 1251, "JavaScriptNotInitialized=JavaScript enige was not initialized" },
    { 1252, "JavaScriptMissing=JavaScript code was missing" },
    { 1261, "NotSupported=operation not supported on this object" },
    { 1262, "NotAvailable=requested property not available for this object" },
    { 1265, "NotDeleted=this object cannot be deleted" },
    { 1266, "NewNotCreated=the new object cannot be created at the specified location" },
    { 1267, "NotMoved=the object cannot be moved the specified location" },
    { 1268, "NotCreated=the object could not be created" },
    { 1280, "PropertyInitialized=The property was not initialized" },
    { 1281, "PropertyRange=Property value out of allowed range" },
    { 1282, "PropertyReadOnly=Property is read/only and cannot be changed" },
    { 1283, "NotAProperty=Not a property" },
    { 1284, "NotAMethod=Not a method" },
    { 1285, "PropertyFound=Property not found for this object" },
    { 1286, "PropertyWrite=Property is write/only" },
    { 1287, "Method=Method not found for this object" },
    { 1288, "Command=Command not found for this object" },
    { 1304, "CollectionSupport=The collection does not support getting elements by name" },
    { 1305, "Collection=The specified collection does not exist" },
    { 1306, "AccessID=You cannot access elements of this type by ID" },
    { 1310, "AddText=You cannot add a text line" },
    { 1311, "TextRange=The specified text range is invalid" },
    { 1320, "EnumerationValue=Invalid enumeration value" },
    { 1321, "EnumerationType=Invalid enumeration type" },
    { 1330, "InvalidType=Invalid type" },
    { 1331, "UnknownType=Unknown type" },
    { 1333, "ObjectExpected=Object expected" },
    { 1501, "AppleUnknownObject=Apple event contained an unknown object container type" },
    { 1503, "AppleUnknownAbsolute=Apple event contained an unknown absolute position form" },
    { 1504, "AppleUnknownIndex=Apple event contained an unknown index position form" },
    { 1505, "AppleUnknownRelative=Apple event contained an unknown relative position form" },
    { 2000, "UnsupportedVariant=Unsupported Variant type" },
    { 2001, "OnlyArrays=Only arrays with dimension 1 are supported" },
    { 2002, "ArrayBound=Upper array bound is less than lower array bound" },
    { 2003, "ObjectyNotHost=Provided Objecty does not belong to this host" },
    { 5000, "ScriptEngineInitialized=Script engine not initialized" },
    { 5001, "JavaScriptExecution=JavaScript execution error. %1" },
    { 5002, "WindowsShellFailure=Windows shell execution failure" },
    { 5003, "NoAdditional=<no additional error information>" },
    { 5050, "HYNotFound=HY suite not found" },
    { 5051, "HYRegistrationFailed=HY suite registration failed" },
    { 5052, "HYNotInitialized=HY suite not initialized" },
    { 5053, "HYGeneral=HY general interface error" },
    { 5100, "RootNotFound=Root Folder Not Found" },
    { 5149, "WindowsFile=Windows File System Error" },
};

}
// Adding or dropping a row means changing this number too: one more row makes the size 91 and
// stops the build. The check covers the count alone, so a repeated code passes it.
static_assert(std::size(kMessages) == 90);

// For 1201 the message becomes "$$$/RW/Plexa/Error/Memory=Memory Error" and the result is true.
// For a code outside kMessages, both the string and the result are up to Localizer.
bool ErrorLocalizer::getErrorMsg(int code, VxCore::String& message)
{
    // The lambda's row parameter is a table entry and hides the iterator of the same name being
    // declared here.
    auto row = std::find_if(
        std::begin(kMessages), std::end(kMessages), [code](auto& row) { return row.code == code; });
    // This test must come before row is dereferenced, since the end iterator points past the last
    // entry. The qualified call names Localizer's function directly, so virtual dispatch cannot
    // lead back into this one.
    if (row == std::end(kMessages))
        return Localizer::getErrorMsg(code, message);
    // The std::string makes the + possible, as two char pointers cannot be added. The prefix ends
    // in '/', so row texts must not begin with one.
    message = std::string("$$$/RW/Plexa/Error/") + row->text;
    return true;
}

}
