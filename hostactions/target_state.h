#pragma once

#include "hostactions/target_channels.h"
#include <optional>

class CLxHostReference;

// Which layer the editor works on.
class CLxTargetState
{
public:
    // Throws when there is none.
    static CLxTargetState capture();

    bool isCurrent() const;
    // Selects the layer again if another one is current now, and hides it again if it was hidden.
    void restore() const;

    uint32_t documentID() const { return m_documentID; }

private:
    CLxHostReference layerReference() const;
    bool select() const;
    void hide() const;

    uint32_t m_documentID = 0;
    uint32_t m_layerID = 0;
    bool m_isVisible = true;
};

// Scripts change any layer or channel, but the editor only the current one. Code that makes another one
// current restores the user's own with this, also after a failure.
class CLxTargetStateSaver
{
public:
    CLxTargetStateSaver()
        : CLxTargetStateSaver(readTargetChannels, selectChannels)
    {
    }
    CLxTargetStateSaver(const CLxTargetStateSaver&) = delete;
    CLxTargetStateSaver& operator=(const CLxTargetStateSaver&) = delete;
    ~CLxTargetStateSaver();

protected:
    using ReadChannels = ChannelIndices (*)();
    using RestoreChannels = void (*)(const ChannelIndices&);
    CLxTargetStateSaver(ReadChannels readChannels, RestoreChannels restoreChannels);

private:
    std::optional<CLxTargetState> m_state;
    ChannelIndices m_channels;
    RestoreChannels m_restoreChannels;
};

// The same with the visible channels in place of those that are worked on.
class CLxTargetVisibilitySaver : public CLxTargetStateSaver
{
public:
    CLxTargetVisibilitySaver()
        : CLxTargetStateSaver(readVisibleChannels, setVisibleChannels)
    {
    }
};
