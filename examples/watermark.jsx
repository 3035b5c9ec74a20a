// Puts a half-transparent grey bar, a place for a name, at the bottom of every open document.
//     ./run --new 800x600:Beach --new 600x800:Tower examples/watermark.jsx
app.preferences.rulerUnits = Units.PIXELS;

var grey = new SolidColor();
grey.rgb.hexValue = "808080";

var marked = [];
for (var document of Array.from(app.documents)) {
    app.activeDocument = document;
    var width = document.width.as("px"), height = document.height.as("px");
    var top = height - Math.round(height / 10);

    var layer = document.artLayers.add();
    layer.name = "Watermark";
    document.selection.select([[0, top], [width, top], [width, height], [0, height]]);
    document.selection.fill(grey);
    document.selection.deselect();
    layer.opacity = 40;
    marked.push(document.name + " (" + width + " x " + height + ")");
}
marked.join("\n");
