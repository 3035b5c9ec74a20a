#pragma once

#include "scriptobjects/linkora/vo_lock.h"
#include "scriptobjects/linkora/vo_string.h"
#include "standins/windows/types.h"
#include <memory>
#include <optional>

namespace VxObjects {

// The mailslot of an endpoint: texts that other programs of the same user have written to its name.
class InterAppStream : public VoLockable
{
public:
    static constexpr int kMostCopies = 8;
    // Serves the name. When a first copy of the program has it, the first free one of "name_1" to "name_8".
    // Null when there is none.
    static std::shared_ptr<InterAppStream> openStream(std::string_view name);
    static bool isServed(std::string_view name);
    // Whether programs can get messages at all: mailslots need a home folder that can be written.
    static bool canBeServed();
    // False also when there is no way to write now, such as with too many files open.
    static bool send(std::string_view target, std::string_view text);

    explicit InterAppStream(std::string_view name);
    ~InterAppStream();

    const VoString& getName() const { return m_name; }
    bool isValid() const;
    bool hasPending() const;
    // The next text, whole.
    std::optional<VoString> readOne();
    // The name is free then. What has come before can still be read, and nothing is missed.
    void stopReceiving();

private:
    void reopen();

    const VoString m_name;
    HANDLE m_mailslot;
    bool m_isReceiving = true;
};

}
