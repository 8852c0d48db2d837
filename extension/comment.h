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

  /// Whether this is a comment in its own right, and one of those that the `CommentsMode` asks for.
  bool IsListed(uint32_t mode) const;
  /// Whether this answers another comment in words.
  bool IsReply() const;
  /// Returns all annotations that refer to this one. Review states and annotations that are grouped with it are among
  /// them.
  std::vector<Comment> GetReplies() const;

  CommentKind GetKind() const;
  std::u16string GetText(const char* key) const;
  /// Returns the rectangles of what the comment is about, line by line.
  std::vector<FloatRect> CollectMarkupRects() const;

 private:
  bool Has(const char* key) const;
  std::string GetName(const char* key) const;
  /// Whether this is the state "Marked" of a review, or has one among its replies.
  bool IsMarked() const;
  std::vector<FloatRect> GetQuadRects() const;

  QPD_Annot* annotation_;
  QPD_Dictionary* dictionary_;
  std::string subtype_;
};

}  // namespace accessibility_plugin
