#include "platform/host/pdfua/annotation_conditions.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <optional>
#include <string_view>
#include <unordered_map>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

constexpr std::string_view kKnownSubtypes[] = {
    "3D",     "Caret",    "Circle",  "FileAttachment", "FreeText",    "Highlight", "Ink",       "Line",      "Link",
    "Movie",  "PolyLine", "Polygon", "Popup",          "PrinterMark", "Redact",    "RichMedia", "Screen",    "Sound",
    "Square", "Squiggly", "Stamp",   "StrikeOut",      "Text",        "TrapNet",   "Underline", "Watermark", "Widget"};

static_assert(std::ranges::is_sorted(kKnownSubtypes));

/// Behind the last kid.
constexpr int kEnd = std::numeric_limits<int>::max();

/// The element type that an annotation must stand in.
std::string_view NeededType(std::string_view subtype) {
  return subtype == "Link" ? "Link" : subtype == "Widget" ? "Form" : "Annot";
}

/// The media clips that the actions of an annotation play.
std::vector<QPD_Dictionary*> MediaClips(const QPD_Dictionary& annotation) {
  std::vector<QPD_Dictionary*> clips;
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

/// "Alt" of a clip holds languages and texts by turns.
bool HasClipTexts(const QPD_Dictionary& clip) {
  const QPD_Array* texts = clip.GetArray("Alt");
  if (!texts || texts->Count() == 0 || texts->Count() % 2 != 0) return false;
  for (int i = 1; i < texts->Count(); i += 2)
    if (IsBlank(texts->At(i)->Text())) return false;
  return true;
}

/// What the appearance of an annotation paints.
std::vector<QPD_PageObject*> Shown(QPD_Document& document, const QPD_Dictionary& annotation) {
  const QPD_Dictionary* appearances = annotation.GetDictionary("AP");
  QPD_Stream* normal = appearances ? appearances->GetStream("N") : nullptr;
  return normal ? FormContent(&document, normal)->Objects() : std::vector<QPD_PageObject*>();
}

class AnnotationWalk {
 public:
  explicit AnnotationWalk(Examination& examination) : examination_(examination) {}

  void Examine(QPD_Dictionary* page, int index) {
    const QPD_Array* annotations = page->GetArray("Annots");
    if (!annotations || annotations->Count() == 0) return;
    const std::vector<QPD_Dictionary*> visible = VisibleAnnotations(examination_.Document(), page);
    for (int i = 0; i < annotations->Count(); ++i) {
      QPD_Object* object = annotations->Value(i);
      if (!object || !object->Dictionary()) continue;
      QPD_Dictionary& annotation = *object->Dictionary();
      ExamineKind(annotation);
      if (std::ranges::find(visible, &annotation) != visible.end()) ExamineVisible(annotation);
    }
    if (page->IsName("Tabs", "S")) return;
    examination_.Fail(page->Has("Tabs") ? Condition::kOtherTabOrder : Condition::kNoTabOrder, page,
                      QPD_ValidatorPageLocation{page, index});
  }

 private:
  void Fail(Condition condition, QPD_Dictionary& annotation, QPD_Dictionary* subject = nullptr) {
    examination_.Fail(condition, subject ? subject : &annotation, QPD_ValidatorObjectLocation{&annotation});
  }

  void ExamineKind(QPD_Dictionary& annotation) {
    const std::string_view subtype = annotation.GetBytes("Subtype");
    if (subtype == "TrapNet") Fail(Condition::kTrapNet, annotation);
    if (subtype == "PrinterMark" && ParentOf(annotation)) Fail(Condition::kTaggedPrinterMark, annotation);
    if (subtype == "PrinterMark")
      for (const QPD_PageObject* object : Shown(examination_.Document(), annotation))
        if (!HasTag(object->marks, "Artifact")) return Fail(Condition::kPrinterMarkNoArtifact, annotation);
    if (subtype == "FileAttachment")
      if (QPD_Dictionary* file = annotation.GetDictionary("FS"); file && LacksFileName(*file))
        Fail(Condition::kAttachmentWithoutName, annotation, file);
    for (QPD_Dictionary* clip : MediaClips(annotation)) {
      if (!clip->Value("CT")) Fail(Condition::kClipWithoutType, annotation, clip);
      if (!HasClipTexts(*clip)) Fail(Condition::kClipWithoutText, annotation, clip);
    }
  }

  void ExamineVisible(QPD_Dictionary& annotation) {
    const std::string_view subtype = annotation.GetBytes("Subtype");
    const bool isLink = subtype == "Link";
    const bool isField = subtype == "Widget";
    const QPD_StructElement* parent = ParentOf(annotation);
    const bool hasTag = parent && StandardType(*parent) == NeededType(subtype);
    if (!hasTag || !LeadsBack(annotation, *parent))
      Fail(isLink    ? Condition::kLinkWithoutTag
           : isField ? Condition::kFieldWithoutTag
                     : Condition::kAnnotationWithoutTag,
           annotation);
    const bool hasText = !IsBlank(annotation.GetText("Contents"));
    if (isLink) {
      if (!hasText) Fail(Condition::kLinkWithoutText, annotation);
      return;
    }
    const bool isDescribed = parent && !IsBlank(parent->Text(kStructAlternateText));
    if (isField && !isDescribed && !HasFieldText(annotation)) Fail(Condition::kFieldWithoutText, annotation);
    if (!isField && !isDescribed && !hasText) Fail(Condition::kAnnotationWithoutText, annotation);
    if (!std::ranges::binary_search(kKnownSubtypes, subtype) && !(hasTag && (isDescribed || hasText)))
      Fail(Condition::kUnknownAnnotation, annotation);
  }

  /// Readers go from the annotation to its element.
  bool LeadsBack(const QPD_Dictionary& annotation, const QPD_StructElement& parent) {
    if (!parents_) {
      parents_.emplace();
      for (const auto& [number, value] : NumberTree(examination_.Tree()->Root(), "ParentTree").Entries())
        parents_->emplace(number, value->Resolve());
    }
    const auto found = parents_->find(annotation.GetInteger("StructParent", -1));
    return found != parents_->end() && found->second == parent.Dict();
  }

  bool HasFieldText(const QPD_Dictionary& widget) const {
    const QPD_FormControl* control = QPD_InteractiveForm::Of(&examination_.Document())->Control(&widget);
    return !IsBlank((control ? *control->Field()->Dict() : widget).GetText("TU"));
  }

  QPD_StructElement* ParentOf(const QPD_Dictionary& annotation) const {
    const QPD_ObjectRef* reference = examination_.Tree() ? examination_.Tree()->FindObject(&annotation) : nullptr;
    return reference ? reference->Parent() : nullptr;
  }

  Examination& examination_;
  /// The parent tree, read when it is first needed.
  std::optional<std::unordered_map<int, const QPD_Object*>> parents_;
};

using Pages = std::unordered_map<const QPD_Object*, QPD_Dictionary*>;

/// Which page shows which annotation.
Pages PagesOfAnnotations(QPD_Document& document) {
  Pages pages;
  for (int i = 0; i < document.PageCount(); ++i) {
    const QPD_Array* annotations = document.Page(i)->GetArray("Annots");
    for (int k = 0; annotations && k < annotations->Count(); ++k) pages[annotations->Value(k)] = document.Page(i);
  }
  return pages;
}

/// Where a new element for something on the page goes: to the end of the document.
void Append(QPD_StructTree& tree, QPD_StructNode* node) {
  QPD_StructElement* document = tree.Kids().empty() ? nullptr : tree.Kids().front()->Element();
  const bool isDocument = document && StandardType(*document) == "Document";
  tree.Insert(node, isDocument ? document : nullptr, kEnd);
}

/// The text that lies under annotations. Those of one page come one after another, and its text is read once.
class TextsUnder {
 public:
  explicit TextsUnder(QPD_Document& document) : document_(document), pages_(PagesOfAnnotations(document)) {}

  std::u16string Of(const QPD_Dictionary& annotation) {
    QPD_Dictionary* page = pages_[&annotation];
    if (!page) return {};
    if (page != page_) {
      text_.emplace(PageOf(&document_, page), nullptr);
      text_->Parse();
      page_ = page;
    }
    std::u16string under;
    for (const auto& [first, count] : text_->RangesIn(Ordered(annotation.GetRect("Rect"))))
      under += text_->Text(first, count);
    std::ranges::replace_if(
        under, [](char16_t c) { return c < u' '; }, u' ');
    return under;
  }

 private:
  QPD_Document& document_;
  Pages pages_;
  QPD_Dictionary* page_ = nullptr;
  std::optional<QPD_TextPage> text_;
};

std::u16string Address(const QPD_Dictionary& link) {
  const QPD_Dictionary* action = link.GetDictionary("A");
  return action ? action->GetText("URI") : std::u16string();
}

/// The first text that says something.
std::u16string FirstOf(const std::vector<std::function<std::u16string()>>& texts) {
  for (const auto& text : texts)
    if (const std::u16string found = text(); !IsBlank(found)) return found;
  return {};
}

}  // namespace

void ExamineAnnotations(Examination& examination) {
  AnnotationWalk walk(examination);
  QPD_Document& document = examination.Document();
  for (int i = 0; i < document.PageCount(); ++i) walk.Examine(document.Page(i), i);
}

void RepairAnnotationTags(QPD_Document& document, const std::vector<Failure>& failures) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document, true);
  const Pages pages = PagesOfAnnotations(document);
  for (const Failure& failure : failures) {
    QPD_ObjectRef* reference = tree->FindObject(failure.subject);
    if (failure.condition == Condition::kTaggedPrinterMark) {
      tree->Remove(reference);
      continue;
    }
    QPD_Dictionary* page = pages.at(failure.subject);
    const std::string_view type = NeededType(failure.subject->GetBytes("Subtype"));
    if (!reference) {
      QPD_StructElement* element = tree->NewElement(type, page);
      Append(*tree, element);
      tree->Insert(tree->NewObjectReference(page, failure.subject), element, kEnd);
      continue;
    }
    QPD_StructElement* parent = reference->Parent();
    const auto place = static_cast<int>(std::ranges::find(parent->Kids(), reference) - parent->Kids().begin());
    if (StandardType(*parent) == type) {
      // Linking it anew writes the way back.
      tree->Remove(reference);
      tree->Insert(reference, parent, place);
      continue;
    }
    QPD_StructElement* element = tree->NewElement(type, page);
    tree->Insert(element, parent, place);
    tree->Insert(reference, element, kEnd);
  }
}

void RepairAnnotationTexts(QPD_Document& document, const std::vector<Failure>& failures) {
  TextsUnder texts(document);
  for (const Failure& failure : failures) {
    QPD_Dictionary& annotation = *failure.subject;
    if (failure.condition == Condition::kFieldWithoutText) {
      const QPD_FormControl* control = QPD_InteractiveForm::Of(&document)->Control(&annotation);
      QPD_Dictionary& field = control ? *control->Field()->Dict() : annotation;
      if (const std::u16string name = field.GetText("T"); !IsBlank(name)) field.Set("TU", NewText(name));
      continue;
    }
    const std::u16string text = FirstOf({[&] { return texts.Of(annotation); }, [&] { return Address(annotation); },
                                         [&] {
                                           const QPD_Dictionary* file = annotation.GetDictionary("FS");
                                           return file ? file->GetText("UF") : std::u16string();
                                         }});
    if (!text.empty()) annotation.Set("Contents", NewText(text));
  }
}

void RepairTabOrder(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) failure.subject->Set("Tabs", NewName("S"));
}

void RepairMediaClips(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) {
    QPD_Dictionary& clip = *failure.subject;
    const QPD_Dictionary* file = clip.GetDictionary("D");
    if (failure.condition == Condition::kClipWithoutText) {
      const std::u16string name =
          FirstOf({[&] { return clip.GetText("N"); }, [&] { return file ? file->GetText("UF") : std::u16string(); },
                   [&] { return file ? file->GetText("F") : std::u16string(); }});
      if (name.empty()) continue;
      // Languages and texts by turns; an empty language is that of the document.
      QPD_Array* texts = NewArray();
      texts->Add(NewString(""));
      texts->Add(NewText(name));
      clip.Set("Alt", texts);
      continue;
    }
    const QPD_Dictionary* streams = file ? file->GetDictionary("EF") : nullptr;
    const QPD_Dictionary* stream = streams ? streams->GetDictionary("F") : nullptr;
    if (stream && !stream->GetBytes("Subtype").empty()) clip.Set("CT", NewString(stream->GetBytes("Subtype")));
  }
}

void MarkPrinterMarks(QPD_Document& document, const std::vector<Failure>& failures) {
  const auto artifact = std::make_shared<const MarkItems>(1, std::make_shared<QPD_ContentMarkItem>("Artifact"));
  for (const Failure& failure : failures)
    for (QPD_PageObject* object : Shown(document, *failure.subject)) object->holder->SetMarks(object, artifact);
}

void RemoveTrapNets(QPD_Document& document, const std::vector<Failure>& failures) {
  const Pages pages = PagesOfAnnotations(document);
  for (const Failure& failure : failures) {
    QPD_Array* annotations = pages.at(failure.subject)->GetArray("Annots");
    for (int i = annotations->Count() - 1; i >= 0; --i)
      if (annotations->Value(i) == failure.subject) annotations->RemoveAt(i);
  }
}

}  // namespace host
