// A library as its authors write them: plain functions, and a script class "Counter".

#include "scriptobjects/libraries/library_interface.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

#define EXPORTED extern "C" __attribute__((visibility("default")))

using VxObjects::CClientObject;
using VxObjects::TaggedData;

namespace {

int initializations = 0;
const VxObjects::ClientServerTable* server = nullptr;
VxObjects::ClientServer* ownServer = nullptr;

char* copyOf(const char* text)
{
    return strdup(text);
}

void answerText(TaggedData* result, const char* text, TaggedData::Type type = TaggedData::String)
{
    result->type = type;
    result->value.text = copyOf(text);
}

void answerInteger(TaggedData* result, int32_t value)
{
    result->type = TaggedData::Integer;
    result->value.integer = value;
}

}

EXPORTED char* CVInitialize(TaggedData*, int32_t)
{
    ++initializations;
    static char functions[] = "add_dd,types_abdfus,greet_s,evaluate_s";
    return functions;
}

EXPORTED void CVTerminate() { }

EXPORTED int32_t CVGetVersion()
{
    return 7;
}

EXPORTED void* CVMallocMem(std::size_t size)
{
    return std::malloc(size);
}

EXPORTED void CVFreeMem(void* memory)
{
    std::free(memory);
}

EXPORTED int32_t add(TaggedData* values, int32_t count, TaggedData* result)
{
    if (count < 2 || values[0].type != TaggedData::Integer || values[1].type != TaggedData::Integer)
        return 20;
    answerInteger(result, values[0].value.integer + values[1].value.integer);
    return 0;
}

EXPORTED int32_t types(TaggedData* values, int32_t count, TaggedData* result)
{
    char text[100] = "";
    for (int32_t i = 0; i < count && i < 10; ++i)
        std::sprintf(text + std::strlen(text), "%u ", values[i].type);
    answerText(result, text);
    return 0;
}

EXPORTED int32_t greet(TaggedData* values, int32_t, TaggedData* result)
{
    char text[100] = "Hello, ";
    std::strncat(text, values[0].value.text, 80);
    answerText(result, text);
    return 0;
}

EXPORTED int32_t evaluate(TaggedData* values, int32_t, TaggedData* result)
{
    answerText(result, values[0].value.text, TaggedData::Script);
    return 0;
}

EXPORTED int32_t unlisted(TaggedData*, int32_t, TaggedData* result)
{
    answerText(result, "a text of its own kind", static_cast<TaggedData::Type>(999));
    return 0;
}

// Not declared, and found all the same.
EXPORTED int32_t countInitializations(TaggedData*, int32_t, TaggedData* result)
{
    answerInteger(result, initializations);
    return 0;
}

// Any value of a script, objects as well.
EXPORTED int32_t fetch(TaggedData* values, int32_t, TaggedData* result)
{
    return server->eval(ownServer, values[0].value.text, result);
}

// As if the library had a reference of its own to give away.
EXPORTED int32_t give(TaggedData* values, int32_t count, TaggedData* result)
{
    const int32_t code = fetch(values, count, result);
    result->type = TaggedData::GivenObject;
    return code;
}

// The class.

namespace {

struct Counter
{
    int32_t value = 0;
};

Counter& counterOf(CClientObject* object)
{
    void* data = nullptr;
    server->getClientData(object, &data);
    return *static_cast<Counter*>(data);
}

int32_t initialize(CClientObject* object, int32_t count, TaggedData* arguments)
{
    server->setClientData(object, new Counter { count > 0 ? arguments[0].value.integer : 0 });
    const VxObjects::ClientMember methods[] = { { "add_d" }, { "callBack_so" }, { "fail" }, {} };
    server->addMethods(object, methods);
    return server->addProperty(object, "value", 0);
}

int32_t get(CClientObject* object, VxObjects::ClientName*, TaggedData* value)
{
    answerInteger(value, counterOf(object).value);
    return 0;
}

int32_t put(CClientObject* object, VxObjects::ClientName*, TaggedData* value)
{
    if (value->type != TaggedData::Integer)
        return 47;
    counterOf(object).value = value->value.integer;
    return 0;
}

int32_t call(CClientObject* object, VxObjects::ClientName* name, int32_t count, TaggedData* arguments,
    TaggedData* result)
{
    if (!std::strcmp(name->name, "fail"))
        return 41;
    if (!std::strcmp(name->name, "callBack")) {
        VxObjects::ClientServer* own = nullptr;
        const VxObjects::ClientServerTable* table = nullptr;
        server->getServer(object, &own, &table);
        return table->eval(own, arguments[0].value.text, result);
    }
    for (int32_t i = 0; i < count; ++i)
        counterOf(object).value += arguments[i].value.integer;
    answerInteger(result, counterOf(object).value);
    return 0;
}

int32_t toString(CClientObject* object, TaggedData* text)
{
    char digits[40];
    std::sprintf(digits, "counter at %d", counterOf(object).value);
    answerText(text, digits);
    return 0;
}

int32_t finalize(CClientObject* object, VxObjects::ClientObjectTable*)
{
    void* data = nullptr;
    server->getClientData(object, &data);
    delete static_cast<Counter*>(data);
    server->setClientData(object, nullptr);
    return 0;
}

VxObjects::ClientObjectTable counterTable = { initialize, put, get, call, nullptr, toString, finalize };

}

EXPORTED int32_t CVClientInterface(
    int32_t kind, const VxObjects::ClientServerTable* table, VxObjects::ClientServer* own)
{
    server = table;
    ownServer = own;
    return kind == 0 ? table->addClass(own, "Counter", &counterTable) : 0;
}
