#include "scriptobjects/libraries/dynamic_library.h"

#include "scriptobjects/libraries/client_library.h"
#include "scriptobjects/libraries/external_object.h"
#include "scriptobjects/libraries/tagged_values.h"
#include "standins/windows/volumes.h"
#include <deque>

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::String;
using VxCore::Variant;

namespace {

constexpr const char* kEntryPoints[] = { "CVInitialize", "CVTerminate", "CVGetVersion", "CVMallocMem",
    "CVFreeMem", "CVClientInterface" };
constexpr const char* kLoggedAs[] = { " initialize", " terminate", " getversion", " allocmem", " freemem",
    " mClientInterface" };

// No message boxes of the system while a script tries a library.
class QuietLoading
{
public:
    QuietLoading()
        : m_before(SetErrorMode(
            ExternalObjectFactory::isLogging() ? 0 : SEM_FAILCRITICALERRORS | SEM_NOOPENFILEERRORBOX))
    {
    }
    QuietLoading(const QuietLoading&) = delete;
    QuietLoading& operator=(const QuietLoading&) = delete;
    ~QuietLoading() { SetErrorMode(m_before); }

private:
    UINT m_before;
};

// The arguments of a call, with the texts that they point to.
class TaggedArguments
{
public:
    TaggedArguments(const BasicArray& arguments, std::size_t first, std::u16string_view signature = {})
    {
        for (std::size_t i = first; i < arguments.length(); ++i) {
            const char16_t letter = i < signature.size() && !arguments[i].isUndefined() ? signature[i] : u'a';
            m_values.push_back(tag(arguments[i], letter));
        }
    }
    TaggedArguments(const TaggedArguments&) = delete;
    TaggedArguments& operator=(const TaggedArguments&) = delete;

    TaggedData* data() { return m_values.data(); }
    int32_t count() const { return static_cast<int32_t>(m_values.size()); }

private:
    TaggedData tag(const Variant& value, char16_t letter)
    {
        switch (letter) {
        case u'a':
            if (value.isUndefined())
                return {};
            return tag(value, value.isBoolean() ? u'b' : value.isNumber() ? u'f' : u's');
        case u'b':
            return taggedInteger(TaggedData::Boolean, value.toBoolean());
        case u'd':
            return taggedInteger(TaggedData::Integer, value.toInteger());
        case u'u':
            return taggedInteger(TaggedData::Unsigned, static_cast<int32_t>(value.toLargeInteger()));
        case u'f':
            return taggedNumber(value.toNumber());
        case u'o':
            return { .value = { .object = value.getLiveObject() }, .type = TaggedData::Object, .unused = 0 };
        default:
            return { .value = { .text = m_texts.emplace_back(value.toString().toUtf8()).data() },
                .type = TaggedData::String,
                .unused = 0 };
        }
    }

    std::vector<TaggedData> m_values;
    std::deque<std::string> m_texts;
};

// Whatever else a function answers is a text.
bool isKnownType(uint32_t type)
{
    using enum TaggedData::Type;
    constexpr TaggedData::Type kTypes[] = { Undefined, Boolean, Double, TaggedData::String, Object,
        GivenObject, Integer, Unsigned, Script };
    return std::ranges::find(kTypes, type) != std::end(kTypes);
}

const char* typeOf(char16_t letter)
{
    switch (letter) {
    case u'a':
        return ",any";
    case u'b':
        return ",boolean";
    case u'd':
    case u'f':
    case u'i':
    case u'u':
        return ",number";
    case u'o':
        return ",object";
    default:
        return ",string";
    }
}

}

struct DynamicLibComponent::Members
{
    static void getVersion(DynamicLibComponent& library, Variant& value)
    {
        value = library.m_getVersion ? library.m_getVersion() : 0;
    }
    static void unload(DynamicLibComponent&, const BasicArray&, Variant&) { }
    static void terminate(DynamicLibComponent& library, const BasicArray&, Variant&) { library.terminate(); }

    static constexpr Plexa::ComponentRow<DynamicLibComponent> kRows[] = {
        { "unload", 1, 0x10045, "undefined", unload },
        { "version", 2, 0x10041, "number", getVersion },
        { "terminate", 3, 0x10045, "undefined", terminate },
    };
    static const Table kTable;
};
constinit const DynamicLibComponent::Table DynamicLibComponent::Members::kTable(kRows);

DynamicLibComponent::DynamicLibComponent()
    : TableComponent(Members::kTable)
    , m_members(Members::kTable.members())
{
    setPropertyManager(&m_members);
}

DynamicLibComponent::~DynamicLibComponent() = default;

int DynamicLibComponent::load(const VxCore::FileSpec& file, const BasicArray& arguments)
{
    HMODULE module = nullptr;
    {
        const QuietLoading quiet;
        module = LoadLibraryW(file.getPath().data());
    }
    if (!module) {
        ExternalObjectFactory::log("ExtObj: load error!\n");
        return VxCore::kInputOutput;
    }

    FARPROC found[std::size(kEntryPoints)];
    String entries = "ExtObj: entries:";
    for (std::size_t i = 0; i < std::size(kEntryPoints); ++i) {
        found[i] = GetProcAddress(module, kEntryPoints[i]);
        if (found[i])
            entries += kLoggedAs[i];
    }
    ExternalObjectFactory::log(entries);
    const auto initialize = reinterpret_cast<InitializeEntry>(found[0]);
    m_terminate = reinterpret_cast<TerminateEntry>(found[1]);
    m_getVersion = reinterpret_cast<VersionEntry>(found[2]);
    const auto allocate = reinterpret_cast<AllocateEntry>(found[3]);
    m_free = reinterpret_cast<FreeEntry>(found[4]);

    m_module = module;
    m_isAtWork = true;
    if (initialize) {
        TaggedArguments values(arguments, 1);
        if (const char* const functions = initialize(values.data(), values.count()))
            declareFunctions(String(functions));
    }
    if (const auto client = reinterpret_cast<ClientEntry>(found[5]))
        m_client = ClientLibrary::add(client, allocate, m_free);
    return VxCore::kDone;
}

// "add_dd,name_s": each with a letter for the type of each argument.
void DynamicLibComponent::declareFunctions(std::u16string_view list)
{
    String names = "ExtObj: functions:";
    while (!list.empty()) {
        const std::u16string_view entry = list.substr(0, list.find(u','));
        list.remove_prefix(std::min(entry.size() + 1, list.size()));
        const std::size_t end = std::min(entry.find(u'_'), entry.size());
        const String name = entry.substr(0, end);
        const String letters = end < entry.size() ? entry.substr(end + 1) : std::u16string_view();
        if (name.isEmpty())
            continue;
        String signature = "any";
        for (const char16_t letter : letters.view())
            signature += typeOf(letter);
        m_signatures.insert_or_assign(name, letters);
        m_members.registerProperty(name, getNextID(), 0x10045, signature);
        names += " ";
        names += name;
    }
    ExternalObjectFactory::log(names);
}

void DynamicLibComponent::terminate()
{
    // The library may come back here.
    if (!std::exchange(m_isAtWork, false))
        return;
    m_client.reset();
    m_signatures.clear();
    m_getVersion = nullptr;
    if (const TerminateEntry end = std::exchange(m_terminate, nullptr))
        end();
}

int DynamicLibComponent::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    // They take other arguments than the library's functions do.
    if (std::ranges::any_of(kEntryPoints, [&](const char* entry) { return name == entry; }))
        return VxCore::kUnknownMethod;
    if (!m_members.findByName(name, flags) && GetProcAddress(m_module, name.toUtf8().c_str()))
        m_members.registerProperty(name, getNextID(), 0x10005);
    // What the library has is found after its end, too, so that its use tells what is wrong.
    const int code = TableComponent::getIDForName(name, id, kind, flags);
    return code && !m_isAtWork ? int { VxCore::kInvalidObject } : code;
}

int DynamicLibComponent::get(VxCore::LiveObject& object, uint32_t id, Variant& value, Error* error)
{
    return m_isAtWork ? TableComponent::get(object, id, value, error)
                      : setError(object, VxCore::kInvalidObject, id, error);
}

int DynamicLibComponent::call(
    VxCore::LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    if (!m_isAtWork)
        return setError(object, VxCore::kInvalidObject, id, error);
    if (Members::kTable.find(id))
        return TableComponent::call(object, id, arguments, result, error);
    const auto* const member = m_members.findByID(id);
    return setError(object,
        member ? callFunction(member->name, arguments, result) : int { VxCore::kUnknownMethod }, id, error);
}

int DynamicLibComponent::callFunction(const String& name, const BasicArray& arguments, Variant& result)
{
    const auto function = reinterpret_cast<LibraryFunction>(GetProcAddress(m_module, name.toUtf8().c_str()));
    if (!function)
        return VxCore::kUnknownMethod;
    const auto signature = m_signatures.find(name);
    TaggedArguments values(arguments, 0, signature == m_signatures.end() ? String() : signature->second);
    // The function may end the library's work.
    const FreeEntry free = m_free;
    const std::shared_ptr<ClientServer> server = m_client ? m_client->server() : nullptr;
    std::optional<ClientServer::Call> work;
    if (server)
        work.emplace(*server);
    TaggedData answer {};
    if (const int code = function(values.data(), values.count(), &answer))
        return code;

    if (!isKnownType(answer.type))
        answer.type = TaggedData::String;
    const std::unique_ptr<char, FreeEntry> text(
        holdsText(answer) && free ? answer.value.text : nullptr, free);
    result = toVariant(answer);
    return VxCore::kDone;
}

}
