#include "standins/engine/scripts/parsed_library.h"

#include <cstdio>

int main(int count, char** arguments)
{
    if (count == 2 && VxScript::writeParsedLibrary(arguments[1]))
        return 0;
    std::fputs("The engine's own scripts could not be parsed into a file.\n", stderr);
    return 1;
}
