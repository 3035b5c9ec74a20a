/*
 * Fixes the numbers by which scripts know the enumerations and ties each C++ enumeration to a
 * four-character type id. The enumerators come first, as scoped enums at global scope, so names
 * such as NONE can recur with different values. In Plexa, a variable template then maps an
 * enumeration to its id, with 0 for a type that has no specialization, and the ScriptEnum concept
 * accepts only enumerations whose id is not 0. A new enumeration therefore needs both its numbers
 * and a specialization. An enumerator without a number counts on from the one before, so inserting
 * one in the middle renumbers those after it.
 */
#pragma once

#include "exposure/class_description.h"
#include <type_traits>

// The enumerations of the script classes, with the numbers that scripts see. The ids and the names in other
// forms stand in enum_values/, and enum_table.cpp puts them together.

// Documents, their channels, selections and measurements

enum class DocumentMode { GRAYSCALE = 1, RGB, CMYK, LAB, BITMAP, INDEXEDCOLOR, MULTICHANNEL, DUOTONE };
// Shares the numbers 1 to 7 with DocumentMode and leaves out DUOTONE, which is 8 there.
enum class ChangeMode { GRAYSCALE = 1, RGB, CMYK, LAB, BITMAP, INDEXEDCOLOR, MULTICHANNEL };
// Stops at BITMAP, 5, and agrees with DocumentMode up to there. OpenDocumentMode further down
// stops at LAB, 4.
enum class NewDocumentMode { GRAYSCALE = 1, RGB, CMYK, LAB, BITMAP };
enum class DocumentFill { WHITE = 1, BACKGROUNDCOLOR, TRANSPARENT };
// The values are the bit counts themselves, so each one is written out: counting on from ONE would
// make EIGHT 2.
enum class BitsPerChannelType { ONE = 1, EIGHT = 8, SIXTEEN = 16, THIRTYTWO = 32 };
enum class ColorProfile { NONE = 1, WORKING, CUSTOM };
enum class Intent { PERCEPTUAL = 1, SATURATION, RELATIVECOLORIMETRIC, ABSOLUTECOLORIMETRIC };
enum class Direction { HORIZONTAL = 1, VERTICAL };
// Counts row by row from the top left, three to a row: MIDDLELEFT is 4, MIDDLECENTER 5 and
// BOTTOMRIGHT 9.
enum class AnchorPosition {
    TOPLEFT = 1,
    TOPCENTER,
    TOPRIGHT,
    MIDDLELEFT,
    MIDDLECENTER,
    MIDDLERIGHT,
    BOTTOMLEFT,
    BOTTOMCENTER,
    BOTTOMRIGHT
};
// NONE is 1 here, not 0, so a zero value is no enumerator at all. The plain BICUBIC is 4 and its
// variants follow as 5 to 7, before AUTOMATIC at 8.
enum class ResampleMethod {
    NONE = 1,
    NEARESTNEIGHBOR,
    BILINEAR,
    BICUBIC,
    BICUBICSHARPER,
    BICUBICSMOOTHER,
    BICUBICAUTOMATIC,
    AUTOMATIC,
    PRESERVEDETAILS
};
// TOPLEFT is 1 and BOTTOMRIGHT 9, the same as in AnchorPosition. The explicit 9 keeps that match;
// without it BOTTOMRIGHT would be 2, which is TOPCENTER there.
enum class TrimType { TRANSPARENT, TOPLEFT, BOTTOMRIGHT = 9 };
enum class SaveOptions { SAVECHANGES = 1, DONOTSAVECHANGES, PROMPTTOSAVECHANGES };
enum class Extension { NONE = 1, LOWERCASE, UPPERCASE };
// Starts at 2 so that its two values equal LOWERCASE (2) and UPPERCASE (3) of Extension. There is
// no counterpart to NONE, which is 1 there.
enum class ExtensionType { Lowercase = 2, Uppercase };
enum class CopyrightedType { COPYRIGHTEDWORK = 1, PUBLICDOMAIN, UNMARKED };
// Counts from 0, so the names that are number words equal their values: TWO is 2 and SEVEN is 7.
// NORMAL fills the place of five and HIGH that of eight, so the order of the list must stay as it
// is.
enum class Urgency { NONE, LOW, TWO, THREE, FOUR, NORMAL, SIX, SEVEN, HIGH };
enum class DocPositionStyle { PRINTCENTERED = 1, SIZETOFIT, USERDEFINED };
enum class PrintColorHandling { PRINTERMANAGED = 1, LUMIVOREXMANAGED, SEPARATIONS };
enum class SourceSpaceType { DOCUMENT = 1, PROOF };
enum class ChannelType { COMPONENT = 1, MASKEDAREA, SELECTEDAREA, SPOTCOLOR };
enum class SelectionType { REPLACE = 1, EXTEND, DIMINISH, INTERSECT };
enum class StrokeLocation { INSIDE = 1, CENTER, OUTSIDE };
enum class MeasurementSource { MEASURESELECTION = 1, MEASURECOUNTTOOL, MEASURERULERTOOL };
enum class MeasurementRange { ALLMEASUREMENTS = 1, ACTIVEMEASUREMENTS };

// The application and its preferences

enum class DialogModes { ALL = 1, ERROR, NO };
enum class PurgeTarget { UNDOCACHES = 1, HISTORYCACHES, CLIPBOARDCACHE, ALLCACHES };
enum class ResetTarget { TOOLS = 1, WARNINGS, ALL };
// NEVER is 1 here but 3 in QueryStateType, so a value of one cannot be cast to the other by name.
enum class JavaScriptExecutionMode { NEVER = 1, ONRUNTIMEERROR, BEFORERUNNING };
enum class ColorPicker { OXBEL = 1, APPLE, WINDOWS, PLUGIN };
enum class FontSize { SMALL = 1, MEDIUM, LARGE };
// Counts from 0 for NONE, which lets SMALL, MEDIUM and LARGE be 1 to 3 as in FontSize. GridSize
// also has a NONE, but at 1, so its SMALL is 2.
enum class FontPreviewType { NONE, SMALL, MEDIUM, LARGE, EXTRALARGE, HUGE };
// The order differs from QueryStateType: never, always, ask here are 1, 2, 3, while there ALWAYS
// is 1, ASK 2 and NEVER 3.
enum class SaveBehavior { NEVERSAVE = 1, ALWAYSSAVE, ASKWHENSAVING };
enum class QueryStateType { ALWAYS = 1, ASK, NEVER };
enum class PaintingCursors { STANDARD = 1, PRECISE, BRUSHSIZE };
enum class OtherPaintingCursors { STANDARDOTHER = 1, PRECISEOTHER };
enum class GridSize { NONE = 1, SMALL, MEDIUM, LARGE };
// TypeUnits repeats some of these numbers, so a unit inserted before POINTS would break the match
// between the two.
enum class Units { PIXELS = 1, INCHES, CM, MM, POINTS, PICAS, PERCENT };
// A subset of Units with the same numbers. The explicit 4 for MM skips INCHES (2) and CM (3), and
// POINTS then counts on to 5, as it does in Units.
enum class TypeUnits { PIXELS = 1, MM = 4, POINTS };
enum class PointType { POSTSCRIPT = 1, TRADITIONAL };
enum class GridLineStyle { SOLID = 1, DASHED, DOTTED };
// Agrees with GridLineStyle for SOLID and DASHED, and has no DOTTED, which is 3 there.
enum class GuideLineStyle { SOLID = 1, DASHED };
enum class SaveLogItemsType { METADATA = 1, LOGFILE, LOGFILEANDMETADATA };
enum class EditLogItemsType { SESSIONONLY = 1, CONCISE, DETAILED };

// Descriptors and references

enum class DescValueType {
    INTEGERTYPE = 1,
    DOUBLETYPE,
    UNITDOUBLE,
    STRINGTYPE,
    BOOLEANTYPE,
    LISTTYPE,
    OBJECTTYPE,
    ENUMERATEDTYPE,
    REFERENCETYPE,
    CLASSTYPE,
    ALIASTYPE,
    RAWTYPE,
    LARGEINTEGERTYPE
};
// CLASSTYPE is 7 here and 10 in DescValueType, although the name is the same.
enum class ReferenceFormType { NAME = 1, INDEX, IDENTIFIER, OFFSET, ENUMERATED, PROPERTY, CLASSTYPE };

// Colours and paths

enum class ColorModel { GRAYSCALE = 1, RGB, CMYK, LAB, HSB, NONE = 50 };
// Has the same names and numbers as ColorModel but is a type of its own, with its own type id
// ('e930' against 'e935'), so the compiler keeps the two apart.
enum class ColorModelType { GRAYSCALE = 1, RGB, CMYK, LAB, HSB, NONE = 50 };
enum class PathKind { NORMALPATH = 1, CLIPPINGPATH, WORKPATH, VECTORMASK, TEXTMASK };
// SHAPEADD is 1 and SHAPESUBTRACT 4, with SHAPEXOR and SHAPEINTERSECT between them, so opposite
// operations are not neighbours.
enum class ShapeOperation { SHAPEADD = 1, SHAPEXOR, SHAPEINTERSECT, SHAPESUBTRACT };
enum class PointKind { SMOOTHPOINT = 1, CORNERPOINT };
// Runs from PENCIL, 1, to COLORREPLACEMENTTOOL, 16. New tools belong at the end, since a script
// that holds the number of SMUDGE, 10, would otherwise get another tool.
enum class ToolType {
    PENCIL = 1,
    BRUSH,
    ERASER,
    BACKGROUNDERASER,
    CLONESTAMP,
    PATTERNSTAMP,
    HEALINGBRUSH,
    HISTORYBRUSH,
    ARTHISTORYBRUSH,
    SMUDGE,
    BLUR,
    SHARPEN,
    DODGE,
    BURN,
    SPONGE,
    COLORREPLACEMENTTOOL
};

// Layers

enum class ElementPlacement { INSIDE, PLACEATBEGINNING, PLACEATEND, PLACEBEFORE, PLACEAFTER };
// The order of the list is not the order of the numbers. After EXCLUSION (19) come SUBTRACT (29)
// and DIVIDE (30), then HUE restarts at 20 and LUMINOSITY ends at 23, and HARDMIX to DARKERCOLOR
// are 26 to 28. The numbers 24 and 25 are left free because ColorBlendMode uses them for BEHIND
// and CLEAR.
enum class BlendMode {
    PASSTHROUGH = 1,
    NORMAL,
    DISSOLVE,
    DARKEN,
    MULTIPLY,
    COLORBURN,
    LINEARBURN,
    LIGHTEN,
    SCREEN,
    COLORDODGE,
    LINEARDODGE,
    OVERLAY,
    SOFTLIGHT,
    HARDLIGHT,
    VIVIDLIGHT,
    LINEARLIGHT,
    PINLIGHT,
    DIFFERENCE,
    EXCLUSION,
    // Needs its explicit number: counting on from EXCLUSION would give 20, the value of HUE.
    SUBTRACT = 29,
    DIVIDE,
    // Sets the count back to 20 after DIVIDE, which is 30. Without the number, HUE would be 31 and
    // no longer match ColorBlendMode.
    HUE = 20,
    SATURATION,
    COLORBLEND,
    LUMINOSITY,
    // Skips 24 and 25. Two scoped enumerators may share a value without an error, so a wrong
    // restart here would not be caught by the compiler.
    HARDMIX = 26,
    LIGHTERCOLOR,
    DARKERCOLOR
};
// Starts at 2 because it has no PASSTHROUGH, which is 1 in BlendMode. From there it counts without
// a gap up to DIVIDE at 30, and each name that both enumerations have gets the same number in
// both: HUE is 20, HARDMIX 26, SUBTRACT 29.
enum class ColorBlendMode {
    NORMAL = 2,
    DISSOLVE,
    DARKEN,
    MULTIPLY,
    COLORBURN,
    LINEARBURN,
    LIGHTEN,
    SCREEN,
    COLORDODGE,
    LINEARDODGE,
    OVERLAY,
    SOFTLIGHT,
    HARDLIGHT,
    VIVIDLIGHT,
    LINEARLIGHT,
    PINLIGHT,
    DIFFERENCE,
    EXCLUSION,
    HUE,
    SATURATION,
    COLORBLEND,
    LUMINOSITY,
    // BEHIND and CLEAR, 24 and 25, exist only here. Removing them would move HARDMIX from 26 to 24
    // and shift the rest of the list away from BlendMode.
    BEHIND,
    CLEAR,
    HARDMIX,
    LIGHTERCOLOR,
    DARKERCOLOR,
    SUBTRACT,
    DIVIDE
};
// Mixes ordinary, fill and adjustment layers in one run from 1 to 24. The fills are 3 to 5, but
// the adjustments do not form one range: SMARTOBJECT (17), LAYER3D (20) and VIDEO (21) lie among
// them, so a test by range would give wrong answers.
enum class LayerKind {
    NORMAL = 1,
    TEXT,
    SOLIDFILL,
    GRADIENTFILL,
    PATTERNFILL,
    LEVELS,
    CURVES,
    COLORBALANCE,
    BRIGHTNESSCONTRAST,
    HUESATURATION,
    SELECTIVECOLOR,
    CHANNELMIXER,
    GRADIENTMAP,
    INVERSION,
    THRESHOLD,
    POSTERIZE,
    SMARTOBJECT,
    PHOTOFILTER,
    EXPOSURE,
    LAYER3D,
    VIDEO,
    BLACKANDWHITE,
    VIBRANCE,
    COLORLOOKUP
};
// Uses mixed-case enumerators, unlike LayerKind. C++ tells names apart by case, so they must be
// written exactly this way.
enum class LayerType { ArtLayer = 1, LayerSet };
enum class RasterizeType {
    TEXTCONTENTS = 1,
    SHAPE,
    FILLCONTENT,
    LAYERCLIPPINGPATH,
    ENTIRELAYER,
    LINKEDLAYERS
};
enum class AdjustmentReference { RELATIVE = 1, ABSOLUTE };

// Filters

enum class RadialBlurMethod { SPIN = 1, ZOOM };
enum class RadialBlurQuality { DRAFT = 1, GOOD, BEST };
// Three steps from 1, like RadialBlurQuality, but the names differ: the lowest is LOW here and
// DRAFT there.
enum class SmartBlurQuality { LOW = 1, MEDIUM, HIGH };
enum class SmartBlurMode { NORMAL = 1, EDGEONLY, OVERLAYEDGE };
enum class TextureType { BLOCKS = 1, CANVAS, FROSTED, TINYLENS, FILE };
enum class PolarConversionType { RECTANGULARTOPOLAR = 1, POLARTORECTANGULAR };
enum class RippleSize { SMALL = 1, MEDIUM, LARGE };
enum class UndefinedAreas { WRAPAROUND = 1, REPEATEDGEPIXELS };
// Has SETTOBACKGROUND in front, so the names shared with UndefinedAreas are one higher: WRAPAROUND
// is 2 here and 1 there, REPEATEDGEPIXELS 3 and 2. Convert by name, not by number.
enum class OffsetUndefinedAreas { SETTOBACKGROUND = 1, WRAPAROUND, REPEATEDGEPIXELS };
// HORIZONTAL and VERTICAL are 2 and 3, one above their values in Direction, because NORMAL takes
// 1.
enum class SpherizeMode { NORMAL = 1, HORIZONTAL, VERTICAL };
enum class DisplacementMapType { STRETCHTOFIT = 1, TILE };
enum class WaveType { SINE = 1, TRIANGULAR, SQUARE };
enum class ZigZagType { AROUNDCENTER = 1, OUTFROMCENTER, PONDRIPPLES };
enum class NoiseDistribution { UNIFORM = 1, GAUSSIAN };
// The digits in the names are not the values: PRIME35 is 2 and PRIME105 is 3. MOVIEPRIME is set to
// 5, which leaves 4 without an enumerator, so not every number from 1 to 5 is valid.
enum class LensType { ZOOMLENS = 1, PRIME35, PRIME105, MOVIEPRIME = 5 };
enum class EliminateFields { ODDFIELDS = 1, EVENFIELDS };
enum class CreateFields { DUPLICATION = 1, INTERPOLATION };
enum class DepthMapSource { NONE = 1, TRANSPARENCYCHANNEL, LAYERMASK, IMAGEHIGHLIGHT };
// Counts from 0 and not by the number of sides: SQUARE is 3, after HEXAGON at 2, and OCTAGON is 5.
// A side count cannot be worked out from the value.
enum class Geometry { TRIANGLE, PENTAGON, HEXAGON, SQUARE, HEPTAGON, OCTAGON };

// Text

enum class TextType { POINTTEXT = 1, PARAGRAPHTEXT };
// Left, center and right come twice in the same order, first plain as 1 to 3 and then justified as
// 4 to 6, so LEFT plus 3 is LEFTJUSTIFIED. FULLYJUSTIFIED, 7, has no plain partner.
enum class Justification {
    LEFT = 1,
    CENTER,
    RIGHT,
    LEFTJUSTIFIED,
    CENTERJUSTIFIED,
    RIGHTJUSTIFIED,
    FULLYJUSTIFIED
};
enum class AntiAlias { NONE = 1, SHARP, CRISP, STRONG, SMOOTH };
enum class TextCase { NORMAL = 1, ALLCAPS, SMALLCAPS };
// Variants follow their main language, as with GERMAN at 6, OLDGERMAN at 7 and SWISSGERMAN at 8.
// The list ends with DANISH at 17 and is not alphabetical, so a new language goes at the end to
// keep the numbers.
enum class Language {
    ENGLISHUSA = 1,
    ENGLISHUK,
    FRENCH,
    CANADIANFRENCH,
    FINNISH,
    GERMAN,
    OLDGERMAN,
    SWISSGERMAN,
    ITALIAN,
    NORWEGIAN,
    NYNORSKNORWEGIAN,
    PORTUGUESE,
    BRAZILLIANPORTUGUESE,
    SPANISH,
    SWEDISH,
    DUTCH,
    DANISH
};
enum class TextComposer { OXBELSINGLELINE = 1, OXBELEVERYLINE };
// An unwarped text is NONE, 1, not 0, and the styles run from ARC at 2 to TWIST at 16. A check for
// a warp has to compare with NONE rather than with zero.
enum class WarpStyle {
    NONE = 1,
    ARC,
    ARCLOWER,
    ARCUPPER,
    ARCH,
    BULGE,
    SHELLLOWER,
    SHELLUPPER,
    FLAG,
    WAVE,
    FISH,
    RISE,
    FISHEYE,
    INFLATE,
    SQUEEZE,
    TWIST
};
enum class AutoKernType { MANUAL = 1, METRICS, OPTICAL };
// The state without a line, STRIKEOFF, is 1, so the value cannot be used as a truth value.
// UNDERLINEOFF in UnderlineType is 1 as well.
enum class StrikeThruType { STRIKEOFF = 1, STRIKEHEIGHT, STRIKEBOX };
enum class UnderlineType { UNDERLINEOFF = 1, UNDERLINERIGHT, UNDERLINELEFT };

// File formats and their options

enum class OpenDocumentType {
    LUMIVOREX = 1,
    BMP,
    COMPUSERVEGIF,
    LUMIVOREXEPS,
    FILMSTRIP,
    JPEG,
    PCX,
    LUMIVOREXPDF,
    PHOTOCD,
    PICTFILEFORMAT,
    PICTRESOURCEFORMAT,
    PIXAR,
    PNG,
    RAW,
    SCITEXCT,
    TARGA,
    TIFF,
    LUMIVOREXDCS_1,
    LUMIVOREXDCS_2,
    PDF = 21,
    EPS,
    EPSPICTPREVIEW,
    EPSTIFFPREVIEW,
    ALIASPIX,
    ELECTRICIMAGE,
    PORTABLEBITMAP,
    WAVEFRONTRLA,
    SGIRGB,
    SOFTIMAGE,
    WIRELESSBITMAP,
    CAMERARAW,
    DICOM
};
// Each format has the number it has in OpenDocumentType, and the explicit values step over those
// that exist only for opening. JPEG is 6 because FILMSTRIP is 5 there, and ALIASPIX is 25 because
// PDF, EPS and the two EPS previews take 21 to 24.
enum class SaveDocumentType {
    LUMIVOREX = 1,
    BMP,
    COMPUSERVEGIF,
    LUMIVOREXEPS,
    JPEG = 6,
    PCX,
    LUMIVOREXPDF,
    // Skips 9, which is PHOTOCD in OpenDocumentType. The spelling differs from PICTFILEFORMAT
    // there, but the number, 10, is the same.
    PICTFileFORMAT = 10,
    PICTRESOURCEFORMAT,
    PIXAR,
    PNG,
    RAW,
    SCITEXCT,
    TARGA,
    TIFF,
    LUMIVOREXDCS_1,
    LUMIVOREXDCS_2,
    ALIASPIX = 25,
    ELECTRICIMAGE,
    PORTABLEBITMAP,
    WAVEFRONTRLA,
    SGIRGB,
    SOFTIMAGE,
    WIRELESSBITMAP
};
enum class ExportType { GRAVIELPATHS = 1, SAVEFORWEB };
enum class GravielPathType { DOCUMENTBOUNDS = 1, ALLPATHS, NAMEDPATH };
enum class OperatingSystem { OS2 = 1, WINDOWS };
// Holds two kinds of value. Up to THIRTYTWO the number is the bit depth; from 60 on the
// enumerators name channel layouts and simply count, so BMP_R5G6B5 is 62 and BMP_A8R8G8B8 is 67.
// Code that takes the value as a depth must first rule out the second group.
enum class BMPDepthType {
    ONE = 1,
    FOUR = 4,
    EIGHT = 8,
    SIXTEEN = 16,
    TWENTYFOUR = 24,
    THIRTYTWO = 32,
    BMP_X1R5G5B5 = 60,
    BMP_A1R5G5B5,
    BMP_R5G6B5,
    BMP_X4R4G4B4,
    BMP_A4R4G4B4,
    BMP_R8G8B8,
    BMP_X8R8G8B8,
    BMP_A8R8G8B8
};
enum class ForcedColors { NONE = 1, BLACKWHITE, PRIMARIES, WEB };
// The local and master palettes come in the same order, three apart: LOCALPERCEPTUAL is 6 and
// MASTERPERCEPTUAL 9, LOCALADAPTIVE 8 and MASTERADAPTIVE 11. PREVIOUSPALETTE ends the list at 12.
enum class Palette {
    EXACT = 1,
    MACOSPALETTE,
    WINDOWSPALETTE,
    WEBPALETTE,
    UNIFORM,
    LOCALPERCEPTUAL,
    LOCALSELECTIVE,
    LOCALADAPTIVE,
    MASTERPERCEPTUAL,
    MASTERSELECTIVE,
    MASTERADAPTIVE,
    PREVIOUSPALETTE
};
enum class Dither { NONE = 1, DIFFUSION, PATTERN, NOISE };
enum class MatteType { NONE = 1, FOREGROUND, BACKGROUND, WHITE, BLACK, SEMIGRAY, NETSCAPE };
enum class Preview { NONE = 1, MONOCHROMETIFF, EIGHTBITTIFF, MACOSMONOCHROME, MACOSEIGHTBIT, MACOSJPEG };
// Matches the first three values of Preview, 1 to 3, and lacks the Mac OS previews, which are 4 to
// 6 there.
enum class PreviewType { NoPreview = 1, MonochromeTIFF, EightBitTIFF };
// Listed out of numeric order: BINARY is 1, JPEGLOW counts on to 2, ASCII is 3, and JPEGMEDIUM
// restarts at 4. Without that restart JPEGMEDIUM would be 3 and equal ASCII.
enum class SaveEncoding { ASCII = 3, BINARY = 1, JPEGLOW, JPEGMEDIUM = 4, JPEGHIGH, JPEGMAXIMUM };
enum class FormatOptions { STANDARDBASELINE = 1, OPTIMIZEDBASELINE, PROGRESSIVE };
// Counts from 0, and the JPEG qualities go down as the number goes up: JPEGHIGH is 4 and JPEGLOW
// 8. In SaveEncoding they go up instead, with JPEGLOW at 2 and JPEGHIGH at 5.
enum class PDFEncoding {
    NONE,
    PDFZIP,
    JPEG,
    PDFZIP4BIT,
    JPEGHIGH,
    JPEGMEDHIGH,
    JPEGMED,
    JPEGMEDLOW,
    JPEGLOW,
    JPEG2000HIGH,
    JPEG2000MEDHIGH,
    JPEG2000MED,
    JPEG2000MEDLOW,
    JPEG2000LOW,
    JPEG2000LOSSLESS
};
enum class PDFStandard { NONE, PDFX1A2001, PDFX1A2003, PDFX32002, PDFX32003, PDFX42008 };
// The value is the place in the list, not the version: PDF13 is 1 and PDF17 is 5, so the digit
// after the point is the value plus 2.
enum class PDFCompatibility { PDF13 = 1, PDF14, PDF15, PDF16, PDF17 };
enum class PDFResample { NONE, PDFAVERAGE, PDFSUBSAMPLE, PDFBICUBIC };
// Leaves out 3, so the JPEG levels have the numbers that SaveEncoding gives them: 2, 4, 5 and 6.
enum class PICTCompression { NONE = 1, JPEGLOWPICT, JPEGMEDIUMPICT = 4, JPEGHIGHPICT, JPEGMAXIMUMPICT };
enum class TIFFEncoding { NONE = 1, TIFFLZW, JPEG, TIFFZIP };
enum class LayerCompression { RLE = 1, ZIP };
enum class ByteOrder { IBM = 1, MACOS };
enum class DCSType { NOCOMPOSITE = 1, GRAYSCALECOMPOSITE, COLORCOMPOSITE };
enum class PICTBitsPerPixels { TWO = 2, FOUR = 4, EIGHT = 8, SIXTEEN = 16, THIRTYTWO = 32 };
// Bit depths as values, as in PICTBitsPerPixels, but 24 exists only here, and 2, 4 and 8 only
// there.
enum class TargaBitsPerPixels { SIXTEEN = 16, TWENTYFOUR = 24, THIRTYTWO = 32 };
enum class PhotoCDSize { MINIMUM = 1, SMALL, MEDIUM, LARGE, EXTRALARGE, MAXIMUM };
enum class PhotoCDColorSpace { RGB8 = 1, RGB16, LAB8, LAB16 };
enum class Orientation { LANDSCAPE = 1, PORTRAIT };
enum class OpenDocumentMode { GRAYSCALE = 1, RGB, CMYK, LAB };
enum class CropToType { BOUNDINGBOX, MEDIABOX, CROPBOX, BLEEDBOX, TRIMBOX, ARTBOX };
enum class CameraRAWSettingsType { CAMERA, SELECTEDIMAGE, CUSTOM };
enum class WhiteBalanceType { ASSHOT, AUTO, DAYLIGHT, CLOUDY, SHADE, TUNGSTEN, FLUORESCENT, FLASH, CUSTOM };
enum class ColorSpaceType { OXBELRGB, COLORMATCHRGB, PROPHOTORGB, SRGB };
// Has the names of PhotoCDSize in the same order, but from 0 instead of 1: LARGE is 3 here and 4
// there.
enum class CameraRAWSize { MINIMUM, SMALL, MEDIUM, LARGE, EXTRALARGE, MAXIMUM };
// Counts from 0, so PERCEPTUAL is the value of a zeroed variable. CUSTOM is 4 here, 2 in
// CameraRAWSettingsType and 8 in WhiteBalanceType.
enum class ColorReductionType {
    PERCEPTUAL,
    SELECTIVE,
    ADAPTIVE,
    RESTRICTIVE,
    CUSTOM,
    BLACKWHITE,
    GRAYSCALE,
    MACINTOSH,
    WINDOWS
};
enum class BitmapConversionType {
    HALFTHRESHOLD = 1,
    PATTERNDITHER,
    DIFFUSIONDITHER,
    HALFTONESCREEN,
    CUSTOMPATTERN
};
enum class BitmapHalfToneType { ROUND = 1, DIAMOND, ELLIPSE, LINE, SQUARE, CROSS };

// Automation commands

enum class BatchDestinationType { NODESTINATION = 1, SAVEANDCLOSE, FOLDER };
// The number in a SERIALNUMBER name is not its value: SERIALNUMBER1 is 4 and SERIALNUMBER4 is 7.
// The date orders take 10 to 16, and the two extension forms end the list at 17 and 18.
enum class FileNamingType {
    DOCUMENTNAMEMIXED = 1,
    DOCUMENTNAMELOWER,
    DOCUMENTNAMEUPPER,
    SERIALNUMBER1,
    SERIALNUMBER2,
    SERIALNUMBER3,
    SERIALNUMBER4,
    SERIALLETTERLOWER,
    SERIALLETTERUPPER,
    MMDDYY,
    MMDD,
    YYYYMMDD,
    YYMMDD,
    YYDDMM,
    DDMMYY,
    DDMM,
    EXTENSIONLOWER,
    EXTENSIONUPPER
};
// NONE stands in the middle at 9, between the glitter effects and RANDOM, so neither 0 nor 1 means
// no transition: 1 is BLINDSHORIZONTAL.
enum class TransitionType {
    BLINDSHORIZONTAL = 1,
    BLINDSVERTICAL,
    DISSOLVE,
    BOXIN,
    BOXOUT,
    GLITTERDOWN,
    GLITTERRIGHT,
    GLITTERRIGHTDOWN,
    NONE,
    RANDOM,
    SPLITHORIZONTALIN,
    SPLITHORIZONTALOUT,
    SPLITVERTICALIN,
    SPLITVERTICALOUT,
    WIPEDOWN,
    WIPELEFT,
    WIPERIGHT,
    WIPEUP
};
enum class MagnificationType { ACTUALSIZE, FITPAGE };
enum class GalleryFontType { ARIAL = 1, COURIERNEW, HELVETICA, TIMESNEWROMAN };
enum class GalleryConstrainType { CONSTRAINWIDTH = 1, CONSTRAINHEIGHT, CONSTRAINBOTH };
enum class GalleryThumbSizeType { SMALL = 1, MEDIUM, LARGE, CUSTOM };
// Agrees with PicturePackageTextType from FILENAME, 3, to CREDIT, 6. The values 2 and 7 have other
// names there, USER and ORIGIN.
enum class GallerySecurityType { NONE = 1, CUSTOMTEXT, FILENAME, COPYRIGHT, CAPTION, CREDIT, TITLE };
enum class GallerySecurityTextColorType { BLACK = 1, WHITE, CUSTOM };
enum class GallerySecurityTextPositionType { CENTERED = 1, UPPERLEFT, LOWERLEFT, UPPERRIGHT, LOWERRIGHT };
// The value is no angle: both clockwise turns come first as 2 and 3, then the counterclockwise
// ones as 4 and 5. No rotation is ZERO, whose value is 1.
enum class GallerySecurityTextRotateType {
    ZERO = 1,
    CLOCKWISE45,
    CLOCKWISE90,
    COUNTERCLOCKWISE45,
    COUNTERCLOCKWISE90
};
enum class PicturePackageTextType { NONE = 1, USER, FILENAME, COPYRIGHT, CAPTION, CREDIT, ORIGIN };

namespace Plexa {

// The type id of a C++ enumeration.
template <class E> inline constexpr FourCharID kEnumTypeID = 0;
// An enumeration without a specialization keeps the id 0 and is refused, so leaving out the id
// shows up where the concept is required. The specializations have to be declared before a use
// that would instantiate the general template for their type.
template <class E>
concept ScriptEnum = std::is_enum_v<E> && kEnumTypeID<E>
!= 0;

// The ids are multi-character literals: integers, not strings, in which case and digits count.
// They are independent of the C++ names, so an enumeration can be renamed while its id stays, and
// each must differ from the others here.
template <> inline constexpr FourCharID kEnumTypeID<DocumentMode> = 'e080';
template <> inline constexpr FourCharID kEnumTypeID<ChangeMode> = 'e089';
template <> inline constexpr FourCharID kEnumTypeID<NewDocumentMode> = 'e905';
template <> inline constexpr FourCharID kEnumTypeID<DocumentFill> = 'e110';
template <> inline constexpr FourCharID kEnumTypeID<BitsPerChannelType> = 'e815';
template <> inline constexpr FourCharID kEnumTypeID<ColorProfile> = 'e090';
template <> inline constexpr FourCharID kEnumTypeID<Intent> = 'e130';
template <> inline constexpr FourCharID kEnumTypeID<Direction> = 'e140';
template <> inline constexpr FourCharID kEnumTypeID<AnchorPosition> = 'e160';
template <> inline constexpr FourCharID kEnumTypeID<ResampleMethod> = 'e175';
template <> inline constexpr FourCharID kEnumTypeID<TrimType> = 'e350';
template <> inline constexpr FourCharID kEnumTypeID<SaveOptions> = 'savo';
template <> inline constexpr FourCharID kEnumTypeID<Extension> = 'e300';
template <> inline constexpr FourCharID kEnumTypeID<ExtensionType> = 'e304';
template <> inline constexpr FourCharID kEnumTypeID<CopyrightedType> = 'e850';
template <> inline constexpr FourCharID kEnumTypeID<Urgency> = 'e100';
template <> inline constexpr FourCharID kEnumTypeID<DocPositionStyle> = 'e060';
template <> inline constexpr FourCharID kEnumTypeID<PrintColorHandling> = 'e065';
template <> inline constexpr FourCharID kEnumTypeID<SourceSpaceType> = 'e945';
template <> inline constexpr FourCharID kEnumTypeID<ChannelType> = 'e660';
template <> inline constexpr FourCharID kEnumTypeID<SelectionType> = 'e630';
template <> inline constexpr FourCharID kEnumTypeID<StrokeLocation> = 'e920';
template <> inline constexpr FourCharID kEnumTypeID<MeasurementSource> = 'ME00';
template <> inline constexpr FourCharID kEnumTypeID<MeasurementRange> = 'ML00';
template <> inline constexpr FourCharID kEnumTypeID<DialogModes> = 'e050';
template <> inline constexpr FourCharID kEnumTypeID<PurgeTarget> = 'e150';
template <> inline constexpr FourCharID kEnumTypeID<ResetTarget> = 'e390';
template <> inline constexpr FourCharID kEnumTypeID<JavaScriptExecutionMode> = 'e940';
template <> inline constexpr FourCharID kEnumTypeID<ColorPicker> = 'e360';
template <> inline constexpr FourCharID kEnumTypeID<FontSize> = 'UF00';
template <> inline constexpr FourCharID kEnumTypeID<FontPreviewType> = 'FP00';
template <> inline constexpr FourCharID kEnumTypeID<SaveBehavior> = 'e400';
template <> inline constexpr FourCharID kEnumTypeID<QueryStateType> = 'MX00';
template <> inline constexpr FourCharID kEnumTypeID<PaintingCursors> = 'e410';
template <> inline constexpr FourCharID kEnumTypeID<OtherPaintingCursors> = 'e415';
template <> inline constexpr FourCharID kEnumTypeID<GridSize> = 'e420';
template <> inline constexpr FourCharID kEnumTypeID<Units> = 'e440';
template <> inline constexpr FourCharID kEnumTypeID<TypeUnits> = 'e445';
template <> inline constexpr FourCharID kEnumTypeID<PointType> = 'e450';
template <> inline constexpr FourCharID kEnumTypeID<GridLineStyle> = 'e460';
template <> inline constexpr FourCharID kEnumTypeID<GuideLineStyle> = 'e464';
template <> inline constexpr FourCharID kEnumTypeID<SaveLogItemsType> = 'Pr49';
template <> inline constexpr FourCharID kEnumTypeID<EditLogItemsType> = 'Pr53';
template <> inline constexpr FourCharID kEnumTypeID<DescValueType> = 'e780';
template <> inline constexpr FourCharID kEnumTypeID<ReferenceFormType> = 'e800';
template <> inline constexpr FourCharID kEnumTypeID<ColorModel> = 'e935';
template <> inline constexpr FourCharID kEnumTypeID<ColorModelType> = 'e930';
template <> inline constexpr FourCharID kEnumTypeID<PathKind> = 'PT21';
template <> inline constexpr FourCharID kEnumTypeID<ShapeOperation> = 'PT45';
template <> inline constexpr FourCharID kEnumTypeID<PointKind> = 'PT22';
template <> inline constexpr FourCharID kEnumTypeID<ToolType> = 'PT23';
template <> inline constexpr FourCharID kEnumTypeID<ElementPlacement> = 'PlLc';
template <> inline constexpr FourCharID kEnumTypeID<BlendMode> = 'e470';
template <> inline constexpr FourCharID kEnumTypeID<ColorBlendMode> = 'e925';
template <> inline constexpr FourCharID kEnumTypeID<LayerKind> = 'e950';
template <> inline constexpr FourCharID kEnumTypeID<LayerType> = 'e970';
template <> inline constexpr FourCharID kEnumTypeID<RasterizeType> = 'e510';
template <> inline constexpr FourCharID kEnumTypeID<AdjustmentReference> = 'e890';
template <> inline constexpr FourCharID kEnumTypeID<RadialBlurMethod> = 'e670';
template <> inline constexpr FourCharID kEnumTypeID<RadialBlurQuality> = 'e675';
template <> inline constexpr FourCharID kEnumTypeID<SmartBlurQuality> = 'e680';
template <> inline constexpr FourCharID kEnumTypeID<SmartBlurMode> = 'e685';
template <> inline constexpr FourCharID kEnumTypeID<TextureType> = 'e690';
template <> inline constexpr FourCharID kEnumTypeID<PolarConversionType> = 'e700';
template <> inline constexpr FourCharID kEnumTypeID<RippleSize> = 'e710';
template <> inline constexpr FourCharID kEnumTypeID<UndefinedAreas> = 'e715';
template <> inline constexpr FourCharID kEnumTypeID<OffsetUndefinedAreas> = 'e718';
template <> inline constexpr FourCharID kEnumTypeID<SpherizeMode> = 'e720';
template <> inline constexpr FourCharID kEnumTypeID<DisplacementMapType> = 'e725';
template <> inline constexpr FourCharID kEnumTypeID<WaveType> = 'e730';
template <> inline constexpr FourCharID kEnumTypeID<ZigZagType> = 'e740';
template <> inline constexpr FourCharID kEnumTypeID<NoiseDistribution> = 'e745';
template <> inline constexpr FourCharID kEnumTypeID<LensType> = 'e750';
template <> inline constexpr FourCharID kEnumTypeID<EliminateFields> = 'e755';
template <> inline constexpr FourCharID kEnumTypeID<CreateFields> = 'e760';
template <> inline constexpr FourCharID kEnumTypeID<DepthMapSource> = 'LB00';
template <> inline constexpr FourCharID kEnumTypeID<Geometry> = 'LB03';
template <> inline constexpr FourCharID kEnumTypeID<TextType> = 'e580';
template <> inline constexpr FourCharID kEnumTypeID<Justification> = 'e520';
template <> inline constexpr FourCharID kEnumTypeID<AntiAlias> = 'e530';
template <> inline constexpr FourCharID kEnumTypeID<TextCase> = 'e540';
template <> inline constexpr FourCharID kEnumTypeID<Language> = 'e560';
template <> inline constexpr FourCharID kEnumTypeID<TextComposer> = 'e590';
template <> inline constexpr FourCharID kEnumTypeID<WarpStyle> = 'e600';
template <> inline constexpr FourCharID kEnumTypeID<AutoKernType> = 'e980';
template <> inline constexpr FourCharID kEnumTypeID<StrikeThruType> = 'e990';
template <> inline constexpr FourCharID kEnumTypeID<UnderlineType> = 'eA00';
// Opening and saving have separate ids although the numbers of their shared formats agree, so a
// type id still tells which of the two lists a value belongs to.
template <> inline constexpr FourCharID kEnumTypeID<OpenDocumentType> = 'OpAs';
template <> inline constexpr FourCharID kEnumTypeID<SaveDocumentType> = 'SvFm';
template <> inline constexpr FourCharID kEnumTypeID<ExportType> = 'e640';
template <> inline constexpr FourCharID kEnumTypeID<GravielPathType> = 'e650';
template <> inline constexpr FourCharID kEnumTypeID<OperatingSystem> = 'e191';
template <> inline constexpr FourCharID kEnumTypeID<BMPDepthType> = 'e820';
template <> inline constexpr FourCharID kEnumTypeID<ForcedColors> = 'e200';
template <> inline constexpr FourCharID kEnumTypeID<Palette> = 'e210';
template <> inline constexpr FourCharID kEnumTypeID<Dither> = 'e230';
template <> inline constexpr FourCharID kEnumTypeID<MatteType> = 'e880';
template <> inline constexpr FourCharID kEnumTypeID<Preview> = 'e250';
template <> inline constexpr FourCharID kEnumTypeID<PreviewType> = 'e256';
template <> inline constexpr FourCharID kEnumTypeID<SaveEncoding> = 'e260';
template <> inline constexpr FourCharID kEnumTypeID<FormatOptions> = 'e270';
template <> inline constexpr FourCharID kEnumTypeID<PDFEncoding> = 'e280';
template <> inline constexpr FourCharID kEnumTypeID<PDFStandard> = 'PD01';
template <> inline constexpr FourCharID kEnumTypeID<PDFCompatibility> = 'PD08';
template <> inline constexpr FourCharID kEnumTypeID<PDFResample> = 'PD16';
template <> inline constexpr FourCharID kEnumTypeID<PICTCompression> = 'e290';
template <> inline constexpr FourCharID kEnumTypeID<TIFFEncoding> = 'e320';
template <> inline constexpr FourCharID kEnumTypeID<LayerCompression> = 'e325';
template <> inline constexpr FourCharID kEnumTypeID<ByteOrder> = 'e330';
template <> inline constexpr FourCharID kEnumTypeID<DCSType> = 'e340';
template <> inline constexpr FourCharID kEnumTypeID<PICTBitsPerPixels> = 'e840';
template <> inline constexpr FourCharID kEnumTypeID<TargaBitsPerPixels> = 'e845';
template <> inline constexpr FourCharID kEnumTypeID<PhotoCDSize> = 'e810';
template <> inline constexpr FourCharID kEnumTypeID<PhotoCDColorSpace> = 'e910';
template <> inline constexpr FourCharID kEnumTypeID<Orientation> = 'Dori';
template <> inline constexpr FourCharID kEnumTypeID<OpenDocumentMode> = 'e900';
template <> inline constexpr FourCharID kEnumTypeID<CropToType> = 'crtO';
template <> inline constexpr FourCharID kEnumTypeID<CameraRAWSettingsType> = 'CR02';
template <> inline constexpr FourCharID kEnumTypeID<WhiteBalanceType> = 'CR05';
template <> inline constexpr FourCharID kEnumTypeID<ColorSpaceType> = 'CR46';
template <> inline constexpr FourCharID kEnumTypeID<CameraRAWSize> = 'CR34';
template <> inline constexpr FourCharID kEnumTypeID<ColorReductionType> = 'CR38';
template <> inline constexpr FourCharID kEnumTypeID<BitmapConversionType> = 'e860';
template <> inline constexpr FourCharID kEnumTypeID<BitmapHalfToneType> = 'e870';
template <> inline constexpr FourCharID kEnumTypeID<BatchDestinationType> = 'BT14';
template <> inline constexpr FourCharID kEnumTypeID<FileNamingType> = 'BT17';
// Differs from the id of MagnificationType in the last letter only, 'PDFb' against 'PDFx'.
template <> inline constexpr FourCharID kEnumTypeID<TransitionType> = 'PDFb';
template <> inline constexpr FourCharID kEnumTypeID<MagnificationType> = 'PDFx';
template <> inline constexpr FourCharID kEnumTypeID<GalleryFontType> = 'PGa2';
template <> inline constexpr FourCharID kEnumTypeID<GalleryConstrainType> = 'PGa3';
template <> inline constexpr FourCharID kEnumTypeID<GalleryThumbSizeType> = 'PGa4';
template <> inline constexpr FourCharID kEnumTypeID<GallerySecurityType> = 'PGa5';
template <> inline constexpr FourCharID kEnumTypeID<GallerySecurityTextColorType> = 'PGa6';
template <> inline constexpr FourCharID kEnumTypeID<GallerySecurityTextPositionType> = 'PGa7';
template <> inline constexpr FourCharID kEnumTypeID<GallerySecurityTextRotateType> = 'PGa8';
template <> inline constexpr FourCharID kEnumTypeID<PicturePackageTextType> = 'PP09';

}
