// Colours of page objects, named and converted through the operations.
#include "platform/interface/color_converter.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/host/content/image_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/text/paths.h"
#include "tests/platform/host/drawing/operations.h"
#include "tests/support/files.h"
#include "tests/support/host_strings.h"

namespace test {
namespace {

/// A profile that holds nothing but its kind and its name.
std::string Profile(const std::string& space, const std::string& name) {
  // The kind must have exactly four characters, or the offsets after it shift. Header and tag
  // table take 128 + 16 = 0x90 bytes, which is the offset the table gives for the name.
  std::string profile(128, '\0');
  profile.replace(16, 4, space);
  profile += std::string("\0\0\0\1desc\0\0\0\x90\0\0\0\x40", 16);
  // The count includes the closing zero, which the padding from resize supplies. The lengths are
  // passed explicitly because the literals contain zero bytes. After 12 bytes of preamble, the
  // 0x40 bytes of the tag leave room for 51 characters.
  profile += std::string("desc\0\0\0\0\0\0\0", 11) + static_cast<char>(name.size() + 1) + name;
  profile.resize(0x90 + 0x40);
  return profile;
}

// Builds a page of six objects, converts them in place and judges the result in two ways: by the
// colour space names the converter reports, and by the pixels of the saved document once pdftoppm
// has painted it.
class ColorConverter : public testing::Test {
 protected:
  ColorConverter() {
    ProvideOperations();
    // Six objects stand side by side, ten points apart, and each paints pure red: an RGB fill, a
    // Separation fill, a CMYK outline, an image object, an inline image and an ICC fill. The tests
    // rely on this order, for instance when they take Objects()[3] as the image.
    const std::string file = Pdf(
        {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
         "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 60 10] /Contents 4 0 R /Resources << /XObject << /Im 5 0 R >> "
         "/ColorSpace << /Spot [/Separation /Red /DeviceRGB 6 0 R] /Icc [/ICCBased 7 0 R] >> >> >>",
         Stream("1 0 0 rg 0 0 9 9 re f /Spot cs 1 scn 10 0 9 9 re f 0 1 1 0 K 1 w 21 1 7 7 re S "
                "q 9 0 0 9 30 0 cm /Im Do Q q 9 0 0 9 40 0 cm BI /W 1 /H 1 /BPC 8 /CS /RGB /F /AHx ID FF0000> EI Q "
                "/Icc cs 1 0 0 scn 50 0 9 9 re f"),
         Stream(std::string("\xFF\0\0", 3),
                "/Type /XObject /Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceRGB"),
         "<< /FunctionType 2 /Domain [0 1] /C0 [1 1 1] /C1 [1 0 0] /N 1 >>",
         Stream(Profile("RGB ", "Wide colours"), "/N 3")});
    document_ = QPD_Document::Open(folder_.Write("colours.pdf", file), "");
    list_ = host::PageContent(document_.get(), document_->Page(0));
    converter_ = ColorConverterNew(document_.get());
  }
  // The body runs before the members are destroyed, so the converter goes while its document still
  // exists.
  ~ColorConverter() override { ColorConverterRelease(converter_); }

  std::string Names() const {
    std::string names;
    for (QPD_PageObject* object : list_->Objects()) {
      Bytes name;
      ColorConverterGetColorSpaceName(converter_, object, list_->Resources(), name.Out());
      names += name.Text() + "|";
    }
    return names;
  }

  // In these tests target 1 leads to gray, 2 to RGB and 3 to CMYK.
  void ConvertAll(uint32_t target, uint8_t flags) {
    for (QPD_PageObject* object : list_->Objects())
      EXPECT_TRUE(ColorConverterConvert(converter_, list_->Page(), nullptr, object, target, 1, flags));
  }

  /// The colour in the middle of each object, as another program paints it.
  std::string Colors() {
    // At 72 dots per inch a point is a pixel, so the page becomes 60 by 10 pixels of three bytes.
    // Counting back from the end of the file skips the header whatever its length.
    const std::string path = folder_.Path("converted.pdf");
    EXPECT_TRUE(document_->Save(path));
    Output("pdftoppm -r 72 -singlefile " + path + " " + folder_.Path("page"));
    const std::string picture = Read(folder_.Path("page.ppm"));
    const std::string pixels = picture.substr(picture.size() - 60 * 10 * 3);
    std::string colors;
    // The third object is merely outlined, so its left edge at x = 21 is read instead of its empty
    // middle. An entry takes seven characters, six digits and a space, and the tests index the
    // text by that.
    for (const int x : {4, 14, 21, 34, 44, 54}) {
      char color[8];
      const char* pixel = &pixels[(5 * 60 + x) * 3];
      std::snprintf(color, sizeof color, "%02X%02X%02X ", pixel[0] & 255, pixel[1] & 255, pixel[2] & 255);
      colors += color;
    }
    return colors;
  }

  // Declared before the document, so the folder is removed after the document has been destroyed.
  TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
  QPD_PageObjectHolder* list_ = nullptr;
  QPD_ColorConverter* converter_ = nullptr;
};

TEST_F(ColorConverter, NamesAndConvertsWhatObjectsShow) {
  EXPECT_EQ(Names(), "DeviceRGB|Separation|DeviceCMYK|DeviceRGB|DeviceRGB|Wide colours|");
  ConvertAll(1, 0);
  EXPECT_EQ(Names(), "DeviceGray|DeviceGray|DeviceGray|DeviceGray|DeviceGray|DeviceGray|");
  const std::string colors = Colors();
  for (size_t i = 0; i < colors.size(); i += 7) {
    EXPECT_EQ(colors.substr(i, 2), colors.substr(i + 2, 2)) << colors;
    EXPECT_EQ(colors.substr(i, 2), colors.substr(i + 4, 2)) << colors;
    // Pure red has a gray value of 0.3 * 255 = 76.5, whichever colour space it came from.
    EXPECT_NEAR(std::stoi(colors.substr(i, 2), nullptr, 16), 0.3 * 255, 4) << colors;
  }
}

TEST_F(ColorConverter, MakesOneImageOfOneThatIsPaintedOften) {
  // The clone shows the same stream as the original. Converting both must end at the same stream
  // pointer, so the converter has to remember what it already made.
  const std::unique_ptr<QPD_PageObject> again = list_->Objects()[3]->Clone();
  const auto convert = [&](QPD_PageObject* object) {
    ColorConverterConvert(converter_, list_->Page(), nullptr, object, 1, 1, 0);
    return dynamic_cast<host::ImageObject*>(object)->Stream();
  };
  EXPECT_EQ(convert(list_->Objects()[3]), convert(again.get()));
}

TEST_F(ColorConverter, LeavesAnImageThatATagNames) {
  // Object 5 is the image's own dictionary, so the entry affects the fourth object and leaves the
  // inline image to be converted.
  document_->Object(5)->Dictionary()->Set("StructParent", host::NewInteger(0));
  for (QPD_PageObject* object : list_->Objects()) ColorConverterConvert(converter_, nullptr, nullptr, object, 1, 1, 0);
  EXPECT_EQ(Names(), "DeviceGray|DeviceGray|DeviceGray|DeviceRGB|DeviceGray|DeviceGray|");
}

TEST_F(ColorConverter, KeepsAPhotographAsItIsWhereItCanAndAsAJpegOtherwise) {
  // With some grain, or it would be smaller without loss.
  host::Samples red;
  red.Create(64, 64, 3, 8);
  // Red is full throughout; green and blue get the top five bits of a wrapping product, 0 to 31.
  // For i = 1 that is 19, for i = 2 it is 7.
  for (uint32_t i = 0; i < red.data.size(); ++i)
    red.data[i] = static_cast<char>(i % 3 == 0 ? 0xFF : i * 2654435761u >> 27);
  QPD_Stream* photo = document_->Object(5)->Stream();
  // The raw bytes are now a JPEG of 64 by 64, so filter and size in the dictionary must follow.
  photo->SetRaw(host::WriteJpeg(red));
  photo->Dict()->Set("Filter", host::NewName("DCTDecode"));
  for (const char* side : {"Width", "Height"}) photo->Dict()->Set(side, host::NewInteger(64));
  const auto* image = dynamic_cast<host::ImageObject*>(list_->Objects()[3]);

  // An image already in the target space keeps its very stream.
  ConvertAll(2, 0);
  EXPECT_EQ(image->Stream(), photo);
  // With an ICC space of three components the name has to change, but the samples need not: the
  // JPEG bytes must come through unaltered.
  photo->Dict()->Set("ColorSpace", list_->Resources()->GetDictionary("ColorSpace")->Value("Icc")->Clone());
  ConvertAll(2, 0);
  EXPECT_EQ(Names(), "DeviceRGB|DeviceRGB|DeviceRGB|DeviceRGB|DeviceRGB|DeviceRGB|");
  EXPECT_EQ(image->Stream()->Raw(), photo->Raw());
  // CMYK needs other samples, so the picture is encoded anew and must again be a JPEG.
  ConvertAll(3, 0);
  EXPECT_TRUE(image->Stream()->Dict()->IsName("Filter", "DCTDecode"));
  const std::string colors = Colors();
  const auto channel = [&](size_t at) { return std::stoi(colors.substr(at, 2), nullptr, 16); };
  // The fourth colour starts at 3 * 7 = 21 and is compared channel by channel with the first,
  // which is plain red. Grain and JPEG loss make them differ a little.
  for (const size_t i : {0, 2, 4}) EXPECT_NEAR(channel(21 + i), channel(i), 30) << colors;
}

TEST_F(ColorConverter, EmbedsAProfileOfTheFolder) {
  std::filesystem::create_directory(folder_.Path("icc"));
  folder_.Write("icc/a.icc", Profile("RGB ", "Screen"));
  folder_.Write("icc/b.icc", Profile("CMYK", "Paper"));
  ColorConverterSetIccFolder(converter_, Wide(text::WindowsPath(folder_.Path("icc"))));
  // Of the two profiles, the CMYK one fits target 3. The inline image gets the plain device space
  // instead of the profile.
  ConvertAll(3, 1);
  EXPECT_EQ(Names(), "Paper|Paper|Paper|Paper|DeviceCMYK|Paper|");
}

}  // namespace
}  // namespace test
