#include "scriptobjects/debugger/script_list.h"

#include "scriptobjects/debugger/debug_fields.h"
#include "standins/engine/folder.h"

namespace VxObjects {

namespace {

class IDEBackendFilter : public VxCore::FileFilter
{
public:
    IDEBackendFilter()
        : FileFilter("*.js*")
    {
    }

    int onFile(const VxCore::FileSpec& file) override { return add(file, u"\\\n"); }
    int onFolder(const VxCore::FileSpec& folder) override { return add(folder, u"\n"); }

    VxCore::String list;

private:
    int add(const VxCore::FileSpec& entry, const char16_t* end)
    {
        list += escapeField(entry.getName()) + u"," + escapeField(entry.getAbsoluteURI(true)) + end;
        return VxCore::kDone;
    }
};

}

VxCore::String listScripts(VxCore::FileSpec folder)
{
    IDEBackendFilter scripts;
    if (folder.resolve().isFolder())
        VxCore::Folder::iterate(folder, scripts);
    return scripts.list;
}

}
