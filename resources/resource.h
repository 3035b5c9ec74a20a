#pragma once

#include <string>

// What becomes a resource of the plug-in's module. It is found by its number, by its name or by both.
struct Resource
{
    std::string type;
    int number;
    std::string name;
    std::string bytes;
};
