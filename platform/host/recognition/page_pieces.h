// What a page shows, taken apart: words, rules, filled boxes, drawings, pictures. Layout is recognised from these
// alone.
//
// Most text of a page runs one way; all pieces are turned together so that this way is from left to right, with y
// upwards. So a table on its side is found like any other, and the finders never ask how the page is turned. Boxes that
// leave this folder are in page space.
#pragma once

#include <cmath>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/fonts/font.h"
#include "platform/host/text_page/word_gap.h"

namespace host {

struct PlacedText;

/// A word, or a part of one. A text object is cut at its blanks and wherever it jumps; each of its entries belongs to
/// one piece.
struct TextPiece {
  /// Leads to its list by `holder`.
  QPD_PageObject* object = nullptr;
  /// Entries of the text object, kerning and the blanks behind the word included.
  int first = 0;
  int count = 0;

  /// As it is read, without blanks around it.
  std::u16string text;
  /// An earlier letter says the text that the document gives both, and this one has none.
  bool isSaidBefore = false;
  /// Right-to-left text whose letters are painted from the left.
  bool isReversed = false;
  /// A blank is read in its entries, or follows as a text of its own.
  bool hasBlankBefore = false;
  bool hasBlankBehind = false;
  /// The blank behind it takes no room on the page: tagging adds such to part words.
  bool isBlankAdded = false;
  /// The blank behind it is a single one, as far from its last letter as from the next word: some writers stretch a
  /// line on both sides of its blanks. A jump to the next column stands behind them.
  bool isBlankHalfway = false;
  /// How many of its entries, the last ones, are blanks.
  int blanksBehind = 0;
  /// From its last letter to the first of them. Letters of another font may stand there.
  double gapToBlank = 0;

  /// From the start of the first letter to the end of the last one, and from descent to ascent.
  FloatRect box;
  /// Across the way that the text runs, growing upwards for text that is not turned.
  double baseline = 0;
  double size = 0;
  /// Of the size: a wider gap beside it parts words.
  double wordGap = kWordGap;
  /// Quarter turns against the clock from the way that most text of the page runs.
  int turn = 0;
  /// 1 for text that climbs aslant over the page from left to right, -1 for text that falls so, 0 for all other.
  int aslant = 0;

  QPD_Font* font = nullptr;
  bool isBold = false;
  bool isItalic = false;
  /// Of a font whose letters are equally wide, as in program text.
  bool isFixed = false;
  /// Of its typeface.
  size_t face = 0;
  /// A hash of the colour, to tell texts apart.
  uint64_t color = 0;
  /// Read off a scan: a program that knew neither the look of the letters nor why they stand where they do.
  bool isScanned = false;

  // What the rest of the page tells of it, in the order in which `PagePieces` finds out. All pages together may tell of
  // more texts that nobody reads them.
  /// Tagging leaves it the artifact that the document says it is.
  bool isArtifact = false;
  /// The layer that hides it, on other text; null for what is seen.
  const QPD_Dictionary* hiddenBy = nullptr;
  /// Nothing is seen of the text that it belongs to.
  bool isClippedAway = false;
  /// A letter whose word goes on in the next piece. Blanks behind it only space the letters out.
  bool isSpacedOut = false;
  /// In a column of its own, such as an address, whatever stands beside it.
  bool isInColumn = false;
  /// A number in the margin that counts the lines of the page, a watermark, or a rule that was taken for a letter:
  /// nobody reads it.
  bool isUnread = false;
  /// What a question of an exam is worth, at the edge of the page: it is read behind the question.
  bool isPoints = false;
  /// The ground of other text hides it.
  bool isCovered = false;
  /// What hides other text below this one; null for text that lies on the page.
  const QPD_PageObject* ground = nullptr;

  bool ShowsBlankBehind() const { return hasBlankBehind && !isBlankAdded; }
  /// Is the other one the next word of the same text? The single blank between them is as wide as the writer stretched
  /// it, and parts no columns.
  bool GoesOnBehindBlank(const TextPiece& next) const {
    return object == next.object && first + count == next.first && isBlankHalfway;
  }
  /// Part of the text that most of the page is.
  bool IsRunning() const { return turn == 0 && !isUnread && !isArtifact && !hiddenBy && !ground; }
  double Width() const { return box.right - box.left; }
  /// True for an accent that is painted by itself over a letter of the other piece.
  bool StandsOver(const TextPiece& other) const {
    const float middle = (box.left + box.right) / 2;
    return (text.size() == 1 || isSaidBefore) && middle > other.box.left && middle < other.box.right &&
           std::abs(baseline - other.baseline) < size / 2;
  }
  /// The height of the middle of its small letters.
  double Middle() const {
    constexpr double kAboveBaseline = 0.3;
    return baseline + kAboveBaseline * size;
  }
};

/// Blanks that belong to no piece of their text object, mostly because that has no others: writers put such between
/// words.
struct BlankText {
  QPD_PageObject* object = nullptr;
  /// Their entries.
  int first = 0;
  int count = 0;
  /// The index of the piece that they are read behind.
  int behind = 0;
  /// Where they begin on the page.
  FloatPoint start = {};
  /// It is read before that piece: right-to-left text may be painted from the left.
  bool isReadBefore = false;
};

/// A straight line, or a box so thin that it looks like one.
struct Rule {
  bool isHorizontal = true;
  /// Across the line: y of a horizontal rule, x of a vertical one.
  double position = 0;
  double from = 0;
  double to = 0;
  double width = 0;
  QPD_PageObject* object = nullptr;

  FloatRect Box() const {
    const auto place = static_cast<float>(position);
    const auto first = static_cast<float>(from);
    const auto last = static_cast<float>(to);
    return isHorizontal ? FloatRect{first, place, last, place} : FloatRect{place, first, place, last};
  }
};

/// A filled rectangle, such as the ground of a table cell or a text box.
struct FilledBox {
  FloatRect box;
  uint64_t color = 0;
  QPD_PageObject* object = nullptr;
  /// How many of the texts were painted before, and whether none of them is seen through it.
  int textsBefore = 0;
  bool hidesTexts = false;
};

/// A picture, a shading, or a path that is neither rule nor box.
struct Drawing {
  FloatRect box;
  bool isImage = false;
  QPD_PageObject* object = nullptr;
  /// How many of the texts were painted before.
  int textsBefore = 0;
  /// How long the slanted lines are that it draws: much for the curve of a chart, little for a frame with round
  /// corners.
  double slanted = 0;
  /// An arrow: it leads from one thing to another and holds neither.
  bool isArrow = false;
  /// From the space of its list to that of the pieces.
  Matrix placement = {};
  /// Where each of its straight lines begins and ends, one behind the other. None for curves and for outlines.
  std::vector<FloatPoint> corners = {};
};

/// Links, form fields, and the others that stand on the page.
struct AnnotationPiece {
  enum Kind { kLink, kField, kOther };

  Kind kind = kOther;
  FloatRect box;
  QPD_Dictionary* dictionary = nullptr;
};

/// True for a field of the size that check boxes and radio buttons have beside text of the given size.
bool IsCheckBox(const FloatRect& field, double size);

/// How many quarters against the clock a text is turned that runs this way.
int QuarterTurns(double x, double y);
/// What makes text that is turned by so many quarters run from left to right.
Matrix TurnBack(int turn);

struct PagePieces {
  /// Nothing for null. What lies outside the visible part of the page, or outside the selection, is left out.
  PagePieces(QPD_Document* document, QPD_Dictionary* page, const FloatRect* selection = nullptr);
  /// Of these texts alone, in this order, wherever they lie.
  explicit PagePieces(std::span<const PlacedText> placed);

  /// The boxes of the form fields.
  std::vector<FloatRect> Fields() const;
  /// Puts the texts into this order, given by their indexes.
  void Arrange(const std::vector<int>& order);

  /// As the content paints them, forms included.
  std::vector<TextPiece> texts;
  std::vector<BlankText> blanks;
  /// Texts that are painted once more, to look bold or to throw a shadow.
  std::vector<const QPD_PageObject*> copies;
  std::vector<Rule> rules;
  std::vector<FilledBox> boxes;
  std::vector<Drawing> drawings;
  /// The letters of a word that was drawn across the text: no drawings of the page.
  std::vector<Drawing> watermarks;
  /// As "Annots" lists them.
  std::vector<AnnotationPiece> annotations;

  /// Somebody says that this part of the page is a table.
  bool isSelection = false;
  /// What is seen of the page; of a selection, that.
  FloatRect visible;
  /// What is seen of the page, whatever is selected.
  FloatRect sheet;
  /// From page space to that of the pieces: a turn by quarters.
  Matrix turn;
  /// How far a scanned sheet lies aslant, against the clock. Its texts are laid straight.
  double slant = 0;

 private:
  /// Cuts the rules off there, and the drawings where the selection ends.
  void KeepInside(const FloatRect& around);
};

/// That of most letters.
double SizeOfText(const PagePieces& page);

}  // namespace host
