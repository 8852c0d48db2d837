// Which characters of a page a comment is about.
#pragma once

#include "extension/page_text_entries.h"
#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

struct CoveredText {
  /// The text object that the comment begins in, or else lies nearest to. Null on a page without marked text.
  const PageTextEntry* run = nullptr;
  /// The characters of that object in front of the comment; nothing when it stands on none.
  std::optional<int> offset;
  /// The text that is struck out.
  std::u16string text;
};

/// Knows the runs of a page: its text objects that carry an MCID.
class CommentedText {
 public:
  explicit CommentedText(QPD_Page* page);

  /// The answer points into this object.
  CoveredText FindCoveredText(const std::vector<FloatRect>& rects, CommentKind kind) const;

 private:
  void Cover(const FloatRect& rect, CommentKind kind, CoveredText& covered) const;
  const PageTextEntry* FindNearestText(const FloatRect& rect) const;

  PageTextEntries runs_;
};

}  // namespace accessibility_plugin
