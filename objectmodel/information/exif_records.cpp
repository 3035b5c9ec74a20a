/*
 * Cuts one text of camera and scanner records into tag numbers and values, and names a tag for the
 * user. splitEXIF cuts at the line breaks before the word EXIF and hands each piece to
 * parseRecord, which reads the number and leaves the rest as the value. The values are views, so
 * the caller's text must outlive the records. exifTagName is independent of both: it looks a
 * number up in kTagNames and localizes the text found there.
 */
#include "objectmodel/information/exif_records.h"

#include "hostactions/errors.h"
#include <algorithm>

namespace {

// The number has five digits after a "1", and one character parts it from the value.
EXIFRecord parseRecord(std::u16string_view record)
{
    // From "EXIF 100271 Nikon" the search stops at the 1, the digits 00271 make the tag 271, and
    // Nikon is left.
    constexpr std::size_t kDigits = 5;
    // remove_prefix is undefined for a count beyond the length, so the count is cut to what is
    // left and a short record just runs empty.
    const auto skip = [&](std::size_t count) { record.remove_prefix(std::min(count, record.size())); };
    EXIFRecord result;
    // With neither a 1 nor a carriage return, npos is cut to the length: the whole record is used
    // up, leaving tag 0 and an empty value.
    skip(std::min(record.find_first_of(u"1\r"), record.size()));
    skip(1);
    for (const char16_t digit : record.substr(0, kDigits))
        result.tag = result.tag * 10 + digit - u'0';
    // The one more is the character between number and value; a record that ends with its number
    // gets an empty value.
    skip(kDigits + 1);
    result.value = record;
    return result;
}

}

// Lines without the word belong to the record before them: the lines "EXIF 100270 a", "b" and
// "EXIF 100271 c" give two records, the first with both a and b in its value. A text without the
// word gives none.
std::vector<EXIFRecord> splitEXIF(std::u16string_view text)
{
    constexpr std::u16string_view kMark = u"EXIF";
    std::vector<EXIFRecord> records;
    std::size_t begin = 0;
    // from stands behind the last mark found, begin at the start of the record being gathered. In
    // "EXIF 100271 Nikon" and "EXIF 100272 D70", parted by a carriage return, the marks are at 0
    // and 18, and only the second has a line break before it, at 17.
    for (std::size_t from = 0, mark; (mark = text.find(kMark, from)) != text.npos;
         from = mark + kMark.size()) {
        // lineEnd counts from from, so the lines below add it back: 4 + 13 = 17 in that example.
        const std::size_t lineEnd = text.substr(from, mark - from).rfind(u'\r');
        // A value may hold the word, too: only a new line begins a new record.
        if (lineEnd == text.npos)
            continue;
        // Before the first mark there is no record yet, so the lines above it are dropped.
        if (from > 0)
            records.push_back(parseRecord(text.substr(begin, from + lineEnd - begin)));
        begin = from + lineEnd + 1;
    }
    // The loop stores a record only on meeting the next, so the last one is stored here, if there
    // was a mark at all.
    if (text.find(kMark, begin) != text.npos)
        records.push_back(parseRecord(text.substr(begin)));
    return records;
}

namespace {

// The rows are in ascending order, but the search is linear and does not need it; with two rows
// for one tag the first would win.
constexpr struct
{
    int32_t tag;
    const char* text; // after the common start of the key
} kTagNames[] = {
    { 0, "GPSVersion=GPS Version" },
    { 1, "GPSLatitudeRef=GPS Latitude Ref" },
    { 2, "GPSLatitude=GPS Latitude" },
    { 3, "GPSLongitudeRef=GPS Longitude Ref" },
    { 4, "GPSLongitude=GPS Longitude" },
    { 5, "GPSAltitudeRef=GPS Altitude Ref" },
    { 6, "GPSAltitude=GPS Altitude" },
    { 7, "GPSTime=GPS Time Stamp" },
    { 8, "GPSSatellites=GPS Satellites" },
    { 9, "GPSStatus=GPS Status" },
    { 10, "GPSMeasure=GPS Measure Mode" },
    { 11, "GPSDOP=GPS DOP" },
    { 12, "GPSSpeedRef=GPS Speed Ref" },
    { 13, "GPSSpeed=GPS Speed" },
    { 14, "GPSTrackRef=GPS Track Ref" },
    { 15, "GPSTrack=GPS Track" },
    { 16, "GPSImageDirRef=GPS Image Direction Ref" },
    { 17, "GPSImageDir=GPS Image Direction" },
    { 18, "GPSMap=GPS Map Datum" },
    { 19, "GPSDestinationRef=GPS Destination Latitude Ref" },
    { 20, "GPSDestinationLatitude=GPS Destination Latitude" },
    { 21, "GPSDestinationLongitudeRef=GPS Destination Longitude Ref" },
    { 22, "GPSDestinationLongitude=GPS Destination Longitude" },
    { 23, "GPSDestinationBearingRef=GPS Destination Bearing Ref" },
    { 24, "GPSDestinationBearing=GPS Destination Bearing" },
    { 25, "GPSDistanceRef=GPS Distance Ref" },
    { 26, "GPSDistance=GPS Distance" },
    { 27, "GPS=GPS Processing Method" },
    { 28, "GPSArea=GPS Area Information" },
    { 29, "GPSDate=GPS Date Stamp" },
    { 30, "GPSDifferential=GPS Differential" },
    { 256, "ImageWidth=Image Width" },
    { 257, "ImageHeight=Image Height" },
    { 259, "Compression=Compression" },
    { 270, "Image=Image Description" },
    { 271, "Make=Make" },
    { 272, "Model=Model" },
    { 274, "Orientation=Orientation" },
    { 282, "Xres=X Resolution" },
    { 283, "Yres=Y Resolution" },
    { 296, "ResolutionUnit=Resolution Unit" },
    { 305, "Software=Software" },
    { 306, "DateTime=Date Time" },
    { 315, "Artist=Artist" },
    { 318, "White=White Point" },
    { 319, "Primary=Primary Chromaticities" },
    { 529, "YCbCrCoef=YCbCr Coefficients" },
    { 531, "yCbCr=yCbCr Positioning" },
    { 532, "Reference=Reference Black White" },
    { 33432, "Copyright=Copyright" },
    { 33434, "ExposureTime=Exposure Time" },
    { 33437, "FStop=F-Stop" },
    { 34850, "ExposureProgram=Exposure Program" },
    { 34855, "ISO=ISO Speed Ratings" },
    { 36864, "ExifVersion=ExifVersion" },
    { 36867, "DateOriginal=Date Time Original" },
    { 36868, "DateDigitized=Date Time Digitized" },
    { 37121, "Components=Components Configuration" },
    { 37122, "Compressed=Compressed Bits Per Pixel" },
    { 37377, "Shutter=Shutter Speed" },
    { 37378, "ApertureValue=Aperture Value" },
    { 37379, "BrightnessValue=Brightness Value" },
    { 37380, "ExposureBias=Exposure Bias Value" },
    { 37381, "MaxAperture=Max Aperture Value" },
    { 37382, "SubjectDistance=Subject Distance" },
    { 37383, "Metering=Metering Mode" },
    { 37384, "Light=Light Source" },
    { 37385, "Flash=Flash" },
    { 37386, "Focal=Focal Length" },
    { 37396, "SubjectArea=Subject Area" },
    { 37500, "Maker=Maker Note" },
    { 37510, "User=User Comment" },
    { 40960, "FlashPix=FlashPix Version" },
    { 40961, "ColorSpace=Color Space" },
    { 40962, "PixelXDim=Pixel X Dimension" },
    { 40963, "PixelYDim=Pixel Y Dimension" },
    { 40964, "RelatedSound=Related Sound File" },
    { 41484, "SpatialFreqResp=Spatial Frequency Response" },
    { 41486, "FocalX=Focal Plane X Resolution" },
    { 41487, "FocalY=Focal Plane Y Resolution" },
    { 41488, "FocalResUnit=Focal Plane Resolution Unit" },
    { 41493, "ExposureIndex=Exposure Index" },
    { 41495, "SensingMethod=Sensing Method" },
    { 41728, "FileSource=File Source" },
    { 41729, "SceneType=Scene Type" },
    { 41730, "CFAPattern=CFA Pattern" },
    { 41985, "CustomRendered=Custom Rendered" },
    { 41986, "ExposureMode=Exposure Mode" },
    { 41987, "WhiteBalance=White Balance" },
    { 41988, "DigitalZoom=Digital Zoom Ratio" },
    { 41989, "FocalLength35mm=Focal Length in 35mm Film" },
    { 41990, "SceneCapture=Scene Capture Type" },
    { 41991, "GainControl=Gain Control" },
    { 41992, "Contrast=Contrast" },
    { 41993, "Saturation=Saturation" },
    { 41994, "Sharpness=Sharpness" },
    { 41995, "DeviceSetting=Device Setting Description" },
    { 41996, "SubjectDistanceRange=Subject Distance Range" },
    { 42016, "ImageUnique=Image Unique ID" },
    { 50000, "FilmProductCode=Film Product Code" },
    { 50001, "ImageSrc=Image Source" },
    { 50002, "IntendedPrintArea=Intended Print Area" },
    { 50003, "CameraOwnerID=Camera Owner ID" },
    { 50004, "CameraSerialNumber=Camera Serial Number" },
    { 50005, "GroupCaption=Group Caption" },
    { 50006, "Dealer=Dealer ID" },
    { 50007, "Order=Order ID" },
    { 50008, "Bag=Bag Number" },
    { 50009, "ScanSeqNum=Scan Frame Sequence Number" },
    { 50010, "FilmCat=Film Category" },
    { 50011, "FilmGenCode=Film Gencode" },
    { 50012, "Scanner=Scanner Software" },
    { 50013, "FilmSize=Film Size" },
    { 50014, "SBARGBShifts=SBA RGB Shifts" },
    { 50015, "SBAInputImg=SBA Input Image Colorspace" },
    { 50016, "SBABitDepth=SBA Input Image Bit Depth" },
    { 50017, "SBAExposure=SBA Exposure Record" },
    { 50018, "UserAdjust=User Adjust SBA RGB Shifts" },
    { 50019, "Rotation=Rotation Status" },
    { 50020, "Roll=Roll GUID" },
    { 50021, "MetadataVers=Metadata version" },
};

}

// Tag 271 becomes "$$$/Dirivo/EXIFTagName/Make=Make", which then goes through localizeString. A
// tag without a row, such as 50022, gives "EXIF tag 50022" and is not localized.
VxCore::String exifTagName(int32_t tag)
{
    const auto* known = std::ranges::find(kTagNames, tag, [](const auto& row) { return row.tag; });
    if (known == std::end(kTagNames))
        return "EXIF tag " + std::to_string(tag);
    VxCore::String name = std::string("$$$/Dirivo/EXIFTagName/") + known->text;
    localizeString(name);
    return name;
}
