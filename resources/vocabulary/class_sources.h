#pragma once

#include "exposure/script_class.h"
#include "resources/vocabulary/class_entry.h"
#include "standins/engine/live_property_manager.h"

// The entries of the classes, from the tables that answer for their objects.

// The editor's object model, and its enumerations.
ClassEntry entryOf(const Plexa::ScriptClass& scriptClass);
ClassEntry entryOf(const Plexa::EnumTypeDescription& enumeration);

// Gives members the texts and signatures that only this document has.
void addOwnTexts(std::span<ClassEntry* const> entries);

// What dialogs are made of. The first entry has the members that all elements share.
std::vector<ClassEntry> describeElements();

// What scripts get from those: graphics, layout and events.
std::vector<ClassEntry> describeElementObjects();

// Files, messages and other things beside the editor.
std::vector<ClassEntry> describeHelpers();

// A member whose signature is in the engine's notation. Those of a class itself have its name in front:
// "Folder.temp".
void addMember(
    ClassEntry& entry, const VxCore::LivePropertyManager::Member& member, const std::string& prefix = "");

// "boolean,name:string/tfinds it" is name(name: string): boolean, with a remark.
ClassEntry::Method methodOf(const std::string& name, const std::string& signature);

// What scripts see of an object, or of a component of objects.
template <class Source> void addMembers(ClassEntry& entry, Source& source, const std::string& prefix = "")
{
    VxCore::SimpleArray<uint32_t> ids;
    source.enumerate(ids, VxCore::kJavaScriptNames);
    for (const uint32_t id : ids)
        addMember(entry, *source.getPropertyManager()->findByID(id), prefix);
}

// "value:number,items:string[]" in two parts.
std::vector<std::string> readList(const std::string& list);
