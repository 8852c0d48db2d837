// An annotation as a comment on the document's text.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/extension_records.h"

namespace accessibility_plugin {

/// Lives no longer than the list that holds the annotation.
class Comment {
 public:
  explicit Comment(QPD_Annot* annotation);

  /// It is a comment in its own right, of those that the `CommentsMode` asks for.
  bool IsListed(uint32_t mode) const;
  /// It answers another comment in words.
  bool IsReply() const;
  /// All annotations that refer to it: also review states, and those that are grouped with it.
  std::vector<Comment> GetReplies() const;

  CommentKind GetKind() const;
  /// A text of its dictionary.
  std::u16string GetText(const char* key) const;
  /// What it is about on the page, line by line.
  std::vector<FloatRect> CollectMarkupRects() const;

 private:
  bool Has(const char* key) const;
  std::string GetName(const char* key) const;
  /// It is the state "Marked" of a review, or has one among its replies.
  bool IsMarked() const;
  std::vector<FloatRect> GetQuadRects() const;

  QPD_Annot* annotation_;
  QPD_Dictionary* dictionary_;
  std::string subtype_;
};

}  // namespace accessibility_plugin
