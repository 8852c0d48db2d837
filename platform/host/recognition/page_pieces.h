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
  /// The text object that the word is a part of. Its `holder` is the list that it stands in.
  QPD_PageObject* object = nullptr;
  /// The first entry of the word in the text object, and how many it takes, kerning and the blanks behind the word
  /// included.
  int first = 0;
  int count = 0;

  /// The word as it is read, without blanks around it.
  std::u16string text;
  /// Whether this piece has no text because an earlier letter says what the document gives for both.
  bool isSaidBefore = false;
  /// Whether this is right-to-left text whose letters are painted from the left.
  bool isReversed = false;
  /// Whether a blank is read before the word, and behind it: in its own entries, or in a text of its own.
  bool hasBlankBefore = false;
  bool hasBlankBehind = false;
  /// Whether the blank behind it takes no room on the page. Tagging adds such blanks to part words.
  bool isBlankAdded = false;
  /// Whether a single blank stands behind it, as far from its last letter as from the next word. Some programs stretch
  /// a line on both sides of its blanks so; a jump to the next column comes only behind the blank.
  bool isBlankHalfway = false;
  /// How many of its last entries are blanks.
  int blanksBehind = 0;
  /// The distance from its last letter to the first of these blanks. Letters of another font may stand there.
  double gapToBlank = 0;

  /// The box from the start of the first letter to the end of the last one, and from descent to ascent.
  FloatRect box;
  /// Where its baseline lies across the way that the text runs. It grows upwards for text that is not turned.
  double baseline = 0;
  double size = 0;
  /// A gap beside it that is wider than this part of its size parts words.
  double wordGap = kWordGap;
  /// By how many quarters it is turned against the clock from the way that most text of the page runs.
  int turn = 0;
  /// 1 for text that climbs aslant over the page from left to right, -1 for text that falls so, 0 for all other.
  int aslant = 0;

  QPD_Font* font = nullptr;
  bool isBold = false;
  bool isItalic = false;
  /// Whether all letters of its font are equally wide, as in program text.
  bool isFixed = false;
  /// A hash that is equal for all fonts of one typeface.
  size_t face = 0;
  /// A hash of the colour, to tell texts apart.
  uint64_t color = 0;
  /// Whether a program read it off a scan, and knew neither the look of the letters nor why they stand where they do.
  bool isScanned = false;

  /// Counts up in the order of painting, which the order of `PagePieces::texts` need not be.
  int painted = 0;

  // The rest of the page tells what follows, in the order in which `PagePieces` finds it out. All pages together may
  // mark more texts as unread.
  /// Whether the document says that it is an artifact. Tagging leaves it one.
  bool isArtifact = false;
  /// The layer that hides it where other text stands; null for text that is seen.
  const QPD_Dictionary* hiddenBy = nullptr;
  /// Whether a clip hides the whole text that it belongs to.
  bool isClippedAway = false;
  /// Whether it is a letter whose word goes on in the next piece. Blanks behind it only space the letters out.
  bool isSpacedOut = false;
  /// Whether it is in a column of its own, such as an address, whatever stands beside it.
  bool isInColumn = false;
  /// Whether nobody reads it: a number in the margin that counts the lines of the page, a watermark, or a rule that was
  /// taken for a letter.
  bool isUnread = false;
  /// Whether it says what a question of an exam is worth, at the edge of the page. It is read behind the question.
  bool isPoints = false;
  /// Whether the ground of other text hides it.
  bool isCovered = false;
  /// The ground below this text, if it hides other text; null for text that lies on the page.
  const QPD_PageObject* ground = nullptr;

  bool ShowsBlankBehind() const { return hasBlankBehind && !isBlankAdded; }
  /// Whether the other one is the next word of the same text. The single blank between them is as wide as the writer
  /// stretched it, and parts no columns.
  bool GoesOnBehindBlank(const TextPiece& next) const {
    return object == next.object && first + count == next.first && isBlankHalfway;
  }
  /// Whether it is read, and runs the way that most text of the page does.
  bool IsRunning() const { return turn == 0 && !isUnread && !isArtifact && !hiddenBy && !ground; }
  double Width() const { return box.right - box.left; }
  /// Whether it is an accent that is painted by itself over a letter of the other piece.
  bool StandsOver(const TextPiece& other) const {
    const float middle = (box.left + box.right) / 2;
    return (text.size() == 1 || isSaidBefore) && middle > other.box.left && middle < other.box.right &&
           std::abs(baseline - other.baseline) < size / 2;
  }
  /// Returns the height of the middle of its small letters.
  double Middle() const {
    constexpr double kAboveBaseline = 0.3;
    return baseline + kAboveBaseline * size;
  }
};

/// A run of blanks that belongs to no word, mostly because its text object holds nothing else. Some programs put such
/// texts between words.
struct BlankText {
  QPD_PageObject* object = nullptr;
  /// The first entry of the blanks in the text object, and how many they are.
  int first = 0;
  int count = 0;
  /// The index of the piece behind which the blanks are read.
  int behind = 0;
  /// Where the blanks begin on the page.
  FloatPoint start = {};
  /// Whether the blanks are read before that piece instead: right-to-left text may be painted from the left.
  bool isReadBefore = false;
};

/// A straight line, or a box so thin that it looks like one.
struct Rule {
  bool isHorizontal = true;
  /// The place across the line: y of a horizontal rule, x of a vertical one.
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
  /// How many of the texts were painted before the box, and whether it hides those that lie below it.
  int textsBefore = 0;
  bool hidesTexts = false;
  /// Whether it is painted through a soft mask, such as the shadow of a card.
  bool isMasked = false;
};

/// A picture, a shading, or a path that is neither rule nor box.
struct Drawing {
  FloatRect box;
  bool isImage = false;
  QPD_PageObject* object = nullptr;
  /// How many of the texts were painted before the drawing.
  int textsBefore = 0;
  /// The length of all slanted lines in it: great for the curve of a chart, small for a frame with round corners.
  double slanted = 0;
  /// Whether it is an arrow, which leads from one thing to another and holds neither.
  bool isArrow = false;
  /// Takes points from the space of its list to that of the pieces.
  Matrix placement = {};
  /// The two ends of each of its straight lines, one line behind the other. Empty for shapes and for most curves.
  std::vector<FloatPoint> corners = {};
};

/// A link, a form field or another annotation that stands on the page.
struct AnnotationPiece {
  enum Kind { kLink, kField, kOther };

  Kind kind = kOther;
  FloatRect box;
  QPD_Dictionary* dictionary = nullptr;
};

/// Whether the field is as small as check boxes and radio buttons are beside text of the given size.
bool IsCheckBox(const FloatRect& field, double size);

/// Returns by how many quarters a text that runs this way is turned against the clock.
int QuarterTurns(double x, double y);
/// Returns the matrix that makes text turned by so many quarters run from left to right.
Matrix TurnBack(int turn);

struct PagePieces {
  /// Takes the page apart; null gives no pieces. Whatever lies outside the visible part of the page, or outside the
  /// selection, is left out.
  PagePieces(QPD_Document* document, QPD_Dictionary* page, const FloatRect* selection = nullptr);
  /// Makes pieces of these texts alone, in this order, wherever they lie.
  explicit PagePieces(std::span<const PlacedText> placed);

  /// Returns the boxes of the form fields.
  std::vector<FloatRect> Fields() const;
  /// Puts the texts into this order, given by their indexes.
  void Arrange(const std::vector<int>& order);

  /// The texts in the order of painting, those in forms included.
  std::vector<TextPiece> texts;
  std::vector<BlankText> blanks;
  /// Texts that are painted once more, to look bold or to throw a shadow.
  std::vector<const QPD_PageObject*> copies;
  std::vector<Rule> rules;
  std::vector<FilledBox> boxes;
  std::vector<Drawing> drawings;
  /// The drawn letters of words that lie across the text. They are not among `drawings`.
  std::vector<Drawing> watermarks;
  /// The annotations in the order of "Annots".
  std::vector<AnnotationPiece> annotations;

  /// Whether these are the pieces of a selection, which somebody says is a table.
  bool isSelection = false;
  /// The visible part of the page, or the selection.
  FloatRect visible;
  /// The visible part of the page, whatever is selected.
  FloatRect sheet;
  /// Takes points from page space to that of the pieces: a turn by quarters.
  Matrix turn;
  /// How far a scanned sheet lies aslant, against the clock. Its texts are laid straight.
  double slant = 0;

 private:
  /// Cuts the rules off at the edges of `around`, and the drawings at those of the selection.
  void KeepInside(const FloatRect& around);
};

/// Returns the size of most letters on the page, rounded; 0 without text.
double SizeOfText(const PagePieces& page);

}  // namespace host
