// The words of a text that names pages by numbers and by labels in quotes: 1-3,"iv". A backslash stands before a quote
// and before a backslash in a label.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace accessibility_plugin {

struct PageToken {
  enum Kind { kNumber, kWord, kComma, kDash, kLabel, kInvalid };

  Kind kind;
  /// The place of the token in the whole text. `end` is the index behind its last character.
  int begin;
  int end;
  std::u16string text;
};

struct PageTokens {
  std::vector<PageToken> list;
  bool isSound = true;
  /// The first characters that cannot stand where they do.
  std::u16string wrong;

  /// The number, word or label that ends at the caret or holds it; null when there is none.
  const PageToken* FindAt(int caret) const;
};

/// Splits the text. Blanks between the tokens do not matter. A text with absurdly many tokens gives none.
PageTokens SplitPageText(std::u16string_view text);

std::u16string QuotePageLabel(std::u16string_view label);
/// The label without its quotes and backslashes. The second quote may be missing, or both.
std::u16string UnquotePageLabel(std::u16string_view text);

}  // namespace accessibility_plugin
