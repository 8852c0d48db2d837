/*
 * Makes pieces from page objects and tells what kind of content they are. MakePiece records the
 * number of characters, and IsCurrent later compares it with the text object to notice that the
 * text has changed.
 */
#include "engine/order/pieces/content_piece.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/rects.h"
#include "platform/interface/geometry.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

/// Whether the image is a line: some writers paint the lines of tables as images of a single sample.
bool IsPaintedLine(QPD_PageObject* object, const FloatRect& box) {
  // The smaller side decides, so both upright and level lines pass. It must be below 3, and the
  // image must also have a single sample, which keeps small real pictures out.
  constexpr float kThickest = 3;
  if (!IsImage(object) || std::min(FloatRectWidth(box), FloatRectHeight(box)) >= kThickest) return false;
  QPD_Image* image = ImageObjectGetImage(object);
  return PDFImageGetWidth(image) == 1 && PDFImageGetHeight(image) == 1;
}

}  // namespace

// Other objects have no characters to compare and count as current. The object must still be on
// the page, as it is looked up by its position.
bool ContentPiece::IsCurrent() const { return !IsText() || TextObjectCountChars(GetPageObject()) == entryCount; }

bool IsImage(QPD_PageObject* object) {
  const int type = PageObjectGetType(object);
  return type == kPageObjectImage || type == kPageObjectInlineImage;
}

bool IsPath(const ContentPiece& piece) {
  QPD_PageObject* object = piece.GetPageObject();
  // Judged by the box in the piece, so an image that its matrix makes thicker may no longer count
  // as a line.
  return PageObjectGetType(object) == kPageObjectPath || IsPaintedLine(object, piece.rect);
}

bool IsArtifact(const ContentPiece& piece) {
  const MarkItems marks = GetMarkItems(piece.GetPageObject());
  return std::ranges::count(marks, "Artifact", &MarkItem::GetTag) > 0;
}

void SeparatePathObjects(ContentPieces& pieces) {
  if (!std::ranges::all_of(pieces, IsPath)) std::erase_if(pieces, IsPath);
}

FloatRect GetBox(const ContentPieces& pieces) {
  FloatRect box;
  for (const ContentPiece& piece : pieces) box = FloatRectUnion(box, piece.rect);
  return box;
}

ContentPiece MakePiece(const PageObjectLocation& location, const FloatMatrix& matrix) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  ContentPiece piece;
  piece.rect = GetVisibleBox(object);
  // A box without extent is not transformed and stays as it is, which keeps it recognisable by
  // HasExtent.
  if (HasExtent(piece.rect)) piece.rect = MatrixTransformRect(matrix, piece.rect);
  piece.list = location.list;
  piece.position = location.position;
  piece.matrix = matrix;
  if (PageObjectGetType(object) == kPageObjectText) {
    // Setting the first entry marks the piece as text. A text without characters gets 0 and -1 and
    // is still text, with an empty range.
    piece.first = 0;
    piece.entryCount = TextObjectCountChars(object);
    piece.last = piece.entryCount - 1;
  }
  return piece;
}

}  // namespace lumarch
