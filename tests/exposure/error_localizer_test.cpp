/*
 * Checks the texts that belong to error codes and the result codes that COM gets for them.
 */
#include "exposure/hresult.h"
#include "exposure/init_term.h"
#include "standins/engine/error.h"
#include <gtest/gtest.h>

namespace {

TEST(ErrorLocalizer, KnowsTheCodesOfTheExposureLayer)
{
    // Init comes before the errors are made, as their messages are read straight from them. Code
    // 5003 shows the text for a code without one.
    Plexa::InitTerm::Init(0x7FFFFF00);
    for (auto [code, text] : std::initializer_list<std::pair<int, const char*>> {
             { 1225, "Object expected" },
             { 1333, "Object expected" },
             { 5003, "<no additional error information>" },
             { 1251, "JavaScript enige was not initialized" },
         })
        EXPECT_EQ(VxCore::Error(code).getTop().message, text) << code;
}

TEST(ErrorLocalizer, ComSeesAnErrorAsAResultCode)
{
    // 1238 is 0x4D6 and is added to 0x80040000. 0 and 12000 both give the general failure
    // 0x80004005.
    for (auto [code, result] : std::initializer_list<std::pair<int, uint32_t>> { { 1200, 0x8001FFFF },
             { 1302, 0x8002000B }, { 1238, 0x800404D6 }, { 0, 0x80004005 }, { 12000, 0x80004005 } })
        EXPECT_EQ(static_cast<uint32_t>(Plexa::errorToHRESULT(code)), result) << code;
}

}
