// Small documents for the tests of the function table, and what other programs read from them.
#pragma once

#include <gtest/gtest.h>

#include <regex>

#include "platform/interface/string_helpers.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/other_plugin.h"

namespace lumarch_extension {

using test::Call;

struct Sample {
  /// The content of each page. The first page is object 10, the next 12. They have the font F and the form Fm.
  std::vector<std::string> pages;
  /// The entries of the "StructTreeRoot"; there is none when this is empty.
  std::string structure = "";
  /// For each page dictionary.
  std::string pageEntries = "";
  std::string form = "";
  /// Objects 6 to 9.
  std::vector<std::string> others = {};

  std::string Pdf() const {
    std::vector<std::string> objects = {
        std::string("<< /Type /Catalog /Pages 2 0 R ") + (structure.empty() ? "" : "/StructTreeRoot 5 0 R") + " >>", "",
        "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
        test::Stream(form, "/Type /XObject /Subtype /Form /BBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> >>"),
        "<< /Type /StructTreeRoot " + structure + " >>"};
    objects.insert(objects.end(), others.begin(), others.end());
    objects.resize(9, "null");
    std::string kids;
    for (const std::string& content : pages) {
      kids += std::to_string(objects.size() + 1) + " 0 R ";
      const std::string own = "/Contents " + std::to_string(objects.size() + 2) + " 0 R ";
      objects.push_back("<< /Type /Page /Parent 2 0 R " + (pageEntries.starts_with("/Contents") ? "" : own) +
                        pageEntries + " >>");
      objects.push_back(test::Stream(content));
    }
    objects[1] = "<< /Type /Pages /Count " + std::to_string(pages.size()) + " /Kids [" + kids +
                 "] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> /XObject << /Fm 4 0 R >> >> >>";
    return test::Pdf(objects);
  }
};

/// In 10 points; marked content with an MCID of 0 or more.
inline std::string Text(const std::string& text, int x, int y, int mcid = -1) {
  const std::string shown =
      "BT /F 10 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td [(" + text + ")] TJ ET\n";
  return mcid < 0 ? shown : "/P << /MCID " + std::to_string(mcid) + " >> BDC " + shown + "EMC\n";
}

/// It names the first page.
inline std::string Element(const std::string& type, const std::string& kids, const std::string& entries = "") {
  return "<< /S /" + type + " /Pg 10 0 R /K [" + kids + "] " + entries + " >> ";
}

class ExtensionTest : public ::testing::Test {
 protected:
  QN_Document* Open(const Sample& sample) {
    return editor_.Open(folder_.Write(std::to_string(++files_) + ".pdf", sample.Pdf()));
  }

  /// What a program prints of a file, which must be sound.
  static std::string Read(const std::string& command, const std::string& path, const std::string& end = "") {
    int status = 0;
    const std::string complaints = test::Output("qpdf --check " + path, &status);
    EXPECT_EQ(status, 0) << complaints;
    return test::Output(command + " " + path + " " + end);
  }
  std::string Saved(QN_Document* document, const std::string& command, const std::string& end = "") {
    EXPECT_TRUE(document->SaveAs(folder_.Path("saved.pdf")));
    return Read(command, folder_.Path("saved.pdf"), end);
  }
  std::string Source(QN_Document* document) { return Saved(document, "qpdf --qdf", "-"); }

  /// The structure in one line, without attributes: `Document(P("One") P("Two"))`.
  std::string Outline(QN_Document* document) {
    const std::string printed = Saved(document, "pdfinfo -struct-text");
    const std::regex line("(?!Syntax)( *)(\".*\"|[A-Za-z0-9]+).*\n|.*\n");
    std::string outline;
    int depth = 0;
    for (std::sregex_iterator match(printed.begin(), printed.end(), line), end; match != end; ++match) {
      if (!(*match)[2].matched) continue;
      const int own = static_cast<int>((*match)[1].length()) / 2;
      if (!outline.empty()) outline += own > depth ? "(" : std::string(depth - own, ')') + " ";
      outline += (*match)[2];
      depth = own;
    }
    return outline + std::string(depth, ')');
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  int files_ = 0;
};

}  // namespace lumarch_extension
