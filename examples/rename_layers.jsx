// Gives the layers of the active document, from the top down, the names of a list. Layers without a new name
// keep theirs.
//     ./run --new 400x300 examples/rename_layers.jsx
var names = ["Title", "Photo", "Frame"];

var document = app.activeDocument;
while (document.artLayers.length < names.length + 1)
    document.artLayers.add();

var report = [];
for (var i = 0; i < names.length; i++) {
    var layer = document.layers[i];
    report.push(layer.name + " -> " + names[i]);
    layer.name = names[i];
}
report.join("\n");
