#include "standins/engine/file_disp.h"
#include "tests/standins/engine/script_fixture.h"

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

TEST_F(FileObjectsTest, WorkOnFolders)
{
    expect({
        { "var folder = new Folder('/c/Temp/x/y'); folder.exists + ' ' + folder.create() + folder.exists",
            "false truetrue" },
        { "for (const name of ['b.txt', 'a.txt', 'c.jsx']) { const f = File(folder + '/' + name);"
          " f.open('w'); f.close() } Folder(folder + '/sub').create()",
            "true" },
        { "folder.getFiles().map(entry => entry.name + (entry instanceof Folder ? '/' : '')).join()",
            "a.txt,b.txt,c.jsx,sub/" },
        { "folder.getFiles('*.txt').length", "2" },
        { "folder.getFiles(entry => entry.name > 'b').map(entry => entry.name).join()", "b.txt,c.jsx,sub" },
        { "folder.getFiles(/^[ab]\\.TXT$/i).length", "2" },
        { "folder.getFiles(entry => nosuch)", "2: nosuch is not defined" },
        { "var file = File(folder + '/a.txt'); file.copy(folder + '/d.txt') && file.rename('e.txt') && "
          "file.name",
            "e.txt" },
        { "File(folder + '/d.txt').remove() && file.remove() && file.exists", "false" },
        { "folder.remove() + ' ' + folder.getFiles().length", "false 3" },
        { "Folder.temp.exists && Folder.desktop instanceof Folder", "true" },
        { "file = new File('/c/Temp/new/a.txt'); file.parent.exists + ' ' + file.parent.create()",
            "false true" },
        { "file.parent.remove() && file.parent.parent instanceof Folder && file instanceof File", "true" },
    });
}
