/*
 * Splits a URL into views of the caller's string and answers questions about it from them. The
 * constructor of Parts looks for the scheme first and leaves everything missing when there is
 * none; readServer then divides what follows the two slashes into user, host and port. Nothing is
 * decoded, and only UrlGetPartW copies text, into the caller's buffer.
 */
#include "standins/windows/urls.h"

#include "standins/windows/errors.h"
#include <algorithm>
#include <optional>
#include <string_view>

namespace {

using Text = std::u16string_view;

bool isLetter(char16_t unit)
{
    return (unit >= 'a' && unit <= 'z') || (unit >= 'A' && unit <= 'Z');
}

// The parts as they stand in the URL; one that it does not have is missing, not empty.
struct Parts
{
    explicit Parts(Text url)
    {
        const std::size_t colon = url.find(u':');
        // One letter is a drive.
        if (colon == Text::npos || colon < 2 || !isLetter(url[0])
            || !std::ranges::all_of(url.substr(0, colon), [](char16_t unit) {
                   return isLetter(unit) || (unit >= '0' && unit <= '9') || unit == '+' || unit == '-'
                       || unit == '.';
               }))
            return;
        scheme = url.substr(0, colon);
        Text rest = url.substr(colon + 1);
        if (rest.starts_with(u"//")) {
            const std::size_t end = std::min(rest.find_first_of(u"/?#", 2), rest.size());
            readServer(rest.substr(2, end - 2));
            rest.remove_prefix(end);
        }
        // The path keeps its query and fragment. The fragment keeps its '#', which UrlGetLocationW
        // points to, but the query loses its '?'.
        path = rest;
        const std::size_t hash = rest.find(u'#');
        if (hash != Text::npos)
            fragment = rest.substr(hash);
        // A question mark behind the '#' belongs to the fragment and starts no query.
        const std::size_t question = rest.substr(0, hash).find(u'?');
        if (question != Text::npos)
            query = rest.substr(0, hash).substr(question + 1);
    }

    std::optional<Text> scheme, user, host, port, query, fragment;
    Text path;

private:
    void readServer(Text server)
    {
        // The last '@' ends the user, and what follows the first colon is dropped: "a:b@h" gives
        // the user "a".
        if (const std::size_t at = server.rfind(u'@'); at != Text::npos) {
            user = server.substr(0, std::min(server.find(u':'), at));
            server.remove_prefix(at + 1);
        }
        // Colons within an IPv6 literal start no port: in "[::1]:80" the search begins at the
        // bracket at 4 and finds the colon at 5. An unclosed bracket means no port.
        const std::size_t literalEnd = server.starts_with(u'[') ? server.find(u']') : 0;
        const std::size_t colon = literalEnd == Text::npos ? Text::npos : server.find(u':', literalEnd);
        host = server.substr(0, colon);
        if (colon != Text::npos)
            port = server.substr(colon + 1);
    }
};

}

BOOL UrlIsW(const WCHAR* url, DWORD kind)
{
    return kind == URLIS_URL && url && Parts(url).scheme.has_value();
}

HRESULT UrlGetPartW(const WCHAR* url, WCHAR* part, DWORD* size, DWORD kind, DWORD)
{
    constexpr HRESULT kDone = 0, kInvalidArgument = static_cast<HRESULT>(0x80070057),
                      kTooSmall = static_cast<HRESULT>(0x80004003);
    const Parts parts(url);
    const std::optional<Text>* const found = kind == URL_PART_SCHEME ? &parts.scheme
        : kind == URL_PART_HOSTNAME                                  ? &parts.host
        : kind == URL_PART_USERNAME                                  ? &parts.user
        : kind == URL_PART_PORT                                      ? &parts.port
        : kind == URL_PART_QUERY                                     ? &parts.query
                                                                     : nullptr;
    if (!found || !*found)
        return kInvalidArgument;
    const Text text = **found;
    // The size counts units. For "http" a size of 4 is too small and becomes 5, with the
    // terminator; success stores 4, without it.
    if (text.size() >= *size) {
        *size = static_cast<DWORD>(text.size() + 1);
        return kTooSmall;
    }
    part[text.copy(part, text.size())] = 0;
    *size = static_cast<DWORD>(text.size());
    return kDone;
}

const WCHAR* UrlGetLocationW(const WCHAR* url)
{
    const Parts parts(url);
    // The fragment runs to the end of the URL, so the pointer gives a terminated string.
    return parts.fragment ? parts.fragment->data() : nullptr;
}

BOOL InternetCrackUrlW(const WCHAR* url, DWORD length, DWORD, URL_COMPONENTS* components)
{
    // Length 0 stands for a terminated URL. The path in the answer points into the URL, so its own
    // length tells where it ends.
    const Parts parts(length ? Text(url, length) : Text(url));
    if (!parts.scheme)
        return FALSE;
    *components = { parts.path.data(), static_cast<DWORD>(parts.path.size()) };
    return TRUE;
}
