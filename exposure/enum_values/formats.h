/*
 * Ties enumerators to names and four-character ids, in one constant table per enum type. Rows are
 * filled by position: name, id, enumerator, then, where given, a worded text, a second name and a
 * flag. A row that stops early leaves the remaining fields at the defaults of
 * EnumValueDescription, and nullptr skips the fourth field so that the fifth can be given. Ids are
 * unique within a table but repeat between tables, so an id resolves only together with its enum
 * type. The ids are multi-character constants, so case and padding spaces are part of the value.
 */
#pragma once

#include "exposure/script_enums.h"

// File formats and their options: the names and ids of the enumeration values.
namespace Plexa {

// The numbering has gaps, with no 'e001' or 'e020', so an id cannot be worked out from the row's
// place: LUMIVOREX is row 1 with 'e000', TIFF row 17 with 'e017' and PDF row 20 with 'e021'.
constexpr EnumValueDescription kOpenDocumentType[] = {
    { "LUMIVOREX", 'e000', OpenDocumentType::LUMIVOREX },
    { "BMP", 'e002', OpenDocumentType::BMP },
    { "COMPUSERVEGIF", 'e003', OpenDocumentType::COMPUSERVEGIF },
    { "LUMIVOREXEPS", 'e004', OpenDocumentType::LUMIVOREXEPS },
    { "FILMSTRIP", 'e005', OpenDocumentType::FILMSTRIP },
    { "JPEG", 'e006', OpenDocumentType::JPEG },
    { "PCX", 'e007', OpenDocumentType::PCX },
    { "LUMIVOREXPDF", 'e008', OpenDocumentType::LUMIVOREXPDF },
    { "PHOTOCD", 'e009', OpenDocumentType::PHOTOCD },
    { "PICTFILEFORMAT", 'e010', OpenDocumentType::PICTFILEFORMAT },
    { "PICTRESOURCEFORMAT", 'e011', OpenDocumentType::PICTRESOURCEFORMAT },
    { "PIXAR", 'e012', OpenDocumentType::PIXAR },
    { "PNG", 'e013', OpenDocumentType::PNG },
    { "RAW", 'e014', OpenDocumentType::RAW },
    { "SCITEXCT", 'e015', OpenDocumentType::SCITEXCT },
    { "TARGA", 'e016', OpenDocumentType::TARGA },
    { "TIFF", 'e017', OpenDocumentType::TIFF },
    { "LUMIVOREXDCS_1", 'e018', OpenDocumentType::LUMIVOREXDCS_1 },
    { "LUMIVOREXDCS_2", 'e019', OpenDocumentType::LUMIVOREXDCS_2 },
    { "PDF", 'e021', OpenDocumentType::PDF },
    { "EPS", 'e022', OpenDocumentType::EPS },
    { "EPSPICTPREVIEW", 'e023', OpenDocumentType::EPSPICTPREVIEW },
    { "EPSTIFFPREVIEW", 'e024', OpenDocumentType::EPSTIFFPREVIEW },
    { "ALIASPIX", 'e025', OpenDocumentType::ALIASPIX },
    { "ELECTRICIMAGE", 'e026', OpenDocumentType::ELECTRICIMAGE },
    { "PORTABLEBITMAP", 'e027', OpenDocumentType::PORTABLEBITMAP },
    { "WAVEFRONTRLA", 'e028', OpenDocumentType::WAVEFRONTRLA },
    { "SGIRGB", 'e029', OpenDocumentType::SGIRGB },
    { "SOFTIMAGE", 'e030', OpenDocumentType::SOFTIMAGE },
    { "WIRELESSBITMAP", 'e031', OpenDocumentType::WIRELESSBITMAP },
    { "CAMERARAW", 'e032', OpenDocumentType::CAMERARAW },
    { "DICOM", 'e033', OpenDocumentType::DICOM },
};

// A format listed in both tables keeps one id, as TIFF does with 'e017', so keep the two in step.
// Eight ids of kOpenDocumentType have no row here: 'e005', 'e009', 'e021' to 'e024', 'e032' and
// 'e033'. PICTFileFORMAT is spelled like its enumerator, while the open table has PICTFILEFORMAT
// for the same 'e010', so match formats by id rather than by a case-sensitive name.
constexpr EnumValueDescription kSaveDocumentType[] = {
    { "LUMIVOREX", 'e000', SaveDocumentType::LUMIVOREX, "Lumivorex format", "LumivorexSave" },
    { "BMP", 'e002', SaveDocumentType::BMP, "BMP", "BMPSave" },
    { "COMPUSERVEGIF", 'e003', SaveDocumentType::COMPUSERVEGIF, "CompuServe GIF", "CompuServeGIFSave" },
    { "LUMIVOREXEPS", 'e004', SaveDocumentType::LUMIVOREXEPS, "Lumivorex EPS", "LumivorexEPSSave" },
    { "JPEG", 'e006', SaveDocumentType::JPEG, "JPEG", "JPEGSave" },
    { "PCX", 'e007', SaveDocumentType::PCX, "PCX", "PCXSave" },
    { "LUMIVOREXPDF", 'e008', SaveDocumentType::LUMIVOREXPDF, "Lumivorex PDF", "LumivorexPDFSave" },
    { "PICTFileFORMAT", 'e010', SaveDocumentType::PICTFileFORMAT, "PICT file", "PICTFileFormatSave" },
    { "PICTRESOURCEFORMAT", 'e011', SaveDocumentType::PICTRESOURCEFORMAT, "PICT resource",
        "PICTResourceFormatSave" },
    { "PIXAR", 'e012', SaveDocumentType::PIXAR, "Pixar", "PixarSave" },
    { "PNG", 'e013', SaveDocumentType::PNG, "PNG", "PNGSave" },
    { "RAW", 'e014', SaveDocumentType::RAW, "raw", "RawSave" },
    { "SCITEXCT", 'e015', SaveDocumentType::SCITEXCT, "Scitex CT", "ScitexCTSave" },
    { "TARGA", 'e016', SaveDocumentType::TARGA, "Targa", "TargaSave" },
    { "TIFF", 'e017', SaveDocumentType::TIFF, "TIFF", "TIFFSave" },
    { "LUMIVOREXDCS_1", 'e018', SaveDocumentType::LUMIVOREXDCS_1, "Lumivorex DCS 1.0", "LumivorexDCS_1Save" },
    { "LUMIVOREXDCS_2", 'e019', SaveDocumentType::LUMIVOREXDCS_2, "Lumivorex DCS 2.0", "LumivorexDCS_2Save" },
    { "ALIASPIX", 'e025', SaveDocumentType::ALIASPIX, "Alias PIX", "AliasPIXSave" },
    { "ELECTRICIMAGE", 'e026', SaveDocumentType::ELECTRICIMAGE, "Electric Image", "ElectricImageSave" },
    { "PORTABLEBITMAP", 'e027', SaveDocumentType::PORTABLEBITMAP, "Portable Bitmap", "PortableBitmapSave" },
    { "WAVEFRONTRLA", 'e028', SaveDocumentType::WAVEFRONTRLA, "Wavefront RLA", "WavefrontRLASave" },
    { "SGIRGB", 'e029', SaveDocumentType::SGIRGB, "SGI RGB", "SGIRGBSave" },
    { "SOFTIMAGE", 'e030', SaveDocumentType::SOFTIMAGE, "SoftImage", "SoftImageSave" },
    { "WIRELESSBITMAP", 'e031', SaveDocumentType::WIRELESSBITMAP, "Wireless Bitmap", "WirelessBitmapSave" },
};

// The ids go from 'e641' to 'e643' without an 'e642', so they cannot be treated as a range.
constexpr EnumValueDescription kExportType[] = {
    { "GRAVIELPATHS", 'e641', ExportType::GRAVIELPATHS, "Graviel paths", "GravielPaths" },
    { "SAVEFORWEB", 'e643', ExportType::SAVEFORWEB, "save for web", "SaveForWeb" },
};

constexpr EnumValueDescription kGravielPathType[] = {
    { "DOCUMENTBOUNDS", 'e651', GravielPathType::DOCUMENTBOUNDS, "document bounds", "DocumentBounds" },
    { "ALLPATHS", 'e652', GravielPathType::ALLPATHS, "all paths", "AllPaths" },
    { "NAMEDPATH", 'e653', GravielPathType::NAMEDPATH, "named path", "NamedPath" },
};

constexpr EnumValueDescription kOperatingSystem[] = {
    { "OS2", 'e192', OperatingSystem::OS2, "OS2" },
    { "WINDOWS", 'e193', OperatingSystem::WINDOWS, "Windows" },
};

// Plain depths and exact pixel layouts share this enum, so several rows can stand for the same
// number of bits. The digits in a layout name add up to its depth: X1R5G5B5 is 1+5+5+5 = 16,
// R8G8B8 is 24 and A8R8G8B8 is 32. The first six ids are spelled from the number and fill four
// characters, so 'One ' needs its trailing space.
constexpr EnumValueDescription kBMPDepthType[] = {
    { "ONE", 'One ', BMPDepthType::ONE, "one" },
    { "FOUR", 'Four', BMPDepthType::FOUR, "four" },
    { "EIGHT", 'Eigt', BMPDepthType::EIGHT, "eight" },
    { "SIXTEEN", 'STen', BMPDepthType::SIXTEEN, "sixteen" },
    { "TWENTYFOUR", 'TyFr', BMPDepthType::TWENTYFOUR, "twenty four" },
    { "THIRTYTWO", 'Tty2', BMPDepthType::THIRTYTWO, "thirty two" },
    { "BMP_X1R5G5B5", 'e827', BMPDepthType::BMP_X1R5G5B5, "X1R5G5B5" },
    { "BMP_A1R5G5B5", 'e828', BMPDepthType::BMP_A1R5G5B5, "A1R5G5B5" },
    { "BMP_R5G6B5", 'e829', BMPDepthType::BMP_R5G6B5, "R5G6B5" },
    { "BMP_X4R4G4B4", 'e830', BMPDepthType::BMP_X4R4G4B4, "X4R4G4B4" },
    { "BMP_A4R4G4B4", 'e831', BMPDepthType::BMP_A4R4G4B4, "A4R4G4B4" },
    { "BMP_R8G8B8", 'e832', BMPDepthType::BMP_R8G8B8, "R8G8B8" },
    { "BMP_X8R8G8B8", 'e833', BMPDepthType::BMP_X8R8G8B8, "X8R8G8B8" },
    { "BMP_A8R8G8B8", 'e834', BMPDepthType::BMP_A8R8G8B8, "A8R8G8B8" },
};

// The nullptr holds the place of the worded text; without it "BlackWhite" would land in the fourth
// field. NONE uses 'DNne', which the NONE rows of kDither, kMatteType and kPreview share, while
// the second name "NoForced" stays distinct from "NoDither" and "NoMatte".
constexpr EnumValueDescription kForcedColors[] = {
    { "NONE", 'DNne', ForcedColors::NONE, nullptr, "NoForced" },
    { "BLACKWHITE", 'e201', ForcedColors::BLACKWHITE, nullptr, "BlackWhite" },
    { "PRIMARIES", 'e202', ForcedColors::PRIMARIES, nullptr, "Primaries" },
    { "WEB", 'e203', ForcedColors::WEB, nullptr, "Web" },
};

// WEBPALETTE takes 'e203', the id of WEB in kForcedColors, instead of a number from the 'e211' to
// 'e221' run around it. The local and master forms of a palette are three ids apart:
// LOCALSELECTIVE is 'e216' and MASTERSELECTIVE 'e219'.
constexpr EnumValueDescription kPalette[] = {
    { "EXACT", 'e211', Palette::EXACT, nullptr, "Exact" },
    { "MACOSPALETTE", 'e212', Palette::MACOSPALETTE, nullptr, "MacOSPalette" },
    { "WINDOWSPALETTE", 'e213', Palette::WINDOWSPALETTE, nullptr, "WindowsPalette" },
    { "WEBPALETTE", 'e203', Palette::WEBPALETTE, nullptr, "WebPalette" },
    { "UNIFORM", 'e214', Palette::UNIFORM, nullptr, "Uniform" },
    { "LOCALPERCEPTUAL", 'e215', Palette::LOCALPERCEPTUAL, nullptr, "LocalPerceptual" },
    { "LOCALSELECTIVE", 'e216', Palette::LOCALSELECTIVE, nullptr, "LocalSelective" },
    { "LOCALADAPTIVE", 'e217', Palette::LOCALADAPTIVE, nullptr, "LocalAdaptive" },
    { "MASTERPERCEPTUAL", 'e218', Palette::MASTERPERCEPTUAL, nullptr, "MasterPerceptual" },
    { "MASTERSELECTIVE", 'e219', Palette::MASTERSELECTIVE, nullptr, "MasterSelective" },
    { "MASTERADAPTIVE", 'e220', Palette::MASTERADAPTIVE, nullptr, "MasterAdaptive" },
    { "PREVIOUSPALETTE", 'e221', Palette::PREVIOUSPALETTE, nullptr, "PreviousPalette" },
};

constexpr EnumValueDescription kDither[] = {
    { "NONE", 'DNne', Dither::NONE, nullptr, "NoDither" },
    { "DIFFUSION", 'e231', Dither::DIFFUSION, nullptr, "Diffusion" },
    { "PATTERN", 'e232', Dither::PATTERN, nullptr, "Pattern" },
    { "NOISE", 'e233', Dither::NOISE, nullptr, "Noise" },
};

// "SemiGray" lacks the Matte ending of the other second names, so the suffix cannot be added or
// stripped by rule.
constexpr EnumValueDescription kMatteType[] = {
    { "NONE", 'DNne', MatteType::NONE, nullptr, "NoMatte" },
    { "FOREGROUND", 'e881', MatteType::FOREGROUND, nullptr, "ForegroundColorMatte" },
    { "BACKGROUND", 'e882', MatteType::BACKGROUND, nullptr, "BackgroundColorMatte" },
    { "WHITE", 'e883', MatteType::WHITE, nullptr, "WhiteMatte" },
    { "BLACK", 'e884', MatteType::BLACK, nullptr, "BlackMatte" },
    { "SEMIGRAY", 'e885', MatteType::SEMIGRAY, nullptr, "SemiGray" },
    { "NETSCAPE", 'e886', MatteType::NETSCAPE, nullptr, "NetscapeGrayMatte" },
};

// The first three ids, 'DNne', 'e251' and 'e252', recur in kPreviewType, so a change to one of
// them affects how the two tables correspond.
constexpr EnumValueDescription kPreview[] = {
    { "NONE", 'DNne', Preview::NONE, "none" },
    { "MONOCHROMETIFF", 'e251', Preview::MONOCHROMETIFF, "monochrome TIFF" },
    { "EIGHTBITTIFF", 'e252', Preview::EIGHTBITTIFF, "eight bit TIFF" },
    { "MACOSMONOCHROME", 'e253', Preview::MACOSMONOCHROME, "monochrome Mac OS" },
    { "MACOSEIGHTBIT", 'e254', Preview::MACOSEIGHTBIT, "eight bit Mac OS" },
    { "MACOSJPEG", 'e255', Preview::MACOSJPEG, "JPEG Mac OS" },
};

// A second enum over ids of kPreview: 'e252' is PreviewType::EightBitTIFF here and
// Preview::EIGHTBITTIFF there. The second name and the kOnlyInCom flag come after the worded text
// by position, which is why nullptr has to fill that field.
constexpr EnumValueDescription kPreviewType[] = {
    { "", 'DNne', PreviewType::NoPreview, nullptr, "NoPreview", kOnlyInCom },
    { "", 'e251', PreviewType::MonochromeTIFF, nullptr, "MonochromeTIFF", kOnlyInCom },
    { "", 'e252', PreviewType::EightBitTIFF, nullptr, "EightBitTIFF", kOnlyInCom },
};

// The JPEG ids 'e261' to 'e264' also serve kPICTCompression, with other enumerators. ASCII with
// 'e073' stands before BINARY with 'e071', so a binary search by id would not work on this table.
constexpr EnumValueDescription kSaveEncoding[] = {
    { "ASCII", 'e073', SaveEncoding::ASCII, "ASCII" },
    { "BINARY", 'e071', SaveEncoding::BINARY, "binary" },
    { "JPEGLOW", 'e261', SaveEncoding::JPEGLOW, "low quality JPEG" },
    { "JPEGMEDIUM", 'e262', SaveEncoding::JPEGMEDIUM, "medium quality JPEG" },
    { "JPEGHIGH", 'e263', SaveEncoding::JPEGHIGH, "high quality JPEG" },
    { "JPEGMAXIMUM", 'e264', SaveEncoding::JPEGMAXIMUM, "maximum quality JPEG" },
};

// STANDARDBASELINE has the letter id 'Stdr' and the numbered ids begin at 'e272', so there is no
// 'e271' to match.
constexpr EnumValueDescription kFormatOptions[] = {
    { "STANDARDBASELINE", 'Stdr', FormatOptions::STANDARDBASELINE, "standard" },
    { "OPTIMIZEDBASELINE", 'e272', FormatOptions::OPTIMIZEDBASELINE, "optimized" },
    { "PROGRESSIVE", 'e273', FormatOptions::PROGRESSIVE, "progressive" },
};

// JPEG and PDFZIP reuse 'e006' and 'e281', which kTIFFEncoding has for JPEG and TIFFZIP. The 'JPG'
// ids go from high quality down to low, 'JPG0' to 'JPG4' for JPEG and 'JPG5' to 'JPG9' for JPEG
// 2000, so a larger digit does not mean better quality. Lossless follows as 'JPGA', because a
// four-character id has room for one character after 'JPG'. JPEGHIGH is 'JPG0' here but 'e263' in
// kSaveEncoding.
constexpr EnumValueDescription kPDFEncoding[] = {
    { "NONE", 'DNne', PDFEncoding::NONE, "none" },
    { "PDFZIP", 'e281', PDFEncoding::PDFZIP, "ZIP" },
    { "JPEG", 'e006', PDFEncoding::JPEG, "JPEG" },
    { "PDFZIP4BIT", 'e282', PDFEncoding::PDFZIP4BIT, "ZIP 4" },
    { "JPEGHIGH", 'JPG0', PDFEncoding::JPEGHIGH, "JPEG high" },
    { "JPEGMEDHIGH", 'JPG1', PDFEncoding::JPEGMEDHIGH, "JPEG med high" },
    { "JPEGMED", 'JPG2', PDFEncoding::JPEGMED, "JPEG med" },
    { "JPEGMEDLOW", 'JPG3', PDFEncoding::JPEGMEDLOW, "JPEG med low" },
    { "JPEGLOW", 'JPG4', PDFEncoding::JPEGLOW, "JPEG low" },
    { "JPEG2000HIGH", 'JPG5', PDFEncoding::JPEG2000HIGH, "JPEG 2000 high" },
    { "JPEG2000MEDHIGH", 'JPG6', PDFEncoding::JPEG2000MEDHIGH, "JPEG 2000 med high" },
    { "JPEG2000MED", 'JPG7', PDFEncoding::JPEG2000MED, "JPEG 2000 med" },
    { "JPEG2000MEDLOW", 'JPG8', PDFEncoding::JPEG2000MEDLOW, "JPEG 2000 med low" },
    { "JPEG2000LOW", 'JPG9', PDFEncoding::JPEG2000LOW, "JPEG 2000 low" },
    { "JPEG2000LOSSLESS", 'JPGA', PDFEncoding::JPEG2000LOSSLESS, "JPEG 2000 lossless" },
};

// The ids run from 'PD02' to 'PD05' and then jump to 'PD33'. Some numbers between belong to
// kPDFCompatibility and kPDFResample, so a new row needs an id outside those if the 'PD' ids are
// to stay distinct across the three tables.
constexpr EnumValueDescription kPDFStandard[] = {
    { "NONE", 'DNne', PDFStandard::NONE, "none" },
    { "PDFX1A2001", 'PD02', PDFStandard::PDFX1A2001, "PDFX1a2001 standard" },
    { "PDFX1A2003", 'PD03', PDFStandard::PDFX1A2003, "PDFX1a2003 standard" },
    { "PDFX32002", 'PD04', PDFStandard::PDFX32002, "PDFX32002 standard" },
    { "PDFX32003", 'PD05', PDFStandard::PDFX32003, "PDFX32003 standard" },
    { "PDFX42008", 'PD33', PDFStandard::PDFX42008, "PDFX42008 standard" },
};

// The ids rise with the version but not evenly: PDF16 has 'PD12' and PDF17 has 'PD32', so a
// further version's id cannot be found by adding one.
constexpr EnumValueDescription kPDFCompatibility[] = {
    { "PDF13", 'PD09', PDFCompatibility::PDF13, "PDF 13" },
    { "PDF14", 'PD10', PDFCompatibility::PDF14, "PDF 14" },
    { "PDF15", 'PD11', PDFCompatibility::PDF15, "PDF 15" },
    { "PDF16", 'PD12', PDFCompatibility::PDF16, "PDF 16" },
    { "PDF17", 'PD32', PDFCompatibility::PDF17, "PDF 17" },
};

constexpr EnumValueDescription kPDFResample[] = {
    { "NONE", 'DNne', PDFResample::NONE, "none" },
    { "PDFAVERAGE", 'PD17', PDFResample::PDFAVERAGE, "PDF average" },
    { "PDFSUBSAMPLE", 'PD18', PDFResample::PDFSUBSAMPLE, "PDF subsample" },
    { "PDFBICUBIC", 'PD19', PDFResample::PDFBICUBIC, "PDF bicubic" },
};

// The PICT suffix is in the name alone. JPEGHIGHPICT and SaveEncoding::JPEGHIGH both have 'e263'
// and "high quality JPEG", so neither of those fields tells which enum a value came from.
constexpr EnumValueDescription kPICTCompression[] = {
    { "NONE", 'DNne', PICTCompression::NONE, "none" },
    { "JPEGLOWPICT", 'e261', PICTCompression::JPEGLOWPICT, "low quality JPEG" },
    { "JPEGMEDIUMPICT", 'e262', PICTCompression::JPEGMEDIUMPICT, "medium quality JPEG" },
    { "JPEGHIGHPICT", 'e263', PICTCompression::JPEGHIGHPICT, "high quality JPEG" },
    { "JPEGMAXIMUMPICT", 'e264', PICTCompression::JPEGMAXIMUMPICT, "maximum quality JPEG" },
};

// ZIP is TIFFZIP here, PDFZIP in kPDFEncoding and plain ZIP in kLayerCompression, under the one id
// 'e281'.
constexpr EnumValueDescription kTIFFEncoding[] = {
    { "NONE", 'DNne', TIFFEncoding::NONE, "none" },
    { "TIFFLZW", 'e321', TIFFEncoding::TIFFLZW, "LZW" },
    { "JPEG", 'e006', TIFFEncoding::JPEG, "JPEG" },
    { "TIFFZIP", 'e281', TIFFEncoding::TIFFZIP, "ZIP" },
};

// There is no NONE row, so 'DNne', valid for kTIFFEncoding, finds no match here.
constexpr EnumValueDescription kLayerCompression[] = {
    { "RLE", 'e326', LayerCompression::RLE, "RLE" },
    { "ZIP", 'e281', LayerCompression::ZIP, "ZIP" },
};

constexpr EnumValueDescription kByteOrder[] = {
    { "IBM", 'e331', ByteOrder::IBM, "IBM PC", "IBMByteOrder" },
    { "MACOS", 'e332', ByteOrder::MACOS, "Mac OS", "MacOSByteOrder" },
};

// NOCOMPOSITE has its own id 'e341' instead of the common 'DNne', so a general test for 'DNne'
// would miss it.
constexpr EnumValueDescription kDCSType[] = {
    { "NOCOMPOSITE", 'e341', DCSType::NOCOMPOSITE, "no composite PostScript" },
    { "GRAYSCALECOMPOSITE", 'e342', DCSType::GRAYSCALECOMPOSITE, "grayscale composite" },
    { "COLORCOMPOSITE", 'e343', DCSType::COLORCOMPOSITE, "color composite" },
};

// Depths 1 and 24 of kBMPDepthType are absent here, and 2 is added. A depth found in both tables
// has the same id, such as 'Eigt' for eight. 'Two ' is padded with a space to four characters.
constexpr EnumValueDescription kPICTBitsPerPixels[] = {
    { "TWO", 'Two ', PICTBitsPerPixels::TWO, "two" },
    { "FOUR", 'Four', PICTBitsPerPixels::FOUR, "four" },
    { "EIGHT", 'Eigt', PICTBitsPerPixels::EIGHT, "eight" },
    { "SIXTEEN", 'STen', PICTBitsPerPixels::SIXTEEN, "sixteen" },
    { "THIRTYTWO", 'Tty2', PICTBitsPerPixels::THIRTYTWO, "thirty two" },
};

// The choice narrows to 16, 24 and 32 bits, with the ids of kBMPDepthType, so 'Four', valid in the
// other two depth tables, has no match here.
constexpr EnumValueDescription kTargaBitsPerPixels[] = {
    { "SIXTEEN", 'STen', TargaBitsPerPixels::SIXTEEN, "sixteen" },
    { "TWENTYFOUR", 'TyFr', TargaBitsPerPixels::TWENTYFOUR, "twenty four" },
    { "THIRTYTWO", 'Tty2', TargaBitsPerPixels::THIRTYTWO, "thirty two" },
};

// The same six ids serve kCameraRAWSize; the PhotoCD suffix keeps the second names apart, as
// "LargePhotoCD" from "LargeCameraRAW". EXTRALARGE breaks the letter pattern with 'e811'.
constexpr EnumValueDescription kPhotoCDSize[] = {
    { "MINIMUM", 'Mini', PhotoCDSize::MINIMUM, "minimum", "MinimumPhotoCD" },
    { "SMALL", 'Smll', PhotoCDSize::SMALL, "small", "SmallPhotoCD" },
    { "MEDIUM", 'Mdum', PhotoCDSize::MEDIUM, "medium", "MediumPhotoCD" },
    { "LARGE", 'Lrge', PhotoCDSize::LARGE, "large", "LargePhotoCD" },
    { "EXTRALARGE", 'e811', PhotoCDSize::EXTRALARGE, "extra large", "ExtraLargePhotoCD" },
    { "MAXIMUM", 'Maxi', PhotoCDSize::MAXIMUM, "maximum", "MaximumPhotoCD" },
};

// Color space and bit depth are joined in one value, so changing the depth means choosing another
// row: RGB8 with 'e911' becomes RGB16 with 'e912'.
constexpr EnumValueDescription kPhotoCDColorSpace[] = {
    { "RGB8", 'e911', PhotoCDColorSpace::RGB8, "RGB 8", "RGB8" },
    { "RGB16", 'e912', PhotoCDColorSpace::RGB16, "RGB 16", "RGB16" },
    { "LAB8", 'e913', PhotoCDColorSpace::LAB8, "Lab 8", "Lab8" },
    { "LAB16", 'e914', PhotoCDColorSpace::LAB16, "Lab 16", "Lab16" },
};

constexpr EnumValueDescription kOrientation[] = {
    { "LANDSCAPE", 'e121', Orientation::LANDSCAPE, "landscape", "Landscape" },
    { "PORTRAIT", 'e122', Orientation::PORTRAIT, "portrait", "Portrait" },
};

// The id 'e081' also belongs to GRAYSCALE in kColorReductionType, where the second name is
// "SFWGrayscale" instead of "OpenGray".
constexpr EnumValueDescription kOpenDocumentMode[] = {
    { "GRAYSCALE", 'e081', OpenDocumentMode::GRAYSCALE, "grayscale", "OpenGray" },
    { "RGB", 'e082', OpenDocumentMode::RGB, "RGB", "OpenRGB" },
    { "CMYK", 'e083', OpenDocumentMode::CMYK, "CMYK", "OpenCMYK" },
    { "LAB", 'e084', OpenDocumentMode::LAB, "Lab", "OpenLab" },
};

// The prefix is lower-case 'crt', and 'CRT1' would be a different integer. Numbering starts at 1,
// so BOUNDINGBOX is 'crt1' and no row has 'crt0'.
constexpr EnumValueDescription kCropToType[] = {
    { "BOUNDINGBOX", 'crt1', CropToType::BOUNDINGBOX, "bounding box", "BoundingBox" },
    { "MEDIABOX", 'crt2', CropToType::MEDIABOX, "media box", "MediaBox" },
    { "CROPBOX", 'crt3', CropToType::CROPBOX, "crop box", "CropBox" },
    { "BLEEDBOX", 'crt4', CropToType::BLEEDBOX, "bleed box", "BleedBox" },
    { "TRIMBOX", 'crt5', CropToType::TRIMBOX, "trim box", "TrimBox" },
    { "ARTBOX", 'crt6', CropToType::ARTBOX, "art box", "ArtBox" },
};

// The name CUSTOM also occurs in kWhiteBalanceType with 'CR18' and in kColorReductionType with
// 'CR35', against 'CR36' here. The second names differ, so "CustomSettings" identifies this one
// without the enum type.
constexpr EnumValueDescription kCameraRAWSettingsType[] = {
    { "CAMERA", 'CR03', CameraRAWSettingsType::CAMERA, "camera default", "CameraDefault" },
    { "SELECTEDIMAGE", 'CR04', CameraRAWSettingsType::SELECTEDIMAGE, "selected image", "SelectedImage" },
    { "CUSTOM", 'CR36', CameraRAWSettingsType::CUSTOM, "custom settings", "CustomSettings" },
};

// Ids run from 'CR06' to 'CR13' and then skip to 'CR18', so a range test that ends at FLASH leaves
// CUSTOM out.
constexpr EnumValueDescription kWhiteBalanceType[] = {
    { "ASSHOT", 'CR06', WhiteBalanceType::ASSHOT, "as shot", "AsShot" },
    { "AUTO", 'CR07', WhiteBalanceType::AUTO, "auto", "Auto" },
    { "DAYLIGHT", 'CR08', WhiteBalanceType::DAYLIGHT, "daylight", "Daylight" },
    { "CLOUDY", 'CR09', WhiteBalanceType::CLOUDY, "cloudy", "Cloudy" },
    { "SHADE", 'CR10', WhiteBalanceType::SHADE, "shade", "Shade" },
    { "TUNGSTEN", 'CR11', WhiteBalanceType::TUNGSTEN, "tungsten", "Tungsten" },
    { "FLUORESCENT", 'CR12', WhiteBalanceType::FLUORESCENT, "fluorescent", "Fluorescent" },
    { "FLASH", 'CR13', WhiteBalanceType::FLASH, "flash", "Flash" },
    { "CUSTOM", 'CR18', WhiteBalanceType::CUSTOM, "custom camera settings", "CustomCameraSettings" },
};

// Case matters when comparing these strings: SRGB reads "sRGB" as worded text but "SRGB" as second
// name.
constexpr EnumValueDescription kColorSpaceType[] = {
    { "OXBELRGB", 'CR47', ColorSpaceType::OXBELRGB, "Oxbel RGB", "OxbelRGB" },
    { "COLORMATCHRGB", 'CR48', ColorSpaceType::COLORMATCHRGB, "color match RGB", "ColorMatchRGB" },
    { "PROPHOTORGB", 'CR49', ColorSpaceType::PROPHOTORGB, "ProPhoto RGB", "ProPhotoRGB" },
    { "SRGB", 'CR50', ColorSpaceType::SRGB, "sRGB", "SRGB" },
};

// Names, ids and worded texts repeat kPhotoCDSize row by row; the enumerators and second names
// differ. A size added to one table does not appear in the other.
constexpr EnumValueDescription kCameraRAWSize[] = {
    { "MINIMUM", 'Mini', CameraRAWSize::MINIMUM, "minimum", "MinimumCameraRAW" },
    { "SMALL", 'Smll', CameraRAWSize::SMALL, "small", "SmallCameraRAW" },
    { "MEDIUM", 'Mdum', CameraRAWSize::MEDIUM, "medium", "MediumCameraRAW" },
    { "LARGE", 'Lrge', CameraRAWSize::LARGE, "large", "LargeCameraRAW" },
    { "EXTRALARGE", 'e811', CameraRAWSize::EXTRALARGE, "extra large", "ExtraLargeCameraRAW" },
    { "MAXIMUM", 'Maxi', CameraRAWSize::MAXIMUM, "maximum", "MaximumCameraRAW" },
};

// The ids follow neither row order nor one unbroken run: the table starts at 'CR39', CUSTOM goes
// back to 'CR35', WINDOWS has 'CR37', and GRAYSCALE uses 'e081' from kOpenDocumentMode.
// "BlackWhiteReduction" stays distinct from "BlackWhite" in kForcedColors.
constexpr EnumValueDescription kColorReductionType[] = {
    { "PERCEPTUAL", 'CR39', ColorReductionType::PERCEPTUAL, nullptr, "PerceptualReduction" },
    { "SELECTIVE", 'CR40', ColorReductionType::SELECTIVE, nullptr, "Selective" },
    { "ADAPTIVE", 'CR41', ColorReductionType::ADAPTIVE, nullptr, "Adaptive" },
    { "RESTRICTIVE", 'CR42', ColorReductionType::RESTRICTIVE, nullptr, "Restrictive" },
    { "CUSTOM", 'CR35', ColorReductionType::CUSTOM, nullptr, "CustomReduction" },
    { "BLACKWHITE", 'CR44', ColorReductionType::BLACKWHITE, nullptr, "BlackWhiteReduction" },
    { "GRAYSCALE", 'e081', ColorReductionType::GRAYSCALE, nullptr, "SFWGrayscale" },
    { "MACINTOSH", 'CR45', ColorReductionType::MACINTOSH, nullptr, "MacintoshColors" },
    { "WINDOWS", 'CR37', ColorReductionType::WINDOWS, nullptr, "WindowsColors" },
};

// HALFTHRESHOLD reads "middle threshold", so the worded text is not a spaced-out copy of the name
// and must be edited separately.
constexpr EnumValueDescription kBitmapConversionType[] = {
    { "HALFTHRESHOLD", 'e861', BitmapConversionType::HALFTHRESHOLD, "middle threshold", "HalfThreshold" },
    { "PATTERNDITHER", 'e862', BitmapConversionType::PATTERNDITHER, "pattern dither", "PatternDither" },
    { "DIFFUSIONDITHER", 'e863', BitmapConversionType::DIFFUSIONDITHER, "diffusion dither",
        "DiffusionDither" },
    { "HALFTONESCREEN", 'e864', BitmapConversionType::HALFTONESCREEN, "halftone screen conversion",
        "HalftoneScreen" },
    { "CUSTOMPATTERN", 'e865', BitmapConversionType::CUSTOMPATTERN, "custom pattern", "CustomPattern" },
};

// LINE has 'e876' but stands before SQUARE with 'e874' and CROSS with 'e875', so code that relies
// on id order must sort first.
constexpr EnumValueDescription kBitmapHalfToneType[] = {
    { "ROUND", 'e871', BitmapHalfToneType::ROUND, "halftone round", "HalftoneRound" },
    { "DIAMOND", 'e872', BitmapHalfToneType::DIAMOND, "halftone diamond", "HalftoneDiamond" },
    { "ELLIPSE", 'e873', BitmapHalfToneType::ELLIPSE, "halftone ellipse", "HalftoneEllipse" },
    { "LINE", 'e876', BitmapHalfToneType::LINE, "halftone line", "HalftoneLine" },
    { "SQUARE", 'e874', BitmapHalfToneType::SQUARE, "halftone square", "HalftoneSquare" },
    { "CROSS", 'e875', BitmapHalfToneType::CROSS, "halftone cross", "HalftoneCross" },
};

}
