#include "standins/engine/scripts/script_errors.h"

#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_includes.h"
#include "standins/engine/scripts/script_sources.h"
#include "standins/engine/scripts/script_values.h"
#include "standins/engine/variant.h"
#include <js/CompilationAndEvaluation.h>
#include <js/Exception.h>
#include <js/SavedFrameAPI.h>
#include <js/SourceText.h>
#include <js/friend/ErrorMessages.h>
#include <jsapi.h>

namespace VxScript {

namespace {

// The code of an error as an own property of the script's Error object.
constexpr const char* kNumber = "number";

// An Error that tells the line which has called native code.
bool makeError(JSContext* context, const VxCore::String& message, JS::MutableHandleValue result)
{
    JS_ReportErrorUTF8(context, "%s", message.toUtf8().c_str());
    if (!JS_GetPendingException(context, result))
        return false;
    JS_ClearPendingException(context);
    return result.isObject();
}

// An Error that tells another line.
bool makeErrorAt(JSContext* context, const std::string& name, int line, const VxCore::String& message,
    JS::MutableHandleValue result)
{
    JS::RootedObject stack(context);
    JS::RootedString file(context, JS_NewStringCopyUTF8N(context, JS::UTF8Chars(name.data(), name.size())));
    JS::RootedString text(context, JS_NewUCStringCopyN(context, message.data(), message.length()));
    JS::Rooted<mozilla::Maybe<JS::Value>> cause(context);
    return file && text && JS::CaptureCurrentStack(context, &stack)
        && JS::CreateError(context, JSEXN_ERR, stack, file, static_cast<uint32_t>(line + 1), 0, nullptr, text,
            cause, result);
}

}

bool raise(JSContext* context, const VxCore::Error& error)
{
    if (JS_IsExceptionPending(context))
        return false;
    // The native code may have run a function of the script, which has failed at a line of its own.
    std::string name;
    const auto* engine = Engine::Implementation::current(context);
    if (engine && !error.isEmpty() && error.getTop().line >= 0)
        name = engine->sources.nameOf(error.getTop().fileName, error.getTop().source);
    JS::RootedValue exception(context);
    const bool isMade = name.empty()
        ? makeError(context, error.getFullText(), &exception)
        : makeErrorAt(context, name, error.getTop().line, error.getFullText(), &exception);
    if (!isMade)
        return false;
    JS::RootedObject object(context, &exception.toObject());
    if (JS_DefineProperty(context, object, kNumber, error.getCode(), JSPROP_ENUMERATE))
        JS_SetPendingException(context, exception);
    return false;
}

bool raiseCaught(JSContext* context) noexcept
{
    try {
        try {
            throw;
        } catch (const VxCore::Error& error) {
            return raise(context, error);
        } catch (const std::bad_alloc&) {
            return raise(context, VxCore::Error(VxCore::kOutOfMemory));
        } catch (...) {
            return raise(context, VxCore::Error(VxCore::kFailed));
        }
    } catch (...) {
        // There is no memory for an error either. The library has a text ready.
        JS_ReportOutOfMemory(context);
        return false;
    }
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

// False when the source is not kept any more.
bool locate(const ScriptSources& sources, std::string_view name, uint32_t line, VxCore::Error::Entry& entry)
{
    const VxCore::String* source = sources.find(name);
    if (!source)
        return false;
    entry.source = *source;
    entry.fileName = ScriptSources::fileNameOf(name);
    entry.line = static_cast<int>(line) - 1;
    return true;
}

// The innermost function in which an error was made, or null.
JSObject* frameOf(JSContext* context, const JS::ExceptionStack& exception)
{
    JSObject* frame = nullptr;
    if (exception.exception().isObject()) {
        JS::RootedObject error(context, &exception.exception().toObject());
        frame = JS::ExceptionStackOrNull(error);
    }
    return frame ? frame : exception.stack();
}

struct Place
{
    std::string name;
    uint32_t line = 0;
};

Place placeOf(JSContext* context, JS::HandleObject frame)
{
    Place place;
    JS::RootedString name(context);
    JS::GetSavedFrameSource(context, nullptr, frame, &name);
    JS::GetSavedFrameLine(context, nullptr, frame, &place.line);
    JS::RootedValue nameValue(context, JS::StringValue(name));
    VxCore::String text;
    if (!toText(context, nameValue, text))
        JS_ClearPendingException(context);
    place.name = text.toUtf8();
    return place;
}

// The parser tells the line of a text that was given to "eval" as one of the script that has given it. The
// text may be one that native code has run so.
bool locateEvaluated(JSContext* context, const JS::ExceptionStack& exception, const JSErrorReport& report,
    const ScriptSources& sources, VxCore::Error::Entry& entry)
{
    JS::RootedObject frame(context, frameOf(context, exception));
    if (report.exnType != JSEXN_SYNTAXERR || !frame || !report.filename)
        return false;
    const Place caller = placeOf(context, frame);
    const std::string evaluated = caller.name + " line " + std::to_string(caller.line) + " > eval";
    return caller.name == report.filename
        && (locate(sources, evaluated, report.lineno, entry)
            || locate(sources, caller.name, caller.line, entry));
}

// An object that only has an Error as its prototype tells the line where that was made.
bool tellsItsPlace(JSContext* context, const JS::ExceptionStack& exception)
{
    if (!exception.exception().isObject())
        return true;
    JS::RootedObject object(context, &exception.exception().toObject());
    return JS_ErrorFromException(context, object) != nullptr;
}

// Texts given to "eval" and native code have no source to show, so the nearest caller that has one counts.
void locateCaller(JSContext* context, const JS::ExceptionStack& exception, const ScriptSources& sources,
    VxCore::Error::Entry& entry)
{
    JS::RootedObject frame(context, frameOf(context, exception));
    while (frame) {
        const Place place = placeOf(context, frame);
        if (locate(sources, place.name, place.line, entry))
            return;
        JS::RootedObject caller(context);
        JS::GetSavedFrameParent(context, nullptr, frame, &caller);
        frame = caller;
    }
}

// A name that another script has declared is found when this one begins, and told as an error of its first
// line. The parser finds the right one when it meets both in one text.
void locateRedeclaration(JSContext* context, const JSErrorReport& report, VxCore::Error::Entry& entry)
{
    if (report.errorNumber != JSMSG_REDECLARED_VAR || report.lineno != 1 || entry.source.isEmpty())
        return;
    const std::string_view message = report.message().c_str();
    const VxCore::String name(std::string(message.substr(message.rfind(' ') + 1)));
    const VxCore::String text = u"let " + name + u";" + Includes::replace(entry.source);
    JS::SourceText<char16_t> source;
    JS::RootedValue error(context);
    if (!source.init(context, text.data(), text.length(), JS::SourceOwnership::Borrowed)
        || JS::Compile(context, JS::CompileOptions(context), source)
        || !JS_GetPendingException(context, &error) || !error.isObject())
        return JS_ClearPendingException(context);
    JS_ClearPendingException(context);
    JS::RootedObject object(context, &error.toObject());
    if (const JSErrorReport* found = JS_ErrorFromException(context, object))
        entry.line = static_cast<int>(found->lineno) - 1;
}

// What is wrong with a line that begins with "#"; empty for any other error. The parser takes the word behind
// it for a private name of a class.
VxCore::String describeDirective(const JSErrorReport& report)
{
    if (report.errorNumber != JSMSG_ILLEGAL_PRIVATE_NAME && report.errorNumber != JSMSG_MISSING_PRIVATE_NAME)
        return {};
    const std::u16string_view line(report.linebuf(), report.linebufLength());
    const std::size_t start = line.find_first_not_of(u" \t");
    if (start == line.npos || line[start] != u'#')
        return {};
    // In the text of a script it would have been replaced.
    return Includes::replace(line) != line ? u"A text for eval cannot have an #include"
                                           : u"The only directive is #include \"FILE\"";
}

}

VxCore::Error::Entry takeException(JSContext* context, const ScriptSources& sources)
{
    JS::ExceptionStack exception(context);
    // The library throws a mere text then.
    const bool isMemoryExhausted = JS_IsThrowingOutOfMemory(context);
    if (!JS_IsExceptionPending(context) || !JS::StealPendingExceptionStack(context, &exception))
        return VxCore::Error(VxCore::kScriptStopped).getTop();
    if (isMemoryExhausted)
        return VxCore::Error(VxCore::kOutOfMemory).getTop();

    VxCore::Error::Entry entry { VxCore::kFailed, {} };
    JS::ErrorReportBuilder builder(context);
    if (builder.init(context, exception, JS::ErrorReportBuilder::WithSideEffects)) {
        const JSErrorReport& report = *builder.report();
        std::string_view name = report.filename ? report.filename : "";
        entry.code = codeOf(report);
        if (!locateEvaluated(context, exception, report, sources, entry) && tellsItsPlace(context, exception))
            locate(sources, name, report.lineno, entry);
        locateRedeclaration(context, report, entry);
        entry.message = describeDirective(report);
        if (!entry.message.isEmpty())
            return entry;
    }
    if (entry.source.isEmpty())
        locateCaller(context, exception, sources, entry);
    describe(context, exception.exception(), entry);
    return entry;
}

}
