#include "framework/core/errors/exception.h"

#include "framework/core/errors/debug_report.h"
#include "standins/windows/errors.h"

namespace Zalmo {

namespace {

Notice noticeOf(const CException& exception)
{
    if (exception.isSilent())
        return Notice::None;
    return exception.shouldAlert() ? Notice::Alert : Notice::Beep;
}

}

CStr CException::messageKey() const
{
    return "$$$/Zalmo/Exception/Task=The operation could not be completed.";
}

CError::CError(const CStr& message, const CStr& explanation, Notice notice)
    : m_message(message)
    , m_explanation(explanation)
    , m_notice(notice)
{
}

CError::CError(const CStr& explanation, Notice notice)
    : CError({}, explanation, notice)
{
}

CError::CError(Notice notice)
    : m_notice(notice)
{
}

CError::CError(const CStr& message, const CException& cause)
    : CError(message, cause.getExplanation(), noticeOf(cause))
{
}

CError::CError(const CException& other)
    : CError(other.getMessage(), other)
{
}

CError::CError(const std::exception&)
    : CError(Notice::Alert)
{
}

CStr CSystemError::explanationKey() const
{
    if (m_code == ERROR_SUCCESS)
        return "$$$/Zalmo/SystemError/Win/Unknown=An unknown operating system error has occurred.";
    char16_t text[256];
    const DWORD length = FormatMessageW(FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS, nullptr,
        m_code, 0, text, std::size(text), nullptr);
    return { text, length };
}

CStr CDebugError::messageKey() const
{
    return m_message ? m_message : "An unknown debugging error was generated.";
}

CStr CDebugError::explanationKey() const
{
    if (!m_file)
        return "File not specified.";
    return CStr("File ") + m_file + ", Line " + CStr::fromUInt32(m_line) + ".";
}

}

namespace {

void throwWhen(bool failed, DWORD code, const char* report, const char* file, uint32_t line)
{
    if (!failed)
        return;
    if (file)
        Zalmo::reportDebugError(report, file, line, Zalmo::Then::GoOn);
    throw Zalmo::CSystemError(code);
}

}

void OSThrow(DWORD code, const char* file, uint32_t line)
{
    throwWhen(code != 0, code, "Exception thrown: \"CSystemError from OSThrow\".", file, line);
}

void OSThrowFalse(BOOL result, DWORD code, const char* file, uint32_t line)
{
    throwWhen(!result, code, "Exception thrown: \"CSystemError from OSThrowFalse\".", file, line);
}

void OSThrowZero(uint64_t result, DWORD code, const char* file, uint32_t line)
{
    throwWhen(result == 0, code, "Exception thrown: \"CSystemError from OSThrowZero\".", file, line);
}

void OSThrowNull(const void* pointer, const char* file, uint32_t line)
{
    throwWhen(
        !pointer, ERROR_OUTOFMEMORY, "Exception thrown: \"CSystemError from OSThrowNull\".", file, line);
}

void OSThrowLast(const char* file, uint32_t line)
{
    const DWORD code = GetLastError();
    throwWhen(code != 0, code, "Exception thrown: \"CSystemError from OSThrowLast\".", file, line);
}

void OSThrowLastFalse(BOOL result, const char* file, uint32_t line)
{
    throwWhen(
        !result, GetLastError(), "Exception thrown: \"CSystemError from OSThrowLastFalse\".", file, line);
}

void OSThrowLastZero(uint64_t result, const char* file, uint32_t line)
{
    throwWhen(
        result == 0, GetLastError(), "Exception thrown: \"CSystemError from OSThrowLastZero\".", file, line);
}

void OSThrowLastNull(const void* pointer, const char* file, uint32_t line)
{
    const DWORD code = GetLastError();
    throwWhen(!pointer, code ? code : ERROR_OUTOFMEMORY,
        "Exception thrown: \"CSystemError from OSThrowLastNull\".", file, line);
}
