/*
 * Maps text-related enumerators to a name and a four-character id, one constant table per enum
 * type. Each row stops after these three fields, so the rest of EnumValueDescription keeps its
 * defaults. 'DNne' occurs in both kAntiAlias and kWarpStyle, so an id has to be resolved within
 * the table of its enum type.
 */
#pragma once

#include "exposure/script_enums.h"

// Text: the names and ids of the enumeration values.
namespace Plexa {

constexpr EnumValueDescription kTextType[] = {
    { "POINTTEXT", 'e581', TextType::POINTTEXT },
    { "PARAGRAPHTEXT", 'e582', TextType::PARAGRAPHTEXT },
};

// The plain and justified forms are three ids apart: LEFT is 'e521' and LEFTJUSTIFIED 'e524'.
// FULLYJUSTIFIED, 'e527', has no plain counterpart.
constexpr EnumValueDescription kJustification[] = {
    { "LEFT", 'e521', Justification::LEFT },
    { "CENTER", 'e522', Justification::CENTER },
    { "RIGHT", 'e523', Justification::RIGHT },
    { "LEFTJUSTIFIED", 'e524', Justification::LEFTJUSTIFIED },
    { "CENTERJUSTIFIED", 'e525', Justification::CENTERJUSTIFIED },
    { "RIGHTJUSTIFIED", 'e526', Justification::RIGHTJUSTIFIED },
    { "FULLYJUSTIFIED", 'e527', Justification::FULLYJUSTIFIED },
};

// NONE has 'DNne', so the numbered ids start with SHARP at 'e531'.
constexpr EnumValueDescription kAntiAlias[] = {
    { "NONE", 'DNne', AntiAlias::NONE },
    { "SHARP", 'e531', AntiAlias::SHARP },
    { "CRISP", 'e532', AntiAlias::CRISP },
    { "STRONG", 'e533', AntiAlias::STRONG },
    { "SMOOTH", 'e534', AntiAlias::SMOOTH },
};

// NORMAL takes 'Nrml', so there is no 'e540' to count from.
constexpr EnumValueDescription kTextCase[] = {
    { "NORMAL", 'Nrml', TextCase::NORMAL },
    { "ALLCAPS", 'e541', TextCase::ALLCAPS },
    { "SMALLCAPS", 'e542', TextCase::SMALLCAPS },
};

// Variants are values of their own: GERMAN, OLDGERMAN and SWISSGERMAN have 'e566' to 'e568', and
// nothing in the rows links them.
constexpr EnumValueDescription kLanguage[] = {
    { "ENGLISHUSA", 'e561', Language::ENGLISHUSA },
    { "ENGLISHUK", 'e562', Language::ENGLISHUK },
    { "FRENCH", 'e563', Language::FRENCH },
    { "CANADIANFRENCH", 'e564', Language::CANADIANFRENCH },
    { "FINNISH", 'e565', Language::FINNISH },
    { "GERMAN", 'e566', Language::GERMAN },
    { "OLDGERMAN", 'e567', Language::OLDGERMAN },
    { "SWISSGERMAN", 'e568', Language::SWISSGERMAN },
    { "ITALIAN", 'e569', Language::ITALIAN },
    { "NORWEGIAN", 'e570', Language::NORWEGIAN },
    { "NYNORSKNORWEGIAN", 'e571', Language::NYNORSKNORWEGIAN },
    { "PORTUGUESE", 'e572', Language::PORTUGUESE },
    { "BRAZILLIANPORTUGUESE", 'e573', Language::BRAZILLIANPORTUGUESE },
    { "SPANISH", 'e574', Language::SPANISH },
    { "SWEDISH", 'e575', Language::SWEDISH },
    { "DUTCH", 'e576', Language::DUTCH },
    { "DANISH", 'e577', Language::DANISH },
};

constexpr EnumValueDescription kTextComposer[] = {
    { "OXBELSINGLELINE", 'e591', TextComposer::OXBELSINGLELINE },
    { "OXBELEVERYLINE", 'e592', TextComposer::OXBELEVERYLINE },
};

// Fifteen styles follow NONE as 'e601' to 'e615', so the number after 'e6' equals the row index
// counted from zero, except for NONE with 'DNne'.
constexpr EnumValueDescription kWarpStyle[] = {
    { "NONE", 'DNne', WarpStyle::NONE },
    { "ARC", 'e601', WarpStyle::ARC },
    { "ARCLOWER", 'e602', WarpStyle::ARCLOWER },
    { "ARCUPPER", 'e603', WarpStyle::ARCUPPER },
    { "ARCH", 'e604', WarpStyle::ARCH },
    { "BULGE", 'e605', WarpStyle::BULGE },
    { "SHELLLOWER", 'e606', WarpStyle::SHELLLOWER },
    { "SHELLUPPER", 'e607', WarpStyle::SHELLUPPER },
    { "FLAG", 'e608', WarpStyle::FLAG },
    { "WAVE", 'e609', WarpStyle::WAVE },
    { "FISH", 'e610', WarpStyle::FISH },
    { "RISE", 'e611', WarpStyle::RISE },
    { "FISHEYE", 'e612', WarpStyle::FISHEYE },
    { "INFLATE", 'e613', WarpStyle::INFLATE },
    { "SQUEEZE", 'e614', WarpStyle::SQUEEZE },
    { "TWIST", 'e615', WarpStyle::TWIST },
};

constexpr EnumValueDescription kAutoKernType[] = {
    { "MANUAL", 'e981', AutoKernType::MANUAL },
    { "METRICS", 'e982', AutoKernType::METRICS },
    { "OPTICAL", 'e983', AutoKernType::OPTICAL },
};

// STRIKEOFF has its own 'e991', so a test for 'DNne' does not recognize it as off.
constexpr EnumValueDescription kStrikeThruType[] = {
    { "STRIKEOFF", 'e991', StrikeThruType::STRIKEOFF },
    { "STRIKEHEIGHT", 'e992', StrikeThruType::STRIKEHEIGHT },
    { "STRIKEBOX", 'e993', StrikeThruType::STRIKEBOX },
};

// The ids put 'A' in place of a digit, because 'e1001' would be five characters long. Reading the
// part after 'e' as a decimal number fails here.
constexpr EnumValueDescription kUnderlineType[] = {
    { "UNDERLINEOFF", 'eA01', UnderlineType::UNDERLINEOFF },
    { "UNDERLINERIGHT", 'eA02', UnderlineType::UNDERLINERIGHT },
    { "UNDERLINELEFT", 'eA03', UnderlineType::UNDERLINELEFT },
};

}
