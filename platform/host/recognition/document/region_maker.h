// Puts the regions of one page together. Blocks, tables and figures are given in reading order.
#pragma once

#include "platform/host/recognition/forms/field_labels.h"
#include "platform/host/recognition/forms/text_links.h"
#include "platform/host/recognition/page/page_text.h"
#include "platform/host/recognition/region.h"
#include "platform/host/recognition/tables/pages/long_tables.h"
#include "platform/host/recognition/text/list_nesting.h"

namespace host {

struct BlockRole {
  /// The rank of a heading; 0 for other text.
  int level = 0;
  /// Whether it is the caption of the table or figure beside it.
  bool isCaption = false;
  bool isItem = false;
  /// The numbers of a paragraph that began on the page before, or ends on the next one. See `Region`.
  int restOf = 0;
  int partedAs = 0;
};

class RegionMaker {
 public:
  /// `lists` are the lists that the page before left open.
  RegionMaker(const PageText& page, ListNesting lists);

  void AddBlock(const TextBlock& block, const BlockRole& role);
  void AddContents(const FoundContents& found, bool goesOn);
  /// `before` is the table that this one goes on from; null if it begins here. `pageBeside` is the page with the first
  /// columns of its rows; null if the table has these itself.
  void AddTable(const FoundTable& found, const TableOutline* before, const QPD_Dictionary* pageBeside);
  void AddFigure(const FoundFigure& found) { AddFigure(found, &document_); }
  /// Adds text that stands below all other and belongs to no list.
  void AddFoot(const std::vector<int>& texts);
  void AddArtifact(const std::vector<int>& texts, bool returns = false);
  /// Adds an artifact, but keeps its links reachable. If these show a number alone, the whole title is read with them,
  /// for a number says nothing without the words around it.
  void AddRunningTitle(const std::vector<int>& texts, bool returns);
  /// Marks an annotation that belongs to the sheet, such as a button that leads to the next page. It is reached behind
  /// all text.
  void PutLast(int annotation) { placings_[annotation] = Placing::kOnArtifact; }
  /// Adds the annotations without text and the artifacts, which are left, and returns the page.
  Region Finish();

 private:
  enum class Placing { kOpen, kOnArtifact, kDone };

  /// Moves what stands between two items, such as a picture, into the first one, which is the last item of that depth
  /// so far. `next` is the baseline of the second item. Whatever stands beside the list is heard behind it and stays.
  void TakeIntoItem(int depth, double next);
  /// Returns the region that holds what the innermost open list item says next.
  Region* OpenBody(const ListNesting::Step& step);
  /// Adds texts with the links on them and the fields that they label. `isContinued` says that more follows on the next
  /// page.
  void AddText(const std::vector<int>& texts, Region* region, bool isContinued = false);
  void AddPiece(int text, bool lacksBlank, Region* span);
  /// Returns a region that holds the annotation, which has its place then.
  Region TakeAnnotation(int annotation);

  void AddFigure(const FoundFigure& found, Region* parent);
  /// Moves pictures into the cells of the tables that they stand in, for both were found apart.
  void PutFiguresIntoCells();
  /// Puts annotations that no text stands for beside what they stand next to.
  void AddAnnotations();
  /// Adds the links of the dots in front of the number `page` to its own. Some programs give the dots a link by
  /// themselves, which nobody wants to hear.
  void TakeLinksOf(const std::vector<int>& leaders, int page, Region* link);
  /// Gives a link without text the drawings that it shows, however small, such as an arrow to the next page.
  void AddSigns(Region* region) const;
  /// Joins buttons in a row to one paragraph, which a listener can pass over.
  void JoinLinks();

  const PageText& page_;
  const Matrix back_;
  ListNesting lists_;
  Region document_;
  std::vector<Region> artifacts_;
  /// The texts of artifacts that say where a link leads.
  std::vector<int> linked_;
  /// The blanks between the letters of a word, which would be read as ends of words.
  std::vector<RegionContent> spacing_;
  const TextLinks links_;
  const FieldsOfLabels fields_;
  std::vector<Placing> placings_;  // for each annotation
};

}  // namespace host
