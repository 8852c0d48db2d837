// Characters in reading order, their texts in one piece.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/text_page/text_lines.h"

namespace host {

class TextCharacters {
 public:
  struct Character {
    uint32_t text;  // where its text begins
    int line;
    /// The object that paints it and its place there; null and -1 for a space or line end that no object paints.
    const PlacedText* source;
    int entry;
  };

  const std::vector<Character>& All() const { return all_; }
  /// The texts of the characters from `first` to before `end`.
  std::u16string_view Text(int first, int end) const;

  /// Appends a line with spaces where only a gap divides words, and with right-to-left text as it is read. In front of
  /// it the line before is ended.
  void AddLine(const TextLine& line);
  void Reserve(size_t count);

 private:
  struct Taken {
    std::u16string text;
    const PlacedText* source;
    int entry;
  };

  void Add(std::u16string_view text, const PlacedText* source = nullptr, int entry = -1);
  /// A character that need not stand right behind the one before: with a space in front of it when there is a gap.
  void AddMoved(std::u16string_view text, const PlacedText* source, int entry);
  /// For a letter and an accent that are printed over each other; false when the last character and this one are none.
  bool AddAccented(std::u16string_view text, const PlacedText* source, int entry);
  std::u16string_view LastText() const { return std::u16string_view(text_).substr(all_.back().text); }
  void EndLine();
  /// For a line with right-to-left text, which begins at `first`.
  void PutInReadingOrder(int first);
  std::vector<Taken> TakeFrom(int first);

  std::u16string text_;
  std::vector<Character> all_;
  int line_ = 0;
};

}  // namespace host
