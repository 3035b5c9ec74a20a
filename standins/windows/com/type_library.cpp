/*
 * Loads type libraries from a text resource of a module and answers questions about the interfaces
 * and members described there. LoadTypeLib finds the resource and lets TypeLib parse it line by
 * line; TypeLib then hands out a TypeInfo for an interface id, and that one turns names into ids
 * and ids into names and help. RegisterTypeLib stores a library's path in the registry under its
 * id, and LoadRegTypeLib reads the path back and goes on through LoadTypeLib. Both build the key
 * with keyOf, so they meet at the same place.
 */
#include "standins/windows/type_library.h"

#include "standins/windows/com_servers.h"
#include "standins/windows/counted_object.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/modules.h"
#include "standins/windows/registry.h"
#include <algorithm>
#include <map>
#include <memory>
#include <sstream>
#include <vector>

namespace {

constexpr HRESULT kCannotLoad = static_cast<HRESULT>(0x80029C4A);
constexpr HRESULT kNotRegistered = static_cast<HRESULT>(0x8002801D);
constexpr HRESULT kNoSuchType = static_cast<HRESULT>(0x8002802B);

// Answers to IID_IUnknown alone. A request for another interface, even the one given as the
// template argument, sets the result to null and returns E_NOINTERFACE.
template <class Interface> class TypeObject : public CountedObject<Interface>
{
public:
    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        *object = interface == IID_IUnknown ? this : nullptr;
        if (!*object)
            return E_NOINTERFACE;
        this->AddRef();
        return S_OK;
    }
};

struct Member
{
    DISPID id;
    std::u16string name;
    std::u16string help;
    // The position in this list is the id of the parameter, so the order of the lines in the
    // resource matters.
    std::vector<std::u16string> parameters;
};

struct Interface
{
    std::u16string name;
    std::u16string help;
    std::vector<Member> members;
};

class TypeInfo : public TypeObject<ITypeInfo>
{
public:
    explicit TypeInfo(Interface description)
        : m_description(std::move(description))
    {
    }

    // The first name is that of a member, the others are those of its parameters.
    HRESULT GetIDsOfNames(WCHAR** names, UINT count, DISPID* ids) override
    {
        if (count == 0)
            return S_OK;
        // Names that are not found keep this value, and the search at the end relies on it to tell
        // whether one is missing.
        std::fill_n(ids, count, DISPID_UNKNOWN);
        const auto& members = m_description.members;
        const auto member = std::ranges::find_if(
            members, [&](const Member& each) { return equalsIgnoringCase(each.name, names[0]); });
        if (member == members.end())
            return DISP_E_UNKNOWNNAME;
        ids[0] = member->id;
        const auto& parameters = member->parameters;
        for (UINT i = 1; i < count; ++i) {
            const auto found = std::ranges::find_if(
                parameters, [&](const auto& each) { return equalsIgnoringCase(each, names[i]); });
            // With the parameters a, b and c, the name c gets the id 2. An unknown name does not
            // stop the loop, so the others still get their ids.
            if (found != parameters.end())
                ids[i] = static_cast<DISPID>(found - parameters.begin());
        }
        return std::find(ids, ids + count, DISPID_UNKNOWN) == ids + count ? S_OK : DISP_E_UNKNOWNNAME;
    }
    HRESULT GetDocumentation(DISPID id, BSTR* name, BSTR* text) override
    {
        // DISPID_UNKNOWN stands for the interface itself here, not for a member.
        if (id == DISPID_UNKNOWN)
            return answer(m_description.name, m_description.help, name, text);
        const auto found = std::ranges::find(m_description.members, id, &Member::id);
        return found == m_description.members.end() ? kNoSuchType
                                                    : answer(found->name, found->help, name, text);
    }

private:
    static HRESULT answer(const std::u16string& name, const std::u16string& help, BSTR* toName, BSTR* toText)
    {
        // The caller may pass null for what it does not want, and owns the strings that it gets. A
        // missing help text is a null string.
        if (toName)
            *toName = SysAllocString(name.c_str());
        if (toText)
            *toText = help.empty() ? nullptr : SysAllocString(help.c_str());
        return S_OK;
    }

    Interface m_description;
};

class TypeLib : public TypeObject<ITypeLib>
{
public:
    // False when it is no library.
    bool read(std::string_view text)
    {
        std::istringstream lines { std::string(text) };
        std::string line;
        Interface* current = nullptr;
        // Where the help text of the next line belongs.
        std::u16string* help = nullptr;
        while (std::getline(lines, line)) {
            std::istringstream words(line);
            std::string kind, first, second, third, name;
            words >> kind >> first;
            if (kind == "help") {
                if (help)
                    *help = widenName(line.substr(kind.size() + 1));
                continue;
            }
            // Only help lines directly after an interface or member line count. The reset also
            // keeps the pointer from outliving a push_back, which may move the members. Of several
            // help lines in a row, the last one wins.
            help = nullptr;
            if (kind == "library") {
                m_id = first;
            } else if (kind == "interface") {
                words >> name;
                // Elements of a map stay where they are, so the pointer remains good while more
                // interfaces are added. An id that appears again continues the same entry.
                current = &m_interfaces[first];
                current->name = widenName(name);
                help = &current->help;
            } else if (kind == "member" && current) {
                // The name is the fifth word of the line; the two words before it are read only to
                // step over them.
                words >> second >> third >> name;
                // Reading the id as unsigned lets the upper half of the 32-bit range through:
                // 4294967293 becomes -3.
                current->members.push_back({ static_cast<DISPID>(std::strtoul(first.c_str(), nullptr, 10)),
                    widenName(name), {}, {} });
                help = &current->members.back().help;
            } else if ((kind == "parameter" || kind == "option") && current && !current->members.empty()) {
                words >> name;
                current->members.back().parameters.push_back(widenName(name));
            }
        }
        // Without a library line that has an id, the text is refused, whatever else was read.
        return !m_id.empty();
    }
    const std::string& getID() const { return m_id; }

    UINT GetTypeInfoCount() override { return static_cast<UINT>(m_interfaces.size()); }
    HRESULT GetTypeInfoOfGuid(const GUID& interface, ITypeInfo** information) override
    {
        WCHAR text[kGuidTextSize];
        StringFromGUID2(interface, text, kGuidTextSize);
        // The comparison is exact, so ids in the resource must be spelled as StringFromGUID2
        // writes them, braces included. The TypeInfo gets its own copy of the description and does
        // not depend on the library staying alive.
        const auto found = m_interfaces.find(narrowName(text));
        *information = found == m_interfaces.end() ? nullptr : new TypeInfo(found->second);
        return *information ? S_OK : kNoSuchType;
    }

private:
    std::string m_id;
    std::map<std::string, Interface> m_interfaces;
};

std::u16string keyOf(const std::u16string& id)
{
    // The version 1.0 and the language 0 are fixed, which is why LoadRegTypeLib can ignore its
    // version and language arguments.
    return u"TypeLib\\" + id + u"\\1.0\\0\\win32";
}

}

HRESULT LoadTypeLib(const WCHAR* path, ITypeLib** library)
{
    *library = nullptr;
    // Most often it is the library of a module that is loaded, maybe of the program itself.
    const std::u16string_view whole(path);
    // A path without a backslash works too: rfind gives npos, and adding 1 wraps to 0, so the
    // whole path is the module name.
    const HMODULE running = GetModuleHandleW(path + whole.rfind(u'\\') + 1);
    const HMODULE loaded = running ? nullptr : LoadLibraryW(path);
    const HMODULE module = running ? running : loaded;
    const HRSRC resource = module ? FindResourceA(module, MAKEINTRESOURCEA(1), "TYPELIB") : nullptr;
    auto* const read = new TypeLib;
    if (resource
        && read->read({ static_cast<const char*>(LockResource(LoadResource(module, resource))),
            SizeofResource(module, resource) }))
        *library = read;
    else
        read->Release();
    // Only a module that was loaded here is let go, and only after read, which works on the memory
    // of the resource and keeps copies.
    if (loaded)
        FreeLibrary(loaded);
    return *library ? S_OK : kCannotLoad;
}

HRESULT RegisterTypeLib(ITypeLib* library, const WCHAR* path, const WCHAR*)
{
    // The cast is unchecked, so the library must be one that LoadTypeLib made.
    const std::string& id = static_cast<TypeLib*>(library)->getID();
    HKEY key = nullptr;
    if (RegCreateKeyExW(
            HKEY_CLASSES_ROOT, keyOf(widenName(id)).c_str(), 0, nullptr, 0, KEY_WRITE, nullptr, &key, nullptr)
        != 0)
        return kNotRegistered;
    // The size is in bytes and includes the closing zero: a path of 10 characters takes 22.
    const DWORD size = static_cast<DWORD>((std::u16string_view(path).size() + 1) * sizeof(WCHAR));
    RegSetValueExW(key, nullptr, 0, REG_SZ, reinterpret_cast<const BYTE*>(path), size);
    RegCloseKey(key);
    return S_OK;
}

HRESULT LoadRegTypeLib(const GUID& id, WORD, WORD, LCID, ITypeLib** library)
{
    *library = nullptr;
    WCHAR text[kGuidTextSize];
    StringFromGUID2(id, text, kGuidTextSize);
    WCHAR path[1024] = {};
    // The last character is held back from the query, so the path ends with a zero even if the
    // stored value has none.
    DWORD size = sizeof path - sizeof(WCHAR);
    HKEY key = nullptr;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, keyOf(text).c_str(), 0, KEY_READ, &key) != 0)
        return kNotRegistered;
    const LONG result =
        RegQueryValueExW(key, nullptr, nullptr, nullptr, reinterpret_cast<BYTE*>(path), &size);
    RegCloseKey(key);
    return result == 0 ? LoadTypeLib(path, library) : kNotRegistered;
}
