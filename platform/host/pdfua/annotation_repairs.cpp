#include "platform/host/pdfua/annotation_repairs.h"

#include <algorithm>
#include <limits>

#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/pdfua/annotation_conditions.h"
#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/layout_tags.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// The index behind the last kid.
constexpr int kEnd = std::numeric_limits<int>::max();

void TakeOffPage(QPD_Dictionary& page, const QPD_Dictionary* annotation) {
  QPD_Array* annotations = page.GetArray("Annots");
  for (int i = annotations->Count() - 1; i >= 0; --i)
    if (QPD_Object* object = annotations->Value(i); object && object->Dictionary() == annotation)
      annotations->RemoveAt(i);
}

class AnnotationTagger {
 public:
  explicit AnnotationTagger(QPD_Document& document)
      : tree_(*QPD_StructTree::Of(&document, true)), pages_(PagesOfAnnotations(document)), boxes_(document) {}

  void Tag(QPD_Dictionary& annotation) {
    QPD_Dictionary* page = pages_.at(&annotation);
    QPD_ObjectRef* reference = tree_.FindObject(&annotation);
    if (IsLeftover(annotation)) {
      if (reference) tree_.Remove(reference);
      return TakeOffPage(*page, &annotation);
    }
    if (QPD_StructElement* note = ElementOfNote(annotation)) {
      tree_.Insert(reference ? reference : tree_.NewObjectReference(page, &annotation), note, kEnd);
      return;
    }
    const bool isInPlace = reference && StandardType(*reference->Parent()) == NeededType(annotation);
    if (!isInPlace && annotation.IsName("Subtype", "Link"))
      if (QPD_StructElement* link = FindLinkOfText(annotation, page)) {
        tree_.Insert(reference ? reference : tree_.NewObjectReference(page, &annotation), link, kEnd);
        return;
      }
    if (!reference) return TagBesidePage(annotation, page);
    if (!isInPlace) return Enclose(reference);
    // Puts the reference back into its place, which also writes the way back.
    QPD_StructElement* parent = reference->Parent();
    const int place = PlaceOf(reference);
    tree_.Remove(reference);
    tree_.Insert(reference, parent, place);
  }

  void Untag(const QPD_Dictionary& annotation) { tree_.Remove(tree_.FindObject(&annotation)); }

  /// Gives each field below the form an element of its own, with the text that the one for all had.
  void Divide(QPD_StructElement* form) {
    const std::u16string text = form->Text(kStructAlternateText);
    const std::vector<QPD_StructNode*> kids = form->Kids();
    const auto isContent = [](QPD_StructNode* kid) { return kid->MarkedContent() != nullptr; };
    // The element becomes an artifact when it holds only the frame of a field. Office programs tag this frame, but not
    // the field.
    if (!kids.empty() && std::ranges::all_of(kids, isContent) && IsEmpty(boxes_.Around(*form)))
      return form->SetType("Artifact");
    form->SetType(PlainType(*form));
    for (QPD_StructNode* kid : kids) {
      const QPD_ObjectRef* reference = kid->ObjectReference();
      if (!reference || !reference->Target() || !reference->Target()->IsName("Subtype", "Widget")) continue;
      Enclose(kid);
      if (!IsBlank(text)) kid->Parent()->SetText(kStructAlternateText, text);
      // The text goes: over several fields it would hide them.
      form->Dict()->Remove("Alt");
    }
  }

 private:
  /// True for a pop-up whose note is gone, since it has nothing to show.
  static bool IsLeftover(const QPD_Dictionary& annotation) {
    return annotation.IsName("Subtype", "Popup") && !annotation.GetDictionary("Parent") &&
           IsBlank(annotation.GetText("Contents"));
  }

  /// The element of the note that a pop-up belongs to. The pop-up is read with it.
  QPD_StructElement* ElementOfNote(const QPD_Dictionary& annotation) const {
    const QPD_Dictionary* note = annotation.IsName("Subtype", "Popup") ? annotation.GetDictionary("Parent") : nullptr;
    const QPD_ObjectRef* reference = note ? tree_.FindObject(note) : nullptr;
    return reference && StandardType(*reference->Parent()) == "Annot" ? reference->Parent() : nullptr;
  }

  /// The link around the words or the picture that the annotation lies on, made when there is none. It holds them as
  /// far as they stand together. Null without words or picture.
  QPD_StructElement* FindLinkOfText(const QPD_Dictionary& annotation, QPD_Dictionary* page) {
    const std::vector<QPD_StructNode*> text = boxes_.FindIn(page, Ordered(annotation.GetRect("Rect")));
    if (text.empty()) return nullptr;
    for (QPD_StructElement* above = text.front()->Parent(); above; above = above->Parent())
      if (StandardType(*above) == "Link") return above;
    // The link goes around a whole figure, since what is in one is not read.
    QPD_StructNode* first = text.front();
    if (const std::string type = StandardType(*first->Parent()); type == "Figure" || type == "Formula")
      first = first->Parent();
    if (!first->Parent()) return nullptr;
    const std::vector<QPD_StructNode*> siblings = first->Parent()->Kids();
    const auto begin = std::ranges::find(siblings, first);
    QPD_StructElement* link = tree_.NewElement("Link", page);
    tree_.Insert(link, first->Parent(), PlaceOf(first));
    for (auto next = begin; next == begin || (next != siblings.end() && std::ranges::count(text, *next) > 0); ++next)
      tree_.Insert(*next, link, kEnd);
    return link;
  }

  void TagBesidePage(QPD_Dictionary& annotation, QPD_Dictionary* page) {
    const FloatRect box = Ordered(annotation.GetRect("Rect"));
    // A link over two lines of a running title becomes one element, so that it is heard once.
    const std::string target = annotation.IsName("Subtype", "Link") ? LinkTarget(annotation) : std::string();
    const bool isOnNextLine = std::max(box.bottom - lastBox_.top, lastBox_.bottom - box.top) < box.top - box.bottom;
    if (target.empty() || target != lastTarget_ || page != lastBeside_->Page() || !isOnNextLine) {
      lastBeside_ = tree_.NewElement(NeededType(annotation), page);
      PutBesidePage(lastBeside_, page, box);
    }
    lastTarget_ = target;
    lastBox_ = box;
    tree_.Insert(tree_.NewObjectReference(page, &annotation), lastBeside_, kEnd);
  }

  /// Puts a new element in the place of the reference, which then lies in it.
  void Enclose(QPD_StructNode* reference) {
    QPD_StructElement* element =
        tree_.NewElement(NeededType(*reference->ObjectReference()->Target()), reference->Page());
    tree_.Insert(element, reference->Parent(), PlaceOf(reference));
    tree_.Insert(reference, element, kEnd);
  }

  int PlaceOf(QPD_StructNode* node) const {
    const std::vector<QPD_StructNode*>& kids = node->Parent() ? node->Parent()->Kids() : tree_.Kids();
    return static_cast<int>(std::ranges::find(kids, node) - kids.begin());
  }

  /// Puts an element beside its page when it shows nothing in the layout, such as the link of a running title. When it
  /// stands above all that is read on the page, it is read in front of that, and else behind it.
  void PutBesidePage(QPD_StructElement* element, const QPD_Dictionary* page, const FloatRect& box) {
    if (const std::vector<QPD_StructElement*> onPage = tree_.ElementsOn(page); !onPage.empty()) {
      QPD_StructNode* first = IsAboveAll(box, page) ? FindFirstBlock(onPage, page) : nullptr;
      QPD_StructNode* beside = first ? first : BlockAround(onPage.back(), nullptr);
      tree_.Insert(element, beside->Parent(), PlaceOf(beside) + (first ? 0 : 1));
      return;
    }
    QPD_StructElement* document = tree_.Kids().empty() ? nullptr : tree_.Kids().front()->Element();
    const bool isDocument = document && StandardType(*document) == "Document";
    tree_.Insert(element, isDocument ? document : nullptr, kEnd);
  }

  bool IsAboveAll(const FloatRect& box, const QPD_Dictionary* page) {
    constexpr float kFar = 1e6F;
    return boxes_.FindIn(page, {-kFar, box.bottom, kFar, kFar}).empty();
  }

  /// The first block of the page; null when it goes on from the page before.
  static QPD_StructNode* FindFirstBlock(const std::vector<QPD_StructElement*>& onPage, const QPD_Dictionary* page) {
    const auto holdsContent = [](const QPD_StructElement* element) {
      return std::ranges::any_of(element->Kids(), [](QPD_StructNode* kid) { return kid->MarkedContent(); });
    };
    const auto holder = std::ranges::find_if(onPage, holdsContent);
    if (holder == onPage.end()) return nullptr;
    QPD_StructNode* block = BlockAround(*holder, nullptr);
    QPD_StructNode* first = block;
    while (first->Element() && !first->Element()->Kids().empty()) first = first->Element()->Kids().front();
    return first->Page() == page ? block : nullptr;
  }

  QPD_StructTree& tree_;
  AnnotationPages pages_;
  ContentBoxes boxes_;
  /// The last element that was put beside its page, with the goal of its link and its place.
  QPD_StructElement* lastBeside_ = nullptr;
  std::string lastTarget_;
  FloatRect lastBox_;
};

}  // namespace

void RepairAnnotationTags(QPD_Document& document, const std::vector<Failure>& failures) {
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  const auto lacksTag = [&](const Failure& failure) {
    return failure.subject && !failure.subject->IsName("Subtype", "Popup") && !tree->FindObject(failure.subject);
  };
  if (!tree || std::ranges::any_of(failures, lacksTag)) TagByLayout(document);
  AnnotationTagger tagger(document);
  std::vector<QPD_Dictionary*> popups;
  for (const Failure& failure : failures) {
    if (!failure.subject) {
      tagger.Divide(ElementOf(failure));
    } else if (failure.condition == Condition::kTaggedPrinterMark) {
      tagger.Untag(*failure.subject);
    } else if (failure.subject->IsName("Subtype", "Popup")) {
      popups.push_back(failure.subject);
    } else {
      tagger.Tag(*failure.subject);
    }
  }
  // The pop-ups come last, since their notes have a place by now.
  for (QPD_Dictionary* popup : popups) tagger.Tag(*popup);
}

void RepairTabOrder(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) failure.subject->Set("Tabs", NewName("S"));
}

void RepairMediaClips(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) {
    QPD_Dictionary& clip = *failure.subject;
    const QPD_Dictionary* file = clip.GetDictionary("D");
    if (failure.condition == Condition::kClipWithoutText) {
      std::u16string name = clip.GetText("N");
      for (const char* key : {"UF", "F"})
        if (IsBlank(name) && file) name = file->GetText(key);
      if (IsBlank(name)) continue;
      // An array of languages and texts by turns. An empty language is that of the document.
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
  for (const Failure& failure : failures) {
    QPD_Form* mark = Appearance(document, *failure.subject);
    for (QPD_PageObject* object : mark->Objects()) mark->SetMarks(object, artifact);
  }
}

void RemoveTrapNets(QPD_Document& document, const std::vector<Failure>& failures) {
  const AnnotationPages pages = PagesOfAnnotations(document);
  for (const Failure& failure : failures) TakeOffPage(*pages.at(failure.subject), failure.subject);
}

}  // namespace host
