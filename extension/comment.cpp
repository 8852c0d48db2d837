/*
 * Reads an annotation's dictionary as a comment: whether it gets an entry of its own, what kind it
 * is and which rectangles it is about. The keys IRT, RT, IT and State decide most of this together
 * with the subtype. Threads are followed both ways, down through `GetReplies` and up through IRT.
 * Only the subtype is kept; other values are read from the dictionary at each call.
 */
#include "extension/comment.h"

#include <algorithm>

#include "platform/interface/geometry.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

// Subtypes outside this list, such as links, form fields and popups, are not listed as comments.
constexpr std::string_view kCommentSubtypes[] = {"Text",    "FreeText", "Underline",      "Squiggly",  "Stamp",
                                                 "Ink",     "Line",     "FileAttachment", "Square",    "Circle",
                                                 "Polygon", "PolyLine", "Highlight",      "StrikeOut", "Caret"};

bool IsReplacement(QPD_Dictionary* annotation) {
  return HostBytes(PDFDictionaryGetString, annotation, "IT") == "Replace";
}

/// Returns the place of the annotation. A reply without one stands where the comment stands that it answers.
std::vector<FloatRect> FindRectOfThread(QPD_Dictionary* annotation) {
  // Ends the walk when annotations answer each other in a circle. A thread that has no usable
  // rectangle within 64 steps gives none.
  constexpr int kLongestThread = 64;
  for (int i = 0; annotation && i < kLongestThread; ++i, annotation = PDFDictionaryGetDict(annotation, "IRT")) {
    FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
    // Comes before the test for emptiness, as a rectangle with swapped corners could pass for an
    // empty one.
    FloatRectNormalize(&rect);
    if (!FloatRectIsEmpty(rect)) return {rect};
  }
  return {};
}

}  // namespace

Comment::Comment(QPD_Annot* annotation)
    : annotation_(annotation),
      dictionary_(PDFAnnotGetDict(annotation)),
      subtype_(HostBytes(PDFAnnotGetSubtype, annotation)) {}

bool Comment::Has(const char* key) const { return PDFDictionaryKeyExist(dictionary_, key); }

std::string Comment::GetName(const char* key) const { return HostBytes(PDFDictionaryGetString, dictionary_, key); }

std::u16string Comment::GetText(const char* key) const {
  return HostText(PDFDictionaryGetUnicodeText, dictionary_, key);
}

// A missing RT means R, the default in PDF. An annotation with a State is a review state, and one
// with RT `Group` is part of another comment; neither is an answer in words.
bool Comment::IsReply() const { return Has("IRT") && !Has("State") && (!Has("RT") || GetName("RT") == "R"); }

std::vector<Comment> Comment::GetReplies() const {
  std::vector<Comment> replies;
  for (int i = 0, count = PDFAnnotCountReplies(annotation_); i < count; ++i)
    replies.emplace_back(PDFAnnotGetReply(annotation_, i));
  return replies;
}

// Searches the replies at any depth, so a mark on an answer also marks the comment above it.
bool Comment::IsMarked() const {
  return (Has("IRT") && GetText("StateModel") == u"Marked" && GetText("State") == u"Marked") ||
         std::ranges::any_of(GetReplies(), &Comment::IsMarked);
}

bool Comment::IsListed(uint32_t mode) const {
  // Holds for every mode. Replies are left to the caller, who reaches them through the comment
  // that they answer.
  if (Has("State") || IsReply() || std::ranges::count(kCommentSubtypes, subtype_) == 0) return false;
  // A replacement is a caret and a struck text. It is listed once, by the caret.
  if (subtype_ == "StrikeOut" && GetName("RT") == "Group" && IsReplacement(PDFDictionaryGetDict(dictionary_, "IRT")))
    return false;
  if (mode == kMarkedComments) return IsMarked();
  // Modes other than the two named here let every remaining comment pass.
  return mode != kTextEdits || subtype_ == "StrikeOut" || subtype_ == "Caret";
}

CommentKind Comment::GetKind() const {
  // The subtype goes before IRT: the struck half of a replacement refers to its caret, yet must
  // stay a strike-out and not become a reply.
  if (subtype_ == "StrikeOut") return kStrikeOutComment;
  if (subtype_ == "Caret") return IsReplacement(dictionary_) ? kReplacementComment : kInsertionComment;
  if (Has("IRT")) return kReplyComment;
  return subtype_ == "Text" ? kNoteComment : kOtherComment;
}

std::vector<FloatRect> Comment::GetQuadRects() const {
  constexpr int kNumbersOfQuad = 8;
  QPD_Array* numbers = PDFDictionaryGetArray(dictionary_, "QuadPoints");
  std::vector<FloatRect> rects;
  // A quad is four corners of two numbers each. An incomplete one at the end is dropped: 20
  // numbers give two rectangles.
  for (int i = 0; i + kNumbersOfQuad <= PDFArrayGetCount(numbers); i += kNumbersOfQuad) {
    // The first and the last corner lie opposite each other.
    rects.push_back({PDFArrayGetNumber(numbers, i), PDFArrayGetNumber(numbers, i + 1),
                     PDFArrayGetNumber(numbers, i + 6), PDFArrayGetNumber(numbers, i + 7)});
    FloatRectNormalize(&rects.back());
  }
  return rects;
}

std::vector<FloatRect> Comment::CollectMarkupRects() const {
  // The caret only marks a spot; the replaced text lies under the strike-out grouped with it. The
  // first such reply decides, by its quads or else by its own rectangle. Without one, the caret's
  // own place is used below.
  if (GetKind() == kReplacementComment) {
    for (const Comment& strikeOut : GetReplies()) {
      if (strikeOut.GetName("RT") != "Group") continue;
      const std::vector<FloatRect> rects = strikeOut.GetQuadRects();
      return rects.empty() ? std::vector{PDFAnnotGetRect(strikeOut.annotation_)} : rects;
    }
  }
  return Has("QuadPoints") ? GetQuadRects() : FindRectOfThread(dictionary_);
}

}  // namespace accessibility_plugin
