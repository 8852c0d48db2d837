// The annotations of one page, in the order of "Annots", and who answers whom.
//
// A list is what the page held when it was made. It owns its annotation handles; the dictionaries are the document's.
#pragma once

#include <vector>

#include "platform/host/pdf/object.h"

struct QPD_Annot {
  QPD_Dictionary* Dict() const { return dictionary_; }
  std::string_view Subtype() const { return dictionary_->GetBytes("Subtype"); }
  /// The rectangle, with its sides in order.
  FloatRect Rect() const;
  /// The annotations of the page whose "IRT" names this one. Following replies of replies always ends.
  const std::vector<QPD_Annot*>& Replies() const { return replies_; }

 private:
  friend struct QPD_AnnotList;
  QPD_Dictionary* dictionary_ = nullptr;
  std::vector<QPD_Annot*> replies_;
};

struct QPD_AnnotList {
  explicit QPD_AnnotList(const QPD_Dictionary* page);
  QPD_AnnotList(const QPD_AnnotList&) = delete;
  QPD_AnnotList& operator=(const QPD_AnnotList&) = delete;

  int Count() const { return static_cast<int>(annots_.size()); }
  /// Null out of range.
  QPD_Annot* At(int index);

 private:
  void ReadReplies();

  std::vector<QPD_Annot> annots_;
};
