#pragma once

#include "scriptobjects/libraries/library_interface.h"
#include "standins/engine/live_object.h"
#include <unordered_map>

namespace VxObjects {

// An object of a class that a native library defines: whatever scripts do with it, the library does.
class CClientObject : public VxCore::LiveObject
{
public:
    CClientObject(
        std::shared_ptr<ClientServer> server, const VxCore::String& className, ClientObjectTable* table);

    // The signature stands behind the last "_" of the name. Id 0 asks for a new one.
    int addMethod(const VxCore::String& name, uint32_t id);
    int addProperty(const VxCore::String& name, uint32_t id);
    void dump();

    ClientServer* getServer() const { return m_server.get(); }
    void* getClientData() const { return m_clientData; }
    void setClientData(void* data) { m_clientData = data; }

    void release() override;
    void invalidate() override;
    int clone(LiveObject*& copy) override;
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;
    using LiveObject::call;
    using LiveObject::get;
    using LiveObject::put;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;
    int call(uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;
    void valueOf(VxCore::Variant& value) override;
    void toString(VxCore::String& text) override;

private:
    int defineName(const VxCore::String& name, uint32_t id, VxCore::MemberKind kind);
    bool ask(int32_t (*function)(CClientObject*, TaggedData*), VxCore::Variant& value);

    std::shared_ptr<ClientServer> m_server;
    ClientObjectTable* m_table;
    std::unordered_map<VxCore::String, VxCore::String> m_signatures;
    void* m_clientData = nullptr;
};

}
