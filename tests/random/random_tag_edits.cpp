/*
 * Draws edits of the tag tree and the pages from one seeded generator and checks after each step
 * that the tree, the engine's nodes and the marks on the pages still agree. TryRandomTagEdits
 * drives the run: it applies Edit, Convert and EditPages, keeps the text of State for each undo
 * step, then undoes and redoes and compares the texts by their place in the list. The faults
 * counted when a RandomTagEdits is made are the baseline, so a file that starts with faults can be
 * used. Since the draws share one generator, adding or removing one shifts the later edits of a
 * seed.
 */
#include "tests/random/random_tag_edits.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/check/alternate_text.h"
#include "engine/content/content_marks.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/host/application/page.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/text/text.h"
#include "tests/random/random_conversion.h"
#include "tests/support/census.h"
#include "tests/support/outside_view.h"
#include "tests/support/tagged_file.h"

namespace test {

using namespace lumarch;

namespace {

constexpr const char16_t* kTypes[] = {u"P", u"H1", u"Span", u"Sect", u"Figure", u"Caption", u"TD"};

/// Every list of page objects of the document once.
void ForEachList(QN_Document& document, const std::function<void(QPD_Page*, QPD_PageObjectHolder*)>& action) {
  // A list reached again is skipped. Otherwise State would append its marks twice and
  // CountWrongSequences would count its faults twice.
  std::set<QPD_PageObjectHolder*> seen;
  for (int i = 0; i < document.Pdf()->PageCount(); ++i) {
    QPD_Page* page = document.Page(i) ? document.Page(i)->Content() : nullptr;
    ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
      if (seen.insert(list).second) action(page, list);
    });
  }
}

/// Of the page, or of the form whose dictionary it is.
uint32_t NumberOf(QPD_Dictionary* content) {
  // A form's dictionary belongs to its stream and has number 0 itself, so the number of the
  // container is taken. A dictionary with number 0 must therefore have a container.
  if (!content) return 0;
  return content->number ? content->number : content->container->number;
}

// Writes a node and then its kids, depth first. An element P with title A, alternate text B, no ID
// and one reference to MCID 3 in object 12 reads P#"A/B" 12:3, set in angle brackets. A node that
// is no element is cast to a content reference unchecked.
void Describe(const QPD_StructNode& node, std::string& text) {
  if (node.Kind() != kStructElement) {
    const auto& reference = static_cast<const host::ContentReference&>(node);
    text += ' ' + std::to_string(NumberOf(reference.Named())) + ':' + std::to_string(reference.Mcid());
    return;
  }
  const auto& element = static_cast<const QPD_StructElement&>(node);
  text += "\n<" + element.Type() + '#' + std::string(element.Id()) + '"' +
          text::ToUtf8(element.Text(kStructTitle) + u'/' + element.Text(kStructAlternateText)) + '"';
  for (const QPD_StructNode* kid : element.Kids()) Describe(*kid, text);
  text += '>';
}

// Without a tree the text is empty, which State can compare like any other, for instance before
// the first edit has made a structure.
std::string Describe(const QPD_StructTree* tree) {
  std::string text;
  if (tree)
    for (const QPD_StructNode* kid : tree->Kids()) Describe(*kid, text);
  return text;
}

}  // namespace

// CountFaults already reads document_, so that member must stay declared before faultsAtStart_.
RandomTagEdits::RandomTagEdits(QN_Document& document, unsigned seed)
    : document_(document), random_(seed), faultsAtStart_(CountFaults()) {}

std::string RandomTagEdits::Convert() { return ConvertAtRandom(document_, random_); }

// The lower bound of 1 keeps Pick from dividing by zero when there are no pages.
QPD_Page* RandomTagEdits::PickPage() {
  QN_Page* page = document_.Page(Pick(std::max(document_.Pdf()->PageCount(), 1)));
  return page ? page->Content() : nullptr;
}

// Needs a document with a structure. Edit makes one before it comes here, and CountFaults returns
// before CountLostNodes when there is none.
CTagTree& RandomTagEdits::Tree() const { return *FindTagTree(document_.Pdf()); }

// Walks down one to six levels from the root and stops early at a leaf, when PickKid draws none,
// or, for isElement, before a kid that is no element. The root itself can be the answer, and the
// result is never null as long as the tree has a root.
RandomTagEdits::Node RandomTagEdits::PickNode(bool isElement) {
  Node node = Tree().GetRoot();
  for (int steps = 1 + Pick(6); steps > 0 && node->GetChildCount() > 0; --steps) {
    const Node kid = PickKid(node);
    if (!kid || (isElement && kid->GetKind() != kStructElement)) break;
    node = kid;
  }
  return node;
}

// With three kids the draw is 0 to 3, and 3 gives null. With no kids it is still Pick(1), so there
// is no division by zero.
RandomTagEdits::Node RandomTagEdits::PickKid(const Node& parent) {
  // One place more than there are kids: none.
  return parent->GetChild(Pick(parent->GetChildCount() + 1));
}

// Takes up to five objects of a single list, in ascending order. The answer is empty when the page
// has no list or the chosen list has no objects.
std::vector<PageObjectLocation> RandomTagEdits::PickObjects() {
  std::vector<PageObjectLocation> objects;
  QPD_Page* page = PickPage();
  std::vector<QPD_PageObjectHolder*> lists;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) { lists.push_back(list); });
  if (lists.empty()) return objects;
  QPD_PageObjectHolder* list = lists[Pick(lists.size())];
  const std::vector<ListedObject> listed = ListObjects(list);
  if (listed.empty()) return objects;
  // Three times in four the next object is the neighbour, otherwise two are left out. From index
  // 2, the draws 1 and 0 give the objects 2, 3 and 6, so selections with gaps occur too. The end
  // of the list cuts the selection short.
  size_t index = Pick(listed.size());
  for (int count = 1 + Pick(5); count > 0 && index < listed.size(); --count) {
    objects.push_back({page, list, listed[index].position});
    index += Pick(4) ? 1 : 3;
  }
  return objects;
}

std::string RandomTagEdits::Edit() {
  // Without a structure there is nothing to pick from, so this edit only creates the root, and the
  // next one can draw nodes.
  if (!QPD_StructTree::Of(document_.Pdf())) {
    if (const auto tree = GetOrCreateTagTree(document_.Pdf())) tree->CreateRootElement();
    return "begin";
  }
  CTagTree& tree = Tree();
  // The two are drawn independently: element is the root or an element, node may also be content.
  // A move or merge can thus name the same node twice, or a node and its own descendant.
  const Node element = PickNode(true);
  const Node node = PickNode(false);
  const std::u16string type = kTypes[Pick(std::size(kTypes))];
  // Tagging has three of the twelve draws, each other case one.
  switch (Pick(12)) {
    case 0:
      tree.CreateNode({{element, PickKid(element), nullptr}, u"New", type});
      return "create";
    case 1:
    case 2:
    case 3:
      tree.TagPageContent(PickObjects(), element, PickKid(element));
      return "tag";
    case 4:
      tree.MoveNodes({node, PickNode(false)}, element, PickKid(element));
      return "move";
    case 5:
      tree.MergeNodesInto(node, element, PickKid(element));
      return "merge";
    // A node for which CollectContentKids finds four is deleted for certain, one with five about
    // once in fifty. The name is the same when nothing is deleted.
    case 6: {
      // Seldom much at once, or little is left for the next edits.
      if (CollectContentKids(node).size() < 5 || Pick(50) == 0) tree.DeleteNodes({node});
      return "delete";
    }
    case 7:
      element->SetType(type);
      return "type";
    case 8:
      GiveText(document_.Pdf(), element, Pick(2) ? kStructTitle : kStructAlternateText, u"Text " + type);
      return "text";
    case 9:
      // Seven types give only seven IDs, such as PP or H1H1, so elements soon ask for an ID that
      // is already taken.
      element->SetID(type + type);
      return "id";
    case 10: {
      QPD_Page* page = PickPage();
      const HostHolder<PDFAnnotListRelease> annotations(PDFAnnotListNew(page));
      const int count = PDFAnnotListCount(annotations);
      QPD_Annot* annotation = count ? PDFAnnotListGetAt(annotations, Pick(count)) : nullptr;
      if (annotation) tree.AddContentItems({{PDFAnnotGetDict(annotation), page}}, element, PickKid(element));
      return "attach";
    }
    default:
      // Only marked content can lose its marks here. For other kinds element is handed on instead
      // of node, because node may be a reference to an object.
      if (node->GetKind() == kStructMarkedContent) {
        tree.RemoveContentMarks({node}, 1, 0);
      } else {
        tree.DeleteNodesInTreeOrder({element});
      }
      return "artifact or empty";
  }
}

std::string RandomTagEdits::EditPages(bool deletes) {
  const int count = document_.Pdf()->PageCount();
  if (count == 0) return "no page";
  const int page = Pick(count);
  // Deletion is drawn only with more than two pages, so it leaves at least two. With two pages or
  // fewer the draw is between inserting and moving.
  switch (Pick(deletes && count > 2 ? 3 : 2)) {
    case 0:
      document_.InsertBlankPages(page, 1);
      return "insert page";
    case 1:
      document_.MovePages(Pick(count), {page});
      return "move page";
    default:
      document_.DeletePages({page});
      return "delete page";
  }
}

std::string RandomTagEdits::State() const {
  std::string state = Describe(QPD_StructTree::Of(document_.Pdf()));
  // Ordered by object number, not by page, so moving a page leaves the text as it was.
  std::map<uint32_t, std::string> marks;
  ForEachList(document_, [&](QPD_Page*, QPD_PageObjectHolder* list) {
    std::string& ofList = marks[NumberOf(ObjectContainerGetDictionary(list))];
    for (const ListedObject& listed : ListObjects(list)) {
      ofList += '\n';
      // An object tagged P with MCID 4 that shows Hi gives a line P4/Hi. The text is included so
      // that marks which slip to a neighbouring object are noticed.
      for (const MarkItem& item : GetMarkItems(listed.object))
        ofList += item.GetTag() + std::to_string(item.GetMCID()) + '/';
      ofList += text::ToUtf8(GetTextObjectText(listed.object));
    }
  });
  // Lists without objects are left out. An inserted blank page therefore does not change the
  // state, and states from before the insertion can still be compared.
  for (const auto& [number, ofList] : marks)
    if (!ofList.empty()) state += "\n" + std::to_string(number) + ofList;
  return state;
}

// A kind is reported when there are more of it than known, with the total and not the increase: 2
// known and 3 now gives "(3)". A kind that is missing from known counts as 0.
std::string RandomTagEdits::DescribeFaults(const Faults& known) const {
  std::string text;
  for (const auto& [fault, count] : CountFaults())
    if (count > (known.contains(fault) ? known.at(fault) : 0)) text += fault + " (" + std::to_string(count) + "). ";
  return text;
}

RandomTagEdits::Faults RandomTagEdits::CountFaults() const {
  Faults faults;
  // Comes before the test for a tree, since marks can be wrong on pages of a document without a
  // structure.
  CountWrongSequences(faults);
  QPD_StructTree* tree = QPD_StructTree::Of(document_.Pdf());
  if (!tree) return faults;
  // Built from the same root object as the live tree. The nodes of the two are different objects,
  // so their descriptions are compared, not their pointers.
  const QPD_StructTree afresh(document_.Pdf(), tree->Root());
  faults["A fresh reading gives another tree"] = Describe(tree) != Describe(&afresh);
  // The answer is text, and its spaces are what is counted.
  faults["No way back"] = static_cast<int>(std::ranges::count(LostWaysBack(document_.Pdf()), ' '));
  faults["A reference has no content"] = CountReferencesWithoutContent(document_.Pdf());
  CountLostNodes(faults);
  return faults;
}

// The engine's nodes beside the host's.
void RandomTagEdits::CountLostNodes(Faults& faults) const {
  // Visits the kids through their sibling links and holds each against its parent, its
  // predecessor, its index and the lookup by host node.
  std::vector<Node> open = {Tree().GetRoot()};
  while (!open.empty()) {
    const Node node = open.back();
    open.pop_back();
    Node before;
    int index = 0;
    for (auto kid = std::static_pointer_cast<ITagTreeNode>(node->GetFirstChild()); kid;
         kid = std::static_pointer_cast<ITagTreeNode>(kid->GetNextSibling())) {
      if (kid->GetParent() != node || kid->GetPrevSibling() != before || kid->GetIndex() != index ||
          Tree().GetNodeByHandle(kid->GetHostNode()) != kid)
        ++faults["A node has lost its place"];
      ++index;
      open.push_back(before = kid);
    }
    // The links can end early without a wrong node among those visited; only the count shows that.
    if (index != static_cast<int>(node->GetChildCount())) ++faults["Kids are missing"];
  }
}

// An MCID may cover several objects in a row but must not come back later. With 1, 1, 2, 1 on four
// objects, the third puts 1 among the finished, and the fourth is a fault. Further objects with 1
// right after it are not counted again, because 1 is open by then.
void RandomTagEdits::CountWrongSequences(Faults& faults) const {
  const auto tree = FindTagTree(document_.Pdf());
  ForEachList(document_, [&](QPD_Page* page, QPD_PageObjectHolder* list) {
    std::set<int> finished, open;
    for (const ListedObject& listed : ListObjects(list)) {
      std::set<int> here;
      for (const MarkItem& item : GetMarkItems(listed.object))
        if (item.GetMCID() >= 0) here.insert(item.GetMCID());
      for (const int mcid : here)
        if (finished.contains(mcid) && !open.contains(mcid)) ++faults["An MCID stands twice"];
      for (const int mcid : open)
        if (!here.contains(mcid)) finished.insert(mcid);
      open = std::move(here);
      const Node found = tree ? tree->FindObjectContentRefRaw(PDFPageGetDict(page), list, listed.object) : nullptr;
      QPD_MarkedContentRef* reference = found ? StructNodeGetMCR(found->GetHostNode()) : nullptr;
      // MCIDs are unique only within one content stream, so the same number on a page and in a
      // form on it could lead to the wrong reference.
      if (found && MarkedContentRefGetStream(reference) != ObjectContainerGetDictionary(list))
        ++faults["An object leads to another stream"];
    }
  });
}

std::string TryRandomTagEdits(QN_Document& document, unsigned seed, int count, PageEdits pageEdits,
                              Conversions conversions, int stepsBetweenLooks) {
  constexpr int kBetweenPageEdits = 8;
  RandomTagEdits edits(document, seed);
  OutsideView outside(document, stepsBetweenLooks);
  std::string steps, faults;
  // The states between the undo steps, and the edits that each one follows.
  std::vector<std::string> states = {edits.State()};
  std::vector<std::string> names = {"start"};
  const auto isSound = [&](const std::string& step, int state) {
    steps += step + ", ";
    faults = edits.FindNewFaults();
    const std::string now = edits.State();
    // The index is the number of undo steps since the start. An edit that changes something
    // without making an undo step is caught here too, since it is held against the state before
    // it.
    if (pageEdits != PageEdits::kDeletions && now != states[state])
      faults += "\nNot as after " + names[state] + ":\n" + states[state] + "\nbut:\n" + now;
    return faults.empty();
  };

  host::UndoStack& undo = document.Undo();
  // Undo steps from before this run are not counted and not undone.
  const int first = undo.CountUndo();
  for (int i = 1; i <= count; ++i) {
    if (pageEdits != PageEdits::kNone && i % kBetweenPageEdits == 0) {
      steps += edits.EditPages(pageEdits == PageEdits::kDeletions) + ", ";
      outside.Look();
    }
    // Counted after the page edits, so that what a deleted page took with it is not blamed on the
    // next edit.
    const int replacements = CountReplacementTexts(document.Pdf());
    const int cells = CountCellsAndListItems(document.Pdf());
    const std::string conversion = conversions == Conversions::kMixedIn ? edits.Convert() : "";
    const std::string step = conversion.empty() ? edits.Edit() : conversion;
    if (CountReplacementTexts(document.Pdf()) > replacements && conversion.empty())
      return steps + step + " has torn a replacement text apart.";
    // Only moves are judged, because deleting or retyping may rightly lower the number.
    if (CountCellsAndListItems(document.Pdf()) < cells && step == "move") return steps + "A move has destroyed a cell.";
    // The list starts with one state at no undo steps, so its size is the count that the next new
    // step reaches: with first 0 and only "start", the first real edit makes 1.
    if (undo.CountUndo() == first + static_cast<int>(states.size())) {
      states.push_back(edits.State());
      names.push_back(step);
    }
    if (!isSound(step, undo.CountUndo() - first)) return steps + faults;
    if (step == kPdfUaConversion) outside.Look();
    if (const std::string seen = outside.FollowStep(); !seen.empty()) return steps + seen;
  }
  while (undo.CountUndo() > first) {
    // After the third of three steps is undone the count is 2, so names[3] is the step taken back
    // and states[2] is what must be there again. After a redo the name and the state have the same
    // index.
    undo.Undo();
    if (!isSound("undo " + names[undo.CountUndo() - first + 1], undo.CountUndo() - first)) return steps + faults;
  }
  while (undo.CountRedo() > 0) {
    undo.Redo();
    if (!isSound("redo " + names[undo.CountUndo() - first], undo.CountUndo() - first)) return steps + faults;
  }
  return {};
}

}  // namespace test
