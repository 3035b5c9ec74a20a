#pragma once

namespace VxScript {

// What watches an engine's scripts, written in their own language since the library's "Debugger" object can
// be used from nowhere else. It runs in a world of its own.
//
// An element is [name, attributes, text, children] with attributes as [name, value]; answers are XML text.
constexpr const char16_t* kInspectorScript = uR"JS(
(function (scripts, standStill, sourceOf, fileOf, now, nativeClassOf) {
    const inspector = new Debugger();
    inspector.addDebuggee(scripts);

    let level = 0;              // the engine's debug level
    let ignoresErrors = false;
    let breakpoints = [];       // { given, file }: as the debugger has set it, and the one name of its file
    let stopped = null;         // { frames, selected, error } while a script stands still
    let command = 'continue';
    let watched = [];           // frames whose steps are looked at
    let isHalted = false;       // all that runs ends, and nothing else begins
    let unwinding = null;       // an error that was shown already, on its way out
    let isAsking = false;       // a breakpoint's condition runs, and nothing stops in it
    const failed = new Set();   // breakpoints whose condition has failed in this run

    // Texts.

    const escape = text => String(text).replace(/[<>&"\u0000-\u001F]/g, unit => '&#' + unit.charCodeAt(0) + ';')
        .replace(/&#0;/g, ' ');
    const tag = (name, attributes, content = '') => '<' + name + Object.entries(attributes)
        .filter(([, value]) => value !== undefined && value !== '')
        .map(([key, value]) => ' ' + key + '="' + escape(value) + '"').join('') + '>' + content + '</' + name + '>';
    const attributesOf = element => Object.fromEntries(element[1]);

    function typeOf(value) {
        if (value === null)
            return 'null';
        if (typeof value != 'object')
            return typeof value;
        return nativeClassOf(value.unsafeDereference()) || (value.callable ? 'Function' : value.class);
    }
    function textOf(value) {
        if (value === null || typeof value != 'object')
            return String(value);
        const answer = theGlobal().executeInGlobalWithBindings('"" + value', { value });
        return answer && typeof answer.return == 'string' ? answer.return : '[' + typeOf(value) + ']';
    }
    const theGlobal = () => inspector.getDebuggees()[0];

    // Where scripts are.

    // A text that was given to "eval" has a name and lines of its own.
    const urlOf = script => script.source.url;
    const textFrom = script => sourceOf(urlOf(script)) || script.source.text;
    const lineOf = frame => frame.script.getOffsetMetadata(frame.offset).lineNumber;
    const isStep = frame => frame.script.getOffsetMetadata(frame.offset).isStepStart;

    function framesFrom(frame) {
        const frames = [];
        for (; frame; frame = frame.older)
            if (frame.script)
                frames.push(frame);
        return frames;
    }
    // An argument may be a whole file, and a frame is one line.
    const cut = text => text.slice(0, 100).replace(/\s+/g, ' ') + (text.length > 100 ? '...' : '');
    function nameOf(frame) {
        if (frame.type != 'call')
            return '[toplevel]';
        const values = frame.arguments.map(value => cut(textOf(value)));
        return (frame.callee.displayName || '[anonymous]') + '(' + values.join(', ') + ')';
    }

    // Steps.

    function unwatch() {
        for (const frame of watched) {
            if (!frame.onStack)
                continue;
            frame.onStep = undefined;
            frame.onPop = undefined;
        }
        watched = [];
        inspector.onEnterFrame = undefined;
    }
    // Stops at the next statement that does not stand in the line, here or, when this returns, in its callers.
    function watch(frame, line) {
        watched.push(frame);
        frame.onStep = function () {
            return isStep(this) && lineOf(this) !== line ? stop(this) : undefined;
        };
        watchReturn(frame);
    }
    function watchReturn(frame) {
        watched.push(frame);
        frame.onPop = function () {
            const [caller] = framesFrom(this.older);
            unwatch();
            if (caller)
                watch(caller, undefined);
        };
    }
    function watchCalls() {
        inspector.onEnterFrame = frame => {
            if (frame.script) {
                unwatch();
                watch(frame, undefined);
            }
        };
    }

    // A function that waits for native code, such as a dialog, ends when that returns.
    function halt() {
        const frames = framesFrom(inspector.getNewestFrame());
        if (!frames.length)
            return;
        unwatch();
        isHalted = true;
        inspector.onEnterFrame = () => null;
        for (const frame of frames)
            frame.onStep = () => null;
    }

    // Answers how the script goes on: null ends it.
    function stop(frame, error) {
        if (isHalted)
            return null;
        if (stopped || isAsking)
            return undefined;
        unwatch();
        stopped = { frames: framesFrom(frame), selected: 0, error };
        command = 'continue';
        ignoresErrors = false;
        standStill();
        stopped = null;
        switch (command) {
        case 'halt':
            return null;
        case 'stepinto':
            watchCalls();
            // Falls through.
        case 'stepover':
        case 'break':
            watch(frame, lineOf(frame));
            break;
        case 'stepout':
            watchReturn(frame);
        }
        return undefined;
    }

    inspector.onDebuggerStatement = frame => stop(frame);

    inspector.onExceptionUnwind = (frame, value) => {
        if (isAsking)
            return undefined;
        const isKnown = unwinding && unwinding.value === value && unwinding.next === frame;
        unwinding = { value, next: frame.older };
        if (isKnown || stopped || level < 1 || ignoresErrors || !frame.script)
            return undefined;
        if (framesFrom(frame).some(each => each.script.isInCatchScope(each.offset)))
            return undefined;
        return stop(frame, { value });
    };

    // Breakpoints.

    function placeIn(script) {
        if (!breakpoints.length)
            return;
        const scriptFile = fileOf(urlOf(script));
        for (const { given, file } of breakpoints) {
            if (given.enabled == 'false' || file != scriptFile)
                continue;
            const [first] = script.getPossibleBreakpoints({ line: Number(given.line) });
            if (first)
                script.setBreakpoint(first.offset, { hit: frame => reach(given, frame) });
        }
    }
    // A condition that fails shows its error, once.
    function reach(breakpoint, frame) {
        if (stopped || isAsking || !breakpoint.condition)
            return stop(frame);
        isAsking = true;
        const answer = frame.eval(breakpoint.condition);
        isAsking = false;
        if (!answer || !('throw' in answer))
            return answer && answer.return ? stop(frame) : undefined;
        if (failed.has(breakpoint))
            return undefined;
        failed.add(breakpoint);
        return stop(frame, { value: answer.throw });
    }
    function placeAll(script) {
        placeIn(script);
        script.getChildScripts().forEach(placeAll);
    }
    inspector.onNewScript = placeAll;

    // What functions cost. Each is charged with the time that it takes itself, without what it calls.

    const profiler = new Debugger();
    let costs = new Map();      // by script
    let running = [];           // the costs of the functions that run, the innermost last
    let chargedUntil = 0;

    function charge() {
        const time = now();
        if (running.length)
            running.at(-1).time += time - chargedUntil;
        chargedUntil = time;
    }
    function enter(frame) {
        const script = frame.script;
        if (!script)
            return;
        charge();
        if (!costs.has(script)) {
            const name = frame.type == 'call' ? frame.callee.displayName || '[anonymous]' : '';
            costs.set(script, { line: script.startLine, time: 0, calls: 0, name, file: urlOf(script) });
        }
        const cost = costs.get(script);
        ++cost.calls;
        running.push(cost);
        frame.onPop = () => {
            charge();
            running.pop();
        };
    }
    // What the debugger asks while a script stands still is no cost of it.
    profiler.onEnterFrame = frame => stopped ? undefined : enter(frame);

    // Requests.

    const listBreakpoints = () =>
        tag('breakpoints', {}, breakpoints.map(({ given }) => tag('breakpoint', given)).join(''));

    function describeBreak() {
        if (!stopped)
            throw 'No script stands still';
        const frame = stopped.frames[stopped.selected];
        let error = '';
        if (stopped.error) {
            const value = stopped.error.value;
            const number = typeof value == 'object' && value && value.getProperty('number').return;
            error = tag('error', { id: typeof number == 'number' ? number : 1 }, escape(textOf(value)));
        }
        return tag('break', {},
            tag('frame', { file: urlOf(frame.script), line: lineOf(frame) },
                tag('source', {}, escape(textFrom(frame.script))))
            + error
            + tag('stack', {}, stopped.frames.map(each => tag('frameinfo',
                { file: urlOf(each.script), line: lineOf(each) }, escape(nameOf(each)))).join('')));
    }

    function evaluate(source, options) {
        const frame = stopped && stopped.frames[stopped.selected];
        const answer = frame ? frame.eval(source, options) : theGlobal().executeInGlobal(source, options);
        if (!answer)
            throw 'The script was stopped';
        if ('throw' in answer)
            throw textOf(answer.throw);
        return answer.return;
    }

    const describeValue = (name, attributes, value) =>
        tag(name, { ...attributes, type: typeOf(value) }, escape(textOf(value)));

    function describeProperties({ object, exclude = '', max }) {
        const excluded = exclude.split(',');
        const most = Number(max) || Infinity;
        const list = [];
        const add = (name, value, readonly) => {
            if (list.length < most && !excluded.includes(name) && !excluded.includes(typeOf(value)))
                list.push(describeValue('property', { name, readonly }, value));
        };
        // What cannot be read now is left out. Of the global object only the variables count.
        const addOwn = owner => {
            for (const name of owner.getOwnPropertyNames()) {
                if (list.length == most)
                    return;
                const answer = owner.getProperty(name);
                if (!answer || !('return' in answer))
                    continue;
                const property = owner.getOwnPropertyDescriptor(name) || {};
                if (object || property.enumerable)
                    add(name, answer.return, property.writable === false ? 'true' : undefined);
            }
        };
        const addScope = scope => {
            for (const name of scope.names()) {
                const value = scope.getVariable(name);
                const isThere = !value || typeof value != 'object' || !(value.uninitialized || value.missingArguments
                    || value.optimizedOut);
                if (!known.has(name) && isThere)
                    add(name, value);
                known.add(name);
            }
        };
        const known = new Set(['arguments']);
        const frame = stopped && stopped.frames[stopped.selected];
        if (object) {
            const owner = evaluate('(' + object + ')');
            if (owner && typeof owner == 'object')
                addOwn(owner);
        } else {
            for (let scope = frame && frame.environment; scope && scope.type == 'declarative'; scope = scope.parent)
                addScope(scope);
            if (!frame || frame.type != 'call')
                addOwn(theGlobal());
        }
        return tag('properties', { object }, list.join(''));
    }

    const requests = {
        'get-break': describeBreak,
        'get-breakpoints': listBreakpoints,
        'breakpoints'(attributes, text, children) {
            for (const script of inspector.findScripts())
                script.clearAllBreakpoints();
            breakpoints = children.map(attributesOf).map(given => ({ given, file: fileOf(given.file) }));
            inspector.findScripts().forEach(placeIn);
            return listBreakpoints();
        },
        'get-properties': describeProperties,
        'eval'({ file, line }, text, children) {
            const source = children.find(child => child[0] == 'source');
            const options = { url: file || 'debugger', lineNumber: Number(line) || 1 };
            return describeValue('eval', {}, evaluate(source ? source[2] : text, options));
        },
    };
    for (const name of ['continue', 'stepinto', 'stepover', 'stepout', 'halt', 'break'])
        requests[name] = ({ ignoreerrors }) => {
            command = name;
            ignoresErrors = ignoreerrors == 'true';
            const [running] = stopped ? [] : framesFrom(inspector.getNewestFrame());
            if (running && name == 'break')
                watch(running, undefined);
            if (name == 'halt')
                halt();
            return tag(name, {});
        };

    return {
        execute([name, attributes, text, children]) {
            if (!Object.hasOwn(requests, name))
                throw 'Unknown request: ' + name;
            return requests[name](Object.fromEntries(attributes), text, children);
        },
        // Before a script runs.
        begin(newLevel) {
            level = newLevel;
            unwinding = null;
            failed.clear();
            if (level >= 2 && !stopped)
                watchCalls();
        },
        select(index) {
            const isThere = Boolean(stopped && stopped.frames[index]);
            if (isThere)
                stopped.selected = index;
            return isThere;
        },
        place() {
            const frame = stopped ? stopped.frames[stopped.selected] : framesFrom(inspector.getNewestFrame())[0];
            return frame ? [urlOf(frame.script), lineOf(frame), textFrom(frame.script)] : [];
        },
        profile(isWanted) {
            profiler.removeAllDebuggees();
            running = [];
            if (!isWanted)
                return;
            profiler.addDebuggee(scripts);
            framesFrom(profiler.getNewestFrame()).reverse().forEach(enter);
        },
        profilerData: () => Array.from(costs.values(),
            cost => [cost.line, cost.time, cost.calls, cost.name, cost.file]).flat(),
        resetProfiler: () => costs.clear(),
        // After the last of those that ran at once.
        end() {
            if (isHalted)
                unwatch();
            isHalted = false;
        },
        leave() {
            inspector.removeAllDebuggees();
            profiler.removeAllDebuggees();
        },
        depth: () => stopped ? stopped.frames.length : framesFrom(inspector.getNewestFrame()).length,
    };
})
)JS";

}
