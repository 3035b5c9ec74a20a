#pragma once

#include "standins/host/types.h"

// The editor's suites: tables of functions, acquired by name and version. Unless a line says something else,
// an out value is written only with result 0, and a null handle gives an error result.

struct HostActionControlSuite
{
    static constexpr const char* kName = "3d9a8b52-6c1e-4f07-9b7d-52e0c4a1f6d3";
    // The result descriptor belongs to the caller, also after a failure; it may be null.
    HostResult (*play)(CLxHostDescriptorHandle* result, HostID event, CLxHostDescriptorHandle arguments,
        uint32_t dialogMode);
    HostResult (*get)(CLxHostDescriptorHandle* result, CLxHostReferenceHandle reference);
    HostResult (*stringIDToTypeID)(const char* stringID, HostID* typeID);
    // Writes at most the given number of bytes, the terminating one included.
    HostResult (*typeIDToStringID)(HostID typeID, char* stringID, uint32_t capacity);
    using Notification = void (*)(
        HostID event, CLxHostDescriptorHandle arguments, uint32_t recordMode, void* data);
    HostResult (*addNotifier)(HostPluginRef plugin, HostID event, Notification notification, void* data);
    HostResult (*removeNotifier)(HostPluginRef plugin, HostID event, Notification notification, void* data);
    // From version 5 on: the changes of the callback become one history state of that name.
    HostResult (*suspendHistory)(CLxHostReferenceHandle document, HostResult (*callback)(void* data),
        void* data, HostGlossaHandle name);
};

// A key holds one value; putting a key again keeps its place. Whatever is put is copied, and whatever handle
// a get returns is the caller's own.
struct HostDescriptorSuite
{
    static constexpr const char* kName = "a17f5c0e-2b44-4c9a-8f35-0d6be1927c58";
    HostResult (*make)(CLxHostDescriptorHandle*);
    HostResult (*free)(CLxHostDescriptorHandle);
    HostResult (*getType)(CLxHostDescriptorHandle, HostID key, HostID* type);
    HostResult (*getKey)(CLxHostDescriptorHandle, uint32_t index, HostID* key);
    HostResult (*hasKey)(CLxHostDescriptorHandle, HostID key, bool* has);
    HostResult (*getCount)(CLxHostDescriptorHandle, uint32_t* count);
    HostResult (*isEqual)(CLxHostDescriptorHandle, CLxHostDescriptorHandle other, bool* equal);
    HostResult (*erase)(CLxHostDescriptorHandle, HostID key);
    HostResult (*clear)(CLxHostDescriptorHandle);

    HostResult (*putInteger)(CLxHostDescriptorHandle, HostID key, int32_t);
    HostResult (*putLargeInteger)(CLxHostDescriptorHandle, HostID key, int64_t);
    HostResult (*putDouble)(CLxHostDescriptorHandle, HostID key, double);
    HostResult (*putUnitDouble)(CLxHostDescriptorHandle, HostID key, HostID unit, double);
    HostResult (*putString)(CLxHostDescriptorHandle, HostID key, HostGlossaHandle);
    HostResult (*putBoolean)(CLxHostDescriptorHandle, HostID key, bool);
    HostResult (*putList)(CLxHostDescriptorHandle, HostID key, CLxHostListHandle);
    HostResult (*putObject)(CLxHostDescriptorHandle, HostID key, HostID classID, CLxHostDescriptorHandle);
    HostResult (*putEnumerated)(CLxHostDescriptorHandle, HostID key, HostID type, HostID value);
    HostResult (*putReference)(CLxHostDescriptorHandle, HostID key, CLxHostReferenceHandle);
    HostResult (*putClass)(CLxHostDescriptorHandle, HostID key, HostID classID);
    HostResult (*putAlias)(CLxHostDescriptorHandle, HostID key, HostAliasHandle);
    HostResult (*putIntegers)(CLxHostDescriptorHandle, HostID key, uint32_t count, const int32_t* values);
    HostResult (*putData)(CLxHostDescriptorHandle, HostID key, int32_t length, const void* data);

    HostResult (*getInteger)(CLxHostDescriptorHandle, HostID key, int32_t*);
    HostResult (*getLargeInteger)(CLxHostDescriptorHandle, HostID key, int64_t*);
    HostResult (*getDouble)(CLxHostDescriptorHandle, HostID key, double*);
    HostResult (*getUnitDouble)(CLxHostDescriptorHandle, HostID key, HostID* unit, double*);
    HostResult (*getString)(CLxHostDescriptorHandle, HostID key, HostGlossaHandle*);
    HostResult (*getBoolean)(CLxHostDescriptorHandle, HostID key, bool*);
    HostResult (*getList)(CLxHostDescriptorHandle, HostID key, CLxHostListHandle*);
    HostResult (*getObject)(CLxHostDescriptorHandle, HostID key, HostID* classID, CLxHostDescriptorHandle*);
    HostResult (*getEnumerated)(CLxHostDescriptorHandle, HostID key, HostID* type, HostID* value);
    HostResult (*getReference)(CLxHostDescriptorHandle, HostID key, CLxHostReferenceHandle*);
    HostResult (*getClass)(CLxHostDescriptorHandle, HostID key, HostID* classID);
    HostResult (*getAlias)(CLxHostDescriptorHandle, HostID key, HostAliasHandle*);
    HostResult (*getIntegers)(CLxHostDescriptorHandle, HostID key, uint32_t count, int32_t* values);
    HostResult (*getDataLength)(CLxHostDescriptorHandle, HostID key, int32_t* length);
    HostResult (*getData)(CLxHostDescriptorHandle, HostID key, void* data);

    HostResult (*toHandle)(CLxHostDescriptorHandle, HostMemoryHandle*);
    HostResult (*fromHandle)(HostMemoryHandle, CLxHostDescriptorHandle*);
};

// The same for a sequence: puts append, an index beyond the end is an error.
struct HostListSuite
{
    static constexpr const char* kName = "5e08d3f4-91ab-4d62-b0c7-3fa4e86d1b29";
    HostResult (*make)(CLxHostListHandle*);
    HostResult (*free)(CLxHostListHandle);
    HostResult (*getType)(CLxHostListHandle, uint32_t index, HostID* type);
    HostResult (*getCount)(CLxHostListHandle, uint32_t* count);

    HostResult (*putInteger)(CLxHostListHandle, int32_t);
    HostResult (*putLargeInteger)(CLxHostListHandle, int64_t);
    HostResult (*putDouble)(CLxHostListHandle, double);
    HostResult (*putUnitDouble)(CLxHostListHandle, HostID unit, double);
    HostResult (*putString)(CLxHostListHandle, HostGlossaHandle);
    HostResult (*putBoolean)(CLxHostListHandle, bool);
    HostResult (*putList)(CLxHostListHandle, CLxHostListHandle);
    HostResult (*putObject)(CLxHostListHandle, HostID classID, CLxHostDescriptorHandle);
    HostResult (*putEnumerated)(CLxHostListHandle, HostID type, HostID value);
    HostResult (*putReference)(CLxHostListHandle, CLxHostReferenceHandle);
    HostResult (*putClass)(CLxHostListHandle, HostID classID);
    HostResult (*putAlias)(CLxHostListHandle, HostAliasHandle);
    HostResult (*putData)(CLxHostListHandle, int32_t length, const void* data);

    HostResult (*getInteger)(CLxHostListHandle, uint32_t index, int32_t*);
    HostResult (*getLargeInteger)(CLxHostListHandle, uint32_t index, int64_t*);
    HostResult (*getDouble)(CLxHostListHandle, uint32_t index, double*);
    HostResult (*getUnitDouble)(CLxHostListHandle, uint32_t index, HostID* unit, double*);
    HostResult (*getString)(CLxHostListHandle, uint32_t index, HostGlossaHandle*);
    HostResult (*getBoolean)(CLxHostListHandle, uint32_t index, bool*);
    HostResult (*getList)(CLxHostListHandle, uint32_t index, CLxHostListHandle*);
    HostResult (*getObject)(CLxHostListHandle, uint32_t index, HostID* classID, CLxHostDescriptorHandle*);
    HostResult (*getEnumerated)(CLxHostListHandle, uint32_t index, HostID* type, HostID* value);
    HostResult (*getReference)(CLxHostListHandle, uint32_t index, CLxHostReferenceHandle*);
    HostResult (*getClass)(CLxHostListHandle, uint32_t index, HostID* classID);
    HostResult (*getAlias)(CLxHostListHandle, uint32_t index, HostAliasHandle*);
    HostResult (*getDataLength)(CLxHostListHandle, uint32_t index, int32_t* length);
    HostResult (*getData)(CLxHostListHandle, uint32_t index, void* data);
};

// A chain of items from the object outwards: the property, its object, the object's container.
struct HostReferenceSuite
{
    static constexpr const char* kName = "c2b67e91-0f3d-4a58-97e4-8d15a0bc3f6e";
    enum Form : HostID {
        kClass = 'Clss',
        kProperty = 'prop',
        kIndex = 'indx',
        kIdentifier = 'Idnt',
        kNamed = 'name',
        kOffset = 'rele',
        kEnumerated = 'Enmr',
    };
    HostResult (*make)(CLxHostReferenceHandle*);
    HostResult (*free)(CLxHostReferenceHandle);

    HostResult (*putName)(CLxHostReferenceHandle, HostID classID, HostGlossaHandle);
    HostResult (*putIndex)(CLxHostReferenceHandle, HostID classID, uint32_t index);
    HostResult (*putIdentifier)(CLxHostReferenceHandle, HostID classID, uint32_t id);
    HostResult (*putOffset)(CLxHostReferenceHandle, HostID classID, int32_t offset);
    HostResult (*putEnumerated)(CLxHostReferenceHandle, HostID classID, HostID type, HostID value);
    HostResult (*putProperty)(CLxHostReferenceHandle, HostID classID, HostID key);
    HostResult (*putClass)(CLxHostReferenceHandle, HostID classID);

    // These read the first item.
    HostResult (*getForm)(CLxHostReferenceHandle, HostID* form);
    HostResult (*getDesiredClass)(CLxHostReferenceHandle, HostID* classID);
    HostResult (*getName)(CLxHostReferenceHandle, HostGlossaHandle*);
    HostResult (*getIndex)(CLxHostReferenceHandle, uint32_t* index);
    HostResult (*getIdentifier)(CLxHostReferenceHandle, uint32_t* id);
    HostResult (*getOffset)(CLxHostReferenceHandle, int32_t* offset);
    HostResult (*getEnumerated)(CLxHostReferenceHandle, HostID* type, HostID* value);
    HostResult (*getProperty)(CLxHostReferenceHandle, HostID* key);
    // The reference without its first item; an error for the last one.
    HostResult (*getContainer)(CLxHostReferenceHandle, CLxHostReferenceHandle* container);
};

// Descriptors kept under a text; persistent ones outlive the session.
struct HostDescriptorRegistrySuite
{
    static constexpr const char* kName = "7b4c19d8-e5f2-46a3-8c0b-f19e72d3a560";
    HostResult (*put)(const char* key, CLxHostDescriptorHandle, bool persistent);
    HostResult (*erase)(const char* key);
    // Nothing registered gives result 0 and a null handle.
    HostResult (*get)(const char* key, CLxHostDescriptorHandle*);
};

struct HostHandleSuite
{
    static constexpr const char* kName = "Lumivorex Handle Suite for Plug-ins";
    HostMemoryHandle (*make)(int32_t size);
    void (*dispose)(HostMemoryHandle);
    void (*disposeAlias)(HostAliasHandle);
    // Gives the data.
    void* (*lock)(HostMemoryHandle);
    void (*unlock)(HostMemoryHandle);
    int32_t (*getSize)(HostMemoryHandle);
};

struct HostPropertySuite
{
    static constexpr const char* kName = "Lumivorex Property Suite for Plug-ins";
    using Get = HostResult (*)(
        HostID signature, HostID key, int32_t index, int64_t* simple, HostMemoryHandle* complex);
    Get get;
    HostResult (*set)(HostID signature, HostID key, int32_t index, int64_t simple, HostMemoryHandle complex);
};

struct HostBufferSuite
{
    static constexpr const char* kName = "Lumivorex Buffer Suite for Plug-ins";
    void* reserved[6] = {};
    HostResult (*getFreeSpace)(uint64_t* bytes);
};

// Localizable strings: UTF-16 texts.
struct HostGlossaSuite
{
    static constexpr const char* kName = "OB Glossa Suite";
    HostResult (*make)(const char16_t* text, uint32_t length, HostGlossaHandle*);
    void* reserved1[12] = {};
    HostResult (*release)(HostGlossaHandle);
    void* reserved2[3] = {};
    // Without the terminating unit.
    HostResult (*getLength)(HostGlossaHandle, uint32_t* length);
    // Copies at most "capacity" units, the terminating one included.
    HostResult (*copy)(HostGlossaHandle, char16_t* buffer, uint32_t capacity);
};

struct HostGlossaDictionarySuite
{
    static constexpr const char* kName = "OB Glossa Dictionary Suite";
    void* reserved[2] = {};
    // Takes the whole "$$$/key=default" text as UTF-8; an unknown key is an error.
    HostResult (*make)(HostPluginRef, const char* key, HostGlossaHandle*);
};

struct HostUtilitiesSuite
{
    static constexpr const char* kName = "Lumivorex Utilities Suite for Plug-ins";
    // -43 comes with a usable alias of a file that does not exist.
    HostResult (*pathToAlias)(const char16_t* path, HostAliasHandle*);
    // The capacity counts the terminating unit; a longer path is an error.
    HostResult (*aliasToPath)(HostAliasHandle, char16_t* path, uint32_t capacity);
    void* reserved1[2] = {};
    // Version 1: the key behind a length byte. Answers the units written with the terminating one; a key
    // without a translation gives its default.
    uint32_t (*localize)(const uint8_t* key, uint32_t capacity, char16_t* text);
    void* reserved2[2] = {};
    // Version 2: the same in two steps, with a NUL behind the key. The length leaves out the terminating
    // unit.
    HostResult (*getTranslationLength)(const char* key, uint32_t* length);
    bool (*getTranslation)(const char* key, char16_t* text, uint32_t capacity, bool terminate);
    void* reserved3 = nullptr;
    // Less than 0, 0 or more than 0; digits compare by their numbers.
    int32_t (*compareWithNumbers)(const char16_t* first, const char16_t* second);
};

struct HostGlanceviewSuite
{
    static constexpr const char* kName = "OS Direct Glanceview Suite";
    void* reserved[16] = {};
    // As that of the utilities.
    uint32_t (*localize)(const uint8_t* key, uint32_t capacity, char16_t* text);
};

struct HostFileListSuite
{
    static constexpr const char* kName = "Lumivorex GetFileList Suite for Plug-ins";
    void* reserved[9] = {};
    // Texts ended by NUL, the last one empty: descriptions, and lists of patterns such as "*.PNG;*.PNS".
    HostResult (*getWindowsFileTypes)(char* buffer, uint32_t capacity);
    HostResult (*getMacintoshFileTypes)(HostID* types, uint32_t* count);
};

struct HostUIHooksSuite
{
    static constexpr const char* kName = "Lumivorex UIHooks Suite for Plug-ins";
    void* reserved[10] = {};
    struct WindowRecord* (*getMainWindow)();
};

struct HostPatternsSuite
{
    static constexpr const char* kName = "Lumivorex Patterns Suite for Plug-ins";
    static constexpr uint32_t kIdentifierSize = 256;
    HostResult (*getCount)(uint32_t* count);
    // Patterns count from 0.
    HostResult (*getName)(uint32_t index, HostGlossaHandle* name);
    HostResult (*getIdentifier)(uint32_t index, char (&identifier)[kIdentifierSize]);
};

struct HostProgressSuite
{
    static constexpr const char* kName = "Lumivorex Progress Suite for Plug-ins";
    using Callback = HostResult (*)(void* data);
    HostResult (*run)(HostGlossaHandle title, Callback, void* data);
    HostResult (*runForced)(HostGlossaHandle title, Callback, void* data);
    HostResult (*runTask)(double taskLength, Callback, void* data);
    HostResult (*runSegment)(int32_t segmentLength, int32_t* done, int32_t total, Callback, void* data);
    HostResult (*changeText)(HostGlossaHandle text);
    void* reserved[4] = {};
    bool (*isAborted)();
    HostResult (*update)(int32_t done, int32_t total);
};

struct HostColorSpaceSuite
{
    static constexpr const char* kName = "Lumivorex ColorSpace Suite for Plug-ins";
    enum Space : int32_t { kRGB = 0, kHSB = 1, kCMYK = 2, kLab = 3, kGray = 4 };
    void* reserved[7] = {};
    // Four components of 0 to 32768 each, changed in place; CMYK is inverted, gray stands in component 3.
    HostResult (*convert)(int32_t source, int32_t target, uint16_t* components, int16_t count);
};

struct HostFeatureSuite
{
    static constexpr const char* kName = "Lumivorex Feature Suite for Plug-ins";
    int32_t (*isEnabled)(const char* feature);
};

struct HostPaletteSuite
{
    static constexpr const char* kName = "Lumivorex Palette Suite";
    void (*setHidden)(bool hidden);
};

struct HostHelpSuite
{
    static constexpr const char* kName = "Lumivorex Help Suite for Plug-ins";
    void* reserved[9] = {};
    HostID (*getHostSignature)();
};

// Through this one, plug-ins publish suites of their own.
struct HostSuitesSuite
{
    static constexpr const char* kName = "HY Suites Suite";
    HostResult (*add)(HostPluginRef, int32_t reserved, const char* name, int32_t apiVersion,
        int32_t internalVersion, const void* suite, void** suiteRef);
};
