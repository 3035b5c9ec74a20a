/*
 * Acquires and releases the host suites through a fake basic suite that logs each request and can
 * refuse one by name. Acquisition must be all or nothing: a refusal gives back what was already
 * obtained, in reverse order, and leaves the table empty.
 */
#include "hostactions/host_suites.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Has every suite but one, and remembers who asked for what.
struct Suites
{
    // Static because the callbacks are plain functions without a context, so a test resets them
    // between steps.
    static inline std::vector<std::string> calls;
    static inline std::string missing;

    static int32_t acquire(const char* name, int32_t, const void** suite)
    {
        // A refusal is not logged and leaves the caller's pointer unset.
        if (name == missing)
            return 'miss';
        calls.push_back(std::string("+") + name);
        *suite = name;
        return 0;
    }
    static int32_t release(const char* name, int32_t)
    {
        calls.push_back(std::string("-") + name);
        return 0;
    }
};

constexpr HostBasicSuite kBasicSuite { Suites::acquire, Suites::release };

}

TEST(HostSuites, AreAcquiredTogetherOrNotAtAll)
{
    Suites::calls.clear();
    // The third suite asked for, so two are held when it fails.
    Suites::missing = HostActionControlSuite::kName;
    EXPECT_EQ(acquireHostSuites(&kBasicSuite), 'miss');
    const std::string handle = HostHandleSuite::kName, property = HostPropertySuite::kName;
    EXPECT_THAT(Suites::calls, ElementsAre("+" + handle, "+" + property, "-" + property, "-" + handle));
    EXPECT_EQ(hostSuites().handle, nullptr);

    Suites::calls.clear();
    // Nothing is held after the failure, so releasing succeeds without a single call.
    EXPECT_EQ(releaseHostSuites(&kBasicSuite), 0);
    EXPECT_THAT(Suites::calls, testing::IsEmpty());

    Suites::missing.clear();
    EXPECT_EQ(acquireHostSuites(&kBasicSuite), 0);
    EXPECT_EQ(Suites::calls.size(), 14u);
    EXPECT_EQ(Suites::calls.back(), std::string("+") + HostProgressSuite::kName);
    EXPECT_EQ(releaseHostSuites(&kBasicSuite), 0);
    // Fourteen acquisitions plus fourteen releases.
    EXPECT_EQ(Suites::calls.size(), 28u);
    EXPECT_EQ(hostSuites().progress, nullptr);
}
