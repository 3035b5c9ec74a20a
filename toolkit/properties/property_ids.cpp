#include "toolkit/properties/property_ids.h"

namespace Vantix {

namespace {

struct PropertyIdName
{
    PropertyID id;
    const char* word;
};

constexpr PropertyIdName kNames[] = {
    { kVnProperty_WinAlert, "WinAlert" },
    { kVnProperty_WinCompatibility, "WinCompatibility" },
    { kVnProperty_WinConfirm, "WinConfirm" },
    { kVnProperty_WinCoreVersion, "WinCoreVersion" },
    { kVnProperty_WinFind, "WinFind" },
    { kVnProperty_WinUIFrameworkName, "WinUIFrameworkName" },
    { kVnProperty_WinGetLocTxt, "WinGetLocTxt" },
    { kVnProperty_WinPrompt, "WinPrompt" },
    { kVnProperty_WinVersion, "WinVersion" },
    { kVnProperty_Active, "Active" },
    { kVnProperty_Add, "Add" },
    { kVnProperty_Alignment, "Alignment" },
    { kVnProperty_AlignChildren, "AlignChildren" },
    { kVnProperty_Bounds, "Bounds" },
    { kVnProperty_CancelElement, "CancelElement" },
    { kVnProperty_Center, "Center" },
    { kVnProperty_Characters, "Characters" },
    { kVnProperty_Checked, "Checked" },
    { kVnProperty_Children, "Children" },
    { kVnProperty_Close, "Close" },
    { kVnProperty_CreationProps, "CreationProps" },
    { kVnProperty_DefaultElement, "DefaultElement" },
    { kVnProperty_Enabled, "Enabled" },
    { kVnProperty_Expanded, "Expanded" },
    { kVnProperty_FrameBounds, "FrameBounds" },
    { kVnProperty_FrameLocation, "FrameLocation" },
    { kVnProperty_FrameSize, "FrameSize" },
    { kVnProperty_Graphics, "Graphics" },
    { kVnProperty_HelpTip, "HelpTip" },
    { kVnProperty_Hide, "Hide" },
    { kVnProperty_Icon, "Icon" },
    { kVnProperty_Id, "Id" },
    { kVnProperty_Index, "Index" },
    { kVnProperty_Indent, "Indent" },
    { kVnProperty_InvokePlayerFunction, "InvokePlayerFunction" },
    { kVnProperty_Items, "Items" },
    { kVnProperty_ItemSize, "ItemSize" },
    { kVnProperty_JumpDelta, "JumpDelta" },
    { kVnProperty_Justify, "Justify" },
    { kVnProperty_Layout, "Layout" },
    { kVnProperty_loadMovie, "loadMovie" },
    { kVnProperty_Location, "Location" },
    { kVnProperty_Margins, "Margins" },
    { kVnProperty_Maximized, "Maximized" },
    { kVnProperty_MaximumSize, "MaximumSize" },
    { kVnProperty_MaxValue, "MaxValue" },
    { kVnProperty_Minimized, "Minimized" },
    { kVnProperty_MinimumSize, "MinimumSize" },
    { kVnProperty_MinValue, "MinValue" },
    { kVnProperty_Notify, "Notify" },
    { kVnProperty_Orientation, "Orientation" },
    { kVnProperty_Parent, "Parent" },
    { kVnProperty_playMovie, "playMovie" },
    { kVnProperty_PreferredSize, "PreferredSize" },
    { kVnProperty_Remove, "Remove" },
    { kVnProperty_RemoveAll, "RemoveAll" },
    { kVnProperty_RevealItem, "RevealItem" },
    { kVnProperty_Resize, "Resize" },
    { kVnProperty_Selected, "Selected" },
    { kVnProperty_Selection, "Selection" },
    { kVnProperty_SeparatorAfter, "SeparatorAfter" },
    { kVnProperty_SeparatorBefore, "SeparatorBefore" },
    { kVnProperty_ShortcutKey, "ShortcutKey" },
    { kVnProperty_Show, "Show" },
    { kVnProperty_Size, "Size" },
    { kVnProperty_Spacing, "Spacing" },
    { kVnProperty_StepDelta, "StepDelta" },
    { kVnProperty_stopMovie, "stopMovie" },
    { kVnProperty_Text, "Text" },
    { kVnProperty_TextSelection, "TextSelection" },
    { kVnProperty_ToSource, "ToSource" },
    { kVnProperty_ToString, "ToString" },
    { kVnProperty_Type, "Type" },
    { kVnProperty_Value, "Value" },
    { kVnProperty_ValueOf, "ValueOf" },
    { kVnProperty_Visible, "Visible" },
    { kVnProperty_Window, "Window" },
    { kVnProperty_WindowBounds, "WindowBounds" },
    { kVnProperty_AddNamedChild, "AddNamedChild" },
    { kVnProperty_Name, "Name" },
    { kVnProperty_RemoveNamedChild, "RemoveNamedChild" },
};

}

String getPropertyIdName(PropertyID id)
{
    for (const auto& [known, word] : kNames)
        if (known == id)
            return String("kVnProperty_") + word;
    return {};
}

}
