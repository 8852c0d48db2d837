// Characters in reading order, their texts in one piece.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/text_page/line_characters.h"
#include "platform/host/text_page/text_lines.h"

namespace host {

class TextCharacters {
 public:
  struct Character {
    uint32_t text;  // where its text begins
    /// The place in the object that paints it, and that object; -1 and null for a space or line end that none paints.
    int entry;
    const PlacedText* source;
  };

  /// How much of the letters of the page run from the right, from 0 to 1.
  explicit TextCharacters(double shareFromRight = 0) : shareFromRight_(shareFromRight) {}

  const std::vector<Character>& All() const { return all_; }
  int Count() const { return static_cast<int>(all_.size()); }
  /// The texts of the characters from `first` to before `end`.
  std::u16string_view Text(int first, int end) const;
  /// The first character of each line.
  const std::vector<int>& Lines() const { return lines_; }

  /// Appends a line with spaces where only a gap divides words, and with right-to-left text as it is read. Blanks that
  /// only space the letters of a word out have no text. In front of it the line before is ended.
  void AddLine(const TextLine& line);
  void Reserve(size_t count);

 private:
  void Add(std::u16string_view text, const PlacedText* source = nullptr, int entry = -1);
  void AddText(const PlacedText& text);
  /// A character that can be seen.
  void AddSeen(std::u16string_view text, const PlacedText* source, int entry);
  /// A character that need not stand right behind the one before: with a space in front of it when there is a gap. One
  /// that says nothing leaves the gap to the next one.
  void AddMoved(std::u16string_view text, const PlacedText* source, int entry);
  /// For an accent; false when no letter of the line lies below it.
  bool AddAccent(std::u16string_view accent, const PlacedText* source, int entry);
  /// For the letter below the last character; false when that is no accent.
  bool AddAccented(std::u16string_view letter, const PlacedText* source, int entry);
  std::u16string_view LastText() const { return std::u16string_view(text_).substr(all_.back().text); }
  /// True where a space would part nothing.
  bool EndsInBlank() const;
  void EndLine(const TextLine& next);
  /// For a last line with words whose letters stand apart.
  void JoinSpacedLetters();
  /// True for a last line with right-to-left text, and for one in another script that runs as the page does.
  bool MayRunFromRight() const;
  /// Takes the characters of the last line as they stand, whatever they were painted behind.
  void PutFromLeft();
  void PutInReadingOrder();
  std::vector<LineCharacter> TakeLine();

  double shareFromRight_;
  std::u16string text_;
  std::vector<Character> all_;
  std::vector<int> lines_;

  /// The character of the last line that the next gap is measured from; none at its beginning.
  struct Seen {
    const PlacedText* source = nullptr;
    int entry = 0;
    /// There is a gap between what was said last and its end.
    bool isBehindGap = false;
  };
  Seen seen_;
};

}  // namespace host
