// What of the text of a document its structure leads to, as exports need to know it.
#pragma once

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

class PageTexts;

/// The marked content that the structure refers to, page by page. No edit may come between.
class MarkedContentByPage {
 public:
  explicit MarkedContentByPage(QPD_StructTree* tree);

  const std::vector<QPD_MarkedContentRef*>& On(QPD_Dictionary* page) { return pages_[page]; }
  /// Whether some of the content, other than figures, has an alternate text.
  bool HasAlternateText() const { return hasAlternateText_; }

 private:
  void Collect(QPD_StructElement* element, bool hasText);

  std::unordered_map<QPD_Dictionary*, std::vector<QPD_MarkedContentRef*>> pages_;
  bool hasAlternateText_ = false;
};

/// The texts of a page that are to be read, those in forms too.
struct ReadableTexts {
  /// Texts that the references lead to.
  std::unordered_set<QPD_PageObject*> tagged;
  /// All other texts, except those that somebody has marked as an artifact: they are not meant to be read.
  std::unordered_set<QPD_PageObject*> untagged;
};
ReadableTexts FindReadableTexts(QPD_Page* page, const PageTexts& texts,
                                const std::vector<QPD_MarkedContentRef*>& references);

/// Whether the structure leads to no text although there is some to be read. False when new tags would lose texts that
/// somebody wrote for page content; those of figures can be kept.
bool NeedsTags(QPD_Document* document);

/// Where content is read.
struct LinePlace {
  /// The row, list item or text that the content belongs to; null outside of them. Content of two owners is not read in
  /// one go, even when it stands side by side.
  QPD_StructElement* owner = nullptr;
  /// The cell of the row; null outside of tables.
  QPD_StructElement* cell = nullptr;
};
LinePlace FindLinePlace(QPD_StructNode* content);

}  // namespace lumarch
