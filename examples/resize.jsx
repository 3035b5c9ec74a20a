// Resizes the active document and keeps its proportions. What is typed is checked at once: the other side follows,
// and OK waits for a size that the editor can make.
//     ./run --new 900x600:Harbour --ui examples/resize.steps examples/resize.jsx
var LARGEST = 30000;

var image = app.activeDocument;
var original = { width: Math.round(image.width.as("px")), height: Math.round(image.height.as("px")) };

var dialog = new Window("dialog { text: 'Resize', alignChildren: 'fill', \
    sides: Group { orientation: 'column', alignChildren: 'left', \
        width: Group { label: StaticText { text: 'Width:' }, field: EditText { characters: 6 }, \
            unit: StaticText { text: 'pixels' } }, \
        height: Group { label: StaticText { text: 'Height:' }, field: EditText { characters: 6 }, \
            unit: StaticText { text: 'pixels' } } }, \
    advice: StaticText { characters: 30 }, \
    buttons: Group { alignment: 'right', ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' } } }");
var width = dialog.sides.width.field, height = dialog.sides.height.field;
dialog.sides.width.label.preferredSize.width = dialog.sides.height.label.preferredSize.width;

function isPossible(pixels) {
    return pixels >= 1 && pixels <= LARGEST && pixels == Math.round(pixels);
}

function check() {
    var isGood = isPossible(Number(width.text)) && isPossible(Number(height.text));
    dialog.advice.text = isGood ? Math.round(100 * width.text / original.width) + " percent of what it is"
        : "Each side can have 1 to " + LARGEST + " pixels.";
    dialog.buttons.ok.enabled = isGood;
}

width.onChanging = function () {
    height.text = Math.round(width.text * original.height / original.width) || "";
    check();
};
height.onChanging = function () {
    width.text = Math.round(height.text * original.width / original.height) || "";
    check();
};

width.text = original.width;
height.text = original.height;
width.active = true;
check();

if (dialog.show() == 1)
    image.resizeImage(new UnitValue(Number(width.text), "px"), new UnitValue(Number(height.text), "px"));
image.name + " is " + image.width.as("px") + " x " + image.height.as("px") + " pixels";
