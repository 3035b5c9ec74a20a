#include "standins/host/script_elements.h"

#include "standins/engine/array.h"
#include "standins/engine/engine.h"
#include "standins/engine/live_object.h"
#include "standins/windows/windows_driver.h"

namespace host {

namespace {

// Answers are texts in array notation. Places are parts of the window's size, whatever the scale is.
constexpr const char* kSearches = R"js(({
    childrenOf: function (element) {
        return Array.from({ length: element.children ? element.children.length : 0 },
            function (nothing, index) { return element.children[index] });
    },
    isShown: function (element) {
        var around = element.parent;
        if (!element.visible || (element.type == "tab" && around.selection !== element))
            return false;
        return !around || this.isShown(around);
    },
    windowOf: function (windows, title) {
        return this.childrenOf({ children: windows }).find(function (window) {
            return window.visible && window.active && window.text == title;
        });
    },
    middleOf: function (element) {
        var place = element.windowBounds, size = element.window.size;
        return [(place.left + place.right) / 2 / size.width, (place.top + place.bottom) / 2 / size.height];
    },
    search: function (element, names) {
        var found = names.reduce(function (parent, name) {
            return parent && this.childrenOf(parent).find(function (child) { return child === parent[name] });
        }.bind(this), element);
        return found && this.isShown(found) ? found
            : this.childrenOf(element).reduce(function (found, child) {
                return found || this.search(child, names);
            }.bind(this), null);
    },
    find: function (windows, title, name) {
        var window = this.windowOf(windows, title);
        var element = window && this.search(window, name.split("."));
        return JSON.stringify(element ? this.middleOf(element) : []);
    },
    // Name, type and place of each. What has neither a name nor a text is there too, but no rows of lists.
    list: function (windows, title) {
        var all = [];
        function visit(element, path) {
            this.childrenOf(element).forEach(function (child) {
                var name = Object.keys(element).find(function (name) { return element[name] === child });
                if (!this.isShown(child))
                    return;
                if (name || !child.text)
                    all.push(name ? path + name : "", child.type, ...this.middleOf(child));
                if (!child.items)
                    visit.call(this, child, name ? path + name + "." : path);
            }, this);
        }
        var window = this.windowOf(windows, title);
        if (window)
            visit.call(this, window, "");
        return JSON.stringify(all);
    }
}))js";

// There is nothing to ask before a script has used the dialogs' classes.
VxCore::Array ask(const char* search, HWND window, const VxCore::Variant& name = {})
{
    VxCore::LiveObject* prototype = VxCore::LiveObject::getFactory("Window");
    VxScript::Engine* engine = VxScript::Engine::getCurrent();
    if (!engine && !VxScript::Engine::getAll().empty())
        engine = VxScript::Engine::getAll().front();
    VxCore::Variant windows;
    VxCore::Variant searches;
    VxCore::Variant answer;
    VxCore::Array items;
    if (prototype && engine && prototype->get("children", windows) == 0
        && engine->evaluate(kSearches, searches)
        && engine->callFunction(searches, search,
               { windows, VxCore::String(WindowsDriver::stateOf(window).title), name }, answer)
            == 0)
        items.parse(answer.toString());
    return items;
}

// From the corner of the window's content.
POINT placeOf(HWND window, const VxCore::Variant& x, const VxCore::Variant& y)
{
    const RECT content = WindowsDriver::stateOf(window).clientArea;
    return { VxCore::toInt32(x.toNumber() * (content.right - content.left)),
        VxCore::toInt32(y.toNumber() * (content.bottom - content.top)) };
}

}

std::optional<POINT> findElement(HWND window, std::u16string_view name)
{
    const VxCore::Array answer = ask("find", window, VxCore::String(name));
    if (answer.isEmpty())
        return std::nullopt;
    const RECT content = WindowsDriver::stateOf(window).clientArea;
    const POINT place = placeOf(window, answer[0], answer[1]);
    return POINT { content.left + place.x, content.top + place.y };
}

std::vector<std::string> describeElements(HWND window)
{
    std::vector<std::string> elements;
    const VxCore::Array answer = ask("list", window);
    for (std::size_t i = 0; i < answer.length(); i += 4) {
        const std::string name = answer[i].toString().toUtf8();
        const std::string type = answer[i + 1].toString().toUtf8();
        const POINT place = placeOf(window, answer[i + 2], answer[i + 3]);
        elements.push_back(name.empty()
                ? type + " at " + std::to_string(place.x) + ',' + std::to_string(place.y)
                : name + " (" + type + ')');
    }
    return elements;
}

}
