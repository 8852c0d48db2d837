// The text of a page, told apart by the objects that show it.
#pragma once

#include <cstdint>
#include <limits>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

/// The end of a line in all texts that are exported.
inline constexpr char16_t kLineEnd[] = u"\r\n";

/// Characters of a text object, counted as `TextObjectCountChars` does; all of them unless told otherwise.
struct TextPiece {
  QPD_PageObject* object;
  int first = 0;
  int count = std::numeric_limits<int>::max();
  /// The marked content that the text is a part of; null for a text that the host has recognised.
  QPD_MarkedContentRef* sequence = nullptr;
  /// The table cell that the text is in. Texts of two cells are never one word.
  QPD_StructElement* cell = nullptr;
};

/// Knows what each text object of a page says, those in forms too, and what a reader sees between two characters:
/// nothing, a space, or the end of a line. What layers hide says nothing.
class PageTexts {
 public:
  /// Reads a parsed page as it is now.
  explicit PageTexts(QPD_Page* page);

  /// Joins the texts in the given order. Where that differs from the order of the page, a space or a new line divides
  /// them. Within a line, the texts of one sequence are read as they stand there: right-to-left text may be painted
  /// from the left, and letters that a font lacks behind all others.
  std::u16string Join(const std::vector<TextPiece>& pieces) const;
  /// Whether there is anything but blanks.
  bool HasWords() const;
  bool HasWords(QPD_PageObject* object) const;
  /// Returns what stands in front of the first text: nothing, a space, or the end of a line or of the page before.
  std::u16string_view GetGapBefore(const std::vector<TextPiece>& pieces) const;

 private:
  struct Character {
    /// Where the gap in front of the character begins, and where its own text does.
    uint32_t gap;
    uint32_t text;
    /// The character's place in the object that shows it.
    int entry;
    int line;
  };
  struct ObjectCharacters {
    std::vector<int> positions;
    /// Whether each entry has a position already. A form that is painted again shows the same entries once more.
    std::vector<bool> isKnown;
  };

  /// A character of a piece.
  struct Place {
    int position;
    const TextPiece* piece;
  };
  /// Returns the characters of the pieces, in the order in which they are read.
  std::vector<Place> FindPlaces(const std::vector<TextPiece>& pieces) const;
  bool IsBehind(const Place& place, const Place& before) const;
  /// True for a digit that stands raised behind a number, perhaps with signs between them. It needs a space: "2018"
  /// with the note 1 must not be read as "20181", nor "2018." as "2018.1".
  bool IsRaisedOnNumber(const Place& mark, std::span<const Place> before) const;

  std::u16string_view GetGap(int position) const;
  std::u16string_view GetText(int position) const;
  FloatRect GetBox(const Place& place) const;

  std::u16string text_;
  std::vector<Character> characters_;
  std::unordered_map<QPD_PageObject*, ObjectCharacters> objects_;
};

}  // namespace lumarch
