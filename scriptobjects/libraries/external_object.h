#pragma once

#include "exposure/component_table.h"

namespace VxObjects {

// A script object with the functions of a native library as its methods: new ExternalObject("lib:name").
class ExternalObject : public VxCore::LiveObject
{
public:
    explicit ExternalObject(const VxCore::String& searchFolders);
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;

private:
    VxCore::String m_searchFolders;
};

// The class itself.
class ExternalObjectFactory : public Plexa::TableObject<ExternalObjectFactory>
{
public:
    static constexpr const char* kHelpText = "A native library, whose functions are the methods of "
                                             "`new ExternalObject(\"lib:/home/me/name.so\")`.";

    ExternalObjectFactory();
    int clone(LiveObject*& copy) override;

    // Tells how libraries are looked for and what they offer, while a script wants to know.
    static void log(const VxCore::String& message);
    static bool isLogging();

private:
    struct Members;

    VxCore::String m_searchFolders = "Plugins;Plug-Ins;.";
};

}
