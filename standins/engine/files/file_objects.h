#pragma once

#include "standins/engine/error.h"
#include "standins/engine/file.h"
#include "standins/engine/live/table_object.h"
#include "standins/engine/values/value_object.h"

namespace VxScript {

// What the script classes File and Folder share: a path, and the text of the last failure. Their methods
// answer false in place of an error.
class PathObject : public ValueObject
{
public:
    // A folder for the path of one, or for one that was called a folder; else a file.
    static VxCore::Ref<VxCore::LiveObject> make(const VxCore::FileSpec& path);

    explicit PathObject(const VxCore::FileSpec& path)
        : path(path)
    {
    }
    VxCore::Variant toValue() const override { return path; }

    // Keeps what an operation answered; whether it succeeded.
    bool finish(int code) { return finish(code, path); }
    // Keeps why the system has refused something, if it has. That may be about a target beside the path.
    bool finishCall(bool hasSucceeded) { return finishCall(hasSucceeded, path); }
    bool finishCall(bool hasSucceeded, const VxCore::FileSpec& target);
    // Gives it another name in its folder, or moves it.
    bool rename(const VxCore::String& newName);

    VxCore::FileSpec path;
    VxCore::String error;

private:
    bool finish(int code, const VxCore::FileSpec& place);
};

// A file that a script has opened.
class ScriptFile final : public VxCore::File
{
public:
    // Scripts forget to close files. Before these take all that a process may open, the ones of objects that
    // are gone are closed.
    explicit ScriptFile(const VxCore::FileSpec& path);
    ~ScriptFile() { --s_count; }

    // Whether scripts have more than they may.
    static bool isOneTooMany();

private:
    static inline std::size_t s_count = 0;
};

class FileObject final : public TableObject<FileObject>, public PathObject
{
public:
    static constexpr const char* kHelpText =
        "A file, which need not exist: `new File(\"/home/me/notes.txt\")`. Its methods answer `false` when "
        "they fail, and `error` says why. `open` takes `\"r\"`, `\"w\"` or `\"a\"`. A member of this type "
        "may hold a `Folder`, too.";

    explicit FileObject(const VxCore::FileSpec& path);

    int clone(LiveObject*& copy) override;
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error*) override;
    void toString(VxCore::String& text) override { text = path.getAbsoluteURI(true); }

    bool open(const VxCore::String& mode);
    bool close();
    VxCore::String read(std::size_t count);
    VxCore::String readLine();
    bool write(const VxCore::BasicArray& texts, const VxCore::String& end);
    bool isAtEnd() { return !m_file || m_file->isEof(); }
    bool copyTo(const VxCore::FileSpec& target);
    int64_t getLength();

    // What the script has chosen, or else what was found in the file.
    VxCore::String getEncoding() const;
    void setEncoding(const VxCore::String& name);

    // The line ends that are written, as String::convertLF counts them.
    int lineFeed = 3;

private:
    bool isBinary() const { return m_file && m_file->getEncoding() == "BINARY"; }

    std::unique_ptr<ScriptFile> m_file;
    VxCore::String m_encoding;
    VxCore::String m_foundEncoding;
};

class FolderObject final : public TableObject<FolderObject>, public PathObject
{
public:
    static constexpr const char* kHelpText =
        "A folder: `new Folder(\"/home/me/pictures\")`. `getFiles` takes a mask such as `\"*.jpg\"`, a "
        "regular expression or a function.";

    explicit FolderObject(const VxCore::FileSpec& path);

    int initialize(const VxCore::BasicArray& arguments, VxCore::Error*) override;
    void toString(VxCore::String& text) override { text = path.getAbsoluteURI(true); }
    VxCore::Variant toValue() const override { return path.asFolder(); }

    // The entries that match a mask or a regular expression, or for which a function answers true.
    VxCore::Array getFiles(const VxCore::Variant& filter) const;
};

// Stands for the class itself, with the folders that scripts find under its name.
class FolderClass final : public TableObject<FolderClass>
{
public:
    FolderClass();
    int clone(LiveObject*& copy) override;
};

}
