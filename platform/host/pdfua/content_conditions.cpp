#include "platform/host/pdfua/content_conditions.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_map>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/document_tagger.h"
#include "platform/host/tagging/word_separator.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/shown_content.h"

namespace host {

namespace {

bool HoldsTags(const QPD_StructTree* tree, const QPD_PageObjectHolder& list) {
  return tree && std::ranges::any_of(list.Objects(), [&](const QPD_PageObject* object) {
           return object->marks && std::ranges::any_of(*object->marks, [&](const MarkItem& item) {
                    return tree->FindMarkedContent(list.Dict(), item->Mcid());
                  });
         });
}

/// Both lie in one replacement text, which each piece would say if it were torn apart.
bool ShareReplacement(const QPD_PageObject& object, const QPD_PageObject* other) {
  return object.marks && other && other->marks && std::ranges::any_of(*object.marks, [&](const MarkItem& item) {
           return item->Mcid() < 0 && item->ReplacesText() && std::ranges::count(*other->marks, item) > 0;
         });
}

/// Makes elements for content that has none, beside those of the content before it.
class ContentTagger {
 public:
  explicit ContentTagger(QPD_StructTree& tree) : tree_(tree) {}

  /// Gives sequences of elements whose numbers no parent tree can hold other ones.
  void Renumber(const PaintedObject& painted) {
    MarkItems marks = painted.object->marks ? *painted.object->marks : MarkItems();
    for (MarkItem& item : marks) {
      if (item->Mcid() < kMaxMcid) continue;
      MarkItem& renumbered = renumbered_[item];
      if (!renumbered) renumbered = Renumber(painted, item);
      item = renumbered;
    }
    if (painted.object->marks && marks != *painted.object->marks)
      painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
  }

  void Take(const PaintedObject& painted) {
    const PageObjectType type = painted.object->Type();
    if (painted.element) last_ = painted.element;
    // What a form holds is marked inside.
    if (painted.element || painted.isArtifact || type == kPageObjectForm || !painted.list->CanWrite()) {
      sequence_ = nullptr;
      return;
    }
    const bool isImage = type == kPageObjectImage || type == kPageObjectInlineImage;
    const int index = painted.list->IndexOf(painted.object);
    const bool isText = (type == kPageObjectText && !ShowsNothing(*painted.object)) ||
                        ShareReplacement(*painted.object, painted.list->At(index + 1));
    const std::string tag = isImage ? "Figure" : isText ? "P" : "Artifact";
    // An empty sequence in between, which nobody visits, would cut this one in two.
    const bool follows = painted.list->At(index - 1) == previous_;
    const bool goesOn =
        sequence_ && follows && ((sequence_->tag == tag && !isImage) || ShareReplacement(*painted.object, previous_));
    if (!goesOn) Begin(painted, tag);
    previous_ = painted.object;

    MarkItems marks{sequence_};
    if (painted.object->marks)
      for (const MarkItem& item : *painted.object->marks)
        if (item->Mcid() < 0) marks.push_back(item);
    painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
    // A blank in a replacement text would be replaced, too.
    if (type == kPageObjectText && sequence_->tag == "P" &&
        std::ranges::none_of(*painted.object->marks, &QPD_ContentMarkItem::ReplacesText))
      texts_.back().emplace_back(static_cast<const TextObject*>(painted.object), painted.toPage);
  }

  /// Puts blanks between words of the new elements that only a gap or the end of a line parts.
  void SeparateWords(QPD_Document& document) {
    for (const std::vector<PlacedText>& texts : texts_) {
      std::vector<WordSeparator::Parts> replacements = document.Part<WordSeparator>().Separate(texts, false);
      for (size_t i = 0; i < texts.size(); ++i)
        if (!replacements[i].empty()) Replace(*texts[i].object, replacements[i]);
    }
  }

 private:
  MarkItem Renumber(const PaintedObject& painted, const MarkItem& sequence) {
    QPD_MarkedContentRef* old = tree_.FindMarkedContent(painted.list->Dict(), sequence->Mcid());
    if (!old) return sequence;
    const int mcid = NewMcid(*painted.list);
    QPD_Object* properties = sequence->Properties()->Clone();
    properties->Dictionary()->Set("MCID", NewInteger(mcid));
    MarkItem renumbered = sequence->Copy();
    renumbered->SetProperties(properties->Dictionary());
    Release(properties);
    QPD_StructElement* element = old->Parent();
    const auto place = std::ranges::find(element->Kids(), old);
    tree_.Insert(tree_.NewMarkedContent(painted.page, painted.list->Dict(), mcid), element,
                 static_cast<int>(place - element->Kids().begin()));
    tree_.Remove(old);
    return renumbered;
  }

  static void Replace(const TextObject& text, WordSeparator::Parts& parts) {
    uint64_t last = text.position;
    for (std::unique_ptr<TextObject>& part : parts) last = text.holder->Insert(last, part.release());
    text.holder->Remove(text.position);
  }

  void Begin(const PaintedObject& painted, const std::string& tag) {
    sequence_ = std::make_shared<QPD_ContentMarkItem>(tag);
    if (tag == "Artifact") return;
    texts_.emplace_back();
    const int mcid = NewMcid(*painted.list);
    QPD_Dictionary* properties = NewDictionary();
    properties->Set("MCID", NewInteger(mcid));
    sequence_->SetProperties(properties);
    Release(properties);
    QPD_StructElement* element = tree_.NewElement(tag, painted.page);
    InsertBehindLast(element);
    tree_.Insert(tree_.NewMarkedContent(painted.page, painted.list->Dict(), mcid), element, 0);
    last_ = element;
  }

  int NewMcid(const QPD_PageObjectHolder& list) {
    const auto [next, isNew] = nextMcid_.try_emplace(&list, 0);
    if (isNew)
      for (const QPD_PageObject* object : list.Objects())
        for (const MarkItem& item : object->marks ? *object->marks : MarkItems())
          if (item->Mcid() < kMaxMcid) next->second = std::max(next->second, item->Mcid() + 1);
    while (tree_.FindMarkedContent(list.Dict(), next->second)) ++next->second;
    return next->second++;
  }

  /// Next to the block that the last content belongs to.
  void InsertBehindLast(QPD_StructElement* element) {
    const std::set<std::string_view> groups{"", "Document", "Part", "Art", "Sect", "Div"};
    QPD_StructElement* block = last_;
    const auto isInGroup = [&] { return groups.contains(block->Parent() ? StandardType(*block->Parent()) : ""); };
    while (block && !isInGroup()) block = block->Parent();
    QPD_StructElement* parent = block ? block->Parent() : nullptr;
    const std::vector<QPD_StructNode*>& kids = parent ? parent->Kids() : tree_.Kids();
    // Before any content the element goes to the front of the document.
    if (!block && !kids.empty() && StandardType(*kids.front()->Element()) == "Document") {
      tree_.Insert(element, kids.front()->Element(), 0);
      return;
    }
    const auto place = std::ranges::find(kids, block);
    tree_.Insert(element, parent, block ? static_cast<int>(place - kids.begin()) + 1 : 0);
  }

  QPD_StructTree& tree_;
  QPD_StructElement* last_ = nullptr;
  /// The sequence that neighbours join.
  MarkItem sequence_;
  const QPD_PageObject* previous_ = nullptr;
  std::map<const QPD_PageObjectHolder*, int> nextMcid_;
  std::map<MarkItem, MarkItem> renumbered_;
  /// Of each new element.
  std::vector<std::vector<PlacedText>> texts_;
};

/// PDF/UA-1 has no such elements: readers take them for something else, and read what is meant to be silent.
bool IsArtifact(const QPD_StructElement& element) {
  return element.Type() == "Artifact" || StandardType(element) == "Artifact";
}

bool LiesInArtifact(const QPD_StructElement* element) {
  while (element && !IsArtifact(*element)) element = element->Parent();
  return element;
}

/// Takes such elements out of the structure. Their content becomes what they say.
void TakeOutArtifacts(QPD_Document& document, QPD_StructTree& tree) {
  std::map<MarkItem, MarkItem> artifacts;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    MarkItems marks = painted.object->marks ? *painted.object->marks : MarkItems();
    for (MarkItem& item : marks) {
      const QPD_MarkedContentRef* reference = tree.FindMarkedContent(painted.list->Dict(), item->Mcid());
      if (!reference || !LiesInArtifact(reference->Parent())) continue;
      MarkItem& artifact = artifacts[item];
      if (!artifact) artifact = std::make_shared<QPD_ContentMarkItem>("Artifact");
      item = artifact;
    }
    if (painted.object->marks && marks != *painted.object->marks)
      painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
  });
  std::vector<QPD_StructElement*> elements;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    if (IsArtifact(*element)) elements.push_back(element);
  });
  for (QPD_StructElement* element : elements) tree.Remove(element);
}

/// Nobody visits empty sequences. Where the content around them has new marks, they would bear its former numbers.
void ReleaseEmptySequences(QPD_Document& document, const QPD_StructTree& tree) {
  const auto release = [&](QPD_PageObjectHolder* list) {
    const auto leadsNowhere = [&](const MarkItem& item) {
      return item->Mcid() >= 0 && !tree.FindMarkedContent(list->Dict(), item->Mcid());
    };
    for (QPD_PageObject* object : std::vector(list->Objects())) {
      if (object->Type() != kPageObjectEmptyMark || !object->marks) continue;
      MarkItems left = *object->marks;
      if (std::erase_if(left, leadsNowhere) == 0) continue;
      // Within tagged content it stays there: an artifact would cut that in two.
      if (std::ranges::none_of(left, [](const MarkItem& item) { return item->Mcid() >= 0; }))
        left = {std::make_shared<QPD_ContentMarkItem>("Artifact")};
      list->SetMarks(object, std::make_shared<const MarkItems>(std::move(left)));
    }
  };
  for (int i = 0; i < document.PageCount(); ++i)
    if (QPD_PageObjectHolder* content = PageContent(&document, document.Page(i))) ForAllLists(content, release);
}

/// Gives a sequence of an element the tag of that element.
void Rename(QPD_PageObjectHolder& list, const MarkItem& sequence, const QPD_StructElement& element) {
  const MarkItem renamed = sequence->Copy();
  renamed->tag = element.Type();
  for (QPD_PageObject* object : std::vector(list.Objects())) {
    if (!object->marks || std::ranges::count(*object->marks, sequence) == 0) continue;
    MarkItems marks = *object->marks;
    std::ranges::replace(marks, sequence, renamed);
    list.SetMarks(object, std::make_shared<const MarkItems>(std::move(marks)));
  }
}

/// Somebody has said of content that it belongs to an element, or of text that it is an artifact. Where only comments
/// have tags, nobody has.
bool IsContentSorted(QPD_Document& document, const QPD_StructTree* tree) {
  bool isSorted = false;
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    isSorted |= painted.element || (painted.isArtifact && painted.object->Type() == kPageObjectText);
  });
  return isSorted;
}

/// The alternate texts of elements that hold annotations.
std::map<QPD_Dictionary*, std::u16string> TextsOfAnnotations(const QPD_StructTree& tree) {
  std::map<QPD_Dictionary*, std::u16string> texts;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    const std::u16string text = element->Text(kStructAlternateText);
    for (QPD_StructNode* kid : element->Kids())
      if (const QPD_ObjectRef* reference = kid->ObjectReference(); reference && !text.empty())
        texts.emplace(reference->Target(), text);
  });
  return texts;
}

void TagByLayout(QPD_Document& document) {
  const auto texts = TextsOfAnnotations(*QPD_StructTree::Of(&document, true));
  DocumentTagger tagger(&document);
  for (int i = 0; i < document.PageCount(); ++i)
    if (DocumentTagger::CanTag(&document, i)) tagger.TagPage(i);
  tagger.Finish();
  const QPD_StructTree* tree = QPD_StructTree::Of(&document, true);
  for (const auto& [annotation, text] : texts)
    if (const QPD_ObjectRef* reference = tree->FindObject(annotation))
      reference->Parent()->SetText(kStructAlternateText, text);
}

}  // namespace

void ExamineContent(Examination& examination) {
  QPD_Document& document = examination.Document();
  // Blank pages need a structure too, and nobody knows what a page shows whose content cannot be read.
  if (!examination.Tree() || examination.Tree()->Kids().empty() || document.PageCount() == 0)
    examination.Fail(Condition::kUntaggedContent);
  for (int i = 0; i < document.PageCount(); ++i)
    if (!DocumentTagger::CanTag(&document, i))
      examination.Fail(Condition::kUntaggedContent, nullptr, QPD_ValidatorPageLocation{document.Page(i), i});
  if (examination.Tree())
    ForAllElements(examination.Tree()->Kids(), [&](QPD_StructElement* element) {
      if (IsArtifact(*element)) examination.Fail(Condition::kTagInArtifact, element);
    });
  /// Whether the forms that were painted hold tags, or say so.
  std::unordered_map<const QPD_Stream*, bool> forms;
  ForAllObjects(document, examination.Tree(), [&](const PaintedObject& painted) {
    const QPD_ValidatorContentLocation place{painted.pageIndex, painted.toPage.Box(painted.object->Box())};
    const auto fail = [&](Condition condition, QPD_Dictionary* subject = nullptr) {
      examination.Fail(condition, subject, place);
    };
    if (painted.contradiction)
      fail(painted.contradiction->tag == "Artifact" ? Condition::kArtifactInTag : Condition::kTagInArtifact);
    if (painted.object->Type() == kPageObjectForm) {
      const auto* object = static_cast<const FormObject*>(painted.object);
      QPD_Form* form = object->Form();
      if (!form) {
        // It paints itself; readers of the structure meet it again.
        if (const auto known = forms.find(object->Stream()); known != forms.end() && known->second)
          fail(Condition::kRepeatedTaggedForm, object->Stream()->Dict());
        return;
      }
      if (!form->CanWrite()) fail(Condition::kUntaggedContent);
      if (form->Dict()->Has("Ref")) fail(Condition::kReferenceForm, form->Dict());
      const bool holdsTags = form->Dict()->Has("StructParents") || HoldsTags(examination.Tree(), *form);
      if (!forms.emplace(form->Stream(), holdsTags).second && holdsTags)
        fail(Condition::kRepeatedTaggedForm, form->Dict());
      return;
    }
    if (!painted.element && !painted.isArtifact) fail(Condition::kUntaggedContent);
  });
}

void RepairMarks(QPD_Document& document, const std::vector<Failure>&) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (tree) TakeOutArtifacts(document, *tree);
  std::set<std::pair<QPD_PageObjectHolder*, MarkItem>> wrong;
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    if (!painted.contradiction) return;
    if (painted.contradiction->tag == "Artifact") {
      wrong.emplace(painted.list, painted.contradiction);
      return;
    }
    // Tagged content stays; the artifact around it goes.
    for (const MarkItem& item : *painted.object->marks)
      if (item->tag == "Artifact") wrong.emplace(painted.list, item);
  });
  for (const auto& [list, item] : wrong) {
    const QPD_MarkedContentRef* reference = tree ? tree->FindMarkedContent(list->Dict(), item->Mcid()) : nullptr;
    reference ? Rename(*list, item, *reference->Parent()) : list->RemoveMark(item);
  }
  if (tree) ReleaseEmptySequences(document, *tree);
}

void TagContent(QPD_Document& document, const std::vector<Failure>&) {
  QPD_StructTree* old = QPD_StructTree::Of(&document);
  if (old) {
    ContentTagger numbers(*old);
    ForAllObjects(document, old, [&](const PaintedObject& painted) { numbers.Renumber(painted); });
  }
  if (!old || old->Kids().empty() || !IsContentSorted(document, old)) TagByLayout(document);
  QPD_StructTree* tree = QPD_StructTree::Of(&document, true);
  ContentTagger tagger(*tree);
  ForAllObjects(document, tree, [&](const PaintedObject& painted) { tagger.Take(painted); });
  tagger.SeparateWords(document);
  ReleaseEmptySequences(document, *tree);
  MarkAsTagged(document);
}

void ReleaseForms(QPD_Document& document, const std::vector<Failure>&) {
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    const auto* object = dynamic_cast<const FormObject*>(painted.object);
    QPD_Form* form = object ? object->Form() : nullptr;
    if (form && form->Dict()->Has("StructParents") && !HoldsTags(tree, *form)) form->Dict()->Remove("StructParents");
  });
}

void RemoveReferences(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) failure.subject->Remove("Ref");
}

}  // namespace host
