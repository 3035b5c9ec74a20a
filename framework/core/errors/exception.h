#pragma once

#include "framework/core/text/string.h"
#include "standins/windows/types.h"
#include <exception>

namespace Zalmo {

// How the reporter tells the user of a failure.
enum class Notice : uint8_t { Alert, Beep, None };

// Base of the framework's exceptions: what went wrong, and why, as texts that the reporter localizes. They
// are thrown by value.
class CException
{
public:
    virtual ~CException() = default;

    virtual bool isSilent() const { return false; }
    virtual bool shouldAlert() const { return true; }
    virtual CStr getMessage() const { return messageKey(); }
    virtual CStr messageKey() const;
    virtual void setMessage(const CStr&) { }
    virtual CStr getExplanation() const { return explanationKey(); }
    virtual CStr explanationKey() const { return {}; }
    virtual void setExplanation(const CStr&) { }
};

// A failure with texts of its own.
class CError : public CException
{
public:
    explicit CError(const CStr& message, const CStr& explanation = {}, Notice = Notice::Alert);
    // Without a message the reporter shows the explanation in its place.
    CError(const CStr& explanation, Notice);
    explicit CError(Notice);
    // The cause gives the explanation.
    CError(const CStr& message, const CException& cause);
    explicit CError(const CException& other);
    // The standard library's texts are not for users.
    explicit CError(const std::exception&);

    bool isSilent() const override { return m_notice == Notice::None; }
    bool shouldAlert() const override { return m_notice == Notice::Alert; }
    CStr messageKey() const override { return m_message; }
    void setMessage(const CStr& message) override { m_message = message; }
    CStr explanationKey() const override { return m_explanation; }
    void setExplanation(const CStr& explanation) override { m_explanation = explanation; }

private:
    CStr m_message;
    CStr m_explanation;
    Notice m_notice;
};

// A call to the system failed; explained by the system's own text for the code.
class CSystemError : public CException
{
public:
    explicit CSystemError(DWORD code)
        : m_code(code)
    {
    }

    DWORD code() const { return m_code; }
    CStr explanationKey() const override;

private:
    DWORD m_code;
};

// A check of the code failed. The texts are literals.
class CDebugError : public CException
{
public:
    CDebugError(const char* message, const char* file, uint32_t line)
        : m_message(message)
        , m_file(file)
        , m_line(line)
    {
    }

    CStr messageKey() const override;
    CStr explanationKey() const override;

private:
    const char* m_message;
    const char* m_file;
    uint32_t m_line;
};

// Ends a call of the host with a result code and without a report.
class CPollenetError : public CException
{
public:
    explicit CPollenetError(int32_t code)
        : m_code(code)
    {
    }

    int32_t code() const { return m_code; }

private:
    int32_t m_code;
};

}

// These turn failed system calls into a CSystemError. With a file and a line the failure also goes into the
// debug log; the file is a literal.
void OSThrow(DWORD code, const char* file = nullptr, uint32_t line = 0);
void OSThrowFalse(BOOL result, DWORD code, const char* file = nullptr, uint32_t line = 0);
void OSThrowZero(uint64_t result, DWORD code, const char* file = nullptr, uint32_t line = 0);
void OSThrowNull(const void* pointer, const char* file = nullptr, uint32_t line = 0);
// The code is GetLastError's.
void OSThrowLast(const char* file = nullptr, uint32_t line = 0);
void OSThrowLastFalse(BOOL result, const char* file = nullptr, uint32_t line = 0);
void OSThrowLastZero(uint64_t result, const char* file = nullptr, uint32_t line = 0);
void OSThrowLastNull(const void* pointer, const char* file = nullptr, uint32_t line = 0);
