#pragma once

#include "standins/engine/file_spec.h"
#include "standins/engine/refcountable.h"
#include "standins/engine/string.h"
#include "standins/engine/unit_value.h"
#include "standins/engine/values/geometry.h"
#include <concepts>
#include <memory>
#include <variant>

namespace VxScript {
class Engine;
}

namespace VxCore {

class Array;
class LiveObject;
class ScriptObject;

enum class ValueKind : uint8_t {
    Undefined = 0,
    Null = 1,
    Boolean = 2,
    Number = 3,
    String = 4,
    ScriptObject = 5,
    LiveObject = 6,
    Point = 7,
    Rect = 8,
    Array = 9,
    FileSpec = 10,
    UnitValue = 12,
};

// A script value. Objects are held by reference; an array is a value of its own that several may share.
class STANDIN_API Variant
{
public:
    Variant();
    Variant(std::nullptr_t);
    Variant(std::same_as<bool> auto value)
        : Variant(Truth { value })
    {
    }
    Variant(std::integral auto value) requires(!std::same_as<decltype(value), bool>)
        : Variant(static_cast<double>(value))
    {
    }
    Variant(double value);
    Variant(const char* utf8);
    Variant(const char16_t* text);
    Variant(String text);
    Variant(const Array& array);
    Variant(Array&& array);
    Variant(const Point& point);
    Variant(const Rect& rect);
    Variant(const FileSpec& file);
    Variant(const UnitValue& value);
    Variant(LiveObject* object);
    Variant(ScriptObject* object);
    template <class T>
    Variant(const Ref<T>& object)
        : Variant(object.get())
    {
    }

    Variant(const Variant&);
    Variant(Variant&&) noexcept;
    Variant& operator=(const Variant&);
    Variant& operator=(Variant&&) noexcept;
    ~Variant();

    ValueKind kind() const;
    bool isUndefined() const { return kind() == ValueKind::Undefined; }
    bool isNull() const { return kind() == ValueKind::Null; }
    bool isMissing() const { return isUndefined() || isNull(); }
    bool isBoolean() const { return kind() == ValueKind::Boolean; }
    bool isNumber() const { return kind() == ValueKind::Number; }
    bool isString() const { return kind() == ValueKind::String; }
    bool isScriptObject() const { return kind() == ValueKind::ScriptObject; }
    bool isLiveObject() const { return kind() == ValueKind::LiveObject; }
    bool isArray() const { return kind() == ValueKind::Array; }
    bool isFileSpec() const { return kind() == ValueKind::FileSpec; }
    bool isUnitValue() const { return kind() == ValueKind::UnitValue; }
    bool isRect() const { return kind() == ValueKind::Rect; }
    bool isFunction() const;

    // What the value holds; a value of another kind gives null.
    const String* getString() const;
    const Array* getArray() const;
    const Point* getPoint() const;
    const Rect* getRect() const;
    const FileSpec* getFileSpec() const;
    const UnitValue* getUnitValue() const;
    LiveObject* getLiveObject() const;
    ScriptObject* getScriptObject() const;

    // The engine that owns the script object held; null for any other value.
    VxScript::Engine* getCorvaneEngine() const;

    // The engine's conversions. Only a script object can fail: they throw what its own conversion throws, an
    // Error. toInteger truncates and clamps, and gives 0 for no number.
    bool toBoolean() const;
    double toNumber() const;
    int32_t toInteger() const;
    int64_t toLargeInteger() const;
    String toString(int radix = 10) const;

    // 0 when the value is of the kind, otherwise the engine's error code for a wrong type.
    int validate(ValueKind expected) const;
    // The same for a number from minimum to maximum.
    int validate(double minimum, double maximum) const;

    void clear() { *this = Variant(); }

    // Script objects are equal when they are the same object; live objects decide it themselves.
    friend STANDIN_API bool operator==(const Variant& left, const Variant& right);

private:
    struct Truth
    {
        bool value;
    };
    explicit Variant(Truth truth);

    using Storage = std::variant<std::monostate, std::nullptr_t, bool, double, String, Ref<ScriptObject>,
        Ref<LiveObject>, Point, Rect, std::shared_ptr<const Array>, FileSpec, UnitValue>;
    Storage m_value;
};

// Truncates towards zero and clamps to the range; no number gives 0.
STANDIN_API int32_t toInt32(double number);
STANDIN_API int64_t toInt64(double number);

}
