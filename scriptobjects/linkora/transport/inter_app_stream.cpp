#include "scriptobjects/linkora/transport/inter_app_stream.h"

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/transport/identity.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"
#include <algorithm>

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
    constexpr int kMostCopies = 8;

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

bool InterAppStream::takeName(std::shared_ptr<InterAppStream>& stream, std::string_view name)
{
    // This is tried again and again, and making a mailslot begins with a folder.
    if (isServed(name))
        return false;
    const auto taken = std::make_shared<InterAppStream>(name);
    if (!taken->isValid())
        return false;
    if (!stream) {
        stream = taken;
        return true;
    }
    ObjectLock lock(*stream);
    stream->m_mailslots.push_back(std::move(taken->m_mailslots.back()));
    taken->m_mailslots.clear();
    return true;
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
    : m_mailslots { { VoString(name), createMailslot(VoString(name)) } }
{
}

InterAppStream::~InterAppStream()
{
    for (const Mailslot& mailslot : m_mailslots)
        if (mailslot.handle != INVALID_HANDLE_VALUE)
            CloseHandle(mailslot.handle);
}

VoString InterAppStream::getName() const
{
    ObjectLock lock(*this);
    return m_mailslots.back().name;
}

bool InterAppStream::isValid() const
{
    ObjectLock lock(*this);
    return m_mailslots.back().handle != INVALID_HANDLE_VALUE;
}

void InterAppStream::reopen(Mailslot& mailslot)
{
    if (mailslot.handle != INVALID_HANDLE_VALUE)
        CloseHandle(mailslot.handle);
    renewIdentity();
    mailslot.handle = createMailslot(mailslot.name);
}

bool InterAppStream::hasPending() const
{
    ObjectLock lock(*this);
    return std::ranges::any_of(m_mailslots, [](const Mailslot& mailslot) {
        DWORD count = 0;
        return mailslot.handle != INVALID_HANDLE_VALUE
            && GetMailslotInfo(mailslot.handle, nullptr, nullptr, &count, nullptr) && count > 0;
    });
}

std::optional<VoString> InterAppStream::readFrom(Mailslot& mailslot)
{
    DWORD size = 0;
    DWORD count = 0;
    // The mailslot goes when the user deletes the folder in which this program keeps all that it has.
    if (mailslot.handle == INVALID_HANDLE_VALUE
        || !GetMailslotInfo(mailslot.handle, nullptr, &size, &count, nullptr))
        reopen(mailslot);
    if (count == 0)
        return {};
    VoString text(size, '\0');
    DWORD read = 0;
    if (!ReadFile(mailslot.handle, text.data(), size, &read, nullptr) || read != size)
        return {};
    return text;
}

std::optional<VoString> InterAppStream::readOne()
{
    ObjectLock lock(*this);
    for (Mailslot& mailslot : m_mailslots)
        if (auto text = readFrom(mailslot))
            return text;
    return {};
}

}
