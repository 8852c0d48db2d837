// What belongs to the sheet and not to its text: the logo, the speaker and the date on every slide.
//
// It returns in the same place of nearly every page while the rest changes; words are small, and stand beside all that
// changes. Nobody hears what is taken for it, so in doubt it is text: copies of one page, forms and certificates lose
// nothing.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page/figure_finder.h"

namespace host {

class SheetParts {
 public:
  /// Takes note of a page.
  void Add(const std::vector<LayoutLine>& lines, const std::vector<FoundFigure>& figures,
           const std::vector<AnnotationPiece>& annotations);
  /// Finds the parts of the sheet. Call it when all pages are added.
  void Finish(const TextLook& body);

  /// Takes the parts of the sheet out of the lines of a page, and returns them.
  std::vector<LayoutLine> Take(std::vector<LayoutLine>* lines) const;
  bool Has(const FoundFigure& figure) const;
  bool Has(const AnnotationPiece& annotation) const;

 private:
  /// The text, which is empty for a figure, a hash of what a figure shows, and the sides of its box.
  using Key = std::tuple<std::u16string, uint64_t, long, long, long, long>;
  static Key KeyOf(const std::u16string& text, uint64_t picture, const FloatRect& box);
  static Key KeyOf(const LayoutLine& line) { return KeyOf(line.text, 0, line.box); }
  static Key KeyOf(const FoundFigure& figure);
  static Key KeyOf(const AnnotationPiece& annotation) { return KeyOf({}, annotation.kind, annotation.box); }

  /// On how many pages each thing stands. In the end only the parts of the sheet are left.
  std::map<Key, int> pagesWith_;
  int pages_ = 0;
};

}  // namespace host
