/*
 * Reads and writes files as text, in an encoding that the caller names or that opening detects.
 * Text is read by decoding everything from the current position to the end at once and handing out
 * pieces of it; binary files and lines from pipes bypass this and take bytes directly. While
 * decoded text is held, m_decodedFrom is not negative and the system's own file position lies at
 * the end, so tell works out the logical one, and seek, write and close first put the system's
 * back. Bytes read too far from something that cannot seek wait in m_ahead.
 */
#include "standins/engine/file.h"

#include "standins/engine/encoding.h"
#include "standins/engine/error.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include <algorithm>
#include <string_view>
#include <utility>

namespace VxCore {

// Reads the thread's last error, so no other system call may come between the one that failed and
// this.
int File::getLastFailure()
{
    switch (GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND:
    case ERROR_INVALID_DRIVE:
        return kFileNotFound;
    case ERROR_ACCESS_DENIED:
    case ERROR_SHARING_VIOLATION:
        return kAccessDenied;
    default:
        return kInputOutput;
    }
}

File::File(const FileSpec& file)
    : m_file(file)
    , m_handle(INVALID_HANDLE_VALUE)
{
}

File::~File()
{
    close();
}

bool File::isOpen() const
{
    return m_handle != INVALID_HANDLE_VALUE;
}

// An unknown encoding is refused before the file is touched, so a wrong name with mode "w" does
// not empty it.
int File::open(const char* mode, const String& encoding)
{
    close();
    const Encoding* wanted = Encoding::find(encoding);
    if (!wanted && !encoding.isEmpty())
        return kNotSupported;
    // Only the first letter counts, and null or an empty mode means reading.
    char kind = mode && *mode ? *mode : 'r';
    // Writing modes ask for reading too, because the encoding of existing content has to be
    // detected. A letter other than r, w or a keeps the content and starts at its beginning.
    DWORD access = GENERIC_READ | (kind == 'r' ? 0 : kind == 'a' ? FILE_APPEND_DATA : GENERIC_WRITE);
    DWORD disposition = kind == 'r' ? OPEN_EXISTING : kind == 'w' ? CREATE_ALWAYS : OPEN_ALWAYS;
    m_handle = CreateFileW(m_file.getPath().data(), access, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
        disposition, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (!isOpen())
        return getLastFailure();

    // This stands when detection finds nothing, or is not run because the file is new, empty or
    // binary. m_isGuessed then stays false, so a new file remains UTF-8.
    m_encoding = wanted ? wanted : &Encoding::utf8();
    m_isGuessed = false;
    // A terminal that a script writes to is not read: that would wait for the user.
    const bool isRead = kind == 'r' || (kind != 'w' && getSize() > 0);
    if (isRead && !m_encoding->isBinary())
        detectEncoding(wanted);
    // A pipe has no end to go to, and takes what is written all the same.
    if (kind == 'a')
        seek(0, From::End);
    return kDone;
}

// Without a mark, a zero byte beside the first character tells the byte order of UTF-16.
void File::detectEncoding(const Encoding* wanted)
{
    // A mark outranks even the encoding that the caller asked for.
    const std::pair<std::string_view, const Encoding&> marks[] = {
        { "\xEF\xBB\xBF", Encoding::utf8() },
        { "\xFF\xFE", Encoding::utf16(false) },
        { "\xFE\xFF", Encoding::utf16(true) },
    };

    // No more than is needed: through a pipe the rest may take long.
    std::string start, next;
    // Two bytes are enough for either UTF-16 mark; a third is only asked for when these begin the
    // UTF-8 one.
    readBytes(start, 2);
    if (start == "\xEF\xBB")
        readBytes(next, 1);
    start += next;
    for (const auto& [mark, encoding] : marks) {
        if (!start.starts_with(mark))
            continue;
        m_encoding = &encoding;
        putBack(start.substr(mark.size()));
        return;
    }
    putBack(start);
    // Only an encoding that nobody named may be changed later, by decode or settleEncoding.
    m_isGuessed = !wanted;
    const bool mayBeEitherOrder = !wanted || wanted->isOfAnyByteOrder();
    // Exactly one of the two bytes must be zero: "A" followed by a zero byte gives utf16(false), a
    // zero byte followed by "A" gives utf16(true).
    if (mayBeEitherOrder && start.size() >= 2 && (start[0] == '\0') != (start[1] == '\0'))
        m_encoding = &Encoding::utf16(start[0] == '\0');
}

namespace {

bool isAscii(char16_t unit)
{
    return unit < 0x80;
}

bool isAsciiByte(char byte)
{
    return !(byte & 0x80);
}

}

// The first characters beyond ASCII tell whether a file is UTF-8. A long log is not read whole for each line
// that is added: what has none for so long may as well be UTF-8.
void File::settleEncoding()
{
    constexpr int64_t kFarthest = 1 << 16;

    const int64_t position = tell();
    // Cleared first, so the question is settled once and later writes do not read the file again.
    m_isGuessed = false;
    std::string bytes;
    std::size_t block = 512;
    // Advances by the bytes that were kept, so a character cut from one block begins the next.
    // With "caf" and a last byte E9, the first pass keeps "caf"; the second starts at 3, finds
    // only E9, and the failed decoding selects Windows-1252.
    for (int64_t next = 0; next < kFarthest; next += static_cast<int64_t>(bytes.size()), block *= 2) {
        seek(next);
        if (readBytes(bytes, block) != kDone || bytes.empty())
            break;
        // The last character may be cut.
        const auto end = std::find_if(bytes.rbegin(), bytes.rend(), isAsciiByte).base();
        // With no ASCII byte in the block there is no known boundary, so all of it is kept.
        if (end != bytes.begin())
            bytes.erase(end, bytes.end());
        if (std::ranges::all_of(bytes, isAsciiByte))
            continue;
        String ignored;
        if (!m_encoding->decode(bytes, ignored))
            m_encoding = &Encoding::windows1252();
        break;
    }
    // The text about to be written must land where the caller was.
    seek(position);
}

int File::close()
{
    if (!isOpen())
        return kDone;
    // Needs the open handle, since it moves the file position. m_encoding is kept, so getEncoding
    // still answers after closing.
    forgetDecoded();
    m_ahead.clear();
    // The member is reset before the result is known, so a failed close is not tried again by the
    // destructor.
    bool closed = CloseHandle(std::exchange(m_handle, INVALID_HANDLE_VALUE));
    return closed ? kDone : getLastFailure();
}

String File::getEncoding() const
{
    return m_encoding ? m_encoding->name : "";
}

int64_t File::getSize() const
{
    const auto sizeOf = [](HANDLE file) {
        DWORD high = 0;
        const DWORD low = GetFileSize(file, &high);
        // A high half of 1 and a low half of 5 make 4294967301.
        return static_cast<int64_t>(uint64_t { high } << 32 | low);
    };
    if (isOpen())
        return sizeOf(m_handle);
    // Opened without any right, a pipe does not wait for a program that writes to it.
    const HANDLE file =
        CreateFileW(m_file.getPath().data(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
            nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (file == INVALID_HANDLE_VALUE)
        return 0;
    const int64_t size = sizeOf(file);
    CloseHandle(file);
    return size;
}

// An open file is read from its current position and stays open; a closed one is opened for this
// call only.
int File::getContent(String& text, std::size_t maximum)
{
    if (isOpen())
        return read(text, maximum);
    if (int code = open())
        return code;
    int code = read(text, maximum);
    close();
    return code;
}

int File::readBytes(std::string& bytes, std::size_t count)
{
    constexpr std::size_t kSmallest = 1 << 12, kLargest = 1 << 30;

    bytes = m_ahead.substr(0, count);
    m_ahead.erase(0, bytes.size());
    // The size is a hint: a pipe has none, nor has a file that the system makes up for its readers.
    const auto known = static_cast<std::size_t>(std::max<int64_t>(getSize() - tell(), 0));
    // For a file of known size one pass takes it all and a second finds the end: 10000 bytes are
    // asked for as 14096. Where the size says nothing, doubling keeps the passes few, and kLargest
    // keeps a request within a DWORD.
    for (std::size_t block = known + kSmallest; bytes.size() < count; block *= 2) {
        const std::size_t done = bytes.size(), wanted = std::min({ count - done, block, kLargest });
        bytes.resize(done + wanted);
        DWORD read = 0;
        const bool isRead =
            ReadFile(m_handle, bytes.data() + done, static_cast<DWORD>(wanted), &read, nullptr);
        // Cut to what arrived, so on failure the caller still holds the bytes read before it.
        bytes.resize(done + read);
        if (!isRead)
            return getLastFailure();
        if (read == 0)
            break;
    }
    return kDone;
}

void File::putBack(const std::string& bytes)
{
    // Something that can seek simply goes back. Otherwise the bytes go in front of those already
    // waiting, which keeps their order.
    if (seek(-static_cast<int64_t>(bytes.size()), From::Current) != kDone)
        m_ahead.insert(0, bytes);
}

void File::decode(const std::string& bytes, String& text)
{
    // Only a guessed UTF-8 gives way to Windows-1252. The change stays in m_encoding, so later
    // writes match what was read.
    if (m_encoding->decode(bytes, text) || !m_isGuessed || m_encoding != &Encoding::utf8())
        return;
    m_encoding = &Encoding::windows1252();
    m_encoding->decode(bytes, text);
}

int File::decodeRest()
{
    if (m_decodedFrom >= 0)
        return kDone;
    // Taken before reading moves the position. m_decodedFrom is set last, so after a failed read
    // nothing counts as decoded.
    int64_t from = tell();
    std::string bytes;
    if (int code = readBytes(bytes, bytes.max_size()))
        return code;
    decode(bytes, m_decoded);
    m_next = 0;
    m_decodedFrom = from;
    return kDone;
}

// Puts the file's own position where reading has come to.
void File::forgetDecoded()
{
    if (m_decodedFrom < 0)
        return;
    // tell needs the decoded text, so it comes before the clearing. m_decodedFrom must be negative
    // before seek, which calls this method again.
    int64_t position = tell();
    m_decodedFrom = -1;
    m_decoded.clear();
    seek(position);
}

int File::read(String& text, std::size_t count)
{
    text.clear();
    if (!isOpen())
        return kNotOpen;
    // Once readln has decoded a binary file, reading goes on in that text, for the system's
    // position is already at the end.
    if (m_encoding->isBinary() && m_decodedFrom < 0) {
        std::string bytes;
        int code = readBytes(bytes, count);
        text = Encoder::fromBinary(bytes);
        return code;
    }
    if (int code = decodeRest())
        return code;
    // The count is in UTF-16 units, not bytes; near the end the answer is shorter.
    text = m_decoded.view().substr(m_next, count);
    m_next += text.length();
    return kDone;
}

void File::skipLineFeed()
{
    if (m_decodedFrom >= 0 && m_decoded.view().substr(m_next).starts_with(u'\n'))
        ++m_next;
}

// Serves pipes: it returns as soon as a line is complete, where decodeRest would wait until the
// writer closes.
int File::readArrivedLine(String& text)
{
    std::size_t end = 0;
    for (;;) {
        // The search resumes at the earlier end, so no byte is searched twice. With "ab\r" the
        // return is the last byte, so more is read; "ab\r\n" then ends the loop, and four bytes
        // are removed.
        end = std::min(m_ahead.find_first_of("\r\n", end), m_ahead.size());
        // A line feed may belong to the carriage return.
        if (end + 1 < m_ahead.size() || m_ahead.ends_with('\n'))
            break;
        char part[1 << 12];
        DWORD size = 0;
        if (!ReadFile(m_handle, part, sizeof part, &size, nullptr))
            return getLastFailure();
        if (size == 0)
            break;
        m_ahead.append(part, size);
    }
    decode(m_ahead.substr(0, end), text);
    m_ahead.erase(0, end + (m_ahead.compare(end, 2, "\r\n") == 0 ? 2 : 1));
    return kDone;
}

int File::readln(String& text)
{
    text.clear();
    if (!isOpen())
        return kNotOpen;
    // A seek by nothing fails on a pipe. It is not tried while decoded text is held, because seek
    // would throw that away.
    const bool isPipe = m_decodedFrom < 0 && seek(0, From::Current) != kDone;
    // Lines are searched for as single bytes, which needs an encoding with a line feed of one
    // byte; UTF-16 is decoded whole.
    if (isPipe && m_encoding->encode(u"\n").size() == 1)
        return readArrivedLine(text);
    if (int code = decodeRest())
        return code;
    std::u16string_view rest = m_decoded.view().substr(m_next);
    std::size_t end = std::min(rest.find_first_of(u"\r\n"), rest.size());
    text = rest.substr(0, end);
    // Skips two units for "\r\n", one for a lone return or line feed, and none at the end of the
    // text.
    m_next += end + (rest.substr(end).starts_with(u"\r\n") ? 2 : end < rest.size());
    return kDone;
}

bool File::isEof()
{
    if (!isOpen())
        return true;
    if (m_decodedFrom >= 0)
        return m_next >= m_decoded.length();
    if (tell() < getSize())
        return false;
    // A size of zero proves nothing for a pipe or a file made up by the system, so one byte is
    // tried and put back. On a pipe this may wait.
    std::string next;
    readBytes(next, 1);
    putBack(next);
    return next.empty();
}

int File::write(const String& text, bool flushes)
{
    if (!isOpen())
        return kNotOpen;
    forgetDecoded();
    // ASCII text has the same bytes in UTF-8 and Windows-1252, so the guess need not be settled
    // for it. This has to precede encoding.
    if (m_isGuessed && m_encoding == &Encoding::utf8() && !std::ranges::all_of(text.view(), isAscii))
        settleEncoding();
    std::string bytes = m_encoding->encode(text);
    std::string_view rest = bytes;
    while (!rest.empty()) {
        DWORD written = 0;
        auto size = static_cast<DWORD>(std::min<std::size_t>(rest.size(), 1 << 30));
        // Success with nothing written counts as a failure, or the loop would not end.
        if (!WriteFile(m_handle, rest.data(), size, &written, nullptr) || written == 0)
            return getLastFailure();
        rest.remove_prefix(written);
    }
    return flushes ? flush() : kDone;
}

int File::flush()
{
    if (!isOpen())
        return kNotOpen;
    return FlushFileBuffers(m_handle) ? kDone : getLastFailure();
}

int File::seek(int64_t offset, From from)
{
    if (!isOpen())
        return kNotOpen;
    forgetDecoded();
    auto high = static_cast<LONG>(offset >> 32);
    DWORD low =
        SetFilePointer(m_handle, static_cast<LONG>(offset & 0xFFFFFFFF), &high, static_cast<DWORD>(from));
    // The low half of a valid position may equal INVALID_SET_FILE_POINTER, so the last error
    // decides.
    return low == INVALID_SET_FILE_POINTER && GetLastError() != ERROR_SUCCESS ? getLastFailure() : kDone;
}

int64_t File::tell() const
{
    if (!isOpen())
        return 0;
    if (m_decodedFrom >= 0) {
        // The bytes behind the consumed text are counted by encoding it again: an "é" read from
        // UTF-8 moves the position by two.
        String consumed = m_decoded.view().substr(0, m_next);
        return m_decodedFrom + static_cast<int64_t>(m_encoding->encode(consumed).size());
    }
    LONG high = 0;
    DWORD low = SetFilePointer(m_handle, 0, &high, FILE_CURRENT);
    return static_cast<int64_t>(high) << 32 | low;
}

}
