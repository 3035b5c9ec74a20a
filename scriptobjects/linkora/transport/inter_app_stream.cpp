#include "scriptobjects/linkora/transport/inter_app_stream.h"

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/transport/identity.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"

namespace VxObjects {

namespace {

// Users do not reach each other.
VoString mailslotOf(std::string_view name)
{
    return ("\\\\.\\mailslot\\oxbel\\" + getUserID() + "\\").append(name);
}

HANDLE createMailslot(const VoString& name)
{
    // Twice the largest body: headers have room enough.
    constexpr DWORD kLargestText = 2 * Linkora::Message::kLargestBody;

    return CreateMailslotA(mailslotOf(name).c_str(), kLargestText, 0, nullptr);
}

// Not found when no program serves the name.
HANDLE openForWriting(std::string_view name)
{
    return CreateFileA(mailslotOf(name).c_str(), GENERIC_WRITE, FILE_SHARE_READ, nullptr, OPEN_EXISTING,
        FILE_ATTRIBUTE_NORMAL, nullptr);
}

}

std::shared_ptr<InterAppStream> InterAppStream::openStream(std::string_view name)
{
    if (name.empty())
        return nullptr;
    auto stream = std::make_shared<InterAppStream>(name);
    Linkora::Specifier specifier(name);
    if (stream->isValid() || !specifier.getInstance().empty())
        return stream->isValid() ? stream : nullptr;
    for (int copy = 1; copy <= kMostCopies; ++copy) {
        specifier.setInstance(std::to_string(copy));
        stream = std::make_shared<InterAppStream>(specifier.getText());
        if (stream->isValid())
            return stream;
    }
    return nullptr;
}

bool InterAppStream::isServed(std::string_view name)
{
    const HANDLE mailslot = openForWriting(name);
    if (mailslot == INVALID_HANDLE_VALUE)
        return GetLastError() != ERROR_FILE_NOT_FOUND && GetLastError() != ERROR_PATH_NOT_FOUND;
    CloseHandle(mailslot);
    return true;
}

bool InterAppStream::canBeServed()
{
    const InterAppStream trial("trial-1.0");
    return trial.isValid() || GetLastError() == ERROR_ALREADY_EXISTS;
}

bool InterAppStream::send(std::string_view target, std::string_view text)
{
    const HANDLE mailslot = openForWriting(target);
    if (mailslot == INVALID_HANDLE_VALUE)
        return false;
    DWORD written = 0;
    const BOOL isDone = WriteFile(mailslot, text.data(), static_cast<DWORD>(text.size()), &written, nullptr);
    CloseHandle(mailslot);
    return isDone && written == text.size();
}

InterAppStream::InterAppStream(std::string_view name)
    : m_name(name)
    , m_mailslot(createMailslot(m_name))
{
}

InterAppStream::~InterAppStream()
{
    if (m_mailslot != INVALID_HANDLE_VALUE)
        CloseHandle(m_mailslot);
}

bool InterAppStream::isValid() const
{
    ObjectLock lock(*this);
    return m_mailslot != INVALID_HANDLE_VALUE;
}

void InterAppStream::reopen()
{
    if (m_mailslot != INVALID_HANDLE_VALUE)
        CloseHandle(m_mailslot);
    renewIdentity();
    m_mailslot = createMailslot(m_name);
}

bool InterAppStream::hasPending() const
{
    ObjectLock lock(*this);
    DWORD count = 0;
    return m_mailslot != INVALID_HANDLE_VALUE
        && GetMailslotInfo(m_mailslot, nullptr, nullptr, &count, nullptr) && count > 0;
}

std::optional<VoString> InterAppStream::readOne()
{
    ObjectLock lock(*this);
    DWORD size = 0;
    DWORD count = 0;
    // The mailslot goes when the user deletes the folder in which this program keeps all that it has.
    if (!GetMailslotInfo(m_mailslot, nullptr, &size, &count, nullptr) && m_isReceiving)
        reopen();
    if (count == 0)
        return {};
    VoString text(size, '\0');
    DWORD read = 0;
    if (!ReadFile(m_mailslot, text.data(), size, &read, nullptr) || read != size)
        return {};
    return text;
}

void InterAppStream::stopReceiving()
{
    ObjectLock lock(*this);
    m_isReceiving = false;
    closeToMail(m_mailslot);
}

}
