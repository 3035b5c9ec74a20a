#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>
#include <string>

// Every test program works in a home folder of its own, which goes with it.
int main(int argc, char** argv)
{
    std::string home = std::filesystem::temp_directory_path() / "dirivo-test-XXXXXX";
    if (!mkdtemp(home.data()))
        return 1;
    setenv("DIRIVO_HOME", home.c_str(), 1);

    testing::InitGoogleMock(&argc, argv);
    int result = RUN_ALL_TESTS();

    std::error_code ignored;
    std::filesystem::remove_all(home, ignored);
    return result;
}
