#include "engine/order/frame/framed_content.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <unordered_set>

#include "engine/content/content_marks.h"
#include "engine/content/layers.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/frame/covered_texts.h"
#include "engine/order/frame/cut_artifacts.h"
#include "engine/order/frame/framed_words.h"
#include "engine/order/pieces/painted_page.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

bool HoldsMostOf(const FloatRect& frame, const FloatRect& box) {
  FloatRect common = frame;
  FloatRectIntersect(&common, box);
  return GetArea(common) > GetArea(box) / 2;
}

/// Whether the frame takes the annotation. A field is meant with its label, even when its border stands out of the
/// frame.
bool IsFramed(QPD_Annot* annotation, const FloatRect& frame, TextChoice choice) {
  const FloatRect box = PDFAnnotGetRect(annotation);
  return FloatRectContains(frame, box) ||
         (choice == TextChoice::kWords && HoldsMostOf(frame, box) && IsWidgetAnnotation(PDFAnnotGetDict(annotation)));
}

/// Gathers what lies in one rectangle. It looks into forms that lie there only in part, except drawings that the frame
/// merely cuts, and into all forms whose parts are tagged.
class RectQuery {
 public:
  RectQuery(QPD_Page* page, const FloatRect& rect, TextChoice choice) : rect_(rect), choice_(choice) {
    if (choice == TextChoice::kWords) words_.emplace(page, rect);
  }

  void Collect(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      const ContentPiece whole = MakePiece({page, list, listed.position}, matrix);
      if (whole.IsText()) {
        CollectText(listed.object, whole);
      } else if (HasExtent(whole.rect) && !IsReadInParts(listed.object) &&
                 (FloatRectContains(rect_, whole.rect) || CutsDrawing(listed.object, whole))) {
        pieces_.push_back(whole);
      } else if (QPD_PageObjectHolder* inside = GetFormObjects(listed.object); inside && Meet(whole.rect, rect_)) {
        Collect(page, inside, MatrixConcat(FormObjectGetMatrix(listed.object), matrix));
      } else if (choice_ == TextChoice::kWords && IsImage(listed.object) && HoldsMostOf(rect_, whole.rect)) {
        placesOfCutPictures_.push_back(pieces_.size());
        cutPictures_.push_back(whole);
      }
    }
  }

  /// Returns the content that was gathered. Blanks alone are chosen only where there is nothing else.
  ContentPieces Take() {
    if (!cutPictures_.empty() && std::ranges::all_of(pieces_, IsPath)) return std::move(cutPictures_);
    for (size_t i = cutPictures_.size(); i-- > 0;)
      if (!CarriesText(cutPictures_[i])) pieces_.insert(pieces_.begin() + placesOfCutPictures_[i], cutPictures_[i]);
    return std::move(pieces_.empty() ? blanks_ : pieces_);
  }

 private:
  bool HoldsCentre(const FloatRect& box) const {
    const FloatPoint centre = GetCentre(box);
    return FloatRectContainsPoint(rect_, centre.x, centre.y);
  }

  /// Whether words of the selection stand on the picture, as on a scan or a ground. Then the frame means the words and
  /// not the picture around them.
  bool CarriesText(const ContentPiece& picture) const {
    return std::ranges::any_of(pieces_, [&](const ContentPiece& piece) {
      const FloatPoint middle = GetCentre(piece.rect);
      return piece.IsText() && FloatRectContainsPoint(picture.rect, middle.x, middle.y);
    });
  }

  /// Whether the form is a drawing that the frame means although its edge cuts it: drawings have margins that nobody
  /// sees. The frame must hold all texts and images in it, unless the drawing has a tag of its own or is an artifact.
  bool CutsDrawing(QPD_PageObject* form, const ContentPiece& whole) const {
    return choice_ == TextChoice::kWords && HoldsMostOf(rect_, whole.rect) && ShowsMoreThanText(form) &&
           (GetObjectMCID(form) >= 0 || ContentMarkHasItem(ReadContentMark(form), "Artifact") ||
            HoldsTextsAndImages(form, whole.matrix));
  }

  static bool ShowsMoreThanText(QPD_PageObject* form) {
    return std::ranges::any_of(ListObjects(GetFormObjects(form)), [](const ListedObject& listed) {
      return GetFormObjects(listed.object) ? ShowsMoreThanText(listed.object)
                                           : PageObjectGetType(listed.object) != kPageObjectText;
    });
  }

  bool HoldsTextsAndImages(QPD_PageObject* form, const FloatMatrix& around) const {
    const FloatMatrix matrix = MatrixConcat(FormObjectGetMatrix(form), around);
    return std::ranges::all_of(ListObjects(GetFormObjects(form)), [&](const ListedObject& listed) {
      if (GetFormObjects(listed.object)) return HoldsTextsAndImages(listed.object, matrix);
      const FloatRect box = GetVisibleBox(listed.object);
      return PageObjectGetType(listed.object) == kPageObjectPath || !HasExtent(box) ||
             HoldsCentre(MatrixTransformRect(matrix, box));
    });
  }

  bool Takes(const FloatRect& character) const {
    return choice_ == TextChoice::kGlyphs ? FloatRectContains(rect_, character) : HoldsCentre(character);
  }

  void CollectText(QPD_PageObject* text, const ContentPiece& whole) {
    if (whole.last < 0) return;
    if (HoldsNothingVisible(text, 0, whole.entryCount)) return CollectBlank(text, whole);
    ContentPiece piece = words_ ? FindWords(text, whole) : FindFirstRun(text, whole);
    lastText_ = whole.rect;
    endsInside_ = piece.IsText() && piece.last == whole.last;
    if (!piece.IsText()) return;
    if (choice_ == TextChoice::kGlyphs) AddBlanksAround(text, piece);
    pieces_.push_back(piece);
  }

  /// Takes a blank with the word that it stands beside, because it parts that from the next one. Its font may be taller
  /// than the word. A blank without a width lies where it is set.
  void CollectBlank(QPD_PageObject* text, ContentPiece blank) {
    blank.rect = GetCharRangeBox(text, 0, blank.last, blank.matrix, CharacterBox::kFont);
    if (!HasExtent(blank.rect)) {
      const auto [x, y] = MatrixTransformPoint(blank.matrix, {TextObjectGetPosX(text), TextObjectGetPosY(text)});
      blank.rect = {x, y, x, y};
    }
    const bool isBesideWord = HasExtent(lastText_) && GetGap(lastText_, blank.rect) < lastText_.top - lastText_.bottom;
    if (isBesideWord ? endsInside_ : Takes(blank.rect)) return pieces_.push_back(blank);
    if (Takes(blank.rect)) blanks_.push_back(blank);
  }

  /// Returns all between the first and the last word that is meant, with the blanks behind it.
  ContentPiece FindWords(QPD_PageObject* text, const ContentPiece& whole) const {
    ContentPiece piece = whole;
    const auto known = words_->Find(text);
    // A copy that is an artifact stays one, or its words would be heard twice.
    const bool isHeard = known || !ContentMarkHasItem(ReadContentMark(text), "Artifact");
    std::tie(piece.first, piece.last) = known ? *known : isHeard ? FindWordsOfCopy(text, whole) : std::pair(-1, -1);
    if (!piece.IsText()) return piece;
    if (HoldsNothingVisible(text, 0, piece.first)) piece.first = 0;
    while (piece.last < whole.last && HoldsNothingVisible(text, piece.last + 1, piece.last + 2)) ++piece.last;
    piece.rect = GetCharRangeBox(text, piece.first, piece.last, piece.matrix, CharacterBox::kFont);
    return piece;
  }

  /// Finds the words in a text that the page does not read. Such a copy is painted over another text to make it look
  /// bold or give it a shadow.
  std::pair<int, int> FindWordsOfCopy(QPD_PageObject* text, const ContentPiece& whole) const {
    std::pair words = {-1, -1};
    for (int first = 0, end = 0; end <= whole.entryCount; ++end) {
      if (end < whole.entryCount && !IsBlank(text, end)) continue;
      const FloatRect word = GetCharRangeBox(text, first, end - 1, whole.matrix, CharacterBox::kGlyph);
      if (HasExtent(word) && HoldsCentre(word)) words = {words.first < 0 ? first : words.first, end - 1};
      first = end + 1;
    }
    return words;
  }

  /// Returns the first characters that lie in the rectangle one after the other. The piece is no text when there are
  /// none. Kerning in front of the text belongs to its first character.
  ContentPiece FindFirstRun(QPD_PageObject* text, const ContentPiece& whole) const {
    const CharacterBox box = choice_ == TextChoice::kGlyphs ? CharacterBox::kGlyph : CharacterBox::kFont;
    ContentPiece run = whole;
    run.first = -1;
    run.rect = {};
    for (int i = 0; i <= whole.last && Meet(whole.rect, rect_); ++i) {
      const FloatRect character = GetCharRangeBox(text, i, i, whole.matrix, box);
      // A character without extent neither begins a run nor ends one.
      const bool belongs = HasExtent(character) ? Takes(character) : run.IsText();
      if (!belongs && run.IsText()) break;
      if (!belongs) continue;
      if (!run.IsText()) run.first = IsCodelessCharRange(text, 0, i - 1) ? 0 : i;
      run.last = i;
      run.rect = FloatRectUnion(run.rect, character);
    }
    return run;
  }

  static void AddBlanksAround(QPD_PageObject* text, ContentPiece& piece) {
    const auto isPassed = [&](int i) { return IsKerning(text, i) || IsBlank(text, i); };
    for (int i = piece.first - 1; i >= 0 && isPassed(i); --i)
      if (IsBlank(text, i)) piece.first = i;
    for (int i = piece.last + 1; i < piece.entryCount && isPassed(i); ++i)
      if (IsBlank(text, i)) piece.last = i;
    piece.rect = GetCharRangeBox(text, piece.first, piece.last, piece.matrix, CharacterBox::kGlyph);
  }

  const FloatRect rect_;
  const TextChoice choice_;
  std::optional<FramedWords> words_;
  /// The box of the last text that says something, and whether it was taken up to its end.
  FloatRect lastText_;
  bool endsInside_ = false;
  ContentPieces pieces_;
  ContentPieces blanks_;
  /// Pictures that lie in the frame for the most part, and the number of pieces that are painted before each.
  ContentPieces cutPictures_;
  std::vector<size_t> placesOfCutPictures_;
};

/// Collects the images at the point, in the order in which they are painted.
void CollectImagesAt(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix, const FloatPoint& point,
                     ContentPieces& images) {
  for (const ListedObject& listed : ListObjects(list)) {
    if (QPD_PageObjectHolder* inside = GetFormObjects(listed.object))
      CollectImagesAt(page, inside, MatrixConcat(FormObjectGetMatrix(listed.object), matrix), point, images);
    if (PageObjectGetType(listed.object) != kPageObjectImage) continue;
    const ContentPiece image = MakePiece({page, list, listed.position}, matrix);
    if (FloatRectContainsPoint(image.rect, point.x, point.y)) images.push_back(image);
  }
}

/// Takes out what a layer hides, because nobody sees it. Hidden content that is tagged stays with the text that it is
/// read with.
void LeaveOutHidden(QPD_Page* page, ContentPieces& pieces) {
  const std::unordered_set<QPD_PageObject*> hidden = FindHiddenObjects(page);
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    QPD_PageObject* object = piece.GetPageObject();
    return hidden.contains(object) && GetObjectMCID(object) < 0;
  });
}

}  // namespace

ContentPieces CollectItemsInRect(QPD_Page* page, QPD_AnnotList* annotations, const FloatRect& rect, TextChoice choice) {
  if (!page || FloatRectIsEmpty(rect)) return {};
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  RectQuery query(page, rect, choice);
  query.Collect(page, PDFPageGetObjectHolder(page), {});
  ContentPieces pieces = query.Take();
  LeaveOutHidden(page, pieces);
  LeaveOutCoveredTexts(page, pieces);
  if (choice == TextChoice::kWords) LeaveOutCutArtifacts(pieces);
  const int count = PDFAnnotListCount(annotations);
  for (int i = 0; i < count; ++i) {
    QPD_Annot* annotation = PDFAnnotListGetAt(annotations, i);
    if (!IsFramed(annotation, rect, choice)) continue;
    pieces.emplace_back().rect = PDFAnnotGetRect(annotation);
    pieces.back().annotation = PDFAnnotGetDict(annotation);
    pieces.back().isCut = !FloatRectContains(rect, pieces.back().rect);
  }
  return pieces;
}

ContentPieces CollectItemsAtPoint(QPD_Page* page, const FloatPoint& point) {
  if (!page) return {};
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  ContentPieces images;
  CollectImagesAt(page, PDFPageGetObjectHolder(page), {}, point, images);
  LeaveOutHidden(page, images);
  return images.empty() ? images : ContentPieces{images.back()};
}

}  // namespace lumarch
