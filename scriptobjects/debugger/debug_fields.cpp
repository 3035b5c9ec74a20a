#include "scriptobjects/debugger/debug_fields.h"

#include "standins/engine/live_object.h"
#include "standins/engine/script_object.h"

namespace VxObjects {

using VxCore::String;
using VxCore::ValueKind;

String escapeField(const String& whole, std::size_t maximum)
{
    const std::u16string_view text = whole;
    String field;
    for (char16_t unit : text.substr(0, maximum)) {
        if (unit == u'\\' || unit == u',')
            field += u'\\';
        if (unit == u'\n')
            field += u"\\n";
        else
            field += unit;
    }
    if (text.size() > maximum)
        field += u"...";
    return field;
}

std::vector<String> takeFields(std::u16string_view& text)
{
    std::vector<String> fields(1);
    for (bool isEscaped = false; !text.empty();) {
        const char16_t unit = text.front();
        text.remove_prefix(1);
        if (unit == u'\n')
            break;
        if (!isEscaped && (unit == u'\\' || unit == u',')) {
            isEscaped = unit == u'\\';
            if (unit == u',')
                fields.emplace_back();
            continue;
        }
        fields.back() += isEscaped && unit == u'n' ? u'\n' : unit;
        isEscaped = false;
    }
    return fields;
}

VxCore::XML describeEngines(std::u16string_view list)
{
    VxCore::XML engines(u"engines");
    while (!list.empty()) {
        const std::vector<String> fields = takeFields(list);
        const String state = fields.size() > 1 ? fields[1] : String();
        engines.append(VxCore::XML(u"engine"))
            .setAttribute(u"name", fields[0])
            .setAttribute(u"state", state.isEmpty() || state == u"true" ? u"active" : state);
    }
    return engines;
}

String typeNameOf(const VxCore::Variant& value)
{
    switch (value.kind()) {
    case ValueKind::Undefined:
        return u"undefined";
    case ValueKind::Null:
        return u"null";
    case ValueKind::Boolean:
        return u"boolean";
    case ValueKind::Number:
        return u"number";
    case ValueKind::String:
        return u"string";
    case ValueKind::ScriptObject:
        return value.getScriptObject()->getClassName();
    case ValueKind::LiveObject: {
        const VxCore::LiveObject& object = *value.getLiveObject();
        return (object.isValid() ? u"" : u"invalid ") + object.getClassName();
    }
    case ValueKind::FileSpec:
        return u"File";
    case ValueKind::UnitValue:
        return u"UnitValue";
    default:
        return u"Array";
    }
}

}
