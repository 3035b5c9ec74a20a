/*
 * Implements the script value as a tagged union: the constructors pick the alternative of the
 * storage, kind names it, and the getters return a pointer to it or null. The conversions and the
 * comparison switch on the kind and hand objects, arrays and unit values on to their own methods.
 * Numbers run through toNumber, on which both integer conversions build before they clamp.
 */
#include "standins/engine/variant.h"

#include "standins/engine/array.h"
#include "standins/engine/live_object.h"
#include "standins/engine/script_object.h"
#include "standins/engine/values/number_text.h"
#include <cmath>
#include <limits>

namespace VxCore {

Variant::Variant() = default;
Variant::Variant(std::nullptr_t)
    : m_value(nullptr)
{
}
// The header's template accepts exactly bool and wraps it in Truth. A plain bool parameter would
// also take any pointer that has no constructor of its own.
Variant::Variant(Truth truth)
    : m_value(truth.value)
{
}
Variant::Variant(double value)
    : m_value(value)
{
}
Variant::Variant(const char* utf8)
    : m_value(String(utf8))
{
}
Variant::Variant(const char16_t* text)
    : m_value(String(text))
{
}
Variant::Variant(String text)
    : m_value(std::move(text))
{
}
// The array is copied once here; later copies of the variant share it, which works because nobody
// can change it through the const pointer.
Variant::Variant(const Array& array)
    : m_value(std::make_shared<const Array>(array))
{
}
Variant::Variant(Array&& array)
    : m_value(std::make_shared<const Array>(std::move(array)))
{
}
Variant::Variant(const Point& point)
    : m_value(point)
{
}
Variant::Variant(const Rect& rect)
    : m_value(rect)
{
}
Variant::Variant(const FileSpec& file)
    : m_value(file)
{
}
Variant::Variant(const UnitValue& value)
    : m_value(value)
{
}
// A null pointer becomes the script's null instead of an empty reference, so the conversions can
// call the object without a test of their own.
Variant::Variant(LiveObject* object)
{
    if (object)
        m_value = Ref<LiveObject>(object);
    else
        m_value = nullptr;
}
Variant::Variant(ScriptObject* object)
{
    if (object)
        m_value = Ref<ScriptObject>(object);
    else
        m_value = nullptr;
}

Variant::Variant(const Variant&) = default;
Variant::Variant(Variant&&) noexcept = default;
Variant& Variant::operator=(const Variant&) = default;
Variant& Variant::operator=(Variant&&) noexcept = default;
Variant::~Variant() = default;

// The index can't simply be cast, because the numbers of ValueKind have a gap: the last
// alternative has index 11, but UnitValue is 12. The assertion checks the count, not the order, so
// a new alternative needs its kind at the same place in this table.
ValueKind Variant::kind() const
{
    // In the order of the storage's alternatives.
    static constexpr ValueKind kKinds[] = { ValueKind::Undefined, ValueKind::Null, ValueKind::Boolean,
        ValueKind::Number, ValueKind::String, ValueKind::ScriptObject, ValueKind::LiveObject,
        ValueKind::Point, ValueKind::Rect, ValueKind::Array, ValueKind::FileSpec, ValueKind::UnitValue };
    static_assert(std::size(kKinds) == std::variant_size_v<Storage>);
    return kKinds[m_value.index()];
}

bool Variant::isFunction() const
{
    ScriptObject* object = getScriptObject();
    return object && object->isFunction();
}

const String* Variant::getString() const
{
    return std::get_if<String>(&m_value);
}

const Array* Variant::getArray() const
{
    auto* array = std::get_if<std::shared_ptr<const Array>>(&m_value);
    return array ? array->get() : nullptr;
}

const Point* Variant::getPoint() const
{
    return std::get_if<Point>(&m_value);
}

const Rect* Variant::getRect() const
{
    return std::get_if<Rect>(&m_value);
}

const FileSpec* Variant::getFileSpec() const
{
    return std::get_if<FileSpec>(&m_value);
}

const UnitValue* Variant::getUnitValue() const
{
    return std::get_if<UnitValue>(&m_value);
}

LiveObject* Variant::getLiveObject() const
{
    auto* object = std::get_if<Ref<LiveObject>>(&m_value);
    return object ? object->get() : nullptr;
}

ScriptObject* Variant::getScriptObject() const
{
    auto* object = std::get_if<Ref<ScriptObject>>(&m_value);
    return object ? object->get() : nullptr;
}

VxScript::Engine* Variant::getCorvaneEngine() const
{
    ScriptObject* object = getScriptObject();
    return object ? object->getEngine() : nullptr;
}

// Nothing is converted to a number first: the text "0", an empty array and a unit value of 0 are
// all true.
bool Variant::toBoolean() const
{
    switch (kind()) {
    case ValueKind::Undefined:
    case ValueKind::Null:
        return false;
    case ValueKind::Boolean:
        return std::get<bool>(m_value);
    case ValueKind::Number:
        return std::get<double>(m_value) != 0 && !std::isnan(std::get<double>(m_value));
    case ValueKind::String:
        return !getString()->isEmpty();
    default:
        return true;
    }
}

// Undefined, points, rectangles and file specs have no number and end at the NaN below.
double Variant::toNumber() const
{
    switch (kind()) {
    case ValueKind::Null:
        return 0;
    case ValueKind::Boolean:
        return std::get<bool>(m_value);
    case ValueKind::Number:
        return std::get<double>(m_value);
    case ValueKind::String:
        return NumberText::read(*getString());
    case ValueKind::ScriptObject:
        return getScriptObject()->toNumber();
    case ValueKind::LiveObject: {
        Variant value;
        getLiveObject()->valueOf(value);
        // An object whose valueOf gives a live object again counts as no number; asking on could
        // go round without end.
        if (!value.isLiveObject())
            return value.toNumber();
        break;
    }
    case ValueKind::UnitValue:
        return getUnitValue()->value;
    case ValueKind::Array:
        // An array has the number that its text reads as.
        return NumberText::read(toString());
    default:
        break;
    }
    return std::numeric_limits<double>::quiet_NaN();
}

int32_t Variant::toInteger() const
{
    return toInt32(toNumber());
}

int64_t Variant::toLargeInteger() const
{
    return toInt64(toNumber());
}

// The radix matters for plain numbers only; numbers inside points, rectangles and arrays are
// written without it.
String Variant::toString(int radix) const
{
    switch (kind()) {
    case ValueKind::Undefined:
        return u"undefined";
    case ValueKind::Null:
        return u"null";
    case ValueKind::Boolean:
        return std::get<bool>(m_value) ? u"true" : u"false";
    case ValueKind::Number:
        return String::fromNumber(std::get<double>(m_value), radix);
    case ValueKind::String:
        return *getString();
    case ValueKind::ScriptObject:
        return getScriptObject()->toString();
    case ValueKind::LiveObject: {
        String text;
        getLiveObject()->toString(text);
        return text;
    }
    case ValueKind::Point:
        // Goes through a temporary array, so a point is written like an array of its two
        // coordinates.
        return Array { getPoint()->x, getPoint()->y }.toString();
    case ValueKind::Rect:
        return Array { getRect()->left, getRect()->top, getRect()->right, getRect()->bottom }.toString();
    case ValueKind::Array:
        return getArray()->toString();
    case ValueKind::FileSpec:
        return getFileSpec()->getAbsoluteURI(true);
    case ValueKind::UnitValue:
        return getUnitValue()->toString();
    }
    return {};
}

int Variant::validate(ValueKind expected) const
{
    return kind() == expected ? kDone : kWrongType;
}

// Does not convert: a text such as "5" is of the wrong type. Both bounds belong to the range, and
// NaN fails the comparisons, which makes it out of range.
int Variant::validate(double minimum, double maximum) const
{
    if (!isNumber())
        return kWrongType;
    double number = std::get<double>(m_value);
    return number >= minimum && number <= maximum ? kDone : kOutOfRange;
}

// Strict, without conversions: 1 and "1" differ, and so do undefined and null. Since the kinds are
// equal after the first test, the getters of the right side can't give null where the left one did
// not.
bool operator==(const Variant& left, const Variant& right)
{
    if (left.kind() != right.kind())
        return false;
    // Compared by content; the storage's own comparison would only compare the shared pointers.
    if (const Array* array = left.getArray())
        return *array == *right.getArray();
    // Two different script objects may still stand for the same one, which isSame decides.
    if (ScriptObject* object = left.getScriptObject())
        return object == right.getScriptObject() || object->isSame(*right.getScriptObject());
    if (LiveObject* object = left.getLiveObject())
        return object == right.getLiveObject() || *object == *right.getLiveObject();
    // Numbers compare as doubles here, so NaN is not equal to itself.
    return left.m_value == right.m_value;
}

namespace {

// Clamps before the cast, because casting a double outside the integer's range is undefined. For
// 32 bits kBeyond is 2147483648: 3e9 gives 2147483647, while 2147483647.5 is still below it and is
// truncated by the cast to the same number.
template <class Integer> Integer truncated(double number)
{
    if (std::isnan(number))
        return 0;
    // The largest value itself is no double for 64 bits; the first one beyond it is.
    constexpr double kBeyond = -static_cast<double>(std::numeric_limits<Integer>::min());
    if (number >= kBeyond)
        return std::numeric_limits<Integer>::max();
    if (number <= -kBeyond)
        return std::numeric_limits<Integer>::min();
    return static_cast<Integer>(number);
}

}

int32_t toInt32(double number)
{
    return truncated<int32_t>(number);
}

int64_t toInt64(double number)
{
    return truncated<int64_t>(number);
}

}
