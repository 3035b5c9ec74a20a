// Saves each layer comp of the active document as a PNG file of its own, and leaves the document as it was.
// A document without comps gets two, so that there is something to see.
//     ./run --new 900x600:Poster examples/export_comps.jsx
var FOLDER = Folder.temp + "/comps";

function makeSampleComps(image) {
    var note = image.artLayers.add();
    note.name = "Note";
    image.layerComps.add("With note");
    note.visible = false;
    image.layerComps.add("Without note", "For print");
}

function fileFor(folder, comp) {
    return new File(folder + "/" + comp.name.replace(/[\\\/:*?"<>|]/g, "-") + ".png");
}

function exportComp(image, comp, file) {
    comp.apply();
    var copy = image.duplicate(comp.name, true);
    copy.saveAs(file, new PNGSaveOptions(), true, Extension.LOWERCASE);
    copy.close(SaveOptions.DONOTSAVECHANGES);
    app.activeDocument = image;
}

var image = app.activeDocument;
if (!image.layerComps.length)
    makeSampleComps(image);

var folder = new Folder(FOLDER);
if (!folder.create())
    throw new Error("Cannot make the folder " + folder.fsName);

var before = image.activeHistoryState, report = [];
for (var comp of Array.from(image.layerComps)) {
    var file = fileFor(folder, comp);
    exportComp(image, comp, file);
    report.push(comp.name + (comp.comment ? " (" + comp.comment + ")" : "") + " -> " + file.name);
}
image.activeHistoryState = before;
report.join("\n");
