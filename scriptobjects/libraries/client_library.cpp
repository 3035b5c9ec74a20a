#include "scriptobjects/libraries/client_library.h"

#include "scriptobjects/libraries/tagged_values.h"
#include "standins/engine/engine.h"
#include <cmath>
#include <cstring>

namespace VxObjects {

using VxCore::LiveObject;
using VxCore::Ref;
using VxCore::String;
using VxCore::Variant;

char* ClientServer::copy(const String& text) const
{
    const std::string bytes = text.toUtf8();
    auto* const memory = static_cast<char*>(allocate(bytes.size() + 1));
    if (!memory)
        throw std::bad_alloc();
    std::memcpy(memory, bytes.c_str(), bytes.size() + 1);
    return memory;
}

void ClientServer::release(TaggedData& value) const
{
    if (holdsText(value) && value.value.text)
        free(value.value.text);
    value.type = TaggedData::Undefined;
}

TaggedData ClientServer::tag(const Variant& value, char16_t letter)
{
    if (value.isMissing())
        return {};
    const bool isPlain = value.isBoolean() || value.isNumber() || value.isString();
    const bool isNumber = isPlain && (letter == u'd' || letter == u'f' || letter == u'u' || letter == u'b')
        ? letter != u'b'
        : value.isNumber() && letter != u's';
    if (isPlain && (letter == u'b' || (value.isBoolean() && !isNumber && letter != u's')))
        return taggedInteger(TaggedData::Boolean, value.toBoolean());
    if (isNumber) {
        const double number = value.toNumber();
        if (letter == u'u')
            return taggedInteger(TaggedData::Unsigned, static_cast<int32_t>(value.toLargeInteger()));
        const bool fits = std::abs(number) <= INT32_MAX;
        if (letter != u'f' && fits && (letter == u'd' || number == std::trunc(number)))
            return taggedInteger(TaggedData::Integer, value.toInteger());
        return taggedNumber(number);
    }
    if (LiveObject* const object = value.getLiveObject()) {
        handedOver.emplace_back(object);
        return { .value = { .object = object }, .type = TaggedData::Object, .unused = 0 };
    }
    return { .value = { .text = copy(value.toString()) }, .type = TaggedData::String, .unused = 0 };
}

ClientServer::Call::~Call()
{
    // Their ends may call the library again.
    if (--m_server.depth == 0)
        std::exchange(m_server.handedOver, {});
}

// What libraries call. Nothing is thrown through them.

namespace {

template <class Work> int32_t answer(Work work)
{
    try {
        return work();
    } catch (const std::bad_alloc&) {
        return VxCore::kOutOfMemory;
    } catch (const VxCore::Error& error) {
        return error.getCode();
    } catch (...) {
        return VxCore::kFailed;
    }
}

int32_t dumpServer(ClientServer* server)
{
    std::printf("DumpServer begin\n");
    int index = 0;
    for (const auto& [name, prototype] : server->classes)
        std::printf("  class %d = %s\n", index++, name.toUtf8().c_str());
    std::printf("DumpServer end\n");
    return VxCore::kDone;
}

int32_t dumpObject(CClientObject* object)
{
    return answer([&] { return object->dump(), int { VxCore::kDone }; });
}

int32_t addClass(ClientServer* server, const char* name, ClientObjectTable* table);

int32_t addMethod(CClientObject* object, const char* name, int32_t id)
{
    return answer([&] { return object->addMethod(name, static_cast<uint32_t>(id)); });
}

int32_t addMethods(CClientObject* object, const ClientMember* members)
{
    for (; members->name; ++members)
        if (const int32_t code = addMethod(object, members->name, members->id))
            return code;
    return VxCore::kDone;
}

int32_t addProperty(CClientObject* object, const char* name, int32_t id)
{
    return answer([&] { return object->addProperty(name, static_cast<uint32_t>(id)); });
}

int32_t addProperties(CClientObject* object, const ClientMember* members)
{
    for (; members->name; ++members)
        addProperty(object, members->name, members->id);
    return VxCore::kDone;
}

int32_t getClass(CClientObject* object, char* name, int32_t size)
{
    const std::string text = object->getClassName().toUtf8();
    if (size <= 0 || text.size() >= static_cast<std::size_t>(size))
        return VxCore::kOutOfMemory;
    std::memcpy(name, text.c_str(), text.size() + 1);
    return VxCore::kDone;
}

int32_t getServer(CClientObject* object, ClientServer** server, const ClientServerTable** table);

int32_t setClientData(CClientObject* object, void* data)
{
    object->setClientData(data);
    return VxCore::kDone;
}

int32_t getClientData(CClientObject* object, void** data)
{
    *data = object->getClientData();
    return VxCore::kDone;
}

int32_t eval(ClientServer* server, const char* script, TaggedData* value)
{
    return answer([&] {
        VxScript::Engine* const engine = VxScript::Engine::getCurrent();
        Variant result;
        if (!engine || !engine->evaluate(script, result))
            return VxCore::kNotEvaluated;
        *value = server->tag(result);
        return int { VxCore::kDone };
    });
}

int32_t clearValue(ClientServer*, TaggedData* value)
{
    value->type = TaggedData::Undefined;
    return VxCore::kDone;
}

int32_t call(ClientServer* server, LiveObject* object, const char* method, int32_t count,
    TaggedData* arguments, TaggedData* result)
{
    clearValue(server, result);
    return answer([&] {
        VxCore::Array values;
        for (int32_t i = 0; i < count; ++i)
            values.append(toVariant(arguments[i]));
        Variant value;
        const int code = object ? object->call(method, values, value) : int { VxCore::kNoObject };
        *result = server->tag(value);
        return code;
    });
}

int32_t get(ClientServer* server, LiveObject* object, const char* property, TaggedData* value)
{
    clearValue(server, value);
    return answer([&] {
        Variant result;
        const int code = object ? object->get(String(property), result) : int { VxCore::kNoObject };
        if (code == VxCore::kDone)
            *value = server->tag(result);
        return code;
    });
}

int32_t put(ClientServer*, LiveObject* object, const char* property, TaggedData* value)
{
    return answer([&] {
        return object ? object->put(String(property), toVariant(*value)) : int { VxCore::kNoObject };
    });
}

constexpr ClientServerTable kServerTable = { dumpServer, dumpObject, addClass, addMethod, addMethods,
    addProperty, addProperties, getClass, getServer, setClientData, getClientData, eval, clearValue,
    clearValue, call, get, put };

int32_t getServer(CClientObject* object, ClientServer** server, const ClientServerTable** table)
{
    *server = object->getServer();
    *table = &kServerTable;
    return VxCore::kDone;
}

int32_t addClass(ClientServer* server, const char* name, ClientObjectTable* table)
{
    return answer([&] {
        if (server->classes.contains(name))
            return int { VxCore::kInvalidObject };
        const auto prototype =
            Ref<CClientObject>::adopt(new CClientObject(server->shared_from_this(), name, table));
        const int code = LiveObject::addFactory(prototype.get(), VxCore::kJavaScriptNames);
        if (code == VxCore::kDone)
            server->classes.emplace(name, prototype);
        return code;
    });
}

std::vector<ClientEntry>& registeredLibraries()
{
    static std::vector<ClientEntry> entries;
    return entries;
}

enum Kind : int32_t { kRegister = 0, kUnregister = 1 };

}

std::unique_ptr<ClientLibrary> ClientLibrary::add(ClientEntry entry, AllocateEntry allocate, FreeEntry free)
{
    std::vector<ClientEntry>& registered = registeredLibraries();
    if (std::ranges::find(registered, entry) != registered.end())
        return nullptr;
    registered.push_back(entry);
    return std::unique_ptr<ClientLibrary>(new ClientLibrary(entry, allocate, free));
}

ClientLibrary::ClientLibrary(ClientEntry entry, AllocateEntry allocate, FreeEntry free)
    : m_entry(entry)
    , m_server(std::make_shared<ClientServer>())
{
    // Memory goes back to where it came from.
    const bool isOwn = allocate && free;
    m_server->allocate = isOwn ? allocate : std::malloc;
    m_server->free = isOwn ? free : std::free;
    const ClientServer::Call call(*m_server);
    entry(kRegister, &kServerTable, m_server.get());
}

ClientLibrary::~ClientLibrary()
{
    for (const auto& [name, prototype] : std::exchange(m_server->classes, {})) {
        LiveObject::removeFactory(name);
        VxScript::Engine::invalidateClassAll(name);
    }
    {
        const ClientServer::Call call(*m_server);
        m_entry(kUnregister, &kServerTable, m_server.get());
    }
    std::erase(registeredLibraries(), m_entry);
}

}
