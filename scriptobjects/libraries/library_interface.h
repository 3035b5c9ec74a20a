#pragma once

#include <cstdint>

// What crosses the border between the system and the native libraries that extend scripts. Libraries are
// built by other people, at other times: sizes, orders and numbers stay as they are.

namespace VxCore {
class LiveObject;
}

namespace VxObjects {

struct TaggedData
{
    enum Type : uint32_t {
        Undefined = 0,
        Boolean = 2,
        Double = 3,
        String = 4,
        Object = 6,
        // Comes with a reference that the receiver owns.
        GivenObject = 7,
        Integer = 123,
        Unsigned = 124,
        // A text to evaluate; its value counts.
        Script = 125,
    };

    union
    {
        int32_t integer;
        uint32_t unsignedInteger;
        double number;
        char* text;
        VxCore::LiveObject* object;
    } value;
    uint32_t type;
    uint32_t unused;
};
static_assert(sizeof(TaggedData) == 16);

class CClientObject;
struct ClientServer;
struct ClientServerTable;

struct ClientName
{
    char* name;
    int32_t id;
    uint32_t unused;
    const char* signature;
};
static_assert(sizeof(ClientName) == 24);

struct ClientMember
{
    const char* name;
    int32_t id;
    uint32_t unused;
    const char* type;
};
static_assert(sizeof(ClientMember) == 24);

// What a library does for the objects of a class. Each may be missing.
struct ClientObjectTable
{
    int32_t (*initialize)(CClientObject* object, int32_t count, TaggedData* arguments);
    int32_t (*put)(CClientObject* object, ClientName* name, TaggedData* value);
    int32_t (*get)(CClientObject* object, ClientName* name, TaggedData* value);
    int32_t (*call)(
        CClientObject* object, ClientName* name, int32_t count, TaggedData* arguments, TaggedData* result);
    int32_t (*valueOf)(CClientObject* object, TaggedData* value);
    int32_t (*toString)(CClientObject* object, TaggedData* text);
    int32_t (*finalize)(CClientObject* object, ClientObjectTable* table);
};

// What the system does for a library. Answers are 0 or an error code.
struct ClientServerTable
{
    int32_t (*dumpServer)(ClientServer* server);
    int32_t (*dumpObject)(CClientObject* object);
    int32_t (*addClass)(ClientServer* server, const char* name, ClientObjectTable* table);
    int32_t (*addMethod)(CClientObject* object, const char* name, int32_t id);
    int32_t (*addMethods)(CClientObject* object, const ClientMember* members);
    int32_t (*addProperty)(CClientObject* object, const char* name, int32_t id);
    int32_t (*addProperties)(CClientObject* object, const ClientMember* members);
    int32_t (*getClass)(CClientObject* object, char* name, int32_t size);
    int32_t (*getServer)(CClientObject* object, ClientServer** server, const ClientServerTable** table);
    int32_t (*setClientData)(CClientObject* object, void* data);
    int32_t (*getClientData)(CClientObject* object, void** data);
    int32_t (*eval)(ClientServer* server, const char* script, TaggedData* value);
    int32_t (*taggedDataInit)(ClientServer* server, TaggedData* value);
    int32_t (*taggedDataFree)(ClientServer* server, TaggedData* value);
    int32_t (*call)(ClientServer* server, VxCore::LiveObject* object, const char* method, int32_t count,
        TaggedData* arguments, TaggedData* result);
    int32_t (*get)(ClientServer* server, VxCore::LiveObject* object, const char* property, TaggedData* value);
    int32_t (*put)(ClientServer* server, VxCore::LiveObject* object, const char* property, TaggedData* value);
};

// What a library exports; each may be missing. All else that it exports are LibraryFunctions.
using InitializeEntry = char* (*)(TaggedData* arguments, int32_t count); // "CVInitialize"
using TerminateEntry = void (*)(); // "CVTerminate"
using VersionEntry = int32_t (*)(); // "CVGetVersion"
using FreeEntry = void (*)(void* memory); // "CVFreeMem"
using AllocateEntry = void* (*)(std::size_t size); // "CVMallocMem"
using ClientEntry = int32_t (*)(
    int32_t kind, const ClientServerTable* table, ClientServer* server); // "CVClientInterface"
using LibraryFunction = int32_t (*)(TaggedData* arguments, int32_t count, TaggedData* result);

}
