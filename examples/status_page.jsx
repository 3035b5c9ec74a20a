// Shows a web browser what is open in the editor, until somebody follows the link at the end of the page. Whoever
// reaches this computer over the network can see the page, too.
//     ./run --new 900x600:Harbour --new 600x900:Tower examples/status_page.jsx
var port = 8046;

function escaped(text) {
    return text.replace(/&/g, "&amp;").replace(/</g, "&lt;");
}

function page() {
    var rows = Array.from(app.documents).map(function (image) {
        var size = Math.round(image.width.as("px")) + " x " + Math.round(image.height.as("px"));
        return "<tr><td>" + escaped(image.name) + "<td>" + size + "<td>" + (image.saved ? "saved" : "changed");
    });
    return "<!DOCTYPE html><title>" + escaped(app.name) + "</title><table>" + rows.join("\n") + "</table>"
        + "<p><a href='/stop'>Stop</a>";
}

// Answers with the path that the browser has asked for. Browsers also connect without a wish, to be faster later.
function answer(browser) {
    browser.timeout = 1; // second
    var path = browser.readln().split(" ")[1];
    while (path && browser.readln());
    browser.write("HTTP/1.0 200 OK\r\nContent-Type: text/html; charset=utf-8\r\n\r\n",
        path == "/stop" ? "Stopped." : page());
    browser.close();
    return path;
}

var server = new Socket();
while (!server.listen(port, "UTF-8"))
    port++;
alert("The page is at http://localhost:" + port + "/");

var visits = 0;
for (var path; path != "/stop"; ) {
    var browser = server.poll();
    if (!browser)
        continue;
    path = answer(browser);
    visits++;
}
server.close();
visits + " visits";
