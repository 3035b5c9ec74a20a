#include "plugin/com/com_values.h"

#include "exposure/enum_objects.h"
#include "exposure/lookup.h"
#include "exposure/unit_values.h"
#include "hostactions/errors.h"
#include "plugin/com/com_dispatcher.h"
#include "standins/engine/array.h"
#include <cmath>

namespace Plexa {

using VxCore::Array;
using VxCore::FileSpec;
using VxCore::String;
using VxCore::UnitValue;
using VxCore::Variant;

void throwOnFailure(HRESULT result)
{
    if (!SUCCEEDED(result))
        throw ComError { result };
}

BSTR toBstr(const String& text)
{
    const BSTR copy = SysAllocStringLen(text.data(), static_cast<UINT>(text.length()));
    if (!copy)
        throw ComError { E_OUTOFMEMORY };
    return copy;
}

String fromBstr(BSTR text)
{
    return std::u16string_view(text ? text : u"", SysStringLen(text));
}

namespace {

constexpr FourCharID kAny = '****';

VARIANT integerVariant(int32_t value)
{
    VARIANT result;
    result.vt = VT_I4;
    result.lVal = value;
    return result;
}

VARIANT doubleVariant(double value)
{
    VARIANT result;
    result.vt = VT_R8;
    result.dblVal = value;
    return result;
}

VARIANT booleanVariant(bool value)
{
    VARIANT result;
    result.vt = VT_BOOL;
    result.boolVal = value ? VARIANT_TRUE : VARIANT_FALSE;
    return result;
}

VARIANT textVariant(const String& text)
{
    VARIANT result;
    result.vt = VT_BSTR;
    result.bstrVal = toBstr(text);
    return result;
}

VARIANT objectVariant(VxCore::LiveObject* object)
{
    VARIANT result;
    result.vt = VT_DISPATCH;
    result.pdispVal = object ? getDispatcherFor(*object) : nullptr;
    return result;
}

VARIANT fileVariant(const FileSpec& file)
{
    String path = file.getPath();
    if (file.isFolder() && !path.view().ends_with(u'\\'))
        path += u'\\';
    return textVariant(path);
}

// Makes each element with `make(index)`.
template <class Make> VARIANT arrayVariant(std::size_t length, Make make)
{
    if (length == 0)
        return {};
    const SAFEARRAYBOUND bound { static_cast<ULONG>(length), 0 };
    VARIANT result;
    result.vt = VT_ARRAY | VT_VARIANT;
    result.parray = SafeArrayCreate(VT_VARIANT, 1, &bound);
    if (!result.parray)
        throw ComError { E_OUTOFMEMORY };
    try {
        for (LONG i = 0; i < static_cast<LONG>(length); ++i) {
            VARIANT element = make(static_cast<std::size_t>(i));
            SafeArrayPutElement(result.parray, &i, &element);
            VariantClear(&element);
        }
    } catch (...) {
        VariantClear(&result);
        throw;
    }
    return result;
}

VARIANT numbersVariant(std::initializer_list<double> numbers)
{
    return arrayVariant(numbers.size(), [&](std::size_t i) { return doubleVariant(numbers.begin()[i]); });
}

VARIANT unitsVariant(std::initializer_list<UnitValue> values)
{
    return arrayVariant(values.size(), [&](std::size_t i) { return doubleVariant(values.begin()[i].value); });
}

VARIANT enumVariant(const Variant& value, FourCharID type)
{
    const EnumValueServices* const object = asEnumValue(value);
    if (!object)
        return integerVariant(value.toInteger());
    if (type != kAny && object->getTypeID() != type)
        throwError(Fault::Internal);
    return integerVariant(object->getComNumber());
}

VARIANT anyVariant(const Variant& value)
{
    switch (value.kind()) {
    case VxCore::ValueKind::Undefined:
        return {};
    case VxCore::ValueKind::Null:
        return objectVariant(nullptr);
    case VxCore::ValueKind::Boolean:
        return booleanVariant(value.toBoolean());
    case VxCore::ValueKind::Number: {
        const double number = value.toNumber();
        return number == value.toInteger() ? integerVariant(value.toInteger()) : doubleVariant(number);
    }
    case VxCore::ValueKind::String:
        return textVariant(value.toString());
    case VxCore::ValueKind::LiveObject:
        return asEnumValue(value) ? enumVariant(value, kAny) : objectVariant(value.getLiveObject());
    case VxCore::ValueKind::Point:
        return variantToComVariant(value, ValueForm('Pnt '));
    case VxCore::ValueKind::Rect:
        return variantToComVariant(value, ValueForm('Rect'));
    case VxCore::ValueKind::FileSpec:
        return fileVariant(*value.getFileSpec());
    case VxCore::ValueKind::UnitValue:
        return doubleVariant(value.getUnitValue()->value);
    default:
        throwError(Fault::Internal);
    }
}

}

VARIANT variantToComVariant(const Variant& value, const ValueForm& form)
{
    const VxCore::Array* const array = value.getArray();
    if (form.isList || (form.type == kAny && array)) {
        if (!array)
            throwError(Fault::Internal);
        return arrayVariant(
            array->length(), [&](std::size_t i) { return variantToComVariant((*array)[i], form.element()); });
    }
    switch (form.type) {
    case kAny:
        return anyVariant(value);
    case 'doub':
        return doubleVariant(value.toNumber());
    case 'long':
    case 'comp':
        return integerVariant(value.toInteger());
    case 'bool':
        return booleanVariant(value.toBoolean());
    case 'enum':
        return enumVariant(value, form.enumType);
    case 'utxt':
        return value.isFileSpec() ? fileVariant(*value.getFileSpec()) : textVariant(value.toString());
    case 'fss ':
    case 'alis':
        return fileVariant(value.isFileSpec() ? *value.getFileSpec() : FileSpec(value.toString()));
    case 'obj ':
    case 'objD':
        return objectVariant(value.getLiveObject());
    case 'Pnt ':
        if (const VxCore::Point* const point = value.getPoint())
            return numbersVariant({ point->x, point->y });
        break;
    case 'Rect':
        if (const VxCore::Rect* const rect = value.getRect())
            return numbersVariant({ rect->left, rect->top, rect->right, rect->bottom });
        break;
    case 'UPt ': {
        const UnitPoint point = UnitPoint::get(value);
        return unitsVariant({ point.x, point.y });
    }
    case 'URct': {
        const UnitRect rect = UnitRect::get(value);
        return unitsVariant({ rect.left, rect.top, rect.right, rect.bottom });
    }
    case 'Ulen':
        return doubleVariant(value.isUnitValue() ? value.getUnitValue()->value : value.toNumber());
    }
    throwError(Fault::Internal);
}

// From COM.

namespace {

// A copy that is cleared at the end.
class OwnVariant : public VARIANT
{
public:
    OwnVariant() = default;
    OwnVariant(const OwnVariant&) = delete;
    OwnVariant& operator=(const OwnVariant&) = delete;
    ~OwnVariant() { VariantClear(this); }
};

bool isNumber(const VARIANT& value)
{
    constexpr VARTYPE kNumbers[] = { VT_I2, VT_I4, VT_R4, VT_R8, VT_UI1 };
    return std::ranges::find(kNumbers, value.vt) != std::end(kNumbers);
}

VARIANT asType(const VARIANT& value, VARTYPE type)
{
    VARIANT result;
    if (!SUCCEEDED(VariantChangeType(&result, &value, 0, type)))
        throw ComError { E_FAIL };
    return result;
}

double numberOf(const VARIANT& value, int error)
{
    if (!isNumber(value))
        throwError(error);
    return asType(value, VT_R8).dblVal;
}

int32_t integerOf(const VARIANT& value, int error)
{
    if (!isNumber(value))
        throwError(error);
    return asType(value, VT_I4).lVal;
}

const SAFEARRAY* arrayOf(const VARIANT& value)
{
    if (!(value.vt & VT_ARRAY))
        return nullptr;
    return value.vt & VT_BYREF ? *value.pparray : value.parray;
}

Variant fromArray(const SAFEARRAY* array, const ValueForm& form, int depth)
{
    if (!array)
        return Array();
    VARTYPE type = VT_EMPTY;
    throwOnFailure(SafeArrayGetVartype(array, &type));
    // Elements of another type have another size.
    if (type != VT_VARIANT)
        throwError(Fault::UnsupportedVariant);
    if (SafeArrayGetDim(array) != 1)
        throwError(Fault::TooManyArrayDimensions);
    LONG lower = 0, upper = 0;
    throwOnFailure(SafeArrayGetLBound(array, 1, &lower));
    throwOnFailure(SafeArrayGetUBound(array, 1, &upper));
    if (upper < int64_t { lower } - 1)
        throwError(Fault::ArrayBoundsReversed);
    Array result;
    // The last index may be the greatest number.
    for (int64_t i = lower; i <= upper; ++i) {
        const auto index = static_cast<LONG>(i);
        OwnVariant element;
        throwOnFailure(SafeArrayGetElement(array, &index, static_cast<VARIANT*>(&element)));
        result.append(comVariantToVariant(element, form.element(), depth + 1));
    }
    return result;
}

// Points and rectangles.
std::vector<double> numbersOf(const VARIANT& value, std::size_t count, int error, int depth)
{
    const SAFEARRAY* const array = arrayOf(value);
    const Variant elements = array ? fromArray(array, ValueForm('doub'), depth) : Variant();
    if (!array || elements.getArray()->length() != count)
        throwError(error);
    std::vector<double> numbers;
    for (const Variant& element : *elements.getArray()) {
        if (!element.isNumber())
            throwError(error);
        numbers.push_back(element.toNumber());
    }
    return numbers;
}

UnitValue plain(double number)
{
    return { number, VxCore::kUnitNone };
}

Variant objectOf(const VARIANT& value, int error)
{
    if (value.vt != VT_DISPATCH)
        throwError(error);
    if (!value.pdispVal)
        return nullptr;
    return objectBehind(*value.pdispVal);
}

Variant enumValueOf(const VARIANT& value, FourCharID type)
{
    const int32_t number = integerOf(value, Fault::NumberExpected);
    const EnumTypeDescription* const description = findEnumType(type);
    if (!description || !findValueRecordByNumber(*description, number))
        throwError(Fault::EnumeratedExpected);
    Variant result;
    setEnumValue(type, number, result);
    return result;
}

Variant fromAny(const VARIANT& value)
{
    switch (value.vt) {
    case VT_EMPTY:
    case VT_ERROR:
        return {};
    case VT_NULL:
        return nullptr;
    case VT_I1:
    case VT_I2:
    case VT_I4:
    case VT_UI1:
    case VT_UI2:
    case VT_UI4:
    case VT_INT:
    case VT_UINT:
    case VT_R4:
    case VT_R8:
        return asType(value, VT_R8).dblVal;
    case VT_BSTR:
        return fromBstr(value.bstrVal);
    case VT_BOOL:
        return value.boolVal == VARIANT_TRUE;
    case VT_DISPATCH:
        return objectOf(value, Fault::ObjectExpected);
    case VT_VARIANT:
        throwError(Fault::Internal);
    default:
        throwError(Fault::UnsupportedType);
    }
}

Variant textOf(const VARIANT& value, int error)
{
    if (value.vt != VT_BSTR)
        throwError(error);
    return fromBstr(value.bstrVal);
}

Variant fileOf(const VARIANT& value, bool mustExist)
{
    const FileSpec file(textOf(value, Fault::FileExpected).toString());
    if (mustExist && !file.exists())
        throwError(Fault::ExistingFileExpected);
    return file;
}

}

Variant comVariantToVariant(const VARIANT& value, const ValueForm& form, int depth)
{
    constexpr int kDeepest = 25;
    if (depth > kDeepest)
        throwError(Fault::IllegalArgument);
    if (value.vt & (VT_VECTOR | VT_RESERVED))
        throwError(Fault::UnsupportedVariant);
    if (value.vt == VT_EMPTY || value.vt == VT_NULL || value.vt == VT_ERROR) {
        if (form.type == kAny && !form.isList)
            return fromAny(value);
        return form.isList && !form.isOptional ? Variant(Array()) : Variant();
    }
    if (value.vt & VT_BYREF && !value.pvarVal)
        throwError(Fault::UnsupportedVariant);
    if (value.vt == (VT_BYREF | VT_VARIANT))
        return comVariantToVariant(*value.pvarVal, form, depth + 1);
    const SAFEARRAY* const array = arrayOf(value);
    if (form.isList && !array)
        throwError(Fault::ArrayExpected);
    if (array && (form.isList || form.type == kAny))
        return fromArray(array, form, depth);

    switch (form.type) {
    case kAny:
        return fromAny(value);
    case 'doub':
    case 'comp':
        return numberOf(value, Fault::NumberExpected);
    case 'long':
        return integerOf(value, Fault::NumberExpected);
    case 'Ulen':
        return plain(numberOf(value, Fault::NumberExpected));
    case 'bool':
        if (value.vt != VT_BOOL)
            throwError(Fault::BooleanExpected);
        return value.boolVal == VARIANT_TRUE;
    case 'utxt':
        return textOf(value, Fault::StringExpected);
    case 'fss ':
        return fileOf(value, false);
    case 'alis':
        return fileOf(value, true);
    case 'enum':
        return enumValueOf(value, form.enumType);
    case 'Pnt ': {
        const auto numbers = numbersOf(value, 2, Fault::PointExpected, depth);
        return VxCore::Point { numbers[0], numbers[1] };
    }
    case 'Rect': {
        const auto numbers = numbersOf(value, 4, Fault::RectangleExpected, depth);
        return VxCore::Rect { numbers[0], numbers[1], numbers[2], numbers[3] };
    }
    case 'UPt ': {
        const auto numbers = numbersOf(value, 2, Fault::UnitPointExpected, depth);
        return UnitPoint { plain(numbers[0]), plain(numbers[1]) }.make();
    }
    case 'URct': {
        const auto numbers = numbersOf(value, 4, Fault::UnitRectangleExpected, depth);
        return UnitRect { plain(numbers[0]), plain(numbers[1]), plain(numbers[2]), plain(numbers[3]) }.make();
    }
    default:
        return objectOf(value, Fault::ObjectExpected);
    }
}

}
