// Says which application runs the script, and with what it was called.
var greeting = "Hello from " + app.name + " " + app.version;
greeting += ", scripting version " + app.scriptingVersion;
greeting;
