#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>
#include <string>

// Fontconfig keeps what it has where the search for leaks does not look.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}

// Every test program works in a home folder of its own, which goes with it.
int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    // Started by a test of this program that expects it to die, and in the home folder of that one.
    if (!testing::GTEST_FLAG(internal_run_death_test).empty())
        return RUN_ALL_TESTS();

    std::string home = std::filesystem::temp_directory_path() / "dirivo-test-XXXXXX";
    if (!mkdtemp(home.data()))
        return 1;
    setenv("DIRIVO_HOME", home.c_str(), 1);
    int result = RUN_ALL_TESTS();

    std::error_code ignored;
    std::filesystem::remove_all(home, ignored);
    return result;
}
