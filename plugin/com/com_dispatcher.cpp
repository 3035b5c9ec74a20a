#include "plugin/com/com_dispatcher.h"

#include "exposure/hresult.h"
#include "exposure/lookup.h"
#include "exposure/proxy_base.h"
#include "framework/core/com_object.h"
#include "hostactions/errors.h"
#include "objectmodel/application/application.h"
#include "plugin/com/com_ids.h"
#include "plugin/com/com_values.h"
#include "plugin/script_lx.h"
#include "standins/windows/type_library.h"
#include <unordered_map>
#include <vector>

namespace Plexa {

using VxCore::Error;
using VxCore::LiveObject;
using VxCore::Ref;
using VxCore::String;
using VxCore::Variant;

namespace {

constexpr FourCharID kIndex = 'pidx';

// Programs count elements from 1, scripts from 0.
void shiftIndex(FourCharID id, Variant& value, int offset)
{
    if (id == kIndex && value.isNumber())
        value = value.toNumber() + offset;
}

class ComDispatcher;
class ComEnumVariant;

// What programs hold at the moment.
struct Registry
{
    std::unordered_map<LiveObject*, ComDispatcher*> dispatchers;
    std::vector<ComEnumVariant*> enumerators;
};
Registry& registry()
{
    static auto& all = *new Registry;
    return all;
}

// The plug-in's own interface of its dispatchers.
struct IComBase : IUnknown
{
    virtual LiveObject* getScriptObject() = 0;

protected:
    ~IComBase() = default;
};

void fillExcepInfo(const Error& error, HRESULT result, EXCEPINFO& info)
{
    info = {};
    String source;
    Variant name;
    if (getApplicationObject()->get('pnam', name, nullptr) == VxCore::kDone)
        source = name.toString();
    info.bstrSource = toBstr(source.isEmpty() ? String("Oxbel Application") : source);
    info.bstrDescription = toBstr(error.getFullText());
    info.scode = result;
}

HRESULT answerFor(const Error& error, EXCEPINFO* info)
{
    const HRESULT result = errorToHRESULT(error.isEmpty() ? 0 : error.getEntry(0).code);
    if (!info)
        return result;
    try {
        fillExcepInfo(error, result, *info);
        return DISP_E_EXCEPTION;
    } catch (...) {
        SysFreeString(std::exchange(info->bstrSource, nullptr));
        return result;
    }
}

// Nothing is thrown into other programs.
template <class Work> HRESULT answer(EXCEPINFO* info, Work work)
{
    try {
        return work();
    } catch (const ComError& error) {
        return error.result;
    } catch (const Error& error) {
        return answerFor(error, info);
    } catch (...) {
        return E_FAIL;
    }
}

void throwOnEngineResult(int code, const Error& error)
{
    if (code == VxCore::kDone)
        return;
    if (!error.isEmpty())
        throw error;
    // Some members are only described, and no object answers them.
    if (code == VxCore::kUnknownMember || code == VxCore::kUnknownMethod)
        throw ComError { DISP_E_MEMBERNOTFOUND };
    throwError(code);
}

class ComEnumVariant final : public Zalmo::ComObject<IEnumVARIANT, IID_IEnumVARIANT>
{
public:
    explicit ComEnumVariant(VxCore::LiveCollection& collection, uint32_t position = 0)
        : m_collection(&collection)
        , m_position(position)
    {
        registry().enumerators.push_back(this);
    }
    void disconnect() { m_collection.reset(); }

    HRESULT Next(ULONG count, VARIANT* elements, ULONG* fetched) override
    {
        ULONG ignored = 0;
        ULONG& found = fetched ? *fetched : ignored;
        found = 0;
        if (!elements)
            return E_INVALIDARG;
        return whenFree([&] {
            std::fill_n(elements, count, VARIANT {});
            for (; found < count; ++found, ++m_position) {
                Variant element;
                Error error;
                const int code = m_collection->getByIndex(m_position, element, &error);
                if (code == VxCore::kOutOfRange || code == Fault::NoSuchElement
                    || code == Fault::IndexOutOfBounds)
                    return S_FALSE;
                if (code != VxCore::kDone)
                    return E_FAIL;
                elements[found] = variantToComVariant(element, ValueForm('obj '));
            }
            return S_OK;
        });
    }
    HRESULT Skip(ULONG count) override
    {
        return whenFree([&] {
            uint32_t length = 0;
            if (m_collection->getLength(length, nullptr) != VxCore::kDone)
                return E_FAIL;
            if (count < length - std::min(m_position, length)) {
                m_position += count;
                return S_OK;
            }
            // The last element comes once more.
            m_position = length ? length - 1 : 0;
            return S_FALSE;
        });
    }
    HRESULT Reset() override
    {
        m_position = 0;
        return S_OK;
    }
    HRESULT Clone(IEnumVARIANT** copy) override
    {
        if (!copy)
            return E_INVALIDARG;
        if (!m_collection)
            return RPC_E_DISCONNECTED;
        return answer(nullptr, [&] {
            *copy = new ComEnumVariant(*m_collection, m_position);
            return S_OK;
        });
    }

private:
    ~ComEnumVariant() { std::erase(registry().enumerators, this); }

    template <class Work> HRESULT whenFree(Work work)
    {
        if (!m_collection)
            return RPC_E_DISCONNECTED;
        if (CScriptLx::isHostModal())
            return RPC_E_SERVERCALL_RETRYLATER;
        return answer(nullptr, work);
    }

    Ref<VxCore::LiveCollection> m_collection;
    uint32_t m_position;
};

class ComDispatcher final : public Zalmo::ComObject<IDispatch, IID_IDispatch>, public IComBase
{
public:
    explicit ComDispatcher(LiveObject& object)
        : m_object(&object)
        , m_interfaceID(getComClassGuids(object.getObjectID()).interfaceID)
    {
        registry().dispatchers.emplace(&object, this);
    }
    void disconnect() { m_object.reset(); }

    // IUnknown, for both interfaces.
    HRESULT QueryInterface(const GUID& interface, void** object) override
    {
        if (interface != kComBaseID || !object)
            return ComObject::QueryInterface(interface == m_interfaceID ? IID_IDispatch : interface, object);
        *object = static_cast<IComBase*>(this);
        AddRef();
        return S_OK;
    }
    ULONG AddRef() override { return ComObject::AddRef(); }
    ULONG Release() override { return ComObject::Release(); }
    LiveObject* getScriptObject() override { return m_object.get(); }

    HRESULT GetTypeInfoCount(UINT* count) override
    {
        if (!count)
            return E_POINTER;
        *count = 1;
        return S_OK;
    }
    HRESULT GetTypeInfo(UINT index, LCID locale, ITypeInfo** information) override
    {
        if (!information)
            return E_INVALIDARG;
        *information = nullptr;
        if (index != 0)
            return DISP_E_BADINDEX;
        return answer(nullptr, [&] {
            ITypeLib* library = nullptr;
            throwOnFailure(LoadRegTypeLib(kTypeLibraryID, 1, 0, locale, &library));
            const HRESULT result = library->GetTypeInfoOfGuid(m_interfaceID, information);
            library->Release();
            return result;
        });
    }
    HRESULT GetIDsOfNames(const GUID&, WCHAR** names, UINT count, LCID, DISPID* ids) override
    {
        if (count == 0)
            return S_OK;
        if (!names || !ids)
            return E_POINTER;
        return whenFree(nullptr, [&] { return findIDs(names, count, ids); });
    }
    HRESULT Invoke(DISPID id, const GUID& reserved, LCID, WORD flags, DISPPARAMS* parameters, VARIANT* result,
        EXCEPINFO* exception, UINT*) override
    {
        if (reserved != IID_NULL)
            return DISP_E_UNKNOWNINTERFACE;
        if (!parameters)
            return E_POINTER;
        return whenFree(exception, [&] {
            if (result)
                VariantInit(result);
            if (id == DISPID_NEWENUM)
                return makeEnumerator(result);
            return invoke(*m_object, static_cast<FourCharID>(id), flags, *parameters, result);
        });
    }

private:
    ~ComDispatcher()
    {
        if (m_object)
            registry().dispatchers.erase(m_object.get());
    }

    template <class Work> HRESULT whenFree(EXCEPINFO* exception, Work work)
    {
        if (!m_object)
            return RPC_E_DISCONNECTED;
        if (CScriptLx::isHostModal())
            return RPC_E_SERVERCALL_RETRYLATER;
        // The call may let go of the last reference.
        AddRef();
        const HRESULT result = answer(exception, work);
        Release();
        return result;
    }

    static const ScriptClass& classOf(LiveObject& object)
    {
        const ScriptClass* const found = findClassOf(&object);
        if (!found)
            throw ComError { E_FAIL };
        return *found;
    }

    HRESULT findIDs(WCHAR** names, UINT count, DISPID* ids) const
    {
        std::fill_n(ids, count, DISPID_UNKNOWN);
        const MemberDescription* const member = findMemberByName(classOf(*m_object), String(names[0]), kCom);
        if (!member)
            return DISP_E_UNKNOWNNAME;
        ids[0] = static_cast<DISPID>(member->id);
        HRESULT result = S_OK;
        for (UINT i = 1; i < count; ++i) {
            uint32_t position = 0;
            if (findParameterIndex(*member, String(names[i]), position))
                ids[i] = static_cast<DISPID>(position);
            else
                result = DISP_E_UNKNOWNNAME;
        }
        return result;
    }

    HRESULT makeEnumerator(VARIANT* result) const
    {
        if (!result)
            return E_POINTER;
        auto* const collection =
            static_cast<VxCore::LiveCollection*>(m_object->getAs(VxCore::LiveCollection::kCollectionID));
        if (!collection)
            return DISP_E_MEMBERNOTFOUND;
        result->punkVal = new ComEnumVariant(*collection);
        result->vt = VT_UNKNOWN;
        return S_OK;
    }

    static HRESULT invoke(
        LiveObject& object, FourCharID id, WORD flags, DISPPARAMS& parameters, VARIANT* result)
    {
        const MemberDescription* const member = classOf(object).find(id);
        if (!member)
            return DISP_E_MEMBERNOTFOUND;
        if (member->kind == Kind::Method)
            return callMethod(object, *member, flags, parameters, result);
        if (member->kind == Kind::Elements && (flags & DISPATCH_METHOD) && parameters.cArgs > 0)
            return callElements(object, *member, parameters, result);
        return flags & DISPATCH_PROPERTYGET ? getProperty(object, *member, result)
                                            : putProperty(object, *member, flags, parameters);
    }

    static HRESULT getProperty(LiveObject& object, const MemberDescription& member, VARIANT* result)
    {
        if (!result)
            return E_POINTER;
        Variant value;
        Error error;
        throwOnEngineResult(object.get(member.id, value, &error), error);
        shiftIndex(member.id, value, 1);
        *result = variantToComVariant(value, member);
        return S_OK;
    }

    static HRESULT putProperty(
        LiveObject& object, const MemberDescription& member, WORD flags, const DISPPARAMS& parameters)
    {
        if (!(flags & (DISPATCH_PROPERTYPUT | DISPATCH_PROPERTYPUTREF)))
            return E_FAIL;
        if (parameters.cArgs != 1)
            return E_INVALIDARG;
        Variant value = comVariantToVariant(parameters.rgvarg[0], member);
        shiftIndex(member.id, value, -1);
        Error error;
        throwOnEngineResult(object.put(member.id, value, &error), error);
        return S_OK;
    }

    // "Documents(1)" means an element of the collection.
    static HRESULT callElements(
        LiveObject& object, const MemberDescription& member, DISPPARAMS& parameters, VARIANT* result)
    {
        Variant collection;
        Error error;
        throwOnEngineResult(object.get(member.id, collection, &error), error);
        if (!collection.isLiveObject())
            return DISP_E_MEMBERNOTFOUND;
        return invoke(*collection.getLiveObject(), DISPID_VALUE, DISPATCH_METHOD, parameters, result);
    }

    static HRESULT callMethod(LiveObject& object, const MemberDescription& member, WORD flags,
        const DISPPARAMS& parameters, VARIANT* result)
    {
        if (!(flags & (DISPATCH_METHOD | DISPATCH_PROPERTYGET)))
            return E_FAIL;
        if (parameters.cArgs > member.parameters.size() || parameters.cNamedArgs > parameters.cArgs)
            return E_INVALIDARG;
        const VxCore::Array arguments = readArguments(member, parameters);
        Variant value;
        Error error;
        throwOnEngineResult(object.call(member.id, arguments, value, &error), error);
        shiftIndex(member.id, value, 1);
        if (result && member.valueType)
            *result = variantToComVariant(value, member);
        return S_OK;
    }

    static VxCore::Array readArguments(const MemberDescription& member, const DISPPARAMS& parameters)
    {
        VxCore::Array arguments;
        const auto read = [&](std::size_t position, const VARIANT& value) {
            try {
                if (position >= member.parameters.size())
                    throwError(Fault::TooManyArguments);
                arguments.put(position, comVariantToVariant(value, member.parameters[position]));
            } catch (const Error& error) {
                constexpr std::size_t kNamedPositions = 8;
                throwPushedError(position < kNamedPositions
                        ? Fault::IllegalFirstArgument + static_cast<int>(position)
                        : Fault::IllegalArgument,
                    error);
            }
        };
        const UINT positional = parameters.cArgs - parameters.cNamedArgs;
        for (UINT i = 0; i < positional; ++i)
            read(i, parameters.rgvarg[parameters.cArgs - 1 - i]);
        for (UINT i = parameters.cNamedArgs; i-- > 0;)
            read(static_cast<uint32_t>(parameters.rgdispidNamedArgs[i]), parameters.rgvarg[i]);
        return arguments;
    }

    Ref<LiveObject> m_object;
    GUID m_interfaceID;
};

}

IDispatch* getDispatcherFor(LiveObject& object)
{
    const auto found = registry().dispatchers.find(&object);
    if (found == registry().dispatchers.end())
        return new ComDispatcher(object);
    found->second->AddRef();
    return found->second;
}

LiveObject* objectBehind(IDispatch& dispatch)
{
    void* found = nullptr;
    if (!SUCCEEDED(dispatch.QueryInterface(kComBaseID, &found)))
        throwError(Fault::ObjectOfOtherHost);
    auto* const base = static_cast<IComBase*>(found);
    LiveObject* const object = base->getScriptObject();
    base->Release();
    // One from before the plug-in started anew.
    if (!object)
        throwError(Fault::ObjectOfOtherHost);
    return object;
}

void disconnectAll()
{
    for (const auto& [object, dispatcher] : std::exchange(registry().dispatchers, {}))
        dispatcher->disconnect();
    for (ComEnumVariant* const enumerator : std::exchange(registry().enumerators, {}))
        enumerator->disconnect();
}

}
