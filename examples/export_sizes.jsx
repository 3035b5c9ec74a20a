// Saves the active document as a JPEG in three widths, next to each other in one folder, and leaves the document
// itself as it was.
//     ./run --new 3000x2000:Harbour examples/export_sizes.jsx
app.preferences.rulerUnits = Units.PIXELS;

var folder = new Folder(Folder.temp + "/exports");
folder.create();

var options = new JPEGSaveOptions();
options.quality = 10;

var original = app.activeDocument;
var files = [];
for (var width of [2000, 1000, 250]) {
    var copy = original.duplicate(original.name + "-" + width, true);
    copy.resizeImage(width, undefined, undefined, ResampleMethod.BICUBIC);
    var file = new File(folder + "/" + copy.name + ".jpg");
    copy.saveAs(file, options, true, Extension.LOWERCASE);
    copy.close(SaveOptions.DONOTSAVECHANGES);
    files.push(file.name + ": " + (file.exists ? "saved" : "missing"));
}
files.join("\n");
