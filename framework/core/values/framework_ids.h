#pragma once

#include "framework/core/values/object_id.h"

namespace Zalmo {

// The framework's own ids. They are interned when the library is loaded, so that each name lies in its space.
struct FrameworkIDs
{
    CObjID disposePane = "Zalmo/Message/DisposePane";
    CObjID comboBoxEdit = "Zalmo/ComboBox/Edit";
    CObjID comboBoxPopdown = "Zalmo/ComboBox/Popdown";
    CObjID comboPopdownScroller = "Zalmo/ComboPopdown/Scroller";
    CObjID comboPopdownSheet = "Zalmo/ComboPopdown/Sheet";
    CObjID windowCloseBox = "Zalmo/Window/CloseBox";
    CObjID windowSizeBox = "Zalmo/Window/SizeBox";
    CObjID windowMove = "Zalmo/Message/WindowMove";
    CObjID windowResize = "Zalmo/Message/WindowResize";
    CObjID popupClosed = "Zalmo/Message/PopupClosed";

    CObjID alertOk = "Zalmo/Alert/Ok";
    CObjID alertCancel = "Zalmo/Alert/Cancel";
    CObjID alertOther = "Zalmo/Alert/Other";
    CObjID alertOther2 = "Zalmo/Alert/Other2";
    CObjID alertPrompt = "Zalmo/Alert/Prompt";
    CObjID alertDontShowAgain = "Zalmo/Alert/DNSA";

    CObjID keyDown = "Zalmo/Message/KeyDown";
    CObjID keyUp = "Zalmo/Message/KeyUp";
    CObjID keyChar = "Zalmo/Message/KeyChar";
    CObjID keyDeadChar = "Zalmo/Message/KeyDeadChar";
    CObjID sysKeyDown = "Zalmo/Message/SysKeyDown";
    CObjID sysKeyUp = "Zalmo/Message/SysKeyUp";
    CObjID sysKeyChar = "Zalmo/Message/SysKeyChar";
    CObjID sysKeyDeadChar = "Zalmo/Message/SysKeyDeadChar";
    CObjID mouseDown = "Zalmo/Message/MouseDown";
    CObjID mouseUp = "Zalmo/Message/MouseUp";
    CObjID mouseMoved = "Zalmo/Message/MouseMoved";
    CObjID primaryButton = "Zalmo/MouseButton/Primary";
    CObjID contextButton = "Zalmo/MouseButton/Context";
    CObjID tertiaryButton = "Zalmo/MouseButton/Tertiary";
    CObjID backwardButton = "Zalmo/MouseButton/Backward";
    CObjID forwardButton = "Zalmo/MouseButton/Forward";

    CObjID sheetEditField = "Zalmo/Sheet/EditField";
    CObjID scrollerHorizontalBar = "Zalmo/Scroller/HorizontalBar";
    CObjID scrollerVerticalBar = "Zalmo/Scroller/VerticalBar";
    CObjID scrollerSizeBox = "Zalmo/Scroller/SizeBox";
    CObjID editPopupSliderEdit = "zalmo/editPopupSlider/edit";
    CObjID editPopupSliderPopup = "zalmo/editPopupSlider/popup";
    CObjID editSliderEdit = "zalmo/editSlider/edit";
    CObjID editSliderSlider = "zalmo/editSlider/slider";
    CObjID popupSliderPopup = "zalmo/popupSlider/popup";
    CObjID sizeBoxBegin = "zalmo/message/sizeBoxBegin";
    CObjID sizeBoxEnd = "zalmo/message/sizeBoxEnd";
    CObjID zoomPanelIncrease = "Zalmo/ZoomPanel/IncButton";
    CObjID zoomPanelDecrease = "Zalmo/ZoomPanel/DecButton";
    CObjID zoomProgressComboZoom = "Zalmo/ZoomProgressCombo/Zoom";
    CObjID zoomProgressComboProgress = "Zalmo/ZoomProgressCombo/Progress";
    CObjID mdiPane = "Zalmo/MDIFrame/MDIPane";
    CObjID defaultOk = "zalmo/default/ok";
    CObjID defaultCancel = "zalmo/default/cancel";
    CObjID sliderPopupSlider = "zalmo/sliderPopup/slider";
    CObjID toolSetDefault = "zalmo/tool/set/default";

    CObjID appleItems = CObjID::commandID("zalmo/item/appleItems");
    CObjID aboutCommand = CObjID::commandID("zalmo/command/about");
    CObjID helpCommand = CObjID::commandID("zalmo/command/help");
    CObjID newCommand = CObjID::commandID("zalmo/command/new");
    CObjID openCommand = CObjID::commandID("zalmo/command/open");
    CObjID closeCommand = CObjID::commandID("zalmo/command/close");
    CObjID saveCommand = CObjID::commandID("zalmo/command/save");
    CObjID saveAsCommand = CObjID::commandID("zalmo/command/saveAs");
    CObjID saveCopyAsCommand = CObjID::commandID("zalmo/command/saveCopyAs");
    CObjID revertCommand = CObjID::commandID("zalmo/command/revert");
    CObjID printCommand = CObjID::commandID("zalmo/command/print");
    CObjID pageSetupCommand = CObjID::commandID("zalmo/command/pageSetup");
    CObjID quitCommand = CObjID::commandID("zalmo/command/quit");
    CObjID undoCommand = CObjID::commandID("zalmo/command/undo");
    CObjID redoCommand = CObjID::commandID("zalmo/command/redo");
    CObjID undoRedoCommand = CObjID::commandID("zalmo/command/undoRedo");
    CObjID stepBackwardCommand = CObjID::commandID("zalmo/command/stepBackward");
    CObjID stepForwardCommand = CObjID::commandID("zalmo/command/stepForward");
    CObjID cutCommand = CObjID::commandID("zalmo/command/cut");
    CObjID copyCommand = CObjID::commandID("zalmo/command/copy");
    CObjID pasteCommand = CObjID::commandID("zalmo/command/paste");
    CObjID clearCommand = CObjID::commandID("zalmo/command/clear");
    CObjID selectAllCommand = CObjID::commandID("zalmo/command/selectAll");
    CObjID selectNoneCommand = CObjID::commandID("zalmo/command/selectNone");
    CObjID preferencesCommand = CObjID::commandID("zalmo/command/preferences");

    CObjID appleMenu = CObjID::menuID("zalmo/menu/apple");
    CObjID fileMenu = CObjID::menuID("zalmo/menu/file");
    CObjID editMenu = CObjID::menuID("zalmo/menu/edit");
    CObjID viewMenu = CObjID::menuID("zalmo/menu/view");
    CObjID windowMenu = CObjID::menuID("zalmo/menu/window");
    CObjID helpMenu = CObjID::menuID("zalmo/menu/help");
    CObjID scrollBarMenu = CObjID::menuID("Zalmo/Scrollbar/ContextMenu");

    // Runs; the id is the first one's.
    CObjID scrollBarCommands = CObjID::commandID("Zalmo/Scrollbar/ContextMenu/Base", 10, 0);
    CObjID tabPanes = { "zalmo/tab/pane", 100, 0 };
    CObjID tabStacks = { "zalmo/tab/stack", 100, 0 };
    CObjID tabDocks = { "zalmo/tab/dock", 100, 0 };
};

const FrameworkIDs& frameworkIDs();

}
