// Makes the canvas of the active document larger. The nine fields, which draw themselves, show where the picture
// stays.
//     ./run --new 900x600:Harbour --ui examples/add_border.steps examples/add_border.jsx
var ANCHORS = ["TOPLEFT", "TOPCENTER", "TOPRIGHT", "MIDDLELEFT", "MIDDLECENTER", "MIDDLERIGHT", "BOTTOMLEFT",
    "BOTTOMCENTER", "BOTTOMRIGHT"];
var FIELD = 24; // pixels

var dialog = new Window("dialog { text: 'Add Border', \
    what: Group { alignChildren: 'center', spacing: 20, \
        sizes: Group { orientation: 'column', alignChildren: 'right', \
            width: Group { label: StaticText { text: 'Width:' }, field: EditText { text: '100', characters: 5 }, \
                unit: StaticText { text: 'pixels more' } }, \
            height: Group { label: StaticText { text: 'Height:' }, field: EditText { text: '100', characters: 5 }, \
                unit: StaticText { text: 'pixels more' } } } }, \
    buttons: Group { alignment: 'right', ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' } } }");
var fields = dialog.what.add("customButton");
fields.preferredSize = [3 * FIELD + 1, 3 * FIELD + 1];
fields.helpTip = "Where the picture stays";
var anchor = 4;

fields.onDraw = function () {
    var graphics = this.graphics, pen = graphics.newPen(graphics.PenType.SOLID_COLOR, [0.5, 0.5, 0.5], 1);
    var paper = graphics.newBrush(graphics.BrushType.SOLID_COLOR, [0.5, 0.5, 0.5, 0.2]);
    var picture = graphics.newBrush(graphics.BrushType.SOLID_COLOR, [0.2, 0.45, 0.8]);
    for (var i = 0; i < 9; i++) {
        graphics.newPath();
        graphics.rectPath(i % 3 * FIELD, Math.floor(i / 3) * FIELD, FIELD, FIELD);
        graphics.fillPath(i == anchor ? picture : paper);
        graphics.strokePath(pen);
    }
};
fields.addEventListener("mousedown", function (event) {
    anchor = Math.min(2, Math.floor(event.clientX / FIELD)) + 3 * Math.min(2, Math.floor(event.clientY / FIELD));
    fields.notify("onDraw");
});

var image = app.activeDocument;
if (dialog.show() == 1) {
    var width = image.width.as("px") + (Number(dialog.what.sizes.width.field.text) || 0);
    var height = image.height.as("px") + (Number(dialog.what.sizes.height.field.text) || 0);
    image.resizeCanvas(new UnitValue(width, "px"), new UnitValue(height, "px"), AnchorPosition[ANCHORS[anchor]]);
}
image.name + " is " + image.width.as("px") + " x " + image.height.as("px") + " pixels, " + ANCHORS[anchor];
