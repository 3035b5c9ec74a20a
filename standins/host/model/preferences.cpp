/*
 * Builds the settings a new editor starts with, as a list of groups, where each entry pairs a key
 * with an object that has a class and keyed values of its own. The whole tree is one literal, made
 * afresh for each call, so a caller can change its result without touching another's. Codes of
 * four characters stand here as constants, while longer names go through typeID, which finds or
 * assigns their number at run time.
 */
#include "standins/host/model/preferences.h"

#include "standins/host/model/type_ids.h"

namespace host {

// The numbers from typeID hold for one session and depend on which names were asked for before, so
// whoever keeps these settings longer has to keep the names, which nameOf gives back.
std::vector<Entry> newPreferences()
{
    // The type is spelled out because it often differs from the key: 'PntC' and 'OthC' both hold a
    // 'CrsK', while 'RlrU' is key and type at once.
    const auto choice = [](HostID type, HostID value) { return Enumerated { type, value }; };
    // The code before Object is the key and the first one inside it the class, and they can
    // differ: 'HstP' holds a 'CHsP'. The literal decides the kind of value: 50 is a plain number,
    // but 70 in '#Prc' carries its unit. The blank in 'Lns ' belongs to the code.
    return {
        { 'GnrP',
            Object { 'GnrP',
                {
                    { 'Clrr', Object { 'Clrk', { { 'Pckr', choice('PckK', 'Lmxk') } } } },
                    { 'IntM', choice('Intp', typeID("bicubicAutomatic")) },
                    { 'ExpC', true },
                    { 'ShwT', true },
                    { 'RWOZ', false },
                    { 'AtUp', false },
                    { 'BpWh', false },
                    { 'DnmC', true },
                    { 'ShKT', true },
                    { typeID("historyLog"), false },
                    { typeID("saveHistoryTo"), choice(typeID("saveHistoryToType"), typeID("metadata")) },
                    { typeID("editLogItems"), choice(typeID("editLogItemsType"), typeID("session")) },
                } } },
        { typeID("typePreferences"),
            Object { typeID("typePreferences"),
                {
                    { typeID("showCJKFeatures"), false },
                    { 'ShwE', true },
                    { typeID("smartQuotes"), true },
                    { typeID("showFontPreviews"), true },
                    { typeID("fontPreviewsSize"), choice(typeID("fontPreviewsSize"), 'Mdim') },
                } } },
        { typeID("interfacePrefs"),
            Object { typeID("interfacePrefs"),
                { { typeID("paletteEnhancedFontTypeKey"),
                    choice(typeID("paletteFontType"), typeID("preferSmallPaletteFontType")) } } } },
        { 'HstP', Object { 'CHsP', { { 'MxmS', 50 }, { 'SnpI', true }, { 'NnLn', false } } } },
        { 'FlSP',
            Object { 'FlSv',
                {
                    { 'PrvQ', choice('QurS', 'QurA') },
                    { 'ExtQ', choice('QurS', 'QurA') },
                    { 'LwCs', true },
                    { typeID("preferEnhancedTIFF"), false },
                    { 'Rcnf', 20 },
                    { 'PrvI', false },
                    { 'PrvF', false },
                    { 'PrvM', false },
                    { 'PrvW', true },
                    { typeID("askLayeredTIFF"), true },
                    { typeID("maximizeCompatibility"), choice('QurS', 'Qurl') },
                } } },
        { 'DspP',
            Object { 'DspP',
                {
                    { 'Clrh', false },
                    { 'PntC', choice('CrsK', 'BrsS') },
                    { 'OthC', choice('CrsK', 'Std ') },
                } } },
        { 'TrnP',
            Object {
                'TrnP', { { 'TrnG', choice('TrnG', 'Mdim') }, { 'Opct', UnitDouble { '#Prc', 100 } } } } },
        { 'UntP',
            Object { 'UntP',
                {
                    { 'RlrU', choice('RlrU', 'RrPx') },
                    { typeID("typeUnits"), choice('RlrU', 'RrPt') },
                    { 'ClmW', UnitDouble { '#Rlt', 180 } },
                    { 'GttW', UnitDouble { '#Rlt', 12 } },
                    { 'ExcP', false },
                } } },
        { 'GdPr',
            Object { 'GdPr',
                {
                    { 'GdsS', choice('GdGS', 'Lns ') },
                    { 'GrdS', choice('GdGS', 'Lns ') },
                    { 'Grdn', 4 },
                    { typeID("showSliceNumbers"), true },
                } } },
        { 'CchP', Object { 'CchP', { { 'NCch', 4 }, { 'MmrU', UnitDouble { '#Prc', 70 } } } } },
    };
}

}
