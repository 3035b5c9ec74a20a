#include "standins/engine/error.h"

#include "standins/engine/error_texts.h"
#include "standins/engine/localizer.h"
#include "standins/engine/variant.h"

namespace VxCore {

namespace {

String messageOf(int code, const String& value)
{
    String text;
    Localizer::getErrorMessage(code, text);
    return ErrorTexts::fillIn(std::move(text), value);
}

}

Error::Error(int code)
{
    push(code);
}

Error::Error(int code, const String& message)
{
    push(code, message);
}

Error::~Error() = default;
Error::Error(const Error&) = default;
Error::Error(Error&&) noexcept = default;
Error& Error::operator=(const Error&) = default;
Error& Error::operator=(Error&&) noexcept = default;

void Error::push(int code)
{
    push(code, messageOf(code, {}));
}

void Error::push(int code, const String& message)
{
    push(Entry { code, message });
}

void Error::pushWithArgument(int code, const Variant& argument)
{
    push(code, messageOf(code, argument.toString()));
}

void Error::push(Entry entry)
{
    m_entries.push_back(std::move(entry));
}

void Error::push(const Error& error)
{
    // By index: the error may be this one.
    for (std::size_t i = 0, count = error.m_entries.size(); i < count; ++i)
        push(Entry(error.m_entries[i]));
}

void Error::locate(const String& source, int line, int offset)
{
    if (isEmpty() || m_entries.back().line >= 0)
        return;
    m_entries.back().source = source;
    m_entries.back().line = line;
    m_entries.back().offset = offset;
}

String Error::getFullText() const
{
    String text;
    for (auto entry = m_entries.rbegin(); entry != m_entries.rend(); ++entry) {
        if (entry != m_entries.rbegin())
            text += u"\n- ";
        text += entry->message;
    }
    return text;
}

void Error::defineError(int code, const String& text, const String& second)
{
    ErrorTexts::define(code, text, second);
}

void Error::undefineError(int code)
{
    ErrorTexts::undefine(code);
}

bool Error::getErrorDefinition(int code, String& text, String& second)
{
    const String* found = ErrorTexts::find(code);
    if (!found)
        return false;
    text = ErrorTexts::fillIn(*found, {});
    second = *ErrorTexts::findSecond(code);
    return true;
}

}
