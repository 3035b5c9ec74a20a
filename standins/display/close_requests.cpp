#include "standins/display/close_requests.h"

void CloseRequests::followKeys(const std::string& held, uint32_t now)
{
    if (!m_areKeysHeld)
        return;
    m_areKeysHeld = held == m_keys;
    m_last = now;
}

bool CloseRequests::isNew(const std::string& held, uint32_t now)
{
    constexpr uint32_t kLate = 300;
    const bool isPressedAgain = !m_areKeysHeld && !held.empty() && held == m_keys;
    const bool isLate = m_last && now - *m_last < kLate && !isPressedAgain;
    m_last = now;
    if (m_areKeysHeld || isLate)
        return false;
    m_keys = held;
    m_areKeysHeld = !held.empty();
    return true;
}
