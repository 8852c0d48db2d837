// Shares the text of a page out among elements, before any of it is tagged.
#pragma once

#include <map>

#include "engine/content/page_content_edit.h"
#include "extension/elements.h"

namespace accessibility_plugin {

/// Text belongs to the element that claims it first. It is tagged once, when all claims are in: tagging moves what it
/// joins together in the page's content, so text that changed hands would lose its order.
class TextClaims {
 public:
  /// The objects in `leftOut` go to nobody.
  TextClaims(QPD_Page* page, const std::vector<lumarch::PageObjectLocation>& leftOut);

  /// Cuts the characters in the rectangle that are still free out of their objects, for the element. False when there
  /// are no characters in it, free or not.
  bool Claim(lumarch::PageContentEdit& edit, const FloatRect& rect, const TagNode& element);

  /// Puts the text of each element behind its last kid, in the order of the content. Claims do not share a reference.
  void Tag(lumarch::ITagTree& tree) const;

 private:
  using Object = std::pair<QPD_PageObjectHolder*, uint64_t>;
  static constexpr size_t kNobody = 0;

  /// Null for a page that cannot be written: it has no text to give.
  QPD_Page* page_;
  /// The element of each claim. That of `kNobody` is empty.
  TagNodes elements_ = {nullptr};
  /// Indexes into `elements_`.
  std::map<Object, size_t> claims_;
};

}  // namespace accessibility_plugin
