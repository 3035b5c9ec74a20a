#pragma once

#include <condition_variable>
#include <mutex>

namespace VxScript {

// What the script library does beside the scripts, such as collecting and compiling. The threads for it start
// when there is something to do: most scripts end before. They stay until the process is gone, and so must
// this object.
class HelperThreads
{
public:
    // Before there is a context.
    void offer(std::size_t stackSize);
    // Waits until no thread works in the library any more.
    void finish();

private:
    void addTask();
    void addThread();
    void work();

    std::mutex m_mutex;
    std::condition_variable m_hasTask;
    std::condition_variable m_isQuiet;
    std::size_t m_tasks = 0;
    std::size_t m_threads = 0;
    std::size_t m_idle = 0;
};

}
