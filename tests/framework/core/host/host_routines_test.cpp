#include "framework/core/host/host_routines.h"

#include <gmock/gmock.h>

namespace Zalmo {
namespace {

// Memory of the host, which has room for one handle and one buffer of at most 100 bytes.
int32_t handleSize = 0;
std::string calls;

HostMemoryHandle newHandle(int32_t size)
{
    handleSize = size;
    return size > 100 ? nullptr : reinterpret_cast<HostMemoryHandle>(&handleSize);
}

HostResult resize(HostMemoryHandle, int32_t size)
{
    return size > 100 ? -111 : 0;
}

HostResult newBuffer(int32_t size, HostBufferHandle* buffer)
{
    *buffer = size > 100 ? nullptr : reinterpret_cast<HostBufferHandle>(&handleSize);
    return size < 0 ? -50 : 0;
}

struct Record
{
    HostRoutineRecord head;
    void* routines[8];
};

class Plugin : public CLumivorexPlugin
{
public:
    ~Plugin() override { stop(); }
    const HostRoutineRecord* getHandleProcs() override
    {
        return handles.head.count ? &handles.head : nullptr;
    }
    const HostRoutineRecord* getBufferProcs() override
    {
        return buffers.head.count ? &buffers.head : nullptr;
    }

    Record handles {};
    Record buffers {};
};

template <class Function> void* pointerTo(Function* function)
{
    return reinterpret_cast<void*>(function);
}

template <class Call> int16_t errorOf(Call call)
{
    try {
        call();
        return 0;
    } catch (const CLumivorexError& error) {
        return error.result();
    }
}

TEST(HostRoutines, AnswerNothingWhereTheHostHasNone)
{
    using namespace HostRoutines;
    Plugin plugin;
    EXPECT_EQ(makeHandle(plugin, 8), nullptr);
    EXPECT_EQ(makeBuffer(plugin, 8), nullptr);
    EXPECT_EQ(lockHandle(plugin, nullptr, MoveHigh::Yes), nullptr);
    EXPECT_EQ(countResources(plugin, 'PiMI'), 0u);
    EXPECT_EQ(setHandleSize(plugin, nullptr, 8), 0);
    disposeRegularHandle(plugin, nullptr);

    // A record that ends before the routine, and one with a gap.
    plugin.handles = { { 1, 3 }, { nullptr, nullptr, nullptr, pointerTo(resize) } };
    EXPECT_EQ(setHandleSize(plugin, nullptr, 1000), 0);
    EXPECT_EQ(getHandleSize(plugin, nullptr), 0);
}

TEST(HostRoutines, ThrowWhatTheHostReports)
{
    using namespace HostRoutines;
    Plugin plugin;
    plugin.handles = { { 1, 4 },
        { pointerTo(newHandle), pointerTo(+[](HostMemoryHandle) { calls += "dispose "; }),
            pointerTo(+[](HostMemoryHandle) { return handleSize; }), pointerTo(resize), nullptr, nullptr,
            nullptr, pointerTo(+[](HostMemoryHandle) { calls += "dispose regular "; }) } };
    plugin.buffers = { { 1, 1 }, { pointerTo(newBuffer) } };

    HostMemoryHandle handle = makeHandle(plugin, 8);
    EXPECT_EQ(getHandleSize(plugin, handle), 8);
    EXPECT_NE(makeBuffer(plugin, 8), nullptr);
    EXPECT_EQ(errorOf([&] { makeHandle(plugin, 1000); }), -108);
    EXPECT_EQ(errorOf([&] { makeBuffer(plugin, 1000); }), -108);
    EXPECT_EQ(errorOf([&] { makeBuffer(plugin, -1); }), -50);
    EXPECT_EQ(errorOf([&] { setHandleSize(plugin, handle, 1000); }), -111);

    disposeRegularHandle(plugin, handle);
    plugin.handles.head.count = 8;
    disposeRegularHandle(plugin, handle);
    EXPECT_EQ(calls, "dispose dispose regular ");
}

}
}
