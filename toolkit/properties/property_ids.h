#pragma once

#include "toolkit/engine_types.h"

// The ids of the members that scripts and code know by name.
namespace Vantix {

using PropertyID = uint32_t;

constexpr PropertyID kVnProperty_WinAlert = 'alrt';
constexpr PropertyID kVnProperty_WinCompatibility = 'cmpt';
constexpr PropertyID kVnProperty_WinConfirm = 'cnfm';
constexpr PropertyID kVnProperty_WinCoreVersion = 'cver';
constexpr PropertyID kVnProperty_WinFind = 'find';
constexpr PropertyID kVnProperty_WinUIFrameworkName = 'frmw';
constexpr PropertyID kVnProperty_WinGetLocTxt = 'wglt';
constexpr PropertyID kVnProperty_WinPrompt = 'prmt';
constexpr PropertyID kVnProperty_WinVersion = 'vers';
constexpr PropertyID kVnProperty_Active = 'actv';
constexpr PropertyID kVnProperty_Add = 'add ';
constexpr PropertyID kVnProperty_Alignment = 'alin';
constexpr PropertyID kVnProperty_AlignChildren = 'alch';
constexpr PropertyID kVnProperty_Bounds = 'bnds';
constexpr PropertyID kVnProperty_CancelElement = 'cncl';
constexpr PropertyID kVnProperty_Center = 'cntr';
constexpr PropertyID kVnProperty_Characters = 'chrs';
constexpr PropertyID kVnProperty_Checked = 'chkd';
constexpr PropertyID kVnProperty_Children = 'chld';
constexpr PropertyID kVnProperty_Close = 'clos';
constexpr PropertyID kVnProperty_CreationProps = 'cprp';
constexpr PropertyID kVnProperty_DefaultElement = 'dflt';
constexpr PropertyID kVnProperty_Enabled = 'enbl';
constexpr PropertyID kVnProperty_Expanded = 'expd';
constexpr PropertyID kVnProperty_FrameBounds = 'fbnd';
constexpr PropertyID kVnProperty_FrameLocation = 'floc';
constexpr PropertyID kVnProperty_FrameSize = 'fsiz';
constexpr PropertyID kVnProperty_Graphics = 'gfx ';
constexpr PropertyID kVnProperty_HelpTip = 'htip';
constexpr PropertyID kVnProperty_Hide = 'hide';
constexpr PropertyID kVnProperty_Icon = 'imag';
constexpr PropertyID kVnProperty_Id = 'id  ';
constexpr PropertyID kVnProperty_Index = 'indx';
constexpr PropertyID kVnProperty_Indent = 'indt';
constexpr PropertyID kVnProperty_InvokePlayerFunction = 'ivpf';
constexpr PropertyID kVnProperty_Items = 'itms';
constexpr PropertyID kVnProperty_ItemSize = 'itsz';
constexpr PropertyID kVnProperty_JumpDelta = 'jmpd';
constexpr PropertyID kVnProperty_Justify = 'jsfy';
constexpr PropertyID kVnProperty_Layout = 'laot';
constexpr PropertyID kVnProperty_loadMovie = 'ldmv';
constexpr PropertyID kVnProperty_Location = 'locn';
constexpr PropertyID kVnProperty_Margins = 'mrgn';
constexpr PropertyID kVnProperty_Maximized = 'mxmz';
constexpr PropertyID kVnProperty_MaximumSize = 'mxsz';
constexpr PropertyID kVnProperty_MaxValue = 'mxvl';
constexpr PropertyID kVnProperty_Minimized = 'mnmz';
constexpr PropertyID kVnProperty_MinimumSize = 'mnsz';
constexpr PropertyID kVnProperty_MinValue = 'mnvl';
constexpr PropertyID kVnProperty_Notify = 'ntfy';
constexpr PropertyID kVnProperty_Orientation = 'ornt';
constexpr PropertyID kVnProperty_Parent = 'prnt';
constexpr PropertyID kVnProperty_playMovie = 'play';
constexpr PropertyID kVnProperty_PreferredSize = 'psiz';
constexpr PropertyID kVnProperty_Remove = 'remv';
constexpr PropertyID kVnProperty_RemoveAll = 'rmal';
constexpr PropertyID kVnProperty_RevealItem = 'rvli';
constexpr PropertyID kVnProperty_Resize = 'resz';
constexpr PropertyID kVnProperty_Selected = 'sltd';
constexpr PropertyID kVnProperty_Selection = 'slct';
constexpr PropertyID kVnProperty_SeparatorAfter = 'sepa';
constexpr PropertyID kVnProperty_SeparatorBefore = 'sepb';
constexpr PropertyID kVnProperty_ShortcutKey = 'shky';
constexpr PropertyID kVnProperty_Show = 'show';
constexpr PropertyID kVnProperty_Size = 'size';
constexpr PropertyID kVnProperty_Spacing = 'spcg';
constexpr PropertyID kVnProperty_StepDelta = 'stpd';
constexpr PropertyID kVnProperty_stopMovie = 'spmv';
constexpr PropertyID kVnProperty_Text = 'text';
constexpr PropertyID kVnProperty_TextSelection = 'tslc';
constexpr PropertyID kVnProperty_ToSource = '2src';
constexpr PropertyID kVnProperty_ToString = '2str';
constexpr PropertyID kVnProperty_Type = 'type';
constexpr PropertyID kVnProperty_Value = 'valu';
constexpr PropertyID kVnProperty_ValueOf = 'vlof';
constexpr PropertyID kVnProperty_Visible = 'vsbl';
constexpr PropertyID kVnProperty_Window = 'wind';
constexpr PropertyID kVnProperty_WindowBounds = 'wndb';
constexpr PropertyID kVnProperty_AddNamedChild = 'adnm';
constexpr PropertyID kVnProperty_Name = 'name';
constexpr PropertyID kVnProperty_RemoveNamedChild = 'rmnm';

// The constant's name, for logs; empty for any other id.
String getPropertyIdName(PropertyID id);

}
