#include "standins/windows/errors.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/module_list.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/modules.h"
#include <algorithm>
#include <charconv>
#include <optional>

namespace {

// Numbers are told apart by the pointer, or written as "#123".
std::optional<WORD> numberOf(const char* name)
{
    const auto value = reinterpret_cast<UINT_PTR>(name);
    if (value < 0x10000)
        return static_cast<WORD>(value);
    const std::string_view text = name;
    if (!text.starts_with('#'))
        return std::nullopt;
    WORD number = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data() + 1, end, number);
    return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}

bool isSameName(const char* first, const char* second)
{
    const auto firstNumber = numberOf(first);
    const auto secondNumber = numberOf(second);
    if (firstNumber || secondNumber)
        return firstNumber == secondNumber;
    return equalsIgnoringCase(widen(first), widen(second));
}

const char* nameOf(const ModuleResource& resource)
{
    return resource.name ? resource.name : MAKEINTRESOURCEA(resource.id);
}

std::span<const ModuleResource> resourcesOf(HMODULE module)
{
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    const ModuleRecord* found = modules.find(module);
    return found ? found->resources : std::span<const ModuleResource>();
}

const ModuleResource* resourceOf(const void* handle)
{
    if (!handle)
        SetLastError(ERROR_INVALID_HANDLE);
    return static_cast<const ModuleResource*>(handle);
}

}

HRSRC FindResourceA(HMODULE module, const char* name, const char* type)
{
    bool isTypeKnown = false;
    for (const ModuleResource& resource : resourcesOf(module)) {
        if (!isSameName(resource.type, type))
            continue;
        isTypeKnown = true;
        if (isSameName(nameOf(resource), name))
            return reinterpret_cast<HRSRC>(const_cast<ModuleResource*>(&resource));
    }
    SetLastError(isTypeKnown ? ERROR_RESOURCE_NAME_NOT_FOUND : ERROR_RESOURCE_TYPE_NOT_FOUND);
    return nullptr;
}

DWORD SizeofResource(HMODULE, HRSRC handle)
{
    const ModuleResource* resource = resourceOf(handle);
    return resource ? static_cast<DWORD>(resource->bytes.size()) : 0;
}

HGLOBAL LoadResource(HMODULE, HRSRC handle)
{
    return const_cast<ModuleResource*>(resourceOf(handle));
}

void* LockResource(HGLOBAL data)
{
    const ModuleResource* resource = resourceOf(data);
    return resource ? const_cast<std::byte*>(resource->bytes.data()) : nullptr;
}

BOOL FreeResource(HGLOBAL)
{
    return FALSE;
}

BOOL EnumResourceNamesA(HMODULE module, const char* type, ENUMRESNAMEPROCA procedure, LONG_PTR argument)
{
    bool isTypeKnown = false;
    for (const ModuleResource& resource : resourcesOf(module)) {
        if (!isSameName(resource.type, type))
            continue;
        isTypeKnown = true;
        if (!procedure(module, type, const_cast<char*>(nameOf(resource)), argument)) {
            SetLastError(ERROR_RESOURCE_ENUM_USER_STOP);
            return FALSE;
        }
    }
    if (!isTypeKnown)
        SetLastError(ERROR_RESOURCE_TYPE_NOT_FOUND);
    return isTypeKnown;
}

BOOL EnumResourceTypesA(HMODULE module, ENUMRESTYPEPROCA procedure, LONG_PTR argument)
{
    const std::span<const ModuleResource> resources = resourcesOf(module);
    for (std::size_t i = 0; i < resources.size(); ++i) {
        const auto isSameType = [&](const ModuleResource& earlier) {
            return isSameName(earlier.type, resources[i].type);
        };
        if (std::ranges::any_of(resources.first(i), isSameType))
            continue;
        if (!procedure(module, const_cast<char*>(resources[i].type), argument)) {
            SetLastError(ERROR_RESOURCE_ENUM_USER_STOP);
            return FALSE;
        }
    }
    return !resources.empty();
}
