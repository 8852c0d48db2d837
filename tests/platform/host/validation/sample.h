// A small document that breaks no accessibility rule until a test changes it, and the findings about it.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/validation.h"
#include "tests/support/files.h"

namespace test {

struct Sample {
  /// The structure tree: "L(LI(Lbl(0) LBody(1)))" with the numbers of marked content. Other entries of an element stand
  /// in braces, "Figure{/Alt (A house)}(2)"; "@0" refers to the first annotation.
  std::string structure = "H1(0)";
  /// Entries of the structure root. Objects 13 and 14 are the namespaces of MathML and of PDF 2.0, object 18 is a
  /// formula in a file.
  std::string root = {};
  /// What the first page shows besides a text for each number below 50 in the structure. Its resources: the fonts "F1",
  /// "Mute", whose codes have no text, "Odd", whose codes 1 to 4 have texts that mean nothing, and "Plain", a standard
  /// font that names no encoding but a glyph of its own for code 1; the image "Im"; the form "Fm", which fills a square
  /// at its origin, and the form "Outer" (object 15), which paints "Fm" at (50, 50) and another square with a number of
  /// its own (5).
  std::string content = {};
  /// They stand on the first page, objects 20, 21 and so on, in boxes of 100 by 20 points unless they say otherwise.
  std::vector<std::string> annotations = {};
  /// Entries of the catalog and of the first page.
  std::string catalog = "/Lang (en) /MarkInfo << /Marked true >> /ViewerPreferences << /DisplayDocTitle true >>";
  std::string page = "/Tabs /S";
  std::string title = "Title";
  /// Only the first page shows anything. The second one is object 4.
  int pages = 1;

  std::string File() const;
};

/// What the validator is asked to look at.
struct Scope {
  /// 0 stands for all rules.
  uint32_t rule = 0;
  /// Indexes; empty for the whole document.
  std::vector<int> pages = {};
  _qpd_progress_callbacks_* progress = nullptr;
};

/// The findings, through the operations of the host: "267 page 1, 283 Figure, 270?" with a question mark for those that
/// a person has to decide. The two that every run has (reading order and contrast) are left out.
std::string FindingsIn(const std::string& path, const Scope& scope = {});
std::string Describe(QPD_ValidatorFeedbackItem* item);

}  // namespace test
