// Puts the regions of one page together in reading order.
#pragma once

#include "platform/host/recognition/list_nesting.h"
#include "platform/host/recognition/page_text.h"
#include "platform/host/recognition/region.h"

namespace host {

class RegionMaker {
 public:
  /// `lists` are those that the page before left open.
  RegionMaker(const PageText& page, ListNesting lists);

  /// Call in the order of the text. `level` is that of a heading, else 0.
  void AddBlock(const TextBlock& block, const std::vector<LayoutLine>& lines, int level, bool isItem, bool goesOn);
  void AddArtifact(const LayoutLine& line);
  /// Adds what is left: tables and figures at the end, artifacts.
  Region Finish();

 private:
  /// What stands before the given text: tables, figures.
  void AddOthers(int text);
  void AddTable(const FoundTable& found);
  void AddFigure(const FoundFigure& found);
  /// The region that holds what the innermost open list item says next.
  Region* OpenBody(const ListNesting::Step& step);
  void AddText(const std::vector<int>& texts, Region* region);
  RegionContent ContentOf(const AnnotationPiece& annotation) const;

  /// Only what stands beside a figure or a table is a caption.
  void DropLoneCaptions();

  /// Finds the link that each text stands in.
  void FindLinks();
  /// Annotations that no text stands for, beside what they stand next to.
  void AddAnnotations();

  const PageText& page_;
  const Matrix back_;
  ListNesting lists_;
  Region document_;
  std::vector<Region> artifacts_;
  size_t nextTable_ = 0;
  size_t nextFigure_ = 0;
  std::vector<std::pair<int, const FoundTable*>> tables_;  // by their first text
  /// For each text the index of its link, -1 without one.
  std::vector<int> linkOf_;
  std::vector<bool> isPlaced_;  // for each annotation
};

}  // namespace host
