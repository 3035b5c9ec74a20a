#pragma once

#include "scriptobjects/libraries/client_object.h"
#include <map>

namespace VxObjects {

// What the system keeps for a library that defines script classes. Texts that cross to the library are in
// memory that the library can free.
struct ClientServer : std::enable_shared_from_this<ClientServer>
{
    // "a" takes the type that fits the value; "b", "d", "f", "s" and "u" ask for one.
    TaggedData tag(const VxCore::Variant& value, char16_t letter = u'a');
    char* copy(const VxCore::String& text) const;
    void release(TaggedData& value) const;

    // While the library works, what was handed to it stays alive, even if there is no other reference to it.
    class Call
    {
    public:
        explicit Call(ClientServer& server)
            : m_server(server)
        {
            ++m_server.depth;
        }
        Call(const Call&) = delete;
        Call& operator=(const Call&) = delete;
        ~Call();

    private:
        ClientServer& m_server;
    };

    AllocateEntry allocate;
    FreeEntry free;
    std::map<VxCore::String, VxCore::Ref<CClientObject>> classes;
    std::vector<VxCore::Ref<VxCore::LiveObject>> handedOver;
    int depth = 0;
};

// Lets a library add classes, from here to its end.
class ClientLibrary
{
public:
    // Null when the library has one already.
    static std::unique_ptr<ClientLibrary> add(ClientEntry entry, AllocateEntry allocate, FreeEntry free);
    ClientLibrary(const ClientLibrary&) = delete;
    ClientLibrary& operator=(const ClientLibrary&) = delete;
    ~ClientLibrary();

    const std::shared_ptr<ClientServer>& server() const { return m_server; }

private:
    ClientLibrary(ClientEntry entry, AllocateEntry allocate, FreeEntry free);

    ClientEntry m_entry;
    std::shared_ptr<ClientServer> m_server;
};

}
