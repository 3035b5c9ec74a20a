#include "plugin/system_names.h"

#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include "standins/engine/script_object.h"

namespace {

// The names of the language, and variables that stand before those of native code.
constexpr const char* kMakeRestore = R"((function (nativeNames) {
    const global = globalThis, hasOwn = Object.hasOwn;
    const names = Object.getOwnPropertyNames(global);
    let values;
    return function () {
        if (!values) {
            names.push(...nativeNames.filter(name => hasOwn(global, name)));
            nativeNames = nativeNames.filter(name => !hasOwn(global, name));
            values = names.map(name => global[name]);
        }
        for (let i = 0; i < names.length; i++)
            if (global[names[i]] !== values[i])
                global[names[i]] = values[i];
        for (let i = 0; i < nativeNames.length; i++)
            if (hasOwn(global, nativeNames[i]))
                delete global[nativeNames[i]];
    };
}))";

}

SystemNames::SystemNames(VxScript::Engine& engine)
    : m_global(engine.getService<VxScript::LiveObjectAPI>()->getGlobalObject())
{
    VxCore::Array names;
    const auto add = [&](const VxCore::String& name) {
        uint32_t id = 0;
        uint32_t kind = 0;
        if (m_global->getIDForName(name, id, kind, VxCore::kJavaScriptNames) != VxCore::kDone)
            return;
        names.append(name);
        m_natives.push_back({ id, {} });
    };
    add(u"app");
    for (const Plexa::EnumTypeDescription& type : Plexa::enumTypeTable())
        if (Plexa::isEnumTypeVisible(type, Plexa::kJavaScript))
            add(type.name);
    VxCore::Variant make;
    if (engine.evaluate(kMakeRestore, make) && make.isFunction())
        make.getScriptObject()->apply({}, { VxCore::Variant(names) }, m_restore);
}

void SystemNames::restore()
{
    VxCore::Variant ignored;
    if (m_restore.isFunction())
        m_restore.getScriptObject()->apply({}, {}, ignored);
    // Scripts would need much longer to read them.
    for (Native& native : m_natives) {
        VxCore::Variant value;
        m_global->get(native.id, value, nullptr);
        if (!m_isLearned)
            native.value = value;
        else if (!(value == native.value))
            m_global->put(native.id, native.value, nullptr);
    }
    m_isLearned = true;
}
