/*
 * Turns script values into native ones and raises the errors for those that do not fit. The
 * convert functions answer kDone or a fault code, and the Argument templates turn a code into an
 * error that also names the argument's position. Arrays first pass through Flattener, which copies
 * nested script arrays into engine arrays and throws by itself when they are too deep or too
 * large. Points, rectangles and unit shapes given as arrays are read from such a copy.
 */
#include "exposure/arguments.h"

#include "exposure/script_class.h"
#include "hostactions/errors.h"
#include "standins/engine/script_object.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace Plexa {

using VxCore::Array;
using VxCore::BasicArray;
using VxCore::LiveObject;
using VxCore::UnitValue;
using VxCore::ValueKind;
using VxCore::Variant;

namespace {

// The first eight positions have consecutive codes of their own: index 2 gives
// IllegalFirstArgument + 2, while index 8 and above share IllegalArgument. A written property has
// no position, so nothing is added to its error.
[[noreturn]] void throwForArgument(uint32_t index, VxCore::Error error)
{
    if (index != kNoArgument)
        error.push(
            index < 8 ? Fault::IllegalFirstArgument + static_cast<int>(index) : Fault::IllegalArgument);
    throw error;
}

}

void throwArgumentError(uint32_t index, int code)
{
    throwForArgument(index, VxCore::Error(code));
}

namespace {

VxCore::Error errorExpecting(int code, ClassNumber expected)
{
    const auto& classes = classDictionary();
    const auto found = std::ranges::find(classes, expected, &ScriptClass::number);
    // A class that is not in the dictionary has no name to show, so the error carries just the
    // code.
    if (found == classes.end())
        return VxCore::Error(code);
    const VxCore::String reason = VxCore::String((*found)->name) + " expected";
    return { code, getErrorMessage(code, reason) };
}

}

void throwWrongClass(uint32_t index, ClassNumber expected)
{
    throwForArgument(index, errorExpecting(Fault::Internal, expected));
}

void throwMissingObject(ClassNumber expected)
{
    throw errorExpecting(Fault::IllegalArgument, expected);
}

void throwMissingValue()
{
    // The code is that of an internal error, but the text is the one for a required value.
    throwError(Fault::Internal, getErrorMessage(Fault::RequiredValueMissing));
}

// Both limits are themselves allowed.
void requireRange(double number, double minimum, double maximum)
{
    if (number < minimum)
        throwError(Fault::BelowMinimum);
    if (number > maximum)
        throwError(Fault::AboveMaximum);
}

void requireRangeOf(const MemberDescription& member, double number)
{
    // A limit that the member does not have becomes an infinity, which no finite number can pass.
    constexpr double kUnlimited = std::numeric_limits<double>::infinity();
    requireRange(number, member.hasMinimum ? member.minimum : -kUnlimited,
        member.hasMaximum ? member.maximum : kUnlimited);
}

bool isArgumentMissing(const BasicArray& arguments, uint32_t index)
{
    return arguments[index].isMissing();
}

// Plain values.

int convert(const Variant& value, bool& result)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    // A unit value counts by its number alone, so zero of any unit is false. Text is refused and
    // not taken as true.
    if (const UnitValue* unitValue = value.getUnitValue())
        result = unitValue->value != 0;
    else if (value.isBoolean() || value.isNumber())
        result = value.toBoolean();
    else
        return Fault::BooleanExpected;
    return VxCore::kDone;
}

int convert(const Variant& value, double& result)
{
    switch (value.kind()) {
    case ValueKind::Boolean:
    case ValueKind::Number:
    case ValueKind::String:
    case ValueKind::UnitValue:
        result = value.toNumber();
        // Text that is no number gives NaN, which is refused here together with the infinities.
        return std::isfinite(result) ? static_cast<int>(VxCore::kDone) : Fault::NumberExpected;
    default:
        return Fault::NumberExpected;
    }
}

int convert(const Variant& value, int64_t& result)
{
    double number = 0;
    int code = convert(value, number);
    // Written even when the code reports an error, so callers have to look at the code first.
    result = VxCore::toInt64(number);
    return code;
}

int convert(const Variant& value, int32_t& result)
{
    double number = 0;
    int code = convert(value, number);
    // Ids from 0x80000000 on come back as they were given out, negative, or as the positive number.
    constexpr double kTwoTo31 = 2147483648.0;
    // 0x80000005 arrives as 2147483653 and becomes 2147483653 - 4294967296 = -2147483643, the same
    // 32 bits read as signed.
    bool isUnsignedID = number >= kTwoTo31 && number < 2 * kTwoTo31;
    result = VxCore::toInt32(isUnsignedID ? number - 2 * kTwoTo31 : number);
    return code;
}

int convert(const Variant& value, VxCore::String& result)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    // Any value that is not missing is taken, so a number becomes its text.
    result = value.toString();
    return VxCore::kDone;
}

int convert(const Variant& value, VxCore::FileSpec& result)
{
    const VxCore::FileSpec* file = value.getFileSpec();
    if (!file)
        return Fault::FileExpected;
    result = *file;
    return VxCore::kDone;
}

int convert(const Variant& value, UnitValue& result)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    return readUnitValue(value, result) ? static_cast<int>(VxCore::kDone) : Fault::UnitNumberExpected;
}

// Arrays. A script decides what an array holds, itself included, and how long it says it is.

namespace {

// Copies an array with all arrays inside it. The depth limit ends the descent into an array that
// contains itself, and the item limit holds for all levels together, so many small arrays cannot
// add up to an endless copy.
class Flattener
{
public:
    Variant flatten(const Variant& value, int depth = 0)
    {
        // The outermost value has depth 0, so depth 50 still passes and 51 throws.
        if (depth > kDeepest)
            throwError(Fault::Internal, "The array has too many levels");
        // Engine arrays are copied too, because their items may be script arrays.
        if (const Array* array = value.getArray())
            return copy(array->length(), depth, [array](std::size_t index) { return (*array)[index]; });

        VxCore::ScriptObject* object = value.getScriptObject();
        Variant length;
        // Whatever has no numeric length is returned as it is. Functions are ruled out first,
        // since their length is a number as well: that of their parameters.
        if (!object || object->isFunction() || object->get(u"length", length) || !length.isNumber())
            return value;
        // A negative length becomes 0 before the cast, which would make a huge number of it.
        return copy(static_cast<std::size_t>(std::max<int64_t>(0, length.toLargeInteger())), depth,
            [object](std::size_t index) {
                Variant item;
                if (object->get(VxCore::String::fromNumber(static_cast<double>(index)), item))
                    throwError(Fault::Internal);
                return item;
            });
    }

private:
    static constexpr int kDeepest = 50;
    static constexpr std::size_t kMostItems = 1'000'000;

    template <class Read> Variant copy(std::size_t length, int depth, Read read)
    {
        // Checked before any item is read, so an object that merely claims a huge length costs
        // nothing. An array of 1000 arrays of 1000 items takes 1000 first; 999 inner arrays use up
        // the other 999,000, and the last one throws.
        if (length > m_itemsLeft)
            throwError(Fault::Internal, "The array has too many items");
        m_itemsLeft -= length;
        Array items;
        for (std::size_t index = 0; index < length; ++index)
            items.append(flatten(read(index), depth + 1));
        return items;
    }

    std::size_t m_itemsLeft = kMostItems;
};

}

Variant flattenScriptArray(const Variant& value)
{
    return Flattener().flatten(value);
}

int convert(const Variant& value, Array& result)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    Variant flat = flattenScriptArray(value);
    // A value that is not like an array came back unchanged and is refused here.
    if (!flat.isArray())
        return Fault::ArrayExpected;
    result = *flat.getArray();
    return VxCore::kDone;
}

namespace {

// Reads an array of exactly that many numbers.
int convertNumbers(const Variant& value, std::span<double> numbers, int expected)
{
    Array items;
    int code = convert(value, items);
    // Names the shape that was wanted in place of a plain array; a missing value keeps its own
    // code.
    if (code)
        return code == Fault::ArrayExpected ? expected : code;
    if (items.length() != numbers.size())
        return expected;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        // Stored before the check, so after a failure some numbers may be filled in. Text is
        // refused here even if it reads as a number, unlike in the conversion of a single double.
        numbers[i] = items[i].toNumber();
        if (!items[i].isNumber() || !std::isfinite(numbers[i]))
            return expected;
    }
    return VxCore::kDone;
}

}

int convert(const Variant& value, VxCore::Point& result)
{
    // A native point is taken directly; anything else has to be an array of two finite numbers.
    if (const VxCore::Point* point = value.getPoint()) {
        result = *point;
        return VxCore::kDone;
    }
    double numbers[2] = {};
    int code = convertNumbers(value, numbers, Fault::PointExpected);
    result = { numbers[0], numbers[1] };
    return code;
}

int convert(const Variant& value, VxCore::Rect& result)
{
    // Without this check a missing value would answer RequiredValueMissing, as it does for a
    // point.
    if (value.isMissing())
        return Fault::RectangleExpected;
    if (const VxCore::Rect* rect = value.getRect()) {
        result = *rect;
        return VxCore::kDone;
    }
    double numbers[4] = {};
    int code = convertNumbers(value, numbers, Fault::RectangleExpected);
    result = { numbers[0], numbers[1], numbers[2], numbers[3] };
    return code;
}

namespace {

template <class Shape> int convertShape(const Variant& value, Shape& result, int expected)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    // Flattened first, so that Shape sees an engine array where the script gave one of its own.
    Variant flat = flattenScriptArray(value);
    if (!Shape::isValid(flat))
        return expected;
    result = Shape::get(flat);
    return VxCore::kDone;
}

}

int convert(const Variant& value, UnitPoint& result)
{
    return convertShape(value, result, Fault::UnitPointExpected);
}

int convert(const Variant& value, UnitRect& result)
{
    return convertShape(value, result, Fault::UnitRectangleExpected);
}

// Objects.

int convertEnumValue(const Variant& value, FourCharID typeID, int32_t& number)
{
    if (value.isMissing())
        return Fault::RequiredValueMissing;
    const EnumValueServices* enumValue = asEnumValue(value);
    if (!enumValue)
        return Fault::EnumeratedExpected;
    // Numbers mean something only within their own enumeration, so a value of another type is
    // refused before its number is read.
    if (enumValue->getTypeID() != typeID)
        return Fault::WrongEnumerated;
    number = enumValue->getNumber();
    return VxCore::kDone;
}

LiveObject* convertObject(const Variant& value, uint32_t index, Need need)
{
    // Null gives no object even where one is required; undefined does so only where it is
    // optional.
    if (value.isNull() || (value.isUndefined() && need == kOptional))
        return nullptr;
    if (!value.isLiveObject())
        throwArgumentError(index, value.isUndefined() ? Fault::RequiredValueMissing : Fault::ObjectExpected);
    return value.getLiveObject();
}

// Points into the arguments and copies nothing, so they have to outlive this object. The length is
// checked before the item is read.
VariantArg::VariantArg(const BasicArray& arguments, uint32_t index, Need need)
    : m_value(index < arguments.length() && !arguments[index].isUndefined() ? &arguments[index] : nullptr)
{
    if (!m_value && need == kRequired)
        throwArgumentError(index, Fault::RequiredValueMissing);
}

}
