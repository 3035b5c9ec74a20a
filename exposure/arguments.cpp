#include "exposure/arguments.h"

#include "hostactions/errors.h"
#include "standins/engine/script_object.h"
#include <cmath>
#include <limits>

namespace Plexa {

using VxCore::Array;
using VxCore::BasicArray;
using VxCore::LiveObject;
using VxCore::UnitValue;
using VxCore::ValueKind;
using VxCore::Variant;

enum Errors : int {
    kInternal = 1200,
    kIllegalArgument = 1220,
    kNumericExpected = 1224,
    kObjectExpected = 1225,
    kEnumeratedExpected = 1226,
    kWrongEnumerated = 1227,
    kBooleanExpected = 1228,
    kArrayExpected = 1229,
    kFileExpected = 1230,
    kPointExpected = 1231,
    kRectExpected = 1232,
    kUnitExpected = 1235,
    kUnitPointExpected = 1236,
    kUnitRectExpected = 1237,
    kMissing = 1238,
    kTooLarge = 1239,
    kTooSmall = 1240,
    kFirstArgument = 1242,
};

void throwArgumentError(uint32_t index, int code)
{
    VxCore::Error error(code);
    if (index != kNoArgument)
        error.push(index < 8 ? kFirstArgument + static_cast<int>(index) : kIllegalArgument);
    throw error;
}

void throwMissingValue()
{
    throwError(kInternal);
}

void requireRange(double number, double minimum, double maximum)
{
    if (number < minimum)
        throwError(kTooSmall);
    if (number > maximum)
        throwError(kTooLarge);
}

void requireRangeOf(const MemberDescription& member, double number)
{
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
        return kMissing;
    if (const UnitValue* unitValue = value.getUnitValue())
        result = unitValue->value != 0;
    else if (value.isBoolean() || value.isNumber())
        result = value.toBoolean();
    else
        return kBooleanExpected;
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
        return std::isfinite(result) ? static_cast<int>(VxCore::kDone) : kNumericExpected;
    default:
        return kNumericExpected;
    }
}

int convert(const Variant& value, int64_t& result)
{
    double number = 0;
    int code = convert(value, number);
    result = VxCore::toInt64(number);
    return code;
}

int convert(const Variant& value, int32_t& result)
{
    double number = 0;
    int code = convert(value, number);
    // Ids from 0x80000000 on come back as they were given out, negative, or as the positive number.
    constexpr double kTwoTo31 = 2147483648.0;
    bool isUnsignedID = number >= kTwoTo31 && number < 2 * kTwoTo31;
    result = VxCore::toInt32(isUnsignedID ? number - 2 * kTwoTo31 : number);
    return code;
}

int convert(const Variant& value, VxCore::String& result)
{
    if (value.isMissing())
        return kMissing;
    result = value.toString();
    return VxCore::kDone;
}

int convert(const Variant& value, VxCore::FileSpec& result)
{
    const VxCore::FileSpec* file = value.getFileSpec();
    if (!file)
        return kFileExpected;
    result = *file;
    return VxCore::kDone;
}

int convert(const Variant& value, UnitValue& result)
{
    if (value.isMissing())
        return kMissing;
    return readUnitValue(value, result) ? static_cast<int>(VxCore::kDone) : kUnitExpected;
}

// Arrays. A script decides what an array holds, itself included, and how long it says it is.

namespace {

class Flattener
{
public:
    Variant flatten(const Variant& value, int depth = 0)
    {
        if (depth > kDeepest)
            throwError(kInternal);
        if (const Array* array = value.getArray())
            return copy(array->length(), depth, [array](std::size_t index) { return (*array)[index]; });

        VxCore::ScriptObject* object = value.getScriptObject();
        Variant length;
        if (!object || object->isFunction() || object->get(u"length", length) || !length.isNumber())
            return value;
        return copy(static_cast<std::size_t>(std::max<int64_t>(0, length.toLargeInteger())), depth,
            [object](std::size_t index) {
                Variant item;
                if (object->get(VxCore::String::fromNumber(static_cast<double>(index)), item))
                    throwError(kInternal);
                return item;
            });
    }

private:
    static constexpr int kDeepest = 50;
    static constexpr std::size_t kMostItems = 1'000'000;

    template <class Read> Variant copy(std::size_t length, int depth, Read read)
    {
        if (length > m_itemsLeft)
            throwError(kInternal);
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
        return kMissing;
    Variant flat = flattenScriptArray(value);
    if (!flat.isArray())
        return kArrayExpected;
    result = *flat.getArray();
    return VxCore::kDone;
}

namespace {

// Reads an array of exactly that many numbers.
int convertNumbers(const Variant& value, std::span<double> numbers, int expected)
{
    Array items;
    int code = convert(value, items);
    if (code)
        return code == kArrayExpected ? expected : code;
    if (items.length() != numbers.size())
        return expected;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        numbers[i] = items[i].toNumber();
        if (!items[i].isNumber() || !std::isfinite(numbers[i]))
            return expected;
    }
    return VxCore::kDone;
}

}

int convert(const Variant& value, VxCore::Point& result)
{
    if (const VxCore::Point* point = value.getPoint()) {
        result = *point;
        return VxCore::kDone;
    }
    double numbers[2] = {};
    int code = convertNumbers(value, numbers, kPointExpected);
    result = { numbers[0], numbers[1] };
    return code;
}

int convert(const Variant& value, VxCore::Rect& result)
{
    if (value.isMissing())
        return kRectExpected;
    if (const VxCore::Rect* rect = value.getRect()) {
        result = *rect;
        return VxCore::kDone;
    }
    double numbers[4] = {};
    int code = convertNumbers(value, numbers, kRectExpected);
    result = { numbers[0], numbers[1], numbers[2], numbers[3] };
    return code;
}

namespace {

template <class Shape> int convertShape(const Variant& value, Shape& result, int expected)
{
    if (value.isMissing())
        return kMissing;
    Variant flat = flattenScriptArray(value);
    if (!Shape::isValid(flat))
        return expected;
    result = Shape::get(flat);
    return VxCore::kDone;
}

}

int convert(const Variant& value, UnitPoint& result)
{
    return convertShape(value, result, kUnitPointExpected);
}

int convert(const Variant& value, UnitRect& result)
{
    return convertShape(value, result, kUnitRectExpected);
}

// Objects.

int convertEnumValue(const Variant& value, FourCharID typeID, int32_t& number)
{
    if (value.isMissing())
        return kMissing;
    const EnumValueServices* enumValue = asEnumValue(value);
    if (!enumValue)
        return kEnumeratedExpected;
    if (enumValue->getTypeID() != typeID)
        return kWrongEnumerated;
    number = enumValue->getNumber();
    return VxCore::kDone;
}

LiveObject* convertObject(const Variant& value, uint32_t index, Need need)
{
    if (value.isNull() || (value.isUndefined() && need == kOptional))
        return nullptr;
    if (!value.isLiveObject())
        throwArgumentError(index, value.isUndefined() ? kMissing : kObjectExpected);
    return value.getLiveObject();
}

VariantArg::VariantArg(const BasicArray& arguments, uint32_t index, Need need)
    : m_value(index < arguments.length() && !arguments[index].isUndefined() ? &arguments[index] : nullptr)
{
    if (!m_value && need == kRequired)
        throwArgumentError(index, kMissing);
}

}
