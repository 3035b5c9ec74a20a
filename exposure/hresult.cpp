#include "exposure/hresult.h"

#include "hostactions/error_codes.h"

namespace Plexa {

// Result codes of COM, as unsigned numbers.
enum : uint32_t {
    kUnexpected = 0x8001FFFF,
    kOutOfMemory = 0x8007000E,
    kNotImplemented = 0x80004001,
    kInvalidArgument = 0x80070057,
    kBadIndex = 0x8002000B,
    kFailure = 0x80004005,
    kInterfaceError = 0x80040000,
};

namespace {

uint32_t resultOf(int code)
{
    switch (code) {
    case Fault::Internal:
        return kUnexpected;
    case Fault::Memory:
        return kOutOfMemory;
    case Fault::NotImplemented:
        return kNotImplemented;
    case Fault::IllegalArgument:
        return kInvalidArgument;
    case Fault::IndexOutOfBounds:
    case Fault::NoSuchElement:
        return kBadIndex;
    }
    if (code < 1000 || code > 9999)
        return kFailure;
    return kInterfaceError | static_cast<uint32_t>(code);
}

}

HRESULT errorToHRESULT(int code)
{
    return HRESULT(resultOf(code));
}

}
