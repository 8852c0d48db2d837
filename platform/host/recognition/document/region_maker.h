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
  /// Of a heading, else 0.
  int level = 0;
  /// Of the table or figure beside it.
  bool isCaption = false;
  bool isItem = false;
  /// It began on the page before, or ends on the next one. See `Region`.
  int restOf = 0;
  int partedAs = 0;
};

class RegionMaker {
 public:
  /// `lists` are those that the page before left open.
  RegionMaker(const PageText& page, ListNesting lists);

  void AddBlock(const TextBlock& block, const BlockRole& role);
  void AddContents(const FoundContents& found, bool goesOn);
  /// `before` is what it goes on from; null for a table that begins here. `pageBeside` has the first columns of its
  /// rows; null when these are its own.
  void AddTable(const FoundTable& found, const TableOutline* before, const QPD_Dictionary* pageBeside);
  void AddFigure(const FoundFigure& found);
  /// What stands below all text, in no list.
  void AddFoot(const std::vector<int>& texts);
  void AddArtifact(const std::vector<int>& texts, bool returns = false);
  /// An artifact, but for its links. One that is a number alone says nothing without the words around it.
  void AddRunningTitle(const std::vector<int>& texts, bool returns);
  /// An annotation that belongs to the sheet, such as a button that leads to the next page, is reached behind all text.
  void PutLast(int annotation) { placings_[annotation] = Placing::kOnArtifact; }
  /// Adds what is left: annotations without text, artifacts.
  Region Finish();

 private:
  enum class Placing { kOpen, kOnArtifact, kDone };

  /// What stands between two items, such as a picture, is heard in the first one, which is the last of that depth so
  /// far. `next` is the baseline of the other. What stands beside the list is heard behind that.
  void TakeIntoItem(int depth, double next);
  /// The region that holds what the innermost open list item says next.
  Region* OpenBody(const ListNesting::Step& step);
  /// With the links on the texts and the fields that they label. `isContinued`: more follows on the next page.
  void AddText(const std::vector<int>& texts, Region* region, bool isContinued = false);
  void AddPiece(int text, bool lacksBlank, Region* span);
  /// A region that holds the annotation, which is placed with that.
  Region TakeAnnotation(int annotation);

  /// Pictures in the cells of tables, which were found apart from those.
  void PutFiguresIntoCells();
  /// Annotations that no text stands for, beside what they stand next to.
  void AddAnnotations();
  /// What a link shows that has no text belongs to it, however small, such as an arrow to the next page.
  void AddSigns(Region* region) const;
  /// Buttons in a row are one paragraph, which a listener can pass over.
  void JoinLinks();

  const PageText& page_;
  const Matrix back_;
  ListNesting lists_;
  Region document_;
  std::vector<Region> artifacts_;
  /// Texts of artifacts that say where a link leads.
  std::vector<int> linked_;
  /// Blanks between the letters of a word, which would be read as ends of words.
  std::vector<RegionContent> spacing_;
  const TextLinks links_;
  const FieldsOfLabels fields_;
  std::vector<Placing> placings_;  // for each annotation
};

}  // namespace host
