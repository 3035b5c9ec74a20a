#include "plugin/system_names.h"

#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include "standins/engine/script_object.h"

namespace {

constexpr const char* kMakeRestore = R"((function (names) {
    const global = globalThis;
    names = Object.getOwnPropertyNames(global).concat(names);
    let values;
    return function () {
        if (!values)
            values = names.map(name => global[name]);
        for (let i = 0; i < names.length; i++)
            if (global[names[i]] !== values[i])
                global[names[i]] = values[i];
    };
}))";

}

SystemNames::SystemNames(VxScript::Engine& engine)
{
    VxCore::Array names { u"app" };
    for (const Plexa::EnumTypeDescription& type : Plexa::enumTypeTable())
        if (Plexa::isEnumTypeVisible(type, Plexa::kJavaScript))
            names.append(type.name);
    VxCore::Variant make;
    if (engine.evaluate(kMakeRestore, make) && make.isFunction())
        make.getScriptObject()->apply({}, { VxCore::Variant(names) }, m_restore);
}

void SystemNames::restore() const
{
    VxCore::Variant ignored;
    if (m_restore.isFunction())
        m_restore.getScriptObject()->apply({}, {}, ignored);
}
