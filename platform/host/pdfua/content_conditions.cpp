/*
 * Checks that everything painted on the pages belongs to an element or is an artifact, and mends
 * the marks where that fails. ExamineContent walks the painted objects and reports failures; the
 * repairs mostly walk the document afresh and do not use the list of failures, except
 * RemoveReferences, which works on the reported dictionaries. Marks and structure tree must change
 * together, since a mark finds its element by its number and the list it stands in. Therefore the
 * repairs that change marks finish with ReleaseEmptySequences, which clears numbers that no longer
 * lead anywhere.
 */
#include "platform/host/pdfua/content_conditions.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_map>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/artifacts.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/layout_tags.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/document_tagger.h"

namespace host {

namespace {

// A number counts only when the tree knows it for this very list, so leftover numbers do not make
// a form a tagged one. Without a tree the answer is false.
bool HoldsTags(const QPD_StructTree* tree, const QPD_PageObjectHolder& list) {
  return tree && std::ranges::any_of(list.Objects(), [&](const QPD_PageObject* object) {
           return object->marks && std::ranges::any_of(*object->marks, [&](const MarkItem& item) {
                    return tree->FindMarkedContent(list.Dict(), item->Mcid());
                  });
         });
}

/// Gives a new number to sequences of elements whose number cannot stand in a parent tree.
class NumberRepair {
 public:
  explicit NumberRepair(QPD_StructTree& tree) : tree_(tree) {}

  // Replaces the marks of one object whose numbers are kMaxMcid or more. It works on a copy and
  // sets it only when something changed.
  void Take(const PaintedObject& painted) {
    MarkItems marks = painted.object->marks ? *painted.object->marks : MarkItems();
    for (MarkItem& item : marks) {
      if (item->Mcid() < kMaxMcid) continue;
      // A sequence can cover several objects, and all of them must get the same new mark to stay
      // one sequence. The map must also be asked before the tree, because Renumber removes the old
      // reference when the first of these objects is met.
      MarkItem& renumbered = renumbered_[item];
      if (!renumbered) renumbered = Renumber(painted, item);
      item = renumbered;
    }
    if (painted.object->marks && marks != *painted.object->marks)
      painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
  }

 private:
  MarkItem Renumber(const PaintedObject& painted, const MarkItem& sequence) {
    QPD_MarkedContentRef* old = tree_.FindMarkedContent(painted.list->Dict(), sequence->Mcid());
    // Without a reference no element would lose anything, so the sequence keeps its mark.
    if (!old) return sequence;
    const int mcid = NewMcid(*painted.list);
    QPD_Object* properties = sequence->Properties()->Clone();
    properties->Dictionary()->Set("MCID", NewInteger(mcid));
    MarkItem renumbered = sequence->Copy();
    renumbered->SetProperties(properties->Dictionary());
    Release(properties);
    QPD_StructElement* element = old->Parent();
    const auto place = std::ranges::find(element->Kids(), old);
    // The new reference goes to the index of the old one, which is removed afterwards, so the
    // order of reading stays: the kids a, old, c become a, new, c.
    tree_.Insert(tree_.NewMarkedContent(painted.page, painted.list->Dict(), mcid), element,
                 static_cast<int>(place - element->Kids().begin()));
    tree_.Remove(old);
    return renumbered;
  }

  // Numbers are counted for each list on its own. The first call starts behind the highest usable
  // number in the marks: with 0 and 4 in use it begins at 5. If the tree already knows 5 for this
  // list, the result is 6, and the next call starts at 7.
  int NewMcid(const QPD_PageObjectHolder& list) {
    const auto [next, isNew] = nextMcid_.try_emplace(&list, 0);
    if (isNew)
      for (const QPD_PageObject* object : list.Objects())
        for (const MarkItem& item : object->marks ? *object->marks : MarkItems())
          if (item->Mcid() < kMaxMcid) next->second = std::max(next->second, item->Mcid() + 1);
    while (tree_.FindMarkedContent(list.Dict(), next->second)) ++next->second;
    return next->second++;
  }

  QPD_StructTree& tree_;
  std::map<const QPD_PageObjectHolder*, int> nextMcid_;
  std::map<MarkItem, MarkItem> renumbered_;
};

/// Takes the numbers off empty sequences, which nobody visits. When the content around them has got new marks, they
/// would still have its former numbers.
void ReleaseEmptySequences(QPD_Document& document, const QPD_StructTree& tree) {
  // Handles one list, of a page or of a form within it, since numbers have a meaning only together
  // with their list.
  const auto release = [&](QPD_PageObjectHolder* list) {
    const auto leadsNowhere = [&](const MarkItem& item) {
      return item->Mcid() >= 0 && !tree.FindMarkedContent(list->Dict(), item->Mcid());
    };
    // The loop goes over a copy of the list, so it does not depend on what SetMarks does to the
    // original.
    for (QPD_PageObject* object : std::vector(list->Objects())) {
      if (object->Type() != kPageObjectEmptyMark || !object->marks) continue;
      MarkItems left = *object->marks;
      // An object without such numbers is left as it is. If 2 is known and 3 is not, the marks 2
      // and 3 become 2 alone, while a lone 3 is replaced by an artifact.
      if (std::erase_if(left, leadsNowhere) == 0) continue;
      // Inside tagged content the sequence does not become an artifact, which would cut that content in two.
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
  // The mark is replaced by a changed copy in all objects of the list that carry it, so that they
  // still share one sequence.
  const MarkItem renamed = sequence->Copy();
  renamed->tag = element.Type();
  for (QPD_PageObject* object : std::vector(list.Objects())) {
    if (!object->marks || std::ranges::count(*object->marks, sequence) == 0) continue;
    MarkItems marks = *object->marks;
    std::ranges::replace(marks, sequence, renamed);
    list.SetMarks(object, std::make_shared<const MarkItems>(std::move(marks)));
  }
}

}  // namespace

// Looks at the document in three steps: whether there is a structure and each page can be tagged,
// whether elements are artifacts themselves, and then each painted object. Objects are reported
// with their box on the page, so that people can find the place.
void ExamineContent(Examination& examination) {
  QPD_Document& document = examination.Document();
  // Blank pages need a structure, too, and nobody knows what a page shows whose content cannot be read.
  if (!examination.Tree() || examination.Tree()->Kids().empty() || document.PageCount() == 0)
    examination.Fail(Condition::kUntaggedContent);
  for (int i = 0; i < document.PageCount(); ++i)
    if (!DocumentTagger::CanTag(&document, i))
      examination.Fail(Condition::kUntaggedContent, nullptr, QPD_ValidatorPageLocation{document.Page(i), i});
  if (examination.Tree())
    ForAllElements(examination.Tree()->Kids(), [&](QPD_StructElement* element) {
      if (IsArtifact(*element)) examination.Fail(Condition::kTagInArtifact, element);
    });
  /// Tells for each form that was painted whether it holds tags, or says so.
  std::unordered_map<const QPD_Stream*, bool> forms;
  ForAllObjects(document, examination.Tree(), [&](const PaintedObject& painted) {
    const QPD_ValidatorContentLocation place{painted.pageIndex, painted.toPage.Box(painted.object->Box())};
    const auto fail = [&](Condition condition, QPD_Dictionary* subject = nullptr) {
      examination.Fail(condition, subject, place);
    };
    // The contradicting mark tells the direction: if it is the artifact, that stands inside a tag,
    // and otherwise a tag stands inside an artifact.
    if (painted.contradiction)
      fail(painted.contradiction->tag == "Artifact" ? Condition::kArtifactInTag : Condition::kTagInArtifact);
    if (painted.object->Type() == kPageObjectForm) {
      const auto* object = static_cast<const FormObject*>(painted.object);
      QPD_Form* form = object->Form();
      if (!form) {
        // The form paints itself. When it holds tags, readers of the structure would meet these again.
        if (const auto known = forms.find(object->Stream()); known != forms.end() && known->second)
          fail(Condition::kRepeatedTaggedForm, object->Stream()->Dict());
        return;
      }
      // Content that cannot be written back cannot receive marks either, so it counts as untagged.
      if (!form->CanWrite()) fail(Condition::kUntaggedContent);
      if (form->Dict()->Has("Ref")) fail(Condition::kReferenceForm, form->Dict());
      const bool holdsTags = form->Dict()->Has("StructParents") || HoldsTags(examination.Tree(), *form);
      // The first painting is only recorded, and later ones are failures if the form is tagged:
      // three paintings give two failures. The entry is made for untagged forms too, as the
      // insertion comes first in the test.
      if (!forms.emplace(form->Stream(), holdsTags).second && holdsTags)
        fail(Condition::kRepeatedTaggedForm, form->Dict());
      // The form object itself needs neither tag nor artifact, so it does not reach the last
      // check.
      return;
    }
    if (!painted.element && !painted.isArtifact) fail(Condition::kUntaggedContent);
  });
}

void RepairMarks(QPD_Document& document, const std::vector<Failure>&) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  // This comes first so that the walk below judges the marks by the tree as this call leaves it.
  if (tree) TakeOutArtifacts(document, *tree);
  // The marks are gathered before any is changed. The set holds a sequence once for its list,
  // however many objects it covers.
  std::set<std::pair<QPD_PageObjectHolder*, MarkItem>> wrong;
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    if (!painted.contradiction) return;
    if (painted.contradiction->tag == "Artifact") {
      wrong.emplace(painted.list, painted.contradiction);
      return;
    }
    // The artifact around tagged content goes, and the content stays.
    for (const MarkItem& item : *painted.object->marks)
      if (item->tag == "Artifact") wrong.emplace(painted.list, item);
  });
  for (const auto& [list, item] : wrong) {
    // An artifact whose number leads to an element is really content of that element. It gets the
    // element's type as its tag and stays in the structure, while a mark that leads nowhere is
    // taken off.
    const QPD_MarkedContentRef* reference = tree ? tree->FindMarkedContent(list->Dict(), item->Mcid()) : nullptr;
    reference ? Rename(*list, item, *reference->Parent()) : list->RemoveMark(item);
  }
  if (tree) ReleaseEmptySequences(document, *tree);
}

// Numbers that are too high are replaced first, while their references can still be found, and
// only then does TagByLayout work on the content.
void TagContent(QPD_Document& document, const std::vector<Failure>&) {
  if (QPD_StructTree* tree = QPD_StructTree::Of(&document)) {
    NumberRepair numbers(*tree);
    ForAllObjects(document, tree, [&](const PaintedObject& painted) { numbers.Take(painted); });
  }
  TagByLayout(document);
  // The tree is fetched again because there may have been none at the beginning. This line relies
  // on TagByLayout leaving one behind.
  ReleaseEmptySequences(document, *QPD_StructTree::Of(&document));
}

// ExamineContent takes the StructParents entry alone as a sign of tags. Removing it from painted
// forms without any lets them be painted repeatedly, while a form whose numbers lead into the tree
// keeps its entry.
void ReleaseForms(QPD_Document& document, const std::vector<Failure>&) {
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    const auto* object = AsForm(painted.object);
    QPD_Form* form = object ? object->Form() : nullptr;
    if (form && form->Dict()->Has("StructParents") && !HoldsTags(tree, *form)) form->Dict()->Remove("StructParents");
  });
}

// Expects failures of kReferenceForm, whose subject is the dictionary of the form. A form that is
// painted several times can appear in the list more than once.
void RemoveReferences(QPD_Document&, const std::vector<Failure>& failures) {
  for (const Failure& failure : failures) failure.subject->Remove("Ref");
}

}  // namespace host
