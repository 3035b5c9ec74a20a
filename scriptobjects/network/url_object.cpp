#include "scriptobjects/network/url_object.h"

#include "standins/windows/urls.h"

namespace VxObjects {

using VxCore::kReadOnlyMember;
using VxCore::kReadWriteMember;
using VxCore::String;
using VxCore::Variant;

struct URLObject::Members
{
    static void getUrl(URLObject& object, Variant& value) { value = object.m_url; }
    static void setUrl(URLObject& object, const Variant& value) { object.m_url = value.toString(); }
    static void isValid(URLObject& object, Variant& value)
    {
        value = UrlIsW(object.m_url.data(), URLIS_URL) != FALSE;
    }
    static void getNothing(URLObject&, Variant& value) { value = String(); }

    template <DWORD Part, DWORD Longest> static void getPart(URLObject& object, Variant& value)
    {
        char16_t text[Longest + 1] = {};
        DWORD size = std::size(text);
        if (UrlGetPartW(object.m_url.data(), text, &size, Part, 0) == 0)
            value = String(text);
    }

    static void getPath(URLObject& object, Variant& value)
    {
        URL_COMPONENTS parts {};
        if (!InternetCrackUrlW(object.m_url.data(), 0, 0, &parts) || parts.dwUrlPathLength == 0)
            return;
        const std::u16string_view whole(parts.lpszUrlPath, parts.dwUrlPathLength);
        value = String(whole.substr(0, whole.find_first_of(u"?#")));
    }
    static void getFragment(URLObject& object, Variant& value)
    {
        if (const char16_t* const location = UrlGetLocationW(object.m_url.data()))
            value = String(location + 1);
    }

    static constexpr Plexa::ComponentRow<URLObject> kRows[] = {
        { "url", 1, kReadWriteMember, "string", getUrl, setUrl },
        { "valid", 2, kReadOnlyMember, "boolean", isValid },
        { "scheme", 3, kReadOnlyMember, "string", getPart<URL_PART_SCHEME, 31> },
        { "host", 4, kReadOnlyMember, "string", getPart<URL_PART_HOSTNAME, 255> },
        { "location", 5, kReadOnlyMember, "string", getNothing },
        { "parameter", 6, kReadOnlyMember, "string", getNothing },
        { "query", 7, kReadOnlyMember, "string", getPart<URL_PART_QUERY, 2083> },
        { "user", 8, kReadOnlyMember, "string", getPart<URL_PART_USERNAME, 127> },
        { "port", 10, kReadOnlyMember, "string", getPart<URL_PART_PORT, 5> },
        { "path", 11, kReadOnlyMember, "string", getPath },
        { "fragment", 12, kReadOnlyMember, "string", getFragment },
    };
    static const Table kTable;
};
constinit const URLObject::Table URLObject::Members::kTable(kRows);

URLObject::URLObject()
    : TableObject("URL", Members::kTable)
{
}

URLObject::URLObject(const String& url)
    : URLObject()
{
    m_url = url;
}

int URLObject::clone(LiveObject*& copy)
{
    copy = new URLObject(m_url);
    return VxCore::kDone;
}

int URLObject::initialize(const VxCore::BasicArray& arguments, VxCore::Error*)
{
    if (!arguments[0].isUndefined())
        m_url = arguments[0].toString();
    return VxCore::kDone;
}

}
