// A person in front of the checker panel, and small documents to check.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/interface/preferences.h"
#include "platform/kivra/tree_text.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/expect_text.h"
#include "tests/support/files.h"

namespace test {

/// Tagged. Three figures without text: one box, two boxes, no content. The first has a blank for a text.
inline std::string Figures() {
  return Pdf({
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 300] >>",
      "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 >>",
      Stream("/Figure << /MCID 0 >> BDC 10 200 50 20 re f EMC /Figure << /MCID 1 >> BDC 10 100 50 20 re f EMC "
             "/Figure << /MCID 2 >> BDC 10 50 50 20 re f EMC"),
      "<< /Type /StructTreeRoot /K [6 0 R 7 0 R 8 0 R] /ParentTree << /Nums [0 [6 0 R 7 0 R 7 0 R]] >> >>",
      "<< /S /Figure /P 5 0 R /Pg 3 0 R /K 0 /Alt ( ) >>",
      "<< /S /Figure /P 5 0 R /Pg 3 0 R /K [1 2] >>",
      "<< /S /Figure /P 5 0 R >>",
  });
}

/// Without tags, title and language. Each page has a heading and a sentence that name its number.
inline std::string TextPages(int count) {
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "",
                                      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"};
  std::string kids;
  for (int page = 1; page <= count; ++page) {
    const std::string number = std::to_string(page);
    objects.push_back(Stream("BT /F 20 Tf 50 300 Td (Chapter " + number + ") Tj /F 10 Tf 0 -40 Td (This is what page " +
                             number + " has to say about the library.) Tj 0 -12 Td (It is closed at night.) Tj ET"));
    objects.push_back("<< /Type /Page /Parent 2 0 R /Contents " + std::to_string(objects.size()) + " 0 R >>");
    kids += std::to_string(objects.size()) + " 0 R ";
  }
  objects[1] = "<< /Type /Pages /Kids [" + kids + "] /Count " + std::to_string(count) +
               " /MediaBox [0 0 400 400] /Resources << /Font << /F 3 0 R >> >> >>";
  return Pdf(objects);
}

/// The report as text; fails the test when it does not begin with the mark of UTF-16LE.
inline std::string ReadReport(const std::string& path) {
  const std::string bytes = Read(path);
  if (bytes.empty()) return {};
  EXPECT_EQ(bytes.substr(0, 2), "\xFF\xFE");
  return text::ToUtf8({reinterpret_cast<const char16_t*>(bytes.data()) + 1, bytes.size() / 2 - 1});
}

/// The check asks for no options and writes its report into the test's folder.
class Checker : public ::testing::Test {
 protected:
  using Path = std::vector<std::u16string>;

  Checker() {
    PreferencesSetInt(u"Accessibility\\Checker", u"bShowDlg", 0);
    PreferencesSetString(u"Accessibility\\Checker\\Report", u"CreatePath", text::WindowsPath(folder_.Path("")).c_str());
  }

  void Open(const std::string& pdf) { document_ = editor_.Open(folder_.Write("a.pdf", pdf)); }
  void Check() { ASSERT_TRUE(editor_.Press("Accessibility_Check_FullCheck")); }
  std::string Report() { return ReadReport(folder_.Path("a.pdf.accreport.html")); }
  /// What the tool says of the saved document.
  std::string Saved(const std::string& tool) {
    document_->Save();
    return Output(tool + " " + document_->Path());
  }

  Kivra::Person Panel() { return editor_.At(u"ShowHideAccChecker"); }
  Kivra::TreeView& Tree() { return *Panel().GetTree(); }
  /// Empty when there is no such row.
  std::string Row(const Path& path) { return text::ToUtf8(Tree().GetItemText(Kivra::FindRow(Tree(), path))); }
  void Click(const Path& path, uint32_t button = Kivra::kLeftButton) {
    Panel().Click(Tree(), Kivra::FindRow(Tree(), path), 0, button);
  }
  void Choose(const Path& path, const std::u16string& entry) {
    editor_.Script().Choose(entry);
    Click(path, Kivra::kRightButton);
  }

  TemporaryFolder folder_;
  Editor editor_;
  QN_Document* document_ = nullptr;
};

}  // namespace test
