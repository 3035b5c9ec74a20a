#include "standins/engine/scripts/script_errors.h"

#include "standins/engine/scripts/script_sources.h"
#include "standins/engine/scripts/script_values.h"
#include "standins/engine/variant.h"
#include <js/Exception.h>
#include <js/friend/ErrorMessages.h>
#include <jsapi.h>

namespace VxScript {

namespace {

// The code of an error as an own property of the script's Error object.
constexpr const char* kNumber = "number";

// What native code calls a script that ended without an exception.
constexpr int kScriptStopped = -34;

}

bool raise(JSContext* context, const VxCore::Error& error)
{
    if (JS_IsExceptionPending(context))
        return false;
    JS_ReportErrorUTF8(context, "%s", error.getFullText().toUtf8().c_str());
    JS::RootedValue exception(context);
    if (!JS_GetPendingException(context, &exception) || !exception.isObject())
        return false;
    JS::RootedObject object(context, &exception.toObject());
    JS_ClearPendingException(context);
    if (JS_DefineProperty(context, object, kNumber, error.getCode(), JSPROP_ENUMERATE))
        JS_SetPendingException(context, exception);
    return false;
}

namespace {

int codeOf(const JSErrorReport& report)
{
    switch (report.errorNumber) {
    case JSMSG_NOT_DEFINED:
        return VxCore::kUnknownMember;
    case JSMSG_NOT_FUNCTION:
    case JSMSG_NOT_CONSTRUCTOR:
        return VxCore::kUnknownMethod;
    case JSMSG_UNEXPECTED_TYPE:
    case JSMSG_CANT_CONVERT_TO:
    case JSMSG_PROPERTY_FAIL:
    case JSMSG_PROPERTY_FAIL_EXPR:
        return VxCore::kNoObject;
    default:
        return report.exnType == JSEXN_SYNTAXERR ? VxCore::kSyntaxError : VxCore::kFailed;
    }
}

// Reads a property of what was thrown. That may run a script, whose own failure tells nothing.
bool read(JSContext* context, JS::HandleObject object, const char* name, JS::MutableHandleValue value)
{
    if (JS_GetProperty(context, object, name, value))
        return true;
    JS_ClearPendingException(context);
    return false;
}

void describe(JSContext* context, JS::HandleValue thrown, VxCore::Error::Entry& entry)
{
    JS::RootedValue message(context, thrown);
    if (thrown.isObject()) {
        JS::RootedObject object(context, &thrown.toObject());
        JS::RootedValue value(context);
        int code = read(context, object, kNumber, &value) && value.isNumber()
            ? VxCore::toInt32(value.toNumber())
            : 0;
        if (code != 0)
            entry.code = code;
        if (read(context, object, "message", &value) && value.isString()
            && JS_GetStringLength(value.toString()))
            message = value;
    }
    if (!toText(context, message, entry.message))
        JS_ClearPendingException(context);
}

}

VxCore::Error::Entry takeException(JSContext* context, const ScriptSources& sources)
{
    JS::ExceptionStack exception(context);
    if (!JS_IsExceptionPending(context) || !JS::StealPendingExceptionStack(context, &exception))
        return VxCore::Error(kScriptStopped).getTop();

    VxCore::Error::Entry entry { VxCore::kFailed, {} };
    JS::ErrorReportBuilder builder(context);
    if (builder.init(context, exception, JS::ErrorReportBuilder::WithSideEffects)) {
        const JSErrorReport& report = *builder.report();
        std::string_view name = report.filename ? report.filename : "";
        entry.code = codeOf(report);
        entry.source = sources.find(name);
        entry.fileName = ScriptSources::fileNameOf(name);
        entry.line = static_cast<int>(report.lineno) - 1;
    }
    describe(context, exception.exception(), entry);
    return entry;
}

}
