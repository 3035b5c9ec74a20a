/*
 * Gives scripts their classes File and Folder. Tables tie each script member to a small function,
 * which calls the FileObject, FolderObject or FolderClass behind it. Operations pass their outcome
 * through finish or finishCall, which set the error text and turn it into true or false. A file
 * opened by a script is a ScriptFile, counted so that forgotten ones can be collected before the
 * process runs out. FileDisp::attach registers the two classes; clone makes further objects and
 * initialize gives them their path.
 */
#include "standins/engine/files/file_objects.h"

#include "standins/engine/encoding.h"
#include "standins/engine/file_disp.h"
#include "standins/engine/folder.h"
#include "standins/engine/script_object.h"
#include "standins/engine/scripts/script_runtime.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/whole_files.h"
#include <algorithm>
#include <sys/resource.h>
#include <unistd.h>

namespace VxScript {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::FileSpec;
using VxCore::String;
using VxCore::Variant;

namespace {

// A value that already carries a path is used as it is; anything else is turned into text and read
// as a path.
FileSpec pathOf(const Variant& value)
{
    const FileSpec* path = value.getFileSpec();
    return path ? *path : FileSpec(value.toString());
}

// A file may be missing because its folder is.
FileSpec firstMissing(FileSpec place)
{
    // Climbs until a folder exists: for C:\a\b\c.txt with only C:\a present, the answer is C:\a\b.
    for (FileSpec above = place.getParent(); !above.isEmpty() && !above.exists(); above = above.getParent())
        place = above;
    return place;
}

// What the engine has no code for.
constexpr std::pair<DWORD, const char16_t*> kRefusals[] = {
    { ERROR_ALREADY_EXISTS, u"There is already a file or folder of that name: " },
    { ERROR_DIR_NOT_EMPTY, u"The folder is not empty: " },
};

}

// Success clears the text, so error tells about the latest operation only. For a missing file the
// message names the topmost missing folder, not the file below it.
bool PathObject::finish(int code, const FileSpec& place)
{
    error.clear();
    if (code == VxCore::kDone)
        return true;
    Error failure;
    failure.pushWithArgument(code, (code == VxCore::kFileNotFound ? firstMissing(place) : place).getPath());
    error = failure.getFullText();
    return false;
}

bool PathObject::finishCall(bool hasSucceeded, const FileSpec& target)
{
    if (hasSucceeded)
        return finish(VxCore::kDone);
    // The last error is read here and in the next statement, before the path conversion and access
    // get a chance to change it.
    const int code = VxCore::File::getLastFailure();
    const auto* refusal =
        std::ranges::find(kRefusals, GetLastError(), &std::pair<DWORD, const char16_t*>::first);
    // When the object's own path cannot be read, that is taken as the cause and named; otherwise
    // the message names the target. Copying a missing file thus names the source.
    const bool isReadable = access(toHostPath(path.getPath()).c_str(), R_OK) == 0;
    const FileSpec& place = isReadable ? target : path;
    if (refusal == std::end(kRefusals))
        return finish(code, place);
    error = refusal->second + place.getPath();
    return false;
}

bool PathObject::rename(const String& newName)
{
    // The new name is taken relative to the parent folder: "b.txt" for C:\a\x.txt gives
    // C:\a\b.txt, while a full path moves the file elsewhere.
    FileSpec target = path.getParent().changePath(newName);
    const bool isMoved = finishCall(MoveFileW(path.getPath().data(), target.getPath().data()), target);
    // The object follows the file only after success. finishCall has to run first, because it
    // still looks at the old path.
    if (isMoved)
        path = target;
    return isMoved;
}

VxCore::Ref<VxCore::LiveObject> PathObject::make(const FileSpec& path)
{
    // A path marked as a folder need not exist to become a FolderObject. Without the mark, what is
    // on disk decides, and a missing one becomes a FileObject.
    if (path.isMeantAsFolder() || path.isFolder())
        return VxCore::Ref<VxCore::LiveObject>::adopt(new FolderObject(path));
    return VxCore::Ref<VxCore::LiveObject>::adopt(new FileObject(path));
}

// Members.

namespace {

// A template, because the functions in a table take the concrete class. A signature names the type
// of the answer first, then the arguments.
template <class Object>
constexpr TableMember<Object> kPathMembers[] = {
    { .name = "name",
        .signature = "string",
        .get = [](Object& object) -> Variant { return object.path.getName(); } },
    { .name = "fullName",
        .signature = "string",
        .get = [](Object& object) -> Variant { return object.path.getAbsoluteURI(true); } },
    { .name = "fsName",
        .signature = "string",
        .get = [](Object& object) -> Variant { return object.path.getPath(); } },
    { .name = "path",
        .signature = "string",
        .get = [](Object& object) -> Variant { return object.path.getParent().getAbsoluteURI(true); } },
    { .name = "parent",
        .signature = "Folder",
        .get = [](Object& object) -> Variant {
            // The parent of a root is an empty path, which scripts see as null.
            FileSpec parent = object.path.getParent();
            return parent.isEmpty() ? Variant(nullptr) : Variant(parent);
        } },
    { .name = "error", .signature = "string", .get = [](Object& object) -> Variant { return object.error; } },
    { .name = "rename",
        .signature = "boolean,newName:string",
        .call = [](Object& object, const BasicArray& arguments) -> Variant {
            return object.rename(arguments[0].toString());
        } },
};

// One table of the members that both classes have and of those that follow.
template <class Object, std::size_t count>
constexpr auto withPathMembers(const TableMember<Object> (&members)[count])
{
    // The inner copy returns the place after the shared members, where the outer one goes on. For
    // File, 7 shared members and 13 of its own make 20.
    std::array<TableMember<Object>, count + std::size(kPathMembers<Object>)> all {};
    std::copy(std::begin(members), std::end(members),
        std::copy(std::begin(kPathMembers<Object>), std::end(kPathMembers<Object>), all.begin()));
    return all;
}

// The rows must stay in the order of their modes, from 1 without gaps, because the getter of
// lineFeed uses the mode less one as an index.
constexpr struct
{
    const char* name;
    int mode;
} kLineFeeds[] = { { "Macintosh", 1 }, { "Windows", 2 }, { "Unix", 3 } };

// These functions stay thin: state and error handling belong to FileObject, so that each operation
// sets error in one place.
constexpr auto kFileMembers = withPathMembers<FileObject>({
    { .name = "exists",
        .signature = "boolean",
        .get = [](FileObject& file) -> Variant { return file.path.isFile(); } },
    { .name = "length",
        .signature = "number",
        .get = [](FileObject& file) -> Variant { return file.getLength(); } },
    { .name = "eof",
        .signature = "boolean",
        .get = [](FileObject& file) -> Variant { return file.isAtEnd(); } },
    { .name = "encoding",
        .signature = "string",
        .get = [](FileObject& file) -> Variant { return file.getEncoding(); },
        .put = [](FileObject& file, const Variant& name) { file.setEncoding(name.toString()); } },
    { .name = "lineFeed",
        .signature = "string",
        .get = [](FileObject& file) -> Variant { return kLineFeeds[file.lineFeed - 1].name; },
        .put =
            [](FileObject& file, const Variant& name) {
                // A name that is not in the table leaves the setting as it was, without an error.
                for (const auto& row : kLineFeeds)
                    if (name.toString().ucmp(row.name) == 0)
                        file.lineFeed = row.mode;
            } },
    { .name = "open",
        .signature = "boolean,mode:string",
        .call = [](FileObject& file, const BasicArray& arguments) -> Variant {
            return file.open(arguments[0].isMissing() ? String("r") : arguments[0].toString());
        } },
    { .name = "close",
        .signature = "boolean",
        .call = [](FileObject& file, const BasicArray&) -> Variant { return file.close(); } },
    { .name = "read",
        .signature = "string,count:number",
        .call = [](FileObject& file, const BasicArray& arguments) -> Variant {
            // Without a count the whole rest is read. A negative count becomes 0, since converting
            // it to an unsigned size would ask for nearly everything.
            bool isLimited = !arguments[0].isMissing();
            return file.read(isLimited ? std::max<int64_t>(arguments[0].toLargeInteger(), 0) : SIZE_MAX);
        } },
    { .name = "readln",
        .signature = "string",
        .call = [](FileObject& file, const BasicArray&) -> Variant { return file.readLine(); } },
    { .name = "write",
        .signature = "boolean,text:string",
        .call = [](FileObject& file, const BasicArray& texts) -> Variant { return file.write(texts, {}); } },
    { .name = "writeln",
        .signature = "boolean,text:string",
        .call = [](FileObject& file, const BasicArray& texts) -> Variant {
            // Always a plain line feed here; write converts it together with the text.
            return file.write(texts, u"\n");
        } },
    { .name = "copy",
        .signature = "boolean,target:File",
        .call = [](FileObject& file, const BasicArray& arguments) -> Variant {
            return file.copyTo(pathOf(arguments[0]));
        } },
    { .name = "remove",
        .signature = "boolean",
        .call = [](FileObject& file, const BasicArray&) -> Variant {
            return file.finishCall(DeleteFileW(file.path.getPath().data()));
        } },
});

// Also creates the missing folders above. For C:\a\b\c with only C:\a present, the first attempt
// fails, the call for C:\a\b succeeds, and the second attempt makes c. The climb ends at a root,
// whose parent is empty.
bool createFolder(const FileSpec& folder)
{
    const auto make = [&] { return CreateDirectoryW(folder.getPath().data(), nullptr); };
    if (folder.isEmpty())
        return false;
    if (make())
        return true;
    // A folder that is already there counts as success, a file of that name does not.
    if (GetLastError() == ERROR_ALREADY_EXISTS)
        return folder.isFolder();
    return GetLastError() == ERROR_FILE_NOT_FOUND && createFolder(folder.getParent()) && make();
}

constexpr auto kFolderMembers = withPathMembers<FolderObject>({
    { .name = "exists",
        .signature = "boolean",
        .get = [](FolderObject& folder) -> Variant { return folder.path.isFolder(); } },
    { .name = "getFiles",
        .signature = "File[],filter:any",
        .call = [](FolderObject& folder, const BasicArray& arguments) -> Variant {
            return folder.getFiles(arguments[0]);
        } },
    { .name = "create",
        .signature = "boolean",
        .call = [](FolderObject& folder, const BasicArray&) -> Variant {
            return folder.finishCall(createFolder(folder.path));
        } },
    { .name = "remove",
        .signature = "boolean",
        .call = [](FolderObject& folder, const BasicArray&) -> Variant {
            // The system removes only an empty folder; otherwise the refusal becomes the text in
            // error.
            return folder.finishCall(RemoveDirectoryW(folder.path.getPath().data()));
        } },
});

// The folder number is a template argument, so each instance is a plain function that fits a table
// entry. TRUE asks the system to create the folder if it is missing; if the call fails, the zeroed
// buffer yields an empty path.
template <INT folder> Variant specialFolder(FolderClass&)
{
    char16_t path[MAX_PATH] = {};
    SHGetSpecialFolderPathW(nullptr, path, folder, TRUE);
    return FileSpec(path);
}

// Members of the class itself, such as Folder.temp. Each is looked up anew when a script asks, so
// current follows changes of the working folder.
constexpr TableMember<FolderClass> kFolderClassMembers[] = {
    { .name = "temp",
        .signature = "Folder",
        .get = [](FolderClass&) -> Variant {
            char16_t path[MAX_PATH + 1] = {};
            GetTempPathW(std::size(path), path);
            return FileSpec(path);
        } },
    { .name = "current",
        .signature = "Folder",
        .get = [](FolderClass&) -> Variant {
            char16_t path[MAX_PATH + 1] = {};
            GetCurrentDirectoryW(std::size(path), path);
            return FileSpec(path);
        } },
    { .name = "desktop", .signature = "Folder", .get = specialFolder<CSIDL_DESKTOPDIRECTORY> },
    { .name = "myDocuments", .signature = "Folder", .get = specialFolder<CSIDL_PERSONAL> },
    { .name = "userData", .signature = "Folder", .get = specialFolder<CSIDL_APPDATA> },
};

}

// Files.

namespace {

// The rest of the program needs some, too: messages arrive as files.
std::size_t mostFiles()
{
    static const std::size_t most = [] {
        constexpr std::size_t kOthers = 50;
        rlimit limit = {};
        const std::size_t all = getrlimit(RLIMIT_NOFILE, &limit) == 0 ? limit.rlim_cur : 256;
        // Keeps 50 back, or a quarter if the limit is small: of 1024 scripts get 974, of 100 they
        // get 75. The limit is read once, so raising it later has no effect here.
        return all - std::min(kOthers, all / 4);
    }();
    return most;
}

}

ScriptFile::ScriptFile(const FileSpec& path)
    : File(path)
{
    constexpr std::size_t kMany = 1024;
    // With 974 files allowed, the first collection comes with the 244th file, as 974 / 4 is 243.
    static std::size_t collectsAt = std::min(kMany, mostFiles() / 4);

    ScriptRuntime* runtime = ScriptRuntime::get();
    // The count goes up before any return, because the destructor always takes one off.
    if (++s_count <= collectsAt || !runtime)
        return;
    runtime->collect();
    // A script that needs many open files gets them.
    const std::size_t left = mostFiles() - std::min(mostFiles(), s_count);
    // If 200 of 974 remain open, the next collection comes after 200 + 774 / 4 = 393. The steps
    // shrink as the limit nears, so collections become more frequent.
    collectsAt = s_count + std::min(std::max(kMany, s_count), left / 4);
}

bool ScriptFile::isOneTooMany()
{
    // Asked after construction, so the count includes the new file, and reaching the limit exactly
    // is still allowed.
    return s_count > mostFiles();
}

FileObject::FileObject(const FileSpec& path)
    : TableObject("File", kFileMembers)
    , PathObject(path)
{
}

// Only the path is passed on. The copy has no open file and starts with the default encoding and
// line ends.
int FileObject::clone(LiveObject*& copy)
{
    copy = new FileObject(path);
    return VxCore::kDone;
}

int FileObject::initialize(const BasicArray& arguments, Error*)
{
    path = arguments[0].isMissing() ? FileSpec() : pathOf(arguments[0]);
    return VxCore::kDone;
}

bool FileObject::open(const String& mode)
{
    // Closing first takes the old file off the count before the new one is added.
    close();
    m_file = std::make_unique<ScriptFile>(path);
    int code = ScriptFile::isOneTooMany() ? int { VxCore::kInputOutput }
                                          : m_file->open(mode.toUtf8().c_str(), m_encoding);
    // A file that failed to open is dropped, so elsewhere a set m_file means an open one.
    if (code != VxCore::kDone)
        m_file.reset();
    return finish(code);
}

// A chosen name comes first, then what the open file uses, then what was found when the last one
// was closed.
String FileObject::getEncoding() const
{
    if (!m_encoding.isEmpty())
        return m_encoding;
    return m_file ? m_file->getEncoding() : m_foundEncoding;
}

// Throws, because an assignment has no answer that could be false. The check precedes the change,
// so an unknown name leaves the old one. An empty name returns to detection. An open file keeps
// its encoding; the choice takes effect with the next open.
void FileObject::setEncoding(const String& name)
{
    if (!name.isEmpty() && !VxCore::Encoding::find(name)) {
        Error unknown;
        unknown.pushWithArgument(VxCore::kNotSupported, u"encoding " + name);
        throw unknown;
    }
    m_encoding = name;
}

bool FileObject::close()
{
    // Taken out of the member first, so the object counts as closed even if closing fails. Closing
    // twice succeeds.
    auto file = std::move(m_file);
    if (file)
        m_foundEncoding = file->getEncoding();
    return finish(file ? file->close() : int { VxCore::kDone });
}

String FileObject::read(std::size_t count)
{
    String text;
    finish(m_file ? m_file->read(text, count) : VxCore::kNotOpen);
    // In binary content the values 13 and 10 are data, so nothing is skipped or converted.
    if (isBinary())
        return text;
    // What is one line end must not become two by being read in pieces.
    if (m_file && text.view().ends_with(u'\r'))
        m_file->skipLineFeed();
    // Scripts see plain line feeds whatever the file has. From "a\r\nb", read(2) takes "a\r",
    // skips the line feed and answers "a\n"; the next read starts at "b".
    return text.convertLF(3);
}

// The line end is not part of the answer. An empty line and the end of the file both give an empty
// text, so a script has to ask eof.
String FileObject::readLine()
{
    String text;
    finish(m_file ? m_file->readln(text) : VxCore::kNotOpen);
    return text;
}

bool FileObject::write(const BasicArray& texts, const String& end)
{
    String whole;
    for (const Variant& text : texts)
        whole += text.toString();
    // Added before the conversion, so it takes the chosen form too: with "Windows", writeln("a",
    // "b") writes "ab\r\n".
    whole += end;
    return finish(m_file ? m_file->write(isBinary() ? whole : whole.convertLF(lineFeed)) : VxCore::kNotOpen);
}

// Works by path, apart from any file that is open here, and the object keeps its own path.
bool FileObject::copyTo(const FileSpec& target)
{
    return finishCall(copyWholeFile(toHostPath(path.getPath()), toExactHostPath(target.getPath())), target);
}

int64_t FileObject::getLength()
{
    // A closed file is measured by its path without being opened for reading; a missing one gives
    // 0.
    return m_file ? m_file->getSize() : VxCore::File(path).getSize();
}

// Folders.

FolderObject::FolderObject(const FileSpec& path)
    : TableObject("Folder", kFolderMembers)
    , PathObject(path)
{
}

int FolderObject::initialize(const BasicArray& arguments, Error*)
{
    path = arguments[0].isMissing() ? FileSpec() : pathOf(arguments[0]);
    return VxCore::kDone;
}

namespace {

// A filter is a function that takes the file, or a regular expression for its name.
bool isWanted(const FileSpec& entry, VxCore::ScriptObject& filter)
{
    Variant answer;
    Error error;
    // A function gets the whole entry, a regular expression only the name. An error in either is
    // thrown on and ends the listing.
    if (filter.isFunction()) {
        if (filter.apply({}, { entry }, answer, &error))
            throw error;
        return answer.toBoolean();
    }
    // One with the flag "g" begins where it has ended in the name before.
    filter.put(u"lastIndex", 0);
    if (filter.call(u"test", { entry.getName() }, answer, &error))
        throw error;
    // Reset again, so the script's own expression does not start in the middle of its next text.
    filter.put(u"lastIndex", 0);
    return answer.toBoolean();
}

}

VxCore::Array FolderObject::getFiles(const Variant& filter) const
{
    VxCore::ScriptObject* test = filter.getScriptObject();
    // With a function or an expression everything is listed first and then tested one by one; a
    // mask is left to the listing.
    String mask = filter.isMissing() || test ? String(u"*") : filter.toString();
    VxCore::Array files;
    for (const FileSpec& entry : VxCore::Folder::list(path, mask))
        if (!test || isWanted(entry, *test))
            files.append(entry);
    return files;
}

FolderClass::FolderClass()
    : TableObject("Folder", kFolderClassMembers)
{
}

// An object made from the class is a FolderObject, not another FolderClass. Its path is empty
// until initialize sets it.
int FolderClass::clone(LiveObject*& copy)
{
    copy = new FolderObject(FileSpec());
    return VxCore::kDone;
}

void FileDisp::attach(Engine& engine)
{
    // File is registered by an ordinary FileObject. Folder needs FolderClass, because temp,
    // desktop and the like belong to the class and not to each folder.
    auto* scripts = engine.getService<LiveObjectAPI>();
    scripts->addClass(VxCore::Ref<VxCore::LiveObject>::adopt(new FileObject(FileSpec())).get());
    scripts->addClass(VxCore::Ref<VxCore::LiveObject>::adopt(new FolderClass).get());
}

}
