#pragma once

#include "standins/engine/string.h"
#include <cstdint>

// In the active document.
bool isAnythingSelected();

// Puts the selection of the active document back at the end. A channel keeps it in the meantime: where the
// editor refuses that, this throws, and nothing is lost.
class CLxSelectionSaver
{
public:
    CLxSelectionSaver();
    CLxSelectionSaver(const CLxSelectionSaver&) = delete;
    CLxSelectionSaver& operator=(const CLxSelectionSaver&) = delete;
    ~CLxSelectionSaver();

private:
    uint32_t m_documentID;
    VxCore::String m_channelName;
    bool m_isSaved;
};
