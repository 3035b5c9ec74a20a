#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Tells the requests to close the window apart. The window manager asks again and again while its keys for
// that are held, and the last of these requests arrive when the keys are up. Each would close another dialog.
class CloseRequests
{
public:
    // Both take what is down on the keyboard, empty when nothing is, and the time in milliseconds.
    void followKeys(const std::string& held, uint32_t now);
    bool isNew(const std::string& held, uint32_t now);
    bool areKeysHeld() const { return m_areKeysHeld; }

private:
    std::string m_keys;
    bool m_areKeysHeld = false;
    std::optional<uint32_t> m_last;
};
