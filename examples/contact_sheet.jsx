// Lays the pictures of a folder out on contact sheets and saves those as JPEG files next to the folder.
//     ./run --new 3000x2000:Harbour examples/export_sizes.jsx examples/contact_sheet.jsx
var PICTURES = Folder.temp + "/exports";
var COLUMNS = 4, ROWS = 5;
var WIDTH = 2480, HEIGHT = 3508, RESOLUTION = 300; // A4
var CAPTIONS = true;
var QUALITY = 10;

function isPicture(entry) {
    return entry instanceof File && /\.(lmx|tiff?|jpe?g|png|bmp|gif)$/i.test(entry.name);
}

function byName(first, second) {
    return app.compareWithNumbers(first.name, second.name);
}

function makeSheets(pictures) {
    var options = new ContactSheetOptions();
    options.columnCount = COLUMNS;
    options.rowCount = ROWS;
    options.width = WIDTH;
    options.height = HEIGHT;
    options.resolution = RESOLUTION;
    options.caption = CAPTIONS;

    var first = app.documents.length;
    app.makeContactSheet(pictures, options);
    return Array.from(app.documents).slice(first);
}

function saveSheet(sheet, file) {
    var options = new JPEGSaveOptions();
    options.quality = QUALITY;
    app.activeDocument = sheet;
    sheet.saveAs(file, options, true, Extension.LOWERCASE);
    sheet.close(SaveOptions.DONOTSAVECHANGES);
}

var folder = new Folder(PICTURES);
var pictures = folder.getFiles(isPicture).sort(byName);
var report = [pictures.length + " pictures in " + folder.fsName];
if (pictures.length) {
    makeSheets(pictures).forEach(function (sheet, index) {
        var file = new File(folder.parent + "/" + folder.name + "-sheet-" + (index + 1) + ".jpg");
        var from = index * COLUMNS * ROWS, shown = pictures.slice(from, from + COLUMNS * ROWS);
        saveSheet(sheet, file);
        report.push(file.name + ": " + shown[0].name + " to " + shown[shown.length - 1].name);
    });
}
report.join("\n");
