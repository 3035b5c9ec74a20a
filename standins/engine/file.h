#pragma once

#include "standins/engine/file_spec.h"
#include "standins/windows/types.h"
#include <string>

namespace VxCore {

class Encoding;

// A file that is read or written as text. Every operation answers 0 or an engine error code; what is still
// open is closed at the end.
//
// A file opened without an encoding is UTF-8 when written. When read or continued, its first bytes and then
// its contents tell: UTF-8, UTF-16 of either byte order ("UCS-2LE", "UCS-2BE"), or else "windows-1252". A
// byte order mark is no text, and counts for more than the encoding that was asked for. "BINARY" makes one
// unit of each byte.
class STANDIN_API File
{
public:
    enum class From { Begin = 0, Current = 1, End = 2 };

    explicit File(const FileSpec& file);
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    ~File();

    // "r" reads, "w" starts an empty file, "a" writes behind what is there by then, "e" reads and changes it.
    // Other letters, such as the "b" of "rb", say nothing here.
    int open(const char* mode = "r", const String& encoding = {});
    int close();
    // The code for what the system has refused last.
    static int getLastFailure();

    bool isOpen() const;

    const FileSpec& getFileSpec() const { return m_file; }
    // The encoding found or chosen when the file was opened.
    String getEncoding() const;
    // Also of a file that is not open.
    int64_t getSize() const;

    // The whole text, up to a number of units; opens a closed file for the time of the call.
    int getContent(String& text, std::size_t maximum);

    // From the present position on; at the end of the file the text is empty.
    int read(String& text, std::size_t count);
    // Passes over a line feed that belongs to the carriage return before it.
    void skipLineFeed();
    // One line without its end.
    int readln(String& text);
    bool isEof();

    // Lines end as the text says.
    int write(const String& text, bool flushes = false);
    int flush();

    // Positions are bytes.
    int seek(int64_t offset, From from = From::Begin);
    int64_t tell() const;

private:
    void detectEncoding(const Encoding* wanted);
    void settleEncoding();
    void decode(const std::string& bytes, String& text);
    int decodeRest();
    int readArrivedLine(String& text);
    void forgetDecoded();
    int readBytes(std::string& bytes, std::size_t count);
    void putBack(const std::string& bytes);

    FileSpec m_file;
    HANDLE m_handle;
    const Encoding* m_encoding = nullptr;
    bool m_isGuessed = false;
    // Text is decoded at the first read, all that follows the position; scripts read it in small pieces.
    String m_decoded;
    std::size_t m_next = 0;
    int64_t m_decodedFrom = -1;
    // What was read of a pipe to look at it, and is still to come.
    std::string m_ahead;
};

}
