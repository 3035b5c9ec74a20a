#pragma once

#include <csignal>
#include <sys/resource.h>

// As on a full disk, for as long as it lives.
class SmallFilesOnly
{
public:
    explicit SmallFilesOnly(rlim_t size)
    {
        getrlimit(RLIMIT_FSIZE, &m_former);
        const rlimit limit { size, m_former.rlim_max };
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~SmallFilesOnly()
    {
        setrlimit(RLIMIT_FSIZE, &m_former);
        std::signal(SIGXFSZ, m_formerHandler);
    }

private:
    rlimit m_former = {};
    void (*m_formerHandler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
