// All text objects of a page or form and of the forms in it, in the order of the content.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

class PlacedTexts {
 public:
  /// For who only looks, the objects inside a form may be those of another place that paints it.
  enum class Use { kEdit, kLook };

  explicit PlacedTexts(const QPD_PageObjectHolder& content, Use use = Use::kEdit);

  const std::vector<PlacedText>& All() const { return texts_; }
  /// What is left out because it repeats another text in its place.
  const std::vector<const TextObject*>& Copies() const { return copies_; }

 private:
  /// `replacement` is the sequence around all of it that says something else than what is shown, or null.
  void Add(const QPD_PageObjectHolder& content, const Matrix& placement, const MarkItem& replacement);
  void Add(const TextObject& object, const Matrix& placement, const MarkItem& replacement);
  /// The text that this one repeats in its place; null without one. `latest` has the same characters, or is -1.
  PlacedText* FindCopied(const PlacedText& text, int latest);

  const Use use_;
  std::vector<PlacedText> texts_;
  std::vector<const TextObject*> copies_;
  std::unordered_map<uint64_t, int> latest_;  // by the hash of the character codes
  /// For each text the one before with the same characters, or -1.
  std::vector<int> before_;
  /// Of the texts in the sequence that is being read.
  bool isSpelled_ = false;
  /// The sequence whose replacement was said last.
  MarkItem said_;
  int visited_ = 0;
};

}  // namespace host
