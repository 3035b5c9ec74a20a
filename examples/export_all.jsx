// Saves every open document as a PNG file that fits on a web page, and leaves the documents as they are. A palette
// shows how far it is, and its Cancel button ends the work after the file at hand.
//     ./run --new 3000x2000:Harbour --new 2000x3000:Tower --new 900x600:Beach examples/export_all.jsx
var FOLDER = Folder.temp + "/web";
var LONGEST = 1200; // pixels

var palette = new Window("palette { text: 'Export', alignChildren: 'fill', \
    file: StaticText { characters: 40 }, \
    bar: Progressbar { }, \
    cancel: Button { text: 'Cancel', alignment: 'right' } }");
var isCancelled = false;
palette.cancel.onClick = palette.onClose = function () {
    isCancelled = true;
};

function exportImage(image, folder) {
    app.activeDocument = image;
    var copy = image.duplicate(image.name, true);
    var width = copy.width.as("px"), height = copy.height.as("px");
    var scale = Math.min(1, LONGEST / Math.max(width, height));
    copy.resizeImage(new UnitValue(Math.round(width * scale), "px"), new UnitValue(Math.round(height * scale), "px"));
    copy.saveAs(new File(folder + "/" + image.name + ".png"), new PNGSaveOptions(), true, Extension.LOWERCASE);
    copy.close(SaveOptions.DONOTSAVECHANGES);
}

var folder = new Folder(FOLDER);
if (!folder.create())
    throw new Error("Cannot make the folder " + folder.fsName);

var images = Array.from(app.documents), done = 0;
palette.bar.maxvalue = images.length;
palette.show();
for (var image of images) {
    palette.file.text = image.name + " (" + (done + 1) + " of " + images.length + ")";
    app.refresh(); // The editor draws, and hears of the button.
    if (isCancelled)
        break;
    exportImage(image, folder);
    palette.bar.value = ++done;
}
palette.hide();
done + " of " + images.length + " images are in " + folder.fsName;
