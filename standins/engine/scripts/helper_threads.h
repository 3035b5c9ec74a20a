#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace VxScript {

// What the script library does beside the scripts, such as collecting and compiling. The threads for it start
// when there is something to do: most scripts end before.
class HelperThreads
{
public:
    // Before there is a context. The library has to be gone before this object.
    void offer(std::size_t stackSize);

private:
    void addTask();
    void addThread();
    void work(std::stop_token stop);

    std::mutex m_mutex;
    std::condition_variable_any m_change;
    std::size_t m_tasks = 0;
    std::size_t m_idle = 0;
    std::vector<std::jthread> m_threads;
};

}
