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
  /// With `kLook` the objects inside a form may be those of another place that paints it. Callers who edit them need
  /// `kEdit`.
  enum class Use { kEdit, kLook };

  explicit PlacedTexts(const QPD_PageObjectHolder& content, Use use = Use::kEdit);

  const std::vector<PlacedText>& All() const { return texts_; }
  /// The texts that are left out because they repeat another one in its place.
  const std::vector<const TextObject*>& Copies() const { return copies_; }

 private:
  /// Adds the texts of a list. `replacement` is the sequence around all of it that says something else than what is
  /// shown, or null.
  void Add(const QPD_PageObjectHolder& content, const Matrix& placement, const MarkItem& replacement);
  void Add(const TextObject& object, const Matrix& placement, const MarkItem& replacement);
  /// Returns the text that this one repeats in its place; null when there is none. `latest` is the last text with the
  /// same characters, or -1.
  PlacedText* FindCopied(const PlacedText& text, int latest);

  const Use use_;
  std::vector<PlacedText> texts_;
  std::vector<const TextObject*> copies_;
  std::unordered_map<uint64_t, int> latest_;  // by the hash of the character codes
  /// For each text the one before with the same characters, or -1.
  std::vector<int> before_;
  /// True when the sequence that is being read spells its texts.
  bool isSpelled_ = false;
  /// The sequence whose replacement was said last.
  MarkItem said_;
  int visited_ = 0;
};

}  // namespace host
