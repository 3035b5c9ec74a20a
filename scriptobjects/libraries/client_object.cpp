#include "scriptobjects/libraries/client_object.h"

#include "scriptobjects/libraries/client_library.h"
#include "scriptobjects/libraries/tagged_values.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::String;
using VxCore::Variant;

namespace {

// Arguments in the library's memory, freed after the call.
class Arguments
{
public:
    Arguments(ClientServer& server, const BasicArray& arguments, std::u16string_view signature = {})
        : m_server(server)
    {
        for (std::size_t i = 0; i < arguments.length(); ++i)
            m_values.push_back(server.tag(arguments[i], i < signature.size() ? signature[i] : u'a'));
    }
    Arguments(const Arguments&) = delete;
    Arguments& operator=(const Arguments&) = delete;
    ~Arguments()
    {
        for (TaggedData& value : m_values)
            m_server.release(value);
    }

    TaggedData* data() { return m_values.data(); }
    int32_t count() const { return static_cast<int32_t>(m_values.size()); }

private:
    ClientServer& m_server;
    std::vector<TaggedData> m_values;
};

class Name
{
public:
    Name(const ClientServer& server, const String& name, uint32_t id)
        : m_server(server)
        , m_name { server.copy(name), static_cast<int32_t>(id), 0, nullptr }
    {
    }
    Name(const Name&) = delete;
    Name& operator=(const Name&) = delete;
    ~Name() { m_server.free(m_name.name); }

    ClientName* get() { return &m_name; }

private:
    const ClientServer& m_server;
    ClientName m_name;
};

Variant take(const ClientServer& server, const TaggedData& value)
{
    const std::unique_ptr<char, FreeEntry> text(holdsText(value) ? value.value.text : nullptr, server.free);
    return toVariant(value);
}

}

CClientObject::CClientObject(
    std::shared_ptr<ClientServer> server, const String& className, ClientObjectTable* table)
    : LiveObject(className.toUtf8().c_str())
    , m_server(std::move(server))
    , m_table(table)
{
}

int CClientObject::clone(LiveObject*& copy)
{
    copy = new CClientObject(m_server, getClassName(), m_table);
    return VxCore::kDone;
}

int CClientObject::initialize(const BasicArray& arguments, Error* error)
{
    if (const int code = LiveObject::initialize(arguments, error))
        return code;
    if (!m_table || !m_table->initialize)
        return VxCore::kDone;
    const ClientServer::Call call(*m_server);
    Arguments values(*m_server, arguments);
    return setError(*this, m_table->initialize(this, values.count(), values.data()), 0, error);
}

// The library hears of the end while the object is still whole.
void CClientObject::release()
{
    if (referenceCount() == 1)
        invalidate();
    LiveObject::release();
}

void CClientObject::invalidate()
{
    const bool wasValid = isValid();
    LiveObject::invalidate();
    if (!wasValid || !m_table || !m_table->finalize)
        return;
    const ClientServer::Call call(*m_server);
    m_table->finalize(this, m_table);
}

int CClientObject::defineName(const String& name, uint32_t id, VxCore::MemberKind kind)
{
    const uint32_t flags = VxCore::kJavaScriptNames | kind;
    return id ? defineIDForName(name, id, flags) : createIDForName(name, id, flags);
}

int CClientObject::addMethod(const String& text, uint32_t id)
{
    const std::size_t end = text.view().rfind(u'_');
    const String name = text.view().substr(0, end);
    m_signatures.insert_or_assign(
        name, end == std::u16string_view::npos ? String() : String(text.view().substr(end + 1)));
    return defineName(name, id, VxCore::kMethod);
}

int CClientObject::addProperty(const String& name, uint32_t id)
{
    return defineName(name, id, VxCore::kReadWriteProperty);
}

int CClientObject::get(uint32_t id, Variant& value, Error* error)
{
    String name;
    if (const int code = getNameForID(id, name, VxCore::kJavaScriptNames))
        return setError(*this, code, id, error);
    value = name;
    if (!m_table || !m_table->get)
        return VxCore::kDone;
    const ClientServer::Call call(*m_server);
    Name member(*m_server, name, id);
    TaggedData answer {};
    m_table->get(this, member.get(), &answer);
    value = take(*m_server, answer);
    return VxCore::kDone;
}

int CClientObject::put(uint32_t id, const Variant& value, Error* error)
{
    String name;
    if (const int code = getNameForID(id, name, VxCore::kJavaScriptNames))
        return setError(*this, code, id, error);
    if (!m_table || !m_table->put)
        return VxCore::kDone;
    const ClientServer::Call call(*m_server);
    Name member(*m_server, name, id);
    Arguments values(*m_server, { value });
    return setError(*this, m_table->put(this, member.get(), values.data()), id, error);
}

int CClientObject::call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    String name;
    if (const int code = getNameForID(id, name, VxCore::kJavaScriptNames))
        return setError(*this, code, id, error);
    result = "id = " + String::fromNumber(id);
    if (!m_table || !m_table->call)
        return VxCore::kDone;
    const ClientServer::Call call(*m_server);
    Name member(*m_server, name, id);
    const auto signature = m_signatures.find(name);
    Arguments values(*m_server, arguments, signature == m_signatures.end() ? String() : signature->second);
    TaggedData answer {};
    const int code = m_table->call(this, member.get(), values.count(), values.data(), &answer);
    result = take(*m_server, answer);
    return setError(*this, code, id, error);
}

bool CClientObject::ask(int32_t (*function)(CClientObject*, TaggedData*), Variant& value)
{
    if (!function)
        return false;
    const ClientServer::Call call(*m_server);
    TaggedData answer {};
    function(this, &answer);
    value = take(*m_server, answer);
    return true;
}

void CClientObject::valueOf(Variant& value)
{
    if (!m_table || !ask(m_table->valueOf, value))
        LiveObject::valueOf(value);
}

void CClientObject::toString(String& text)
{
    Variant value;
    if (m_table && ask(m_table->toString, value))
        text = value.toString();
    else
        LiveObject::toString(text);
}

void CClientObject::dump()
{
    constexpr const char* kKinds[] = { "unknown", "read-only", "read-write", "write-once", "unknown",
        "method" };
    std::printf(
        "CClientObject::dump begin\n  properties begin class = %s\n", getClassName().toUtf8().c_str());
    VxCore::SimpleArray<uint32_t> ids;
    enumerate(ids, VxCore::kJavaScriptNames | VxCore::kListHidden);
    int index = 0;
    for (const uint32_t id : ids) {
        String name;
        getNameForID(id, name, VxCore::kJavaScriptNames);
        const uint32_t kind = getType(id);
        std::printf("    property %-4d = %-4d = %-20s type = %-2d = %s\n", index++, static_cast<int>(id),
            name.toUtf8().c_str(), static_cast<int>(kind),
            kind < std::size(kKinds) ? kKinds[kind] : kKinds[0]);
    }
    std::printf("  properties end\nCClientObject::dump end\n");
}

}
