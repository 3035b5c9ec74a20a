#pragma once

#include "framework/core/process/environment.h"
#include "resources/artwork.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/module_registration.h"
#include <cstdlib>
#include <gtest/gtest.h>

namespace Zalmo {

// While one lives, the framework has the plug-in's own pictures. DIRIVO_PICTURES names a folder that gets
// what the tests draw, with real fonts, for a person to look at.
class PluginPictures
{
public:
    PluginPictures()
    {
        setModuleHandles(m_module.module());
        WindowsDriver::useRealFonts(isLookedAt());
    }
    PluginPictures(const PluginPictures&) = delete;
    PluginPictures& operator=(const PluginPictures&) = delete;
    ~PluginPictures()
    {
        setModuleHandles(m_before);
        WindowsDriver::useRealFonts(false);
    }

    bool isLookedAt() const { return m_folder; }
    void save(const WindowsDriver::Picture& picture, const std::string& name) const
    {
        EXPECT_TRUE(
            !m_folder || WindowsDriver::writePng(picture, std::string(m_folder) + '/' + name + ".png"));
    }

private:
    const char* const m_folder = std::getenv("DIRIVO_PICTURES");
    const HINSTANCE m_before = getInstanceHandle();
    const ModuleRegistration m_module { this, artworkResources() };
};

}
