#pragma once

#include "standins/windows/kernel/kernel_object.h"
#include <chrono>
#include <deque>
#include <mutex>
#include <string>
#include <string_view>

// A mailslot is a folder that only its owner can enter. Each message is a file that gets its place in the
// order, and its final name, when it is whole. Then its author rings the bell, a pipe in there. The program
// that serves the name holds a lock on that, so that the name is free again as soon as the process is gone.
// One that ends it moves the folder away first: whoever is still writing fails, and tries again elsewhere.
class Mailslot : public KernelObject
{
public:
    // Null with the last error set.
    static std::shared_ptr<Mailslot> create(std::u16string_view name, DWORD maximumSize);
    // What is still there goes with the slot.
    ~Mailslot() override;

    struct Waiting
    {
        std::size_t count;
        DWORD nextSize;
    };
    Waiting getWaiting();
    // Its folder may be deleted, with all that is kept. Then no program can write to it any more. This is
    // asked all the time, so the folder is looked up only now and then.
    bool isGone();
    BOOL read(void* buffer, DWORD size, DWORD& sizeRead) override;
    // The name is free then, and what has come can still be read.
    bool closeToMail();

private:
    Mailslot(std::string folder, int bell, DWORD maximumSize);
    void lookForMessages();
    bool isThere() const;

    std::string m_folder;
    int m_bell;
    DWORD m_maximumSize;
    std::mutex m_lock;
    std::deque<std::string> m_waiting;
    // Whether it is worth a search.
    bool m_mayHoldMore = true;
    bool m_isClosed = false;
    std::chrono::steady_clock::time_point m_nextCheck;
};

bool isMailslotName(std::u16string_view path);
// The other end, for writing. Null with the last error set when no program serves the name.
std::shared_ptr<KernelObject> openMailslot(std::u16string_view name, DWORD access, DWORD disposition);
