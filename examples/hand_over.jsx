// Lets a second editor make a small JPEG of each open image; nothing changes in this one. Start the other one
// first, in a terminal of its own:
//     ./run --serve
//     ./run --new 3000x2000:Harbour --new 2000x3000:Tower examples/hand_over.jsx
var EDITOR = "lumivorex-110.064"; // the first one that was started

// Runs in the other editor.
function shrink(source, target) {
    var image = app.open(new File(source));
    image.resizeImage(undefined, new UnitValue(300, "px"));
    image.saveAs(new File(target), new JPEGSaveOptions(), true);
    var width = Math.round(image.width.as("px"));
    image.close(SaveOptions.DONOTSAVECHANGES);
    return width + " x 300 pixels";
}

function handOver(source, target) {
    var message = new Linkora(), report = target.name + ": no answer";
    message.target = EDITOR;
    message.body = "(" + shrink + ")(" + JSON.stringify(String(source)) + ", " + JSON.stringify(String(target)) + ")";
    message.onResult = message.onError = function (answer) {
        report = target.name + ": " + answer.body;
    };
    message.send(60); // seconds
    return report;
}

if (Linkora.appSpecifier == EDITOR)
    throw new Error("No other editor is running. Start one with ./run --serve");

var folder = new Folder(Folder.temp + "/small");
folder.create();
var report = [];
for (var image of Array.from(app.documents)) {
    app.activeDocument = image;
    var copy = new File(folder + "/" + image.name + ".tif");
    image.saveAs(copy, new TiffSaveOptions(), true);
    report.push(handOver(copy, new File(folder + "/" + image.name + ".jpg")));
}
report.join("\n");
