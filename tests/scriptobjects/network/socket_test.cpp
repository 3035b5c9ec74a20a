/*
 * Tests the script class Socket over real local connections. The constructor registers the
 * dispatcher and leaves two connected ends, a and b, as globals in the engine, along with the
 * functions hear and join for making more. Both ends live in one script on one thread, so what one
 * end writes must be sent or buffered before the other reads. Variables last from one run to the
 * next within a test, so the order of the cases matters.
 */
#include "scriptobjects/network/socket_object.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

using namespace std::string_literals;

class SocketTest : public ScriptTest
{
protected:
    SocketTest()
    {
        // Sockets must be known before the script below creates them. Its search begins at a port
        // from 42000 to 61999 that depends on the clock, and goes up by one until listen succeeds.
        engine->addDispatcher(&m_sockets);
        // A port that is free now, and both ends of a connection over it.
        run(R"(
            function hear(encoding) {
                for (var port = 42000 + Date.now() % 20000, ear = new Socket(); !ear.listen(port, encoding);)
                    port++;
                ear.port = port;
                return ear;
            }
            function join(encoding) {
                var ear = hear(encoding), a = new Socket(), b;
                if (!a.open('127.0.0.1:' + ear.port, encoding)) throw Error(a.error);
                while (!(b = ear.poll()));
                a.timeout = b.timeout = 1;
                return [a, b];
            }
            var ends = join('UTF-8'), a = ends[0], b = ends[1];
        )");
    }

    // The engine is given its address, so it is a member and not a local of the constructor.
    VxObjects::SocketDispatcher m_sockets;
};

TEST_F(SocketTest, CarriesText)
{
    // The cases build on each other. The text for read(15) has 13 plain characters and an emoji
    // that counts as two. A line that times out returns what has come, half, and b is then no
    // longer connected; a notices this when asked for eof.
    const std::pair<const char*, const char*> cases[] = {
        { "a.write('abc\\r\\ndef'); [b.readln(), b.read()].join('|')", "abc|def" },
        { "a.writeln('one', 2)", "5" },
        { "b.readln()", "one2" },
        { "a.write('Größe: 3 µm, 😀'); b.read(15)", "Größe: 3 µm, 😀" },
        { "b.timeout = 0; b.read()", "" },
        { "b.error", "" },
        { "b.timeout = -5; b.timeout", "0" },
        { "b.timeout = 1; a.write('half'); [b.readln(), b.error.split(':')[0]].join('|')", "half|Timed out" },
        { "b.error = ''; b.error", "" },
        { "[a.connected, b.eof].join()", "true,true" },
        { "[b.connected, a.eof, a.connected].join()", "false,true,false" },
        { "[a.read(), a.error].join('|')", "|Not open" },
    };
    for (auto [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}

// What comes in blocks is cut anywhere.
TEST_F(SocketTest, KeepsCharactersAndLargeTextsWhole)
{
    // In UTF-8 the single byte of x shifts each two-byte é to an odd offset, so a block of even
    // size cuts one in half. A write that fails adds 0 to sent, and the same piece is tried again.
    for (const char* encoding : { "UTF-8", "UTF-16LE", "BINARY" })
        EXPECT_EQ(run(("ends = join('"s + encoding + R"(');
            var text = 'x' + new Array(300000).join('é'), got = '';
            ends[0].timeout = 0;
            // The other end does not read yet: the rest is sent in turns.
            for (var sent = 0; got.length < text.length;) {
                if (sent < text.length)
                    sent += ends[0].write(text.substr(sent, 1000)) && 1000;
                got += ends[1].read();
            }
            got === text)")
                          .c_str()),
            "true")
            << encoding;
}

// The head of an answer is text, and what follows may be an image.
TEST_F(SocketTest, SendsAndReadsLinesBeforeBytes)
{
    // Two lines are read as text, then b changes its encoding with three bytes still to come.
    // These must arrive as sent, with the zero byte and without any change to line ends.
    EXPECT_EQ(run(R"(
        a.encoding = 'BINARY';
        a.write('head\r\n\r\n\r\0\r');
        var head = [b.readln(), b.readln()];
        b.encoding = 'BINARY';
        [head, escape(b.read(3))].join())"),
        "head,,%0D%00%0D");
    // A text encoding sends a lone CR as LF but keeps the pair CR LF, which makes six bytes.
    EXPECT_EQ(run("a.encoding = 'UTF-8'; a.write('x\\r\\ny\\rz'); escape(b.read(6))"), "x%0D%0Ay%0Az");
}

TEST_F(SocketTest, ReadsToTheEndOfAConnection)
{
    // The last character is not whole.
    EXPECT_EQ(run(R"(
        var ends = join('UTF-8'), text = '';
        ends[0].encoding = 'BINARY';
        ends[0].write('caf\xC3');
        ends[0].close();
        while (!ends[1].eof)
            text += ends[1].read();
        text)"),
        "caf\uFFFD");
    // What was sent before the close can still be read. The read asks for 100 characters but
    // returns the 10 there are when the connection ends.
    EXPECT_EQ(run("a.write('last words'); a.close(); [b.read(100), b.eof, b.read()].join('|')"),
        "last words|true|");
}

TEST_F(SocketTest, TellsWhatFailed)
{
    // Failures to connect or listen answer false, with the reason for open in error. An unknown
    // encoding falls back to UTF-8, and the last case shows that a listening socket also takes
    // IPv6.
    const std::pair<const char*, const char*> cases[] = {
        { "new Socket().poll()", "null" },
        { "s = Socket(); [s.open('127.0.0.1:1'), s.error].join('|')", "false|No connection: 127.0.0.1:1" },
        { "[s.open('nowhere'), s.error].join('|')", "false|No connection: nowhere" },
        { "s.encoding = 'Klingon'; s.encoding", "UTF-8" },
        { "ear = hear(); s.listen(ear.port)", "false" },
        { "[s.open('[::1]:' + ear.port), s.connected].join()", "true,true" },
    };
    for (auto [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
    // A port above 65535 is a script error, not just a false result.
    EXPECT_THAT(run("s.listen(70000)"), testing::StartsWith("41"));
}

TEST_F(SocketTest, ObeysTheEnginesRestrictions)
{
    // With 6 a Socket can still be made but neither opened nor set to listen; with 1 even making
    // it fails.
    engine->setRestrictions(6);
    EXPECT_THAT(run("s = new Socket(); s.open('127.0.0.1:1')"), testing::StartsWith("53"));
    EXPECT_THAT(run("s.listen(4000)"), testing::StartsWith("53"));
    engine->setRestrictions(1);
    EXPECT_THAT(run("new Socket()"), testing::StartsWith("53"));
}

}
