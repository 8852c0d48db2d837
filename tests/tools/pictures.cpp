// Draws the first pages of every PDF file below a folder, decodes their images, and holds both against what pdftoppm
// and pdfimages show. Then does the same, without the comparison, with damaged variants of each. Build with the
// sanitizers to see what goes wrong unseen.
//
// pictures FOLDER [VARIANTS]
#include "tests/platform/host/drawing/pictures.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "platform/host/drawing/image_decoder.h"
#include "tests/platform/host/drawing/operations.h"
#include "tests/support/damage.h"
#include "tests/support/files.h"

namespace {

constexpr int kMostPages = 3;
constexpr double kSameLooks = 40;

/// One pixel for each point, within reason.
QS_Bitmap Draw(QPD_Document* document, int page) {
  QPD_Page* measured = PDFPageCreate();
  PDFPageLoad(measured, document, document->Page(page), 1);
  const FloatRect box = PDFPageGetBox(measured);
  PDFPageDestroy(measured);
  const auto pixels = [](float length) {
    return std::isfinite(length) ? std::clamp(int(std::ceil(length)), 1, 3000) : 1;
  };
  return test::DrawPage(document, page, pixels(box.right - box.left), pixels(box.top - box.bottom));
}

/// Answers how many pages look different.
int ComparePages(QPD_Document* document, const std::string& path, const test::TemporaryFolder& folder) {
  int differences = 0;
  for (int page = 0; page < std::min(document->PageCount(), kMostPages); ++page) {
    const QS_Bitmap drawn = Draw(document, page);
    const std::string number = std::to_string(page + 1);
    const std::string size =
        " -scale-to-x " + std::to_string(drawn.width) + " -scale-to-y " + std::to_string(drawn.height);
    test::Output("pdftoppm -singlefile -f " + number + " -l " + number + size + " '" + path + "' " +
                 folder.Path("page"));
    const double difference = test::LargestDifference(drawn, test::ReadPixmap(folder.Path("page.ppm")));
    if (difference < kSameLooks) continue;
    std::printf("%s: page %s looks different (%.0f)\n", path.c_str(), number.c_str(), difference);
    ++differences;
  }
  return differences;
}

/// Answers how many image objects do not give the samples that pdfimages extracts.
int CompareImages(QPD_Document* document, const std::string& path, const test::TemporaryFolder& folder) {
  int differences = 0;
  test::Output("pdfimages '" + path + "' " + folder.Path("image"));
  std::istringstream list(test::Output("pdfimages -list '" + path + "' | tail -n +3 | awk '{print $3, $11}'"));
  std::string kind;
  std::string object;
  for (int i = 0; list >> kind >> object; ++i) {
    QPD_Object* image = document->Object(std::strtoul(object.c_str(), nullptr, 10));
    if (!image) continue;  // written into the content
    char name[32];
    std::snprintf(name, sizeof name, "image-%03d", i);
    QS_Bitmap expected;
    for (const char* ending : {".ppm", ".pgm", ".pbm"})
      if (expected.IsEmpty()) expected = test::ReadPixmap(folder.Path(name + std::string(ending)));
    const host::DecodedImage decoded = host::DecodeImage(image->Stream());
    const QS_BitmapSource* picture = kind == "smask" ? decoded.mask.get() : decoded.picture.get();
    if (picture && host::Convert(*picture, host::kRgb24).pixels == host::Convert(expected, host::kRgb24).pixels)
      continue;
    std::printf("%s: %s %s %s\n", path.c_str(), kind.c_str(), object.c_str(), picture ? "differs" : "is refused");
    ++differences;
  }
  return differences;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fprintf(stderr, "pictures FOLDER [VARIANTS]\n");
    return 2;
  }
  test::ProvideOperations();
  const unsigned variants = count > 2 ? std::atoi(arguments[2]) : 0;
  int files = 0;
  int differences = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(arguments[1])) {
    if (entry.path().extension() != ".pdf") continue;
    const test::TemporaryFolder folder;
    const std::string path = entry.path();
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    if (!document) continue;
    ++files;
    differences += ComparePages(document.get(), path, folder) + CompareImages(document.get(), path, folder);
    const std::string content = test::Read(path);
    for (unsigned variant = 0; variant < variants; ++variant) {
      const auto damaged = QPD_Document::Open(folder.Write("damaged.pdf", test::Damaged(content, variant)), "");
      for (int page = 0; damaged && page < std::min(damaged->PageCount(), kMostPages); ++page)
        Draw(damaged.get(), page);
    }
  }
  std::printf("%d files, %d differences\n", files, differences);
  return differences > 0;
}
