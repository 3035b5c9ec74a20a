#pragma once

#include "exposure/component_table.h"
#include "scriptobjects/libraries/library_interface.h"
#include "standins/windows/modules.h"
#include <unordered_map>

namespace VxObjects {

class ClientLibrary;

// A native library, whose functions are methods of every object that it is attached to. "terminate" ends its
// work; the next one who wants it begins anew.
class DynamicLibComponent : public Plexa::TableComponent<DynamicLibComponent>
{
public:
    DynamicLibComponent();
    ~DynamicLibComponent() override;

    // The library sees the arguments that follow the first.
    int load(const VxCore::FileSpec& file, const VxCore::BasicArray& arguments);
    bool isAtWork() const { return m_isAtWork; }

    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int get(VxCore::LiveObject& object, uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int call(VxCore::LiveObject& object, uint32_t id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, VxCore::Error* error) override;

private:
    struct Members;

    void declareFunctions(std::u16string_view list);
    void terminate();
    int callFunction(
        const VxCore::String& name, const VxCore::BasicArray& arguments, VxCore::Variant& result);

    HMODULE m_module = nullptr;
    bool m_isAtWork = false;
    TerminateEntry m_terminate = nullptr;
    VersionEntry m_getVersion = nullptr;
    FreeEntry m_free = nullptr;
    std::unique_ptr<ClientLibrary> m_client;
    // A letter for each argument of the functions that the library declares.
    std::unordered_map<VxCore::String, VxCore::String> m_signatures;
    VxCore::LivePropertyManager m_members;
};

}
