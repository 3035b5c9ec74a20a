// Asks for a width and resizes the active document to it. OK works only with a sensible number.
var dialog = new Window("dialog { text: 'Resize', \
    width: Group { label: StaticText { text: 'Width in pixels:' }, field: EditText { characters: 6 } }, \
    buttons: Group { ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' } } }");
var field = dialog.width.field;
var ok = dialog.buttons.ok;

field.text = Math.round(activeDocument.width.as("px"));
field.onChanging = function () {
    ok.enabled = Number(field.text) >= 1 && Number(field.text) <= 30000;
};

if (dialog.show() == 1)
    activeDocument.resizeImage(new UnitValue(Number(field.text), "px"));
activeDocument.name + " is " + Math.round(activeDocument.width.as("px")) + " pixels wide";
