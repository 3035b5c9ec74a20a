/*
 * Loads the renderer and the shaper from shared libraries on first use and keeps them for the
 * whole process.
 */
#include "standins/windows/drawing/shaper.h"
#include <dlfcn.h>
#include <stdexcept>

namespace {

// What the library makes stays as long as the process.
template <class Service> Service& load(const char* library, const char* maker)
{
    void* const loaded = dlopen(library, RTLD_NOW | RTLD_LOCAL);
    void* const make = loaded ? dlsym(loaded, maker) : nullptr;
    // Reached when either the library or its maker is absent, and dlerror describes whichever call
    // failed last.
    if (!make)
        throw std::runtime_error(std::string("Nothing can be drawn: ") + dlerror());
    return *reinterpret_cast<Service* (*)()>(make)();
}

}

Renderer& renderer()
{
    // Initialised once, even with several threads. If loading throws, the next call tries again.
    static Renderer& loaded = load<Renderer>("libdirivo_rendering.so", "openRenderer");
    return loaded;
}

Shaper& shaper()
{
    static Shaper& loaded = load<Shaper>("libdirivo_shaping.so", "openShaper");
    return loaded;
}

std::shared_ptr<FontFile> openFontFile(const std::string& file)
{
    return renderer().openFont(file);
}
