// The characters of a page or a form in reading order, each leading back to the text object that paints it. Between
// words and lines stand characters that no object paints: spaces, and CR LF at the end of a line.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/text_page/placed_texts.h"
#include "platform/host/text_page/text_characters.h"

struct QPD_TextPage {
  /// Reads a page or a form: one of them is null, and the other must outlive the text page.
  QPD_TextPage(QPD_Page* page, QPD_Form* form) : page_(page), form_(form) {}
  /// Reads content that the caller only looks at: objects inside forms may be those of another place that paints the
  /// form.
  explicit QPD_TextPage(const QPD_PageObjectHolder& seen) : seen_(&seen) {}
  QPD_TextPage(const QPD_TextPage&) = delete;
  QPD_TextPage& operator=(const QPD_TextPage&) = delete;

  /// Reads the objects as they are now.
  void Parse();
  bool IsParsed() const { return texts_.has_value(); }

  int Count() const { return characters_.Count(); }
  /// Returns the text of a range; `count` -1 stands for all that follow. A part of the range outside the page is left
  /// out.
  std::u16string_view Text(int first, int count) const;
  /// Returns the object that paints the character; null when none does, and out of range.
  QPD_PageObject* Object(int index) const;
  /// Returns the index of the character among the entries of its object; -1 without an object.
  int Entry(int index) const;

  /// The first character of a range and its length.
  using Range = std::pair<int, int>;
  /// Returns the ranges of characters inside a box, ascending.
  std::vector<Range> RangesIn(const FloatRect& box) const;
  /// Returns a box for each line that the characters stand in.
  std::vector<FloatRect> LineBoxes(int first, int count) const;

  /// The ranges that RangesIn has found last, for a caller who fetches them one by one.
  std::vector<Range> foundRanges;

 private:
  using Character = host::TextCharacters::Character;

  /// Returns the part of the range within the page, as its first character and its end.
  Range Clamp(int first, int count) const;
  /// Tells for each character whether it lies in the box.
  std::vector<bool> Inside(const FloatRect& box) const;
  /// Returns the boxes of the characters on the page, measured when they are first asked for. Blanks have empty ones.
  const std::vector<FloatRect>& Boxes() const;

  QPD_Page* page_ = nullptr;
  QPD_Form* form_ = nullptr;
  const QPD_PageObjectHolder* seen_ = nullptr;
  std::optional<host::PlacedTexts> texts_;
  host::TextCharacters characters_;
  mutable std::vector<FloatRect> boxes_;
};
