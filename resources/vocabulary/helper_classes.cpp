/*
 * Describes the helpers beside the editor, such as files, sockets and global functions. The
 * template entryOf makes an object of each type with the arguments given, takes the text from its
 * kHelpText and lets addMembers read its members. ExternalObject gets its text alone, without
 * members.
 */
#include "resources/vocabulary/class_sources.h"
#include "scriptobjects/libraries/external_object.h"
#include "scriptobjects/linkora/classes/linkora_live_object.h"
#include "scriptobjects/linkora/classes/linkora_live_object_factory.h"
#include "scriptobjects/network/socket_object.h"
#include "standins/engine/files/file_objects.h"
#include "standins/engine/global_dialogs.h"
#include "standins/engine/values/unit_value_object.h"

namespace {

// The second type is the one of the class itself, where scripts find something there.
template <class Object, class Class = void, class... Arguments>
ClassEntry entryOf(const char* name, Arguments&&... arguments)
{
    ClassEntry entry { name, { Object::kHelpText } };
    const auto object = VxCore::Ref<Object>::adopt(new Object(std::forward<Arguments>(arguments)...));
    addMembers(entry, *object);
    // Members of the class itself are added after those of its objects, with the name in front:
    // for "Folder" the prefix is "Folder.". With void as Class this part is not even compiled.
    if constexpr (!std::is_void_v<Class>)
        addMembers(entry, *VxCore::Ref<Class>::adopt(new Class), entry.name + ".");
    return entry;
}

}

std::vector<ClassEntry> describeHelpers()
{
    return {
        entryOf<VxScript::FileObject>("File", VxCore::FileSpec()),
        entryOf<VxScript::FolderObject, VxScript::FolderClass>("Folder", VxCore::FileSpec()),
        entryOf<VxScript::UnitValueObject>("UnitValue", VxCore::UnitValue()),
        entryOf<VxObjects::MySocket>("Socket"),
        entryOf<VxObjects::LinkoraLiveObject, VxObjects::LinkoraLiveObjectFactory>("Linkora"),
        { "ExternalObject", { VxObjects::ExternalObjectFactory::kHelpText } },
        entryOf<VxScript::GlobalDialogs>("Global functions"),
    };
}
