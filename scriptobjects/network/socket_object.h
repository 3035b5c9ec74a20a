#pragma once

#include "exposure/component_table.h"
#include "exposure/memory_holder.h"
#include "scriptobjects/network/socket.h"
#include "standins/engine/engine.h"

namespace VxObjects {

// What scripts hold as a "Socket". Nothing here throws for the network's sake: a method answers false, null
// or the text that came, and "error" tells why.
class MySocket : public Plexa::TMemoryHolder<Plexa::TableObject<MySocket>>
{
public:
    static constexpr const char* kHelpText = "A connection to another program: `new Socket()`. `open` takes "
                                             "the host and its port, `\"localhost:80\"`.";

    MySocket();

    // The system's buffers. Scripts forget to close sockets, too, and a process may have only so many.
    std::size_t getHeldMemory() const override { return 100000; }
    int clone(LiveObject*& copy) override;
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;

private:
    struct Members;

    Socket m_socket;
    int m_error = VxCore::kDone;
};

// Gives an engine's scripts the class.
class SocketDispatcher : public VxScript::Dispatcher
{
public:
    void attach(VxScript::Engine& engine) override;
};

}
