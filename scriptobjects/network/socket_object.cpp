#include "scriptobjects/network/socket_object.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::kMethodMember;
using VxCore::kReadOnlyMember;
using VxCore::kReadWriteMember;
using VxCore::String;
using VxCore::Variant;

namespace {

// What an engine may keep its scripts from.
enum Restriction : uint32_t {
    kNoSockets = 1,
    kNoConnecting = 2,
    kNoListening = 4,
};

bool isForbidden(Restriction restriction)
{
    const VxScript::Engine* engine = VxScript::Engine::getCurrent();
    return engine && (engine->getRestrictions() & restriction);
}

}

struct MySocket::Members
{
    static bool finish(MySocket& object, int code)
    {
        object.m_error = code;
        return code == VxCore::kDone;
    }

    static void requireAllowed(MySocket& object, Restriction restriction)
    {
        if (!isForbidden(restriction))
            return;
        object.m_error = VxCore::kAccessDenied;
        throw Error(VxCore::kAccessDenied);
    }

    template <auto Getter> static void read(MySocket& object, Variant& value)
    {
        value = (object.m_socket.*Getter)();
    }

    static void getError(MySocket& object, Variant& value)
    {
        Error error;
        if (object.m_error != VxCore::kDone)
            error.pushWithArgument(object.m_error, object.m_socket.getHost());
        value = error.getFullText();
    }
    static void clearError(MySocket& object, const Variant&) { object.m_error = VxCore::kDone; }
    static void setEncoding(MySocket& object, const Variant& value)
    {
        object.m_socket.setEncoding(value.toString());
    }
    static void setTimeout(MySocket& object, const Variant& value)
    {
        object.m_socket.setTimeout(value.toInteger());
    }

    static void open(MySocket& object, const BasicArray& arguments, Variant& result)
    {
        requireAllowed(object, kNoConnecting);
        const bool isOpen = finish(object, object.m_socket.open(arguments[0].toString()));
        if (isOpen && !arguments[1].isMissing())
            object.m_socket.setEncoding(arguments[1].toString());
        result = isOpen;
    }

    static void listen(MySocket& object, const BasicArray& arguments, Variant& result)
    {
        requireAllowed(object, kNoListening);
        if (const int code = arguments[0].validate(1, 65535))
            throw Error(code);
        if (!arguments[1].isMissing())
            object.m_socket.setEncoding(
                VxCore::Encoding::find(arguments[1].toString()) ? arguments[1].toString() : String("ASCII"));
        result = finish(object, object.m_socket.listen(arguments[0].toInteger()));
    }

    static void poll(MySocket& object, const BasicArray&, Variant& result)
    {
        requireAllowed(object, kNoListening);
        const auto connection = VxCore::Ref<MySocket>::adopt(new MySocket);
        result = object.m_socket.accept(connection->m_socket) ? Variant(connection.get()) : Variant(nullptr);
    }

    static void close(MySocket& object, const BasicArray&, Variant& result)
    {
        result = finish(object, object.m_socket.close());
    }

    static void readText(MySocket& object, const BasicArray& arguments, Variant& result)
    {
        const int count = arguments[0].isMissing() ? 0 : arguments[0].toInteger();
        readAmount(
            object, result, count == 0 ? Socket::Amount::Available : Socket::Amount::Characters, count);
    }
    static void readLine(MySocket& object, const BasicArray&, Variant& result)
    {
        readAmount(object, result, Socket::Amount::Line, 0);
    }
    static void readAmount(MySocket& object, Variant& result, Socket::Amount amount, int count)
    {
        String text;
        finish(object,
            count < 0 ? object.m_socket.read(text, Socket::Amount::Line)
                      : object.m_socket.read(text, amount, static_cast<std::size_t>(count)));
        result = text;
    }

    template <bool EndsLine> static void write(MySocket& object, const BasicArray& texts, Variant& result)
    {
        String whole;
        for (const Variant& text : texts)
            whole += text.toString();
        if (EndsLine)
            whole += u'\n';
        int sentBytes = 0;
        finish(object, object.m_socket.write(whole, sentBytes));
        result = sentBytes;
    }

    static constexpr Plexa::ComponentRow<MySocket> kRows[] = {
        { "host", 1, kReadOnlyMember, "string", read<&Socket::getHost> },
        { "encoding", 2, kReadWriteMember, "string", read<&Socket::getEncoding>, setEncoding },
        { "error", 3, kReadWriteMember, "string", getError, clearError },
        { "eof", 4, kReadOnlyMember, "boolean", read<&Socket::isAtEnd> },
        { "connected", 5, kReadOnlyMember, "boolean", read<&Socket::isConnected> },
        { "timeout", 6, kReadWriteMember, "number", read<&Socket::getTimeout>, setTimeout },
        { "open", 7, kMethodMember, "boolean,host:string", open },
        { "listen", 8, kMethodMember, "boolean,port:number", listen },
        { "close", 9, kMethodMember, "boolean", close },
        { "read", 10, kMethodMember, "string,count:number", readText },
        { "readln", 11, kMethodMember, "string,count:number", readLine },
        { "write", 12, kMethodMember, "boolean,text:string", write<false> },
        { "writeln", 13, kMethodMember, "boolean,text:string", write<true> },
        { "poll", 14, kMethodMember, "Socket", poll },
    };
    static const Table kTable;
};

constinit const MySocket::Table MySocket::Members::kTable(kRows);

MySocket::MySocket()
    : TMemoryHolder("Socket", Members::kTable)
{
}

int MySocket::clone(LiveObject*& copy)
{
    copy = new MySocket;
    return VxCore::kDone;
}

int MySocket::initialize(const BasicArray&, Error*)
{
    return isForbidden(kNoSockets) ? VxCore::kAccessDenied : int { VxCore::kDone };
}

void SocketDispatcher::attach(VxScript::Engine& engine)
{
    engine.getService<VxScript::LiveObjectAPI>()->addClass(VxCore::Ref<MySocket>::adopt(new MySocket).get());
}

}
