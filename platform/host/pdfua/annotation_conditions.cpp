/*
 * Reports failed conditions of annotations to an Examination, which gives access to the document
 * and its structure tree. ExamineAnnotations takes one AnnotationWalk through the pages: each
 * annotation is checked for its kind, those that must be tagged are also checked for their element
 * and text, and the page is checked for its tab order. After the pages, the form elements of the
 * tree are checked once. Some of the lookups at the end also serve the repairs, so that both go by
 * the same needed element type.
 */
#include "platform/host/pdfua/annotation_conditions.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <unordered_map>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

constexpr std::string_view kKnownSubtypes[] = {
    "3D",     "Caret",    "Circle",  "FileAttachment", "FreeText",    "Highlight", "Ink",       "Line",      "Link",
    "Movie",  "PolyLine", "Polygon", "Popup",          "PrinterMark", "Redact",    "RichMedia", "Screen",    "Sound",
    "Square", "Squiggly", "Stamp",   "StrikeOut",      "Text",        "TrapNet",   "Underline", "Watermark", "Widget"};

// The binary search in ExamineTagged needs this order. It goes by character codes, digits before
// letters, so 3D comes first.
static_assert(std::ranges::is_sorted(kKnownSubtypes));

/// True unless the annotation is hidden, lies beside its page, or is there for the printer. Pop-ups must be tagged,
/// too, and so must what shows in print alone. The icon of a note shows even when its box has no extent, and nobody
/// knows where an annotation without any box lies.
bool MustBeTagged(const QPD_Dictionary& annotation, const FloatRect& page) {
  if (annotation.GetInteger("F") & kHidden) return false;
  if (annotation.IsName("Subtype", "PrinterMark") || annotation.IsName("Subtype", "TrapNet")) return false;
  // The gap must be negative: an annotation with a gap of exactly 0 needs no tag.
  return !annotation.GetArray("Rect") || Gap(Ordered(annotation.GetRect("Rect")), page) < 0;
}

/// The media clips that the actions of an annotation play.
std::vector<QPD_Dictionary*> MediaClips(const QPD_Dictionary& annotation) {
  std::vector<QPD_Dictionary*> clips;
  // A clip that several actions play is taken once and so reported once. A null action, as from an
  // entry of AA that is no dictionary, is passed over.
  const auto add = [&](const QPD_Dictionary* action) {
    const QPD_Dictionary* rendition = action ? action->GetDictionary("R") : nullptr;
    QPD_Dictionary* clip = rendition ? rendition->GetDictionary("C") : nullptr;
    if (clip && clip->IsName("S", "MCD") && std::ranges::find(clips, clip) == clips.end()) clips.push_back(clip);
  };
  add(annotation.GetDictionary("A"));
  if (const QPD_Dictionary* triggers = annotation.GetDictionary("AA"))
    for (const auto& [trigger, action] : triggers->Entries()) add(action->Dictionary());
  return clips;
}

/// True when the clip has its texts. "Alt" holds languages and texts by turns.
bool HasClipTexts(const QPD_Dictionary& clip) {
  const QPD_Array* texts = clip.GetArray("Alt");
  // An odd count means a language without its text. With en, Film, de and a blank, the count of 4
  // passes, the text at 1 is good, and the one at 3 gives false.
  if (!texts || texts->Count() == 0 || texts->Count() % 2 != 0) return false;
  for (int i = 1; i < texts->Count(); i += 2)
    if (IsBlank(texts->At(i)->Text())) return false;
  return true;
}

class AnnotationWalk {
 public:
  explicit AnnotationWalk(Examination& examination) : examination_(examination) {}

  void Examine(QPD_Dictionary* page, int index) {
    const QPD_Array* annotations = page->GetArray("Annots");
    // A page without annotations needs no tab order, so it ends here.
    if (!annotations || annotations->Count() == 0) return;
    const FloatRect box = VisibleBox(examination_.Document(), page);
    for (int i = 0; i < annotations->Count(); ++i) {
      QPD_Object* object = annotations->Value(i);
      if (!object || !object->Dictionary()) continue;
      QPD_Dictionary& annotation = *object->Dictionary();
      ExamineKind(annotation);
      if (MustBeTagged(annotation, box)) ExamineTagged(annotation);
    }
    // S is the order of the structure tree, the only one that is accepted.
    if (page->IsName("Tabs", "S")) return;
    examination_.Fail(page->Has("Tabs") ? Condition::kOtherTabOrder : Condition::kNoTabOrder, page,
                      QPD_ValidatorPageLocation{page, index});
  }

 private:
  // The location names the annotation in either case. The subject is what a repair works on, and
  // may be a part of the annotation, such as a clip.
  void Fail(Condition condition, QPD_Dictionary& annotation, QPD_Dictionary* subject = nullptr) {
    examination_.Fail(condition, subject ? subject : &annotation, QPD_ValidatorObjectLocation{&annotation});
  }

  void ExamineKind(QPD_Dictionary& annotation) {
    const std::string_view subtype = annotation.GetBytes("Subtype");
    if (subtype == "TrapNet") Fail(Condition::kTrapNet, annotation);
    if (subtype == "PrinterMark" && ParentOf(annotation)) Fail(Condition::kTaggedPrinterMark, annotation);
    // A mark without an appearance has nothing to check. The first object outside an artifact ends
    // the method, so a mark is reported once however many such objects it has.
    if (const QPD_Form* mark = subtype == "PrinterMark" ? Appearance(examination_.Document(), annotation) : nullptr)
      for (const QPD_PageObject* object : mark->Objects())
        if (!HasTag(object->marks, "Artifact")) return Fail(Condition::kPrinterMarkNoArtifact, annotation);
    if (subtype == "FileAttachment")
      if (QPD_Dictionary* file = annotation.GetDictionary("FS"); file && LacksFileName(*file))
        Fail(Condition::kAttachmentWithoutName, annotation, file);
    for (QPD_Dictionary* clip : MediaClips(annotation)) {
      if (!clip->Value("CT")) Fail(Condition::kClipWithoutType, annotation, clip);
      if (!HasClipTexts(*clip)) Fail(Condition::kClipWithoutText, annotation, clip);
    }
  }

  void ExamineTagged(QPD_Dictionary& annotation) {
    const std::string_view subtype = annotation.GetBytes("Subtype");
    const bool isLink = subtype == "Link";
    const bool isField = subtype == "Widget";
    const QPD_StructElement* parent = ParentOf(annotation);
    const bool hasTag = parent && StandardType(*parent) == NeededType(annotation);
    // The tag must hold in both directions, from the element to the annotation and back by
    // StructParent. LeadsBack uses the tree without a null check, so it may be asked only after
    // hasTag, which is false without a tree.
    if (!hasTag || !LeadsBack(annotation))
      Fail(isLink    ? Condition::kLinkWithoutTag
           : isField ? Condition::kFieldWithoutTag
                     : Condition::kAnnotationWithoutTag,
           annotation);
    const bool hasText = !IsBlank(annotation.GetText("Contents"));
    if (isLink) {
      // For a link only Contents counts; an alternate text of its element does not help.
      if (!hasText) Fail(Condition::kLinkWithoutText, annotation);
      return;
    }
    // A field can have its text in its element or in TU of the field, any other annotation in its
    // element or in Contents.
    const bool isDescribed = parent && !IsBlank(parent->Text(kStructAlternateText));
    const QPD_Dictionary* field = isField ? FieldOf(annotation) : nullptr;
    const bool hasFieldText = field && !IsBlank(field->GetText("TU"));
    if (isField && !isDescribed && !hasFieldText) Fail(Condition::kFieldWithoutText, annotation);
    if (!isField && !isDescribed && !hasText) Fail(Condition::kAnnotationWithoutText, annotation);
    // An unknown subtype passes when it has both a tag and a text. One named Foo with Contents but
    // no element fails twice: as lacking a tag and as unknown.
    if (!std::ranges::binary_search(kKnownSubtypes, subtype) && !(hasTag && (isDescribed || hasText)))
      Fail(Condition::kUnknownAnnotation, annotation);
  }

  /// True when the annotation leads back to its element, since readers go this way. Several annotations can share a
  /// link whose text they have in parts.
  bool LeadsBack(const QPD_Dictionary& annotation) {
    if (!parents_) {
      parents_.emplace();
      for (const auto& [number, value] : NumberTree(examination_.Tree()->Root(), "ParentTree").Entries())
        parents_->emplace(number, value->Dictionary());
    }
    // A missing StructParent becomes -1, since the keys of a parent tree are not negative.
    const auto found = parents_->find(annotation.GetInteger("StructParent", -1));
    const QPD_StructElement* parent =
        found == parents_->end() ? nullptr : examination_.Tree()->FindElement(found->second);
    return parent && StandardType(*parent) == NeededType(annotation) &&
           std::ranges::any_of(parent->Kids(), [&](QPD_StructNode* kid) {
             const QPD_ObjectRef* reference = kid->ObjectReference();
             return reference && reference->Target() == &annotation;
           });
  }

  QPD_StructElement* ParentOf(const QPD_Dictionary& annotation) const {
    const QPD_ObjectRef* reference = examination_.Tree() ? examination_.Tree()->FindObject(&annotation) : nullptr;
    return reference ? reference->Parent() : nullptr;
  }

  Examination& examination_;
  /// The parent tree, read when it is first needed.
  std::optional<std::unordered_map<int, const QPD_Dictionary*>> parents_;
};

bool HoldsOneField(const QPD_StructElement& form) {
  // A second widget, or content beside the first, makes the count of kids differ from 1 and the
  // answer false.
  const QPD_ObjectRef* reference = form.Kids().size() == 1 ? form.Kids().front()->ObjectReference() : nullptr;
  return reference && reference->Target() && reference->Target()->IsName("Subtype", "Widget");
}

/// Examines form elements. One without a role stands for one field and holds nothing else.
void ExamineForms(Examination& examination) {
  if (!examination.Tree()) return;
  ForAllElements(examination.Tree()->Kids(), [&](QPD_StructElement* element) {
    if (StandardType(*element) == "Form" && !element->Attribute("PrintField", "Role") && !HoldsOneField(*element))
      examination.Fail(Condition::kFieldWithoutTag, element);
  });
}

}  // namespace

AnnotationPages PagesOfAnnotations(QPD_Document& document) {
  AnnotationPages pages;
  for (int i = 0; i < document.PageCount(); ++i) {
    const QPD_Array* annotations = document.Page(i)->GetArray("Annots");
    // An annotation that two pages list is given to the later one, as the assignment overwrites.
    for (int k = 0; annotations && k < annotations->Count(); ++k)
      if (QPD_Object* object = annotations->Value(k)) pages[object->Dictionary()] = document.Page(i);
  }
  return pages;
}

std::string_view NeededType(const QPD_Dictionary& annotation) {
  return annotation.IsName("Subtype", "Link") ? "Link" : annotation.IsName("Subtype", "Widget") ? "Form" : "Annot";
}

// A widget without T, such as one button of a radio group, gives its Parent. The search goes one
// step up and no further.
QPD_Dictionary* FieldOf(QPD_Dictionary& widget) { return widget.Has("T") ? &widget : widget.GetDictionary("Parent"); }

QPD_Form* Appearance(QPD_Document& document, const QPD_Dictionary& annotation) {
  const QPD_Dictionary* appearances = annotation.GetDictionary("AP");
  return FormContent(&document, appearances ? appearances->GetStream("N") : nullptr);
}

void ExamineAnnotations(Examination& examination) {
  // One walk serves all pages, so that the parent tree is read at most once.
  AnnotationWalk walk(examination);
  QPD_Document& document = examination.Document();
  for (int i = 0; i < document.PageCount(); ++i) walk.Examine(document.Page(i), i);
  ExamineForms(examination);
}

}  // namespace host
