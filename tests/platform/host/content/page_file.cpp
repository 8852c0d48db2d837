/*
 * Builds a one-page PDF around given content, opens it through the host and reports what came of
 * it. The constructors number the fixed resources and the content streams, write the file into a
 * temporary folder and open it as document_, which the other methods read or replace. Outline
 * turns a list of objects into one line with nested marks, and Content returns the decoded
 * streams. Reopen, Text and Picture go through Save, so each of them first writes the document to
 * disk and has qpdf check it.
 */
#include "tests/platform/host/content/page_file.h"

#include <gtest/gtest.h>

#include "platform/host/base/provide.h"
#include "platform/host/content/provide.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/provide.h"
#include "platform/text/text.h"
#include "tests/support/host_operations.h"

namespace test {
namespace {

// Runs during static initialisation, so the host is connected before a test builds its page.
[[maybe_unused]] const bool kHost = ConnectHost({host::ProvideBase, host::ProvidePdf, host::ProvideContent});

// The value of the type is the index, so the order of the names must match PageObjectType.
const char* NameOf(PageObjectType type) {
  constexpr const char* kNames[] = {"", "text", "path", "image", "shading", "form", "inline", "empty"};
  return kNames[type];
}

// Kerning entries carry a distance and no character, so "[(b) 20 (c)] TJ" gives "bc".
std::string TextOf(const host::TextObject& object) {
  std::u16string text;
  for (const host::TextEntry& entry : object.Entries())
    if (!entry.IsKerning()) text += object.State().font->Unicode(entry.code);
  return text::ToUtf8(text);
}

// A negative MCID stands for none; 0 is a valid one and gives "P:0".
std::string NameOf(const QPD_ContentMarkItem& mark) {
  return mark.Mcid() < 0 ? mark.tag : mark.tag + ":" + std::to_string(mark.Mcid());
}

}  // namespace

PageFile::PageFile(const std::string& content) : PageFile(std::vector<std::string>{content}) {}

PageFile::PageFile(const std::vector<std::string>& parts) {
  // The list below holds 15 objects, numbered from 1 by their place, so the first content stream
  // is object 16. Another fixed object would shift this number.
  constexpr int kFirstPart = 16;
  // One part gives "16 0 R ", two give "[16 0 R 17 0 R ]", none gives "[]".
  std::string contents = parts.size() == 1 ? "" : "[";
  for (size_t i = 0; i < parts.size(); ++i) contents += std::to_string(kFirstPart + i) + " 0 R ";
  if (parts.size() != 1) contents += "]";
  // The forms share the page's resources, object 4; that is how Outer finds Fm and Loop finds
  // itself.
  const std::string form = "/Type /XObject /Subtype /Form /BBox [0 0 60 60] /Resources 4 0 R";
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 300] >>",
      "<< /Type /Page /Parent 2 0 R /Resources 4 0 R /Contents " + contents + " >>",
      "<< /Font << /F1 5 0 R /F2 6 0 R /Vertical << /Type /Font /Subtype /Type0 /BaseFont /V /Encoding /Identity-V "
      "/DescendantFonts [<< /Type /Font /Subtype /CIDFontType2 /BaseFont /V /CIDSystemInfo << /Registry (Adobe) "
      "/Ordering (Identity) /Supplement 0 >> >>] >> >> /XObject << /Im 7 0 R /Fm 8 0 R /Outer 9 0 R /Loop 10 0 R >> "
      "/ExtGState << /Gs 11 0 R >> /Shading << /Sh 12 0 R >> /Properties << /MC0 13 0 R >> /ColorSpace << /Spot 14 0 R "
      ">> >>",
      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
      "<< /Type /Font /Subtype /Type1 /BaseFont /Times-Roman /Encoding /WinAnsiEncoding >>",
      Stream("\xC0\x40\x80\x20",
             "/Type /XObject /Subtype /Image /Width 2 /Height 2 /BitsPerComponent 8 /ColorSpace "
             "/DeviceGray"),
      Stream("BT /F1 10 Tf 2 40 Td (inside) Tj ET 5 5 20 20 re f", form),
      Stream("q .5 0 0 .5 10 10 cm /Fm Do Q", form + " /Matrix [1 0 0 1 3 0]"),
      Stream("0 0 5 5 re f /Loop Do", form),
      "<< /Type /ExtGState /ca .5 >>",
      "<< /ShadingType 2 /ColorSpace /DeviceRGB /Coords [0 0 100 0] /Function 15 0 R /BBox [0 0 100 50] >>",
      "<< /MCID 40 /Lang (en) >>",
      "[/Separation /Spot /DeviceRGB 15 0 R]",
      "<< /FunctionType 2 /Domain [0 1] /C0 [1 1 1] /C1 [.8 0 .2] /N 1 >>"};
  for (const std::string& part : parts) objects.push_back(Stream(part));
  document_ = QPD_Document::Open(folder_.Write("page.pdf", Pdf(objects)), "");
  if (!document_) std::abort();
}

QPD_Stream* PageFile::Form(const std::string& name) const {
  return List()->Resources()->GetDictionary("XObject")->GetStream(name);
}

std::string PageFile::Outline(const QPD_PageObjectHolder& list) {
  std::string outline;
  host::MarkItems open;
  const auto close = [&](size_t left) {
    for (; open.size() > left; open.pop_back()) outline += "]";
  };
  for (const QPD_PageObject* object : list.Objects()) {
    const host::MarkItems marks = object->marks ? *object->marks : host::MarkItems();
    // Marks are compared by identity, not by tag, so two neighbouring "/P BMC" sequences stay
    // apart. With {P, Span} open and {P} next, one mark is shared and one bracket closes.
    size_t shared = 0;
    while (shared < open.size() && shared < marks.size() && open[shared] == marks[shared]) ++shared;
    // Closing comes before the space, so that a bracket stands directly behind the last object in
    // it.
    close(shared);
    if (!outline.empty()) outline += " ";
    for (; shared < marks.size(); ++shared) {
      outline += NameOf(*marks[shared]) + "[";
      open.push_back(marks[shared]);
    }
    outline += NameOf(object->Type());
    if (const auto* text = dynamic_cast<const host::TextObject*>(object))
      outline.append("(").append(TextOf(*text)) += ")";
  }
  close(0);
  return outline;
}

std::string PageFile::Content() const {
  std::string content;
  QPD_Object* contents = Document()->Page(0)->Value("Contents");
  if (contents->Stream()) return contents->Stream()->Decoded();
  for (int i = 0; i < contents->Array()->Count(); ++i) content += contents->Array()->Value(i)->Stream()->Decoded();
  return content;
}

std::string PageFile::Save() {
  const std::string path = folder_.Path("saved.pdf");
  std::string message;
  // EXPECT instead of ASSERT, because ASSERT cannot be used in a function that returns a value.
  EXPECT_TRUE(document_->Save(path, &message)) << message;
  int status = 0;
  const std::string output = Output("qpdf --check " + path, &status);
  EXPECT_EQ(status, 0) << output;
  return path;
}

// Save runs on the old document before the assignment replaces it, which is why handles taken
// earlier are void afterwards.
void PageFile::Reopen() { document_ = QPD_Document::Open(Save(), ""); }

std::string PageFile::Text() { return Output("pdftotext " + Save() + " - 2>/dev/null"); }

std::string PageFile::Picture() {
  const std::string picture = folder_.Path("page");
  // With -singlefile the output is "page.ppm", without a page number in its name.
  Output("pdftoppm -r 97.3 -singlefile " + Save() + " " + picture);
  return Read(picture + ".ppm");
}

}  // namespace test
