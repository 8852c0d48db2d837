/*
 * Decodes images embedded in small documents and compares them pixel by pixel with what pdfimages
 * extracts, or with values worked out by hand where masks and reduction are concerned. WithImage
 * always places the image as object 5, and the fixture's Decode writes the document, opens it and
 * decodes that object. Pictures are compared as text, so a mismatch can be read in the failure
 * message. Extracted works on the document written last, so Decode has to come first.
 */
#include "platform/host/drawing/image_decoder.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <sstream>

#include "platform/host/drawing/jpeg.h"
#include "platform/host/pdf/document.h"
#include "tests/platform/host/drawing/pictures.h"
#include "tests/support/files.h"

namespace {

using host::DecodedImage;

/// A document whose first page shows one image. Further objects begin at number 6.
std::string WithImage(const std::string& image, std::vector<std::string> more = {}) {
  // The page has to draw the image, since pdfimages finds images through the pages. The order of
  // the list sets the object numbers, which the references inside the strings depend on.
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 100 100] /Contents 4 0 R /Resources "
                                      "<< /XObject << /I 5 0 R >> >> >>",
                                      test::Stream("q 90 0 0 90 5 5 cm /I Do Q"), image};
  objects.insert(objects.end(), more.begin(), more.end());
  return test::Pdf(objects);
}

/// The picture as a readable text: one colour for each pixel, gray ones with two digits.
std::string Text(const QS_BitmapSource& picture) {
  std::ostringstream text;
  std::vector<uint32_t> colors(picture.width);
  for (int y = 0; y < picture.height; ++y) {
    picture.ReadRow(y, colors.data());
    for (uint32_t color : colors) {
      // Alpha is dropped, so pictures with and without it can be compared. A colour is gray when
      // its lowest byte repeated three times gives it back: 2A2A2A prints as "2A ", FF0000 as
      // "FF0000 ". The longer form with its closing zero just fills the eight characters.
      color &= 0xFFFFFF;
      char digits[8];
      std::snprintf(digits, sizeof digits, color == (color & 0xFF) * 0x010101 ? "%02X " : "%06X ",
                    color == (color & 0xFF) * 0x010101 ? color & 0xFF : color);
      text << digits;
    }
    text << "\n";
  }
  return text.str();
}

/// What pdfimages, an independent decoder, makes of the first image.
std::string Extracted(const test::TemporaryFolder& folder, const std::string& pdf) {
  // The ending of the file depends on the kind of picture, colour, gray or bilevel, so the three
  // names are tried in turn.
  test::Output("pdfimages " + pdf + " " + folder.Path("x"));
  for (const char* name : {"x-000.ppm", "x-000.pgm", "x-000.pbm"}) {
    const QS_Bitmap picture = test::ReadPixmap(folder.Path(name));
    // Without the removal, a colour picture from an earlier case would be found before the gray
    // one of the next.
    std::remove(folder.Path(name).c_str());
    if (!picture.IsEmpty()) return Text(picture);
  }
  // No picture prints like this, so a failed extraction cannot pass for a match.
  return "nothing";
}

class Images : public testing::Test {
 protected:
  // Replaces the previous document, so a stream obtained from Image() earlier must not be used
  // after this call.
  DecodedImage Decode(const std::string& pdf) {
    path_ = folder_.Write("image.pdf", pdf);
    document_ = QPD_Document::Open(path_, "");
    return host::DecodeImage(Image());
  }
  QPD_Stream* Image() { return document_->Object(5)->Stream(); }
  // The qualification is needed because the member hides the free function of the same name.
  std::string Extracted() { return ::Extracted(folder_, path_); }

 private:
  // Declared first and so destroyed last, after the document that was opened from it.
  test::TemporaryFolder folder_;
  std::string path_;
  std::unique_ptr<QPD_Document> document_;
};

// Taking numbers allows zero bytes, which would end an ordinary string literal.
std::string Bytes(std::initializer_list<int> values) {
  std::string bytes;
  for (const int value : values) bytes += static_cast<char>(value);
  return bytes;
}

TEST_F(Images, LookAsAnotherDecoderShowsThem) {
  struct Case {
    const char* entries;
    std::string data;
  };
  const std::string sixteen =
      Bytes({0x00, 0x11, 0x22, 0x33, 0x44, 0x55, 0x66, 0x77, 0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF});
  // Rows begin on whole bytes: three 4-bit samples take two bytes, the last half of which is
  // padding. Data beyond the last row is ignored. The Indexed byte 00011000 holds the indices 0,
  // 1, 2, 0, which are red, green, blue and red; 0xA5 holds 2, 2, 1, 1, which are the grays 80 80
  // 40 40.
  for (const Case& image : {
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 8 /Width 4 /Height 4", sixteen},
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 4 /Width 3 /Height 2", sixteen},
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 2 /Width 5 /Height 2", sixteen},
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 16 /Width 2 /Height 4", sixteen},
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 8 /Width 4 /Height 4 /Decode [1 0]", sixteen},
           Case{"/ColorSpace /DeviceRGB /BitsPerComponent 8 /Width 2 /Height 2", sixteen},
           Case{"/ColorSpace /DeviceRGB /BitsPerComponent 4 /Width 3 /Height 3", sixteen},
           Case{"/ColorSpace [/Indexed /DeviceRGB 2 <FF0000 00FF00 0000FF>] /BitsPerComponent 2 /Width 4 /Height 1",
                Bytes({0b00011000})},
           Case{"/ColorSpace [/Indexed /DeviceGray 3 <00408000>] /BitsPerComponent 2 /Width 4 /Height 1",
                Bytes({0xA5})},
           Case{"/ColorSpace [/Separation /Spot /DeviceGray << /FunctionType 2 /Domain [0 1] /C0 [1] /C1 [0] /N 1 >>]"
                "/BitsPerComponent 8 /Width 4 /Height 4",
                sixteen},
           Case{"/ColorSpace /DeviceGray /BitsPerComponent 8 /Width 2 /Height 2 /Filter /ASCIIHexDecode", "00408 0FF>"},
       }) {
    const DecodedImage decoded =
        Decode(WithImage(test::Stream(image.data, "/Subtype /Image " + std::string(image.entries))));
    ASSERT_TRUE(decoded.picture) << image.entries;
    EXPECT_EQ(Text(*decoded.picture), Extracted()) << image.entries;
    EXPECT_FALSE(decoded.mask);
  }
}

// The same JPEG is given once directly and once as hexadecimal digits, so the second needs its
// outer filter undone before the JPEG is read.
TEST_F(Images, JpegDataIsReadBehindOtherFilters) {
  QS_Bitmap drawn;
  drawn.Create(16, 8, host::kRgb24);
  host::Fill(drawn, 0xFF2060E0);
  const std::string jpeg = host::WriteJpeg(drawn, true);
  std::string digits;
  for (const unsigned char byte : jpeg) {
    char two[3];
    std::snprintf(two, sizeof two, "%02X", byte);
    digits += two;
  }
  const std::string entries = "/Subtype /Image /ColorSpace /DeviceRGB /BitsPerComponent 8 /Width 16 /Height 8 /Filter ";
  for (const std::string& image : {test::Stream(jpeg, entries + "/DCTDecode"),
                                   test::Stream(digits + ">", entries + "[/ASCIIHexDecode /DCTDecode]")}) {
    const DecodedImage decoded = Decode(WithImage(image));
    ASSERT_TRUE(decoded.picture);
    EXPECT_EQ(decoded.picture->width, 16);
    EXPECT_EQ(Text(*decoded.picture), Extracted());
  }
  EXPECT_FALSE(Decode(WithImage(test::Stream(jpeg.substr(0, 100), entries + "/DCTDecode"))).picture) << "cut off";
  std::string vast = jpeg;
  // FF C0 opens the frame header. Two bytes of length and one of precision follow, so height and
  // width start at offset 5. Both become 0x3F00 = 16128, and the length 4 is passed because the
  // literal contains zeros.
  vast.replace(vast.find("\xFF\xC0") + 5, 4, "\x3F\x00\x3F\x00", 4);
  // Further scan markers go in before the two bytes that end the file. Forty passes over 16128 *
  // 16128 pixels would take very long, so decoding must give up.
  for (int scan = 0; scan < 40; ++scan) vast.insert(vast.size() - 2, "\xFF\xDA");
  EXPECT_FALSE(Decode(WithImage(test::Stream(vast, entries + "/DCTDecode"))).picture) << "gone over without end";
}

/// The bytes of hexadecimal digits.
std::string Hex(std::string_view digits) {
  std::string bytes;
  // Digits are taken in pairs; an odd one at the end is left out.
  for (size_t i = 0; i + 1 < digits.size(); i += 2)
    bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
  return bytes;
}

TEST_F(Images, ScannersFormatsAreRead) {
  // Serves twice, as fax data of its own and as the content of the JBIG2 region below, so a change
  // affects both.
  const std::string group4 = "26ACDBFCDB36C9AA1070010010";
  // A page of 16 by 4 and a region on it, which holds fax data.
  const std::string jbig2 =
      "00000000300001000000130000001000000004000000000000000000"
      "0000"
      "00000001260001000000"
      "1F0000001000000004000000000000000000"
      "01" +
      group4;
  const std::string jpeg2000 =
      "FF4FFF51002F0000000000040000000200000000000000000000000400000002000000000000000000030701010701010701"
      "01FF52000C00000001010004040001FF5C00044040FF90000A00000000002A0001FF93DF80500C386683DD3DEB1A5789DF80"
      "280E12EE909FDF802002F0064FFFD9";
  const std::string bilevel = "/Width 16 /Height 4 /ColorSpace /DeviceGray /BitsPerComponent 1 /Filter ";
  struct Case {
    std::string entries, data;
  };
  // The fax cases cover a negative, a zero and a positive /K, with different data for each. The
  // JPEG 2000 image is read with and without a /ColorSpace entry, as its data can tell the colours
  // itself. The JBIG2 case drops out when WITHOUT_JBIG2 is defined.
  for (const Case& image : {
           Case{bilevel + "/CCITTFaxDecode /DecodeParms << /K -1 /Columns 16 >>", group4},
           Case{bilevel + "/CCITTFaxDecode /DecodeParms << /K -1 /Columns 16 /BlackIs1 true >>", group4},
           Case{bilevel + "/CCITTFaxDecode /DecodeParms << /K 0 /Columns 16 >>", "0013576EC004D5DBB001B76C004D5688"},
           Case{bilevel + "/CCITTFaxDecode /DecodeParms << /K 4 /Columns 16 >>", "0019ABB76002F800EDDB001135420E"},
#ifndef WITHOUT_JBIG2
           Case{bilevel + "/JBIG2Decode", jbig2},
#endif
           Case{"/Width 4 /Height 2 /ColorSpace /DeviceRGB /Filter /JPXDecode", jpeg2000},
           Case{"/Width 4 /Height 2 /Filter /JPXDecode", jpeg2000},
       }) {
    const DecodedImage decoded = Decode(WithImage(test::Stream(Hex(image.data), "/Subtype /Image " + image.entries)));
    ASSERT_TRUE(decoded.picture) << image.entries;
    EXPECT_EQ(Text(*decoded.picture), Extracted()) << image.entries;
  }
  // The region reaches far beyond the page.
  std::string vast = Hex(jbig2);
  // Page and region both give their size as 16 by 4, and searching from the end finds the
  // region's. Its height, four bytes after the width, becomes 0x03000000, about 50 million rows.
  vast.replace(vast.rfind(Hex("0000001000000004")) + 4, 4, Hex("03000000"));
  EXPECT_FALSE(Decode(WithImage(test::Stream(vast, "/Subtype /Image " + bilevel + "/JBIG2Decode"))).picture);
}

// Covers the three ways to mask an image: a soft mask, a stencil and a range of colours. The first
// two are three pixels wide beside a picture of two, and must keep that size rather than be fitted
// to it.
TEST_F(Images, MasksComeInTheirOwnSize) {
  const std::string base = "/Subtype /Image /BitsPerComponent 8 /Width 2 /Height 2 /ColorSpace /DeviceGray ";
  const std::string data = Bytes({10, 20, 30, 40});
  const std::string soft = test::Stream(
      Bytes({0, 0x80, 0xFF}), "/Subtype /Image /BitsPerComponent 8 /Width 3 /Height 1 /ColorSpace /DeviceGray");
  const std::string stencil = test::Stream(Bytes({0x40}), "/Subtype /Image /ImageMask true /Width 3 /Height 1");
  struct Case {
    std::string image, mask;
    const char* covers;
  };
  // In a stencil a 0 paints, so the bits 0, 1, 0 of 0x40 become FF 00 FF. The range [20 30] hides
  // the samples 20 and 30, which leaves the first and last pixel covered. That case needs no
  // object 6, so null fills the place.
  for (const Case& masked :
       {Case{base + "/SMask 6 0 R", soft, "00 80 FF \n"}, Case{base + "/Mask 6 0 R", stencil, "FF 00 FF \n"},
        Case{base + "/Mask [20 30]", "null", "FF 00 \n00 FF \n"}}) {
    const DecodedImage decoded = Decode(WithImage(test::Stream(data, masked.image), {masked.mask}));
    ASSERT_TRUE(decoded.picture && decoded.mask) << masked.image;
    EXPECT_EQ(Text(*decoded.picture), "0A 14 \n1E 28 \n");
    EXPECT_TRUE(decoded.mask->IsMask());
    EXPECT_EQ(Text(*decoded.mask), masked.covers);
  }
  // Without a picture to cover, the stencil comes back as the picture itself, marked as a mask.
  const DecodedImage alone = Decode(WithImage(stencil));
  ASSERT_TRUE(alone.picture);
  EXPECT_TRUE(alone.picture->IsMask());
  EXPECT_EQ(Text(*alone.picture), "FF 00 FF \n") << "a stencil covers where it paints";
}

TEST_F(Images, AreReducedToTheSizeThatIsEnough) {
  const char* scan = "/Subtype /Image /ImageMask true /BitsPerComponent 1 /Width 5 /Height 3";
  const char* photo = "/Subtype /Image /ColorSpace /DeviceRGB /BitsPerComponent 8 /Width 2 /Height 1";
  const struct {
    std::string image;
    host::PictureSize enough;
    const char* shown;
  } cases[] = {
      {test::Stream(Bytes({0b00111000, 0b00111000, 0b11111000}), scan), {2, 1}, "AA 00 \n"},
      {test::Stream(Bytes({0b00111000, 0b00111000, 0b11111000}), scan), {9, 1}, "AA AA 00 00 00 \n"},
      {test::Stream(Bytes({200, 0, 40, 100, 0, 20}), photo), {1, 1}, "96001E \n"},
  };
  for (const auto& reduced : cases) {
    // Called to open the document; its unreduced result is not used. The stream must be fetched
    // afterwards.
    Decode(WithImage(reduced.image));
    QPD_Stream* image = Image();
    const DecodedImage decoded = host::DecodeImage(image->Dict(), image->Raw(), nullptr, reduced.enough);
    ASSERT_TRUE(decoded.picture);
    EXPECT_EQ(Text(*decoded.picture), reduced.shown);
  }
}

TEST_F(Images, WhatCannotBeReadIsRefused) {
  // Besides broken data, odd depths and impossible sizes, there are colour spaces that are
  // unknown, absent or endless: object 6 is an Indexed space that names itself as its base, so
  // following it must stop.
  for (const char* entries : {
           "/Width 2 /Height 2 /ColorSpace /DeviceGray /Filter /JPXDecode",
           "/Width 2 /Height 2 /ColorSpace /DeviceGray /Filter /JBIG2Decode",
           "/Width 2 /Height 2 /ColorSpace /DeviceGray /BitsPerComponent 7",
           "/Width 2 /Height -2 /ColorSpace /DeviceGray /BitsPerComponent 8",
           "/Width 2000000000 /Height 2000000000 /ColorSpace /DeviceGray /BitsPerComponent 8",
           "/Width 2 /Height 2 /ColorSpace /Nothing /BitsPerComponent 8",
           "/Width 2 /Height 2 /ColorSpace 6 0 R /BitsPerComponent 8",
           "/Width 2 /Height 2 /BitsPerComponent 8",
       })
    EXPECT_FALSE(Decode(WithImage(test::Stream("data", entries), {"[/Indexed 6 0 R 255 (abc)]"})).picture) << entries;
  // A null stream gives an empty result rather than a crash.
  EXPECT_FALSE(host::DecodeImage(nullptr).picture);
}

}  // namespace
