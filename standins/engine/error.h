#pragma once

#include "standins/engine/string.h"
#include <vector>

namespace VxCore {

class Variant;

// A failure as scripts see it: a stack of entries, the most general one pushed last.
class STANDIN_API Error
{
public:
    struct Entry
    {
        int code = 0;
        String message;
        String source = {};
        String fileName = {};
        // Both count from 0; the offset is a position in the source.
        int line = -1;
        int offset = -1;
    };

    Error() = default;
    // The code's own text.
    explicit Error(int code);
    Error(int code, const String& message);
    virtual ~Error();
    Error(const Error&);
    Error(Error&&) noexcept;
    Error& operator=(const Error&);
    Error& operator=(Error&&) noexcept;

    void push(int code);
    void push(int code, const String& message);
    // The code's own text with the value in the place of "%1".
    void pushWithArgument(int code, const Variant& argument);
    void push(Entry entry);
    void push(const Error& error);
    // Gives the last entry its place in a source, unless it has one.
    void locate(const String& source, int line, int offset);
    void clear() { m_entries.clear(); }

    bool isEmpty() const { return m_entries.empty(); }
    std::size_t getCount() const { return m_entries.size(); }
    const Entry& getEntry(std::size_t index) const { return m_entries.at(index); }
    const Entry& getTop() const { return m_entries.back(); }

    // The code pushed last; 0 without entries.
    int getCode() const { return isEmpty() ? 0 : getTop().code; }

    // The last entry first, each earlier one on a line of its own after "- ".
    String getFullText() const;

    // The engine's own table of numbered errors: the text, and a second one where the error has a title. A
    // "%1" in the text stands for the value that is pushed with the code.
    static void defineError(int code, const String& text, const String& second = {});
    static void undefineError(int code);
    static bool getErrorDefinition(int code, String& text, String& second);

private:
    std::vector<Entry> m_entries;
};

// The codes that the engine gives and takes; error_texts.cpp has their texts.
using EngineResult = int;
constexpr EngineResult kDone = 0;
constexpr EngineResult kFailed = 1;
constexpr EngineResult kUnknownMember = 2;
constexpr EngineResult kWriteRefused = 7;
constexpr EngineResult kNotEvaluated = 8;
constexpr EngineResult kBadArgument = 19;
constexpr EngineResult kMissingArgument = 20;
constexpr EngineResult kNoObject = 21;
constexpr EngineResult kCloneRefused = 22;
constexpr EngineResult kUnknownMethod = 24;
constexpr EngineResult kSyntaxError = 25;
constexpr EngineResult kNotPossibleHere = 32;
constexpr EngineResult kOutOfRange = 41;
constexpr EngineResult kInvalidObject = 45;
constexpr EngineResult kReadOnly = 46;
constexpr EngineResult kWrongType = 47;
constexpr EngineResult kFileNotFound = 48;
constexpr EngineResult kNotOpen = 50;
constexpr EngineResult kInputOutput = 52;
constexpr EngineResult kAccessDenied = 53;
constexpr EngineResult kNotSupported = 55;
constexpr EngineResult kNoConnection = 56;
constexpr EngineResult kNoSuchEngine = 57;
constexpr EngineResult kTimedOut = 58;
constexpr EngineResult kTransferFailed = 59;
constexpr EngineResult kOutOfMemory = -28;
constexpr EngineResult kThrew = -29;
constexpr EngineResult kInternalError = -33;
constexpr EngineResult kScriptStopped = -34;
constexpr EngineResult kNotAvailable = -36;

}
