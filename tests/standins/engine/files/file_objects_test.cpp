#include "standins/engine/file_disp.h"
#include "standins/windows/files.h"
#include "tests/standins/engine/script_fixture.h"
#include <sys/stat.h>

using namespace VxCore;

namespace {

class FileObjectsTest : public ScriptTest
{
protected:
    FileObjectsTest() { engine->addDispatcher(&m_files); }

    void expect(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        for (auto [script, result] : cases)
            EXPECT_EQ(run(script), result) << script;
    }

private:
    VxScript::FileDisp m_files;
};

}

TEST_F(FileObjectsTest, ReadAndWriteText)
{
    expect({
        { "var file = new File(Folder.temp + '/a b.txt'); file.open('w') && file.exists", "true" },
        { "file.writeln('one') && file.write('two', 2) && file.close() && file.length", "8" },
        { "file.open(); var lines = []; while (!file.eof) lines.push(file.readln()); file.close(); "
          "lines.join()",
            "one,two2" },
        { "file.open('r'); file.read(3) + file.read() + file.close()", "one\ntwo2true" },
        { "file.lineFeed = 'windows'; file.open('a'); file.write('\\n'); file.close(); file.length", "10" },
        { "file.encoding = 'BINARY'; file.open('w'); file.write('\\xFF\\0'); file.close(); file.length",
            "2" },
        { "[file.name, file.path, file.fsName, file.fullName, String(file), file.parent.name].join()",
            "a b.txt,/c/Temp,C:\\Temp\\a b.txt,/c/Temp/a%20b.txt,/c/Temp/a%20b.txt,Temp" },
        { "file.read() + '|' + file.error", "|Not open: C:\\Temp\\a b.txt" },
        { "new File('/c/Temp/missing').open('r')", "false" },
    });
}

TEST_F(FileObjectsTest, KnowTheLengthOfAPipeThatNobodyServes)
{
    ASSERT_EQ(mkfifo(toHostPath(u"C:\\Temp\\pipe").c_str(), 0600), 0);
    expect({ { "new File('/c/Temp/pipe').length", "0" } });
}

TEST_F(FileObjectsTest, ReadPiecesAsTheyReadAll)
{
    expect({
        { "var file = new File('/c/Temp/pieces.txt'); file.encoding = 'BINARY'; file.open('w');"
          "file.write('a\\r\\nb\\n\\xFC'); file.open('r'); file.readln() + '|' + file.read()",
            "a|b\n\xC3\xBC" },
        { "file = new File('/c/Temp/pieces.txt'); file.open('r');"
          "var pieces = []; while (!file.eof) pieces.push(file.read(2)); pieces.join('|')",
            "a\n|b\n|\xC3\xBC" },
        { "file.close() + file.encoding", "truewindows-1252" },
        { "var again = new File('/c/Temp/pieces.txt'); again.encoding = 'UTF-8'; again.open('w');"
          "again.write('\\xFC'); again.close(); file.open('r'); file.read()",
            "\xC3\xBC" },
        { "again.encoding = 'EBCDIC'", "55: Not supported: encoding EBCDIC" },
    });
}

TEST_F(FileObjectsTest, AreClosedWhenNobodyHasThem)
{
    expect({
        { "for (var i = 0, opened = 0; i < 5000; ++i) opened += new File('/c/Temp/many.txt').open('w'); "
          "opened",
            "5000" },
    });
}

TEST_F(FileObjectsTest, CanBeExtended)
{
    expect({
        { "class Log extends File {"
          "  lines = 0;"
          "  get last() { return this.name + this.lines }"
          "  line(text) { ++this.lines; return this.write(text + ';') }"
          "  write(text) { return super.write('- ' + text) } }"
          "var log = new Log('/c/Temp/log.txt'); log.open('w'); log.line('one'); log.line('two'); "
          "log.close();"
          "log.open('r'); [log.read(), log.last, log instanceof Log, log instanceof File].join()",
            "- one;- two;,log.txt2,true,true" },
        { "typeof new File('/c/Temp/log.txt').line", "undefined" },
    });
}

TEST_F(FileObjectsTest, WorkOnFolders)
{
    expect({
        { "var folder = new Folder('/c/Temp/x/y'); folder.exists + ' ' + folder.create() + folder.exists",
            "false truetrue" },
        { "folder.create()", "true" },
        { "for (const name of ['b.txt', 'a.txt', 'c.jsx']) { const f = File(folder + '/' + name);"
          " f.open('w'); f.close() } Folder(folder + '/sub').create()",
            "true" },
        { "folder.getFiles().map(entry => entry.name + (entry instanceof Folder ? '/' : '')).join()",
            "a.txt,b.txt,c.jsx,sub/" },
        { "folder.getFiles('*.txt').length", "2" },
        { "folder.getFiles(entry => entry.name > 'b').map(entry => entry.name).join()", "b.txt,c.jsx,sub" },
        { "folder.getFiles(/^[ab]\\.TXT$/i).length", "2" },
        { "folder.getFiles(/\\./g).length", "3" },
        { "new Folder('').getFiles().length", "0" },
        { "folder.getFiles(entry => nosuch)", "2: nosuch is not defined" },
        { "var file = File(folder + '/a.txt'); file.copy(folder + '/d.txt') && file.rename('e.txt') && "
          "file.name",
            "e.txt" },
        { "file.rename('E.txt') && folder.getFiles('*.txt').map(entry => entry.name).join()",
            "E.txt,b.txt,d.txt" },
        { "file.rename('b.txt') + file.error",
            "falseThere is already a file or folder of that name: C:\\Temp\\x\\y\\b.txt" },
        { "file.copy('/c/Temp/none/x/a.txt') + file.error",
            "falseFile or folder does not exist: C:\\Temp\\none" },
        { "file.rename('none/a.txt') + file.error",
            "falseFile or folder does not exist: C:\\Temp\\x\\y\\none" },
        { "file.copy('') + file.error", "falseFile or folder does not exist" },
        { "file.copy(folder) + file.error", "falseAccess denied: C:\\Temp\\x\\y" },
        { "var gone = File(folder + '/gone'); gone.copy('/c/Temp/a.txt') + gone.error",
            "falseFile or folder does not exist: C:\\Temp\\x\\y\\gone" },
        { "folder.remove() + folder.error", "falseThe folder is not empty: C:\\Temp\\x\\y" },
        { "folder.rename('Y') && folder.rename('y') && folder.name", "y" },
        { "File(folder + '/d.txt').remove() && file.remove() && file.exists", "false" },
        { "folder.remove() + ' ' + folder.getFiles().length", "false 3" },
        { "Folder.temp.exists && Folder.desktop instanceof Folder", "true" },
        { "[File('~/Desktop/a.txt').parent.fsName == Folder.desktop.fsName, Folder('~').name == "
          "Folder.desktop.parent.name]",
            "true,true" },
        { "file = new File('/c/Temp/new/a.txt'); file.parent.exists + ' ' + file.parent.create()",
            "false true" },
        { "file.parent.remove() && file.parent.parent instanceof Folder && file instanceof File", "true" },
    });
}
