// The characters of a page in reading order, with their texts in one string.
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
    /// The text object that paints the character, and its index there. Null and -1 for a space or line end that none
    /// paints.
    int entry;
    const PlacedText* source;
  };

  /// `shareFromRight` is the share of the page's letters that run from the right, from 0 to 1.
  explicit TextCharacters(double shareFromRight = 0) : shareFromRight_(shareFromRight) {}

  const std::vector<Character>& All() const { return all_; }
  int Count() const { return static_cast<int>(all_.size()); }
  /// Returns the texts of the characters from `first` to before `end`.
  std::u16string_view Text(int first, int end) const;
  /// Returns the first character of each line.
  const std::vector<int>& Lines() const { return lines_; }

  /// Appends a line, and ends the one before. Spaces are added when only a gap divides words, and right-to-left text
  /// comes in reading order. Blanks that only space the letters of a word out have no text.
  void AddLine(const TextLine& line);
  void Reserve(size_t count);

 private:
  void Add(std::u16string_view text, const PlacedText* source = nullptr, int entry = -1);
  void AddText(const PlacedText& text);
  /// Adds a visible character.
  void AddSeen(std::u16string_view text, const PlacedText* source, int entry);
  /// Adds a character that need not stand right behind the one before, with a space in front of it when there is a gap.
  /// One without a text leaves the gap to the next one.
  void AddMoved(std::u16string_view text, const PlacedText* source, int entry);
  /// Adds an accent to the letter below it; false when there is no such letter in the line.
  bool AddAccent(std::u16string_view accent, const PlacedText* source, int entry);
  /// Adds a letter with the last character as its accent; false when that is none.
  bool AddAccented(std::u16string_view letter, const PlacedText* source, int entry);
  std::u16string_view LastText() const { return std::u16string_view(text_).substr(all_.back().text); }
  /// True when the text ends in a blank, so that another space would part nothing.
  bool EndsInBlank() const;
  void EndLine(const TextLine& next);
  /// Joins the words of the last line whose letters stand apart.
  void JoinSpacedLetters();
  /// True when the last line has right-to-left text, or is one in another script that runs as the page does.
  bool MayRunFromRight() const;
  /// Puts the characters of the last line into the order in which they stand on the page, whatever they were painted
  /// behind.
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
    /// True when there is a gap between the last text and the end of the line.
    bool isBehindGap = false;
  };
  Seen seen_;
};

}  // namespace host
