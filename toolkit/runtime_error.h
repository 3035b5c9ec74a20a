#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// What the toolkit throws. Scripts see it as the engine's error of that code, with the value that explains it
// in the code's text.
class RuntimeError : public Error
{
public:
    explicit RuntimeError(int code)
        : Error(code)
    {
    }
    RuntimeError(int code, const Variant& value) { pushWithArgument(code, value); }
    explicit RuntimeError(const Error& error)
        : Error(error)
    {
    }

    int getError() const { return getCode(); }
};

// The toolkit's own codes; their texts come with the factory.
constexpr int kNotInitialized = 501;
constexpr int kUnknownType = 502;
constexpr int kTypeRequired = 503;
constexpr int kItemTypeRequired = 504;
constexpr int kBadSelectionTarget = 505;
constexpr int kInvalidImage = 509;
constexpr int kBadFontStyle = 511;
constexpr int kUnknownAlignment = 513;
constexpr int kBadAlignment = 514;
constexpr int kPropertyRefused = 515;
constexpr int kTypeRegistered = 516;

inline void throwIfFailed(int code)
{
    if (code)
        throw RuntimeError(code);
}
inline void throwIfFailed(int code, const Variant& value)
{
    if (code)
        throw RuntimeError(code, value);
}

// For operations that the engine and the back end call: nothing is thrown at them, a failure becomes the
// result and an entry of the error.
template <class Work> int answerCode(Error* error, Work work)
{
    try {
        work();
        return VxCore::kDone;
    } catch (const Error& thrown) {
        if (error)
            error->push(thrown);
        return thrown.getCode();
    }
}

}
