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
  /// Some of it, other than figures, has an alternate text.
  bool HasAlternateText() const { return hasAlternateText_; }

 private:
  void Collect(QPD_StructElement* element, bool hasText);

  std::unordered_map<QPD_Dictionary*, std::vector<QPD_MarkedContentRef*>> pages_;
  bool hasAlternateText_ = false;
};

/// The texts of a page that are to be read, those in forms too.
struct ReadableTexts {
  /// Where the references lead.
  std::unordered_set<QPD_PageObject*> tagged;
  /// What somebody has marked as an artifact is not meant to be read.
  std::unordered_set<QPD_PageObject*> untagged;
};
ReadableTexts FindReadableTexts(QPD_Page* page, const PageTexts& texts,
                                const std::vector<QPD_MarkedContentRef*>& references);

/// The structure leads to no text although there is some to be read, and nothing that somebody wrote for page content
/// is lost when new tags replace the old ones: the texts of figures can be kept.
bool NeedsTags(QPD_Document* document);

/// The row, list item or text that a line of content belongs to; null outside of them. What stands beside it on the
/// page but in another one is not read in one go with it.
QPD_StructElement* FindLineOwner(QPD_StructNode* content);

}  // namespace lumarch
