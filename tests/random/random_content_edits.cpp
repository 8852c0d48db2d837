/*
 * Edits the content of a document at random and checks that its items, structure and pictures
 * still agree. Run captures a state after each edit that took effect and compares it with the one
 * before, then undoes and redoes the whole series against the stored states. An edit sets
 * mayLookDifferent_ or mayReadDifferent_ when its result may rightly differ, and the checks for
 * that step are chosen accordingly. Problems are gathered as text, and the first step with one
 * ends the run, since later states would build on it.
 */
#include "tests/random/random_content_edits.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <sstream>
#include <unordered_map>

#include "engine/content/content_marks.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "tests/random/random_conversion.h"
#include "tests/support/census.h"
#include "tests/support/content_tree.h"
#include "tests/support/page_pictures.h"

namespace test {

namespace {

using Item = std::shared_ptr<lumarch::IPDF_ContentItem>;
using Items = std::vector<Item>;

// Lists an item before its children, depth first; PaintingOrder relies on this order. The first
// missing child ends the loop.
void Collect(const Item& item, Items& items) {
  items.push_back(item);
  for (int i = 0; const Item child = item->GetChild(i); ++i) Collect(child, items);
}

void DescribeStructure(QPD_StructNode* node, int depth, std::string& text) {
  text += std::string(depth, ' ');
  if (QPD_StructElement* element = StructNodeGetElement(node)) {
    text += HostBytes(StructElementGetType, element) + "\n";
    for (int i = 0; i < StructElementCountKids(element); ++i) {
      DescribeStructure(StructElementGetKid(element, i), depth + 1, text);
    }
    return;
  }
  // A leaf is written as its MCID and the object number of its page, with -1 for a node that has
  // no MCID. The object number, unlike an index, stays the same when pages change places.
  QPD_MarkedContentRef* marked = StructNodeGetMCR(node);
  text += std::to_string(marked ? MarkedContentRefGetMCID(marked) : -1) + " " +
          std::to_string(PDFObjectGetObjNum(AsObject(StructNodeGetPage(node)))) + "\n";
}

std::string DescribeStructure(QPD_Document* document) {
  std::string text;
  QPD_StructTree* tree = StructTreeOpen(document, 0, 1);
  for (int i = 0; i < StructTreeCountKids(tree); ++i) {
    DescribeStructure(StructNodeFromElement(StructTreeGetKid(tree, i)), 0, text);
  }
  return text;
}

/// Counts contents whose MCID nobody refers to, and MCIDs that stand for several stretches of content.
int CountContradictions(QPD_Document* document, int pageIndex) {
  QPD_StructTree* tree = StructTreeOpen(document, 0, 1);
  const auto page = lumarch::GetProviderProxy()->GetPageProxy(document, pageIndex);
  int count = 0;
  std::set<QPD_PageObjectHolder*> seen;
  lumarch::ForEachObjectList(page.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    // A list that is visited more than once is counted once. Without a structure tree there is
    // nothing to contradict.
    if (!tree || !seen.insert(list).second) return;
    std::set<int> ended;
    int current = -1;
    for (const lumarch::ListedObject& listed : lumarch::ListObjects(list)) {
      const int mcid = lumarch::GetObjectMCID(listed.object);
      // Neighbours with the same MCID form one stretch, which is checked at its first object only.
      if (mcid == current) continue;
      // Holds the MCIDs of the stretches that are over. For 0 0 1 0 the set is -1, 0, 1 at the
      // last object, so its 0 counts as a second stretch. The -1 does no harm, as contents without
      // MCID are left out below.
      ended.insert(current);
      current = mcid;
      if (mcid < 0) continue;
      count += ended.contains(mcid);
      const bool isEmpty = PageObjectGetType(listed.object) == kPageObjectEmptyMark;
      // A mark without content may lack a reference, but anything that is painted needs one.
      count += !isEmpty && !StructTreeGetMCR(tree, PDFPageGetDict(page.GetPage()), list, mcid, 0);
    }
  });
  return count;
}

// Returns an empty string for equal texts, otherwise the first line that differs.
std::string FirstDifference(const std::string& expected, const std::string& actual) {
  std::istringstream one(expected);
  std::istringstream other(actual);
  std::string line;
  std::string otherLine;
  for (int number = 1;; ++number) {
    const bool hasLine = static_cast<bool>(std::getline(one, line));
    const bool hasOther = static_cast<bool>(std::getline(other, otherLine));
    if (!hasLine) line = "(end)";
    if (!hasOther) otherLine = "(end)";
    if (line != otherLine) return "line " + std::to_string(number) + " is \"" + otherLine + "\", not \"" + line + "\"";
    if (!hasLine && !hasOther) return "";
  }
}

/// Also for neighbours that share a row of pixels.
bool Overlap(const FloatRect& a, const FloatRect& b) {
  // Widens the test by this margin: with a.right at 100, a b.left of 104 still touches and 105
  // doesn't.
  constexpr float kPixel = 4;
  return a.left <= b.right + kPixel && b.left <= a.right + kPixel && a.bottom <= b.top + kPixel &&
         b.bottom <= a.top + kPixel;
}

/// The objects of the pages in the order in which they are painted.
std::unordered_map<const void*, int> PaintingOrder(const Items& items) {
  std::unordered_map<const void*, int> order;
  for (const Item& item : items) {
    // Items without a position in the page content get no number. The others are numbered 0, 1, 2
    // and so on, by the size before the insertion. The keys are addresses, so two orders can be
    // compared only while the tree keeps the same items.
    if (item->GetObjectPosition()) order.emplace(item.get(), static_cast<int>(order.size()));
  }
  return order;
}

/// True when two objects that touch each other have changed their order.
bool CoverEachOther(const Items& moved, const std::unordered_map<const void*, int>& before, const Items& items) {
  const auto after = PaintingOrder(items);
  // One of the pair is always a moved item, because the others keep their order among themselves.
  for (const Item& one : moved) {
    for (const Item& other : items) {
      const auto oneBefore = before.find(one.get());
      const auto otherBefore = before.find(other.get());
      if (!after.contains(one.get()) || !after.contains(other.get())) continue;
      // An item that wasn't painted before has no old place to compare, so a different look is
      // allowed.
      if (oneBefore == before.end() || otherBefore == before.end()) return true;
      const bool wasBehind = oneBefore->second < otherBefore->second;
      const bool isBehind = after.at(one.get()) < after.at(other.get());
      if (wasBehind != isBehind && Overlap(one->GetBBox(), other->GetBBox())) return true;
    }
  }
  return false;
}

}  // namespace

// Takes the first pages, at most four, and loads their items, which the later steps expect to be
// there. The page items are kept instead of page numbers, so they still mean the same pages after
// a page has moved.
RandomContentEdits::RandomContentEdits(QN_Document& document, unsigned seed, bool onlyMarks, int stepsBetweenLooks)
    : document_(document),
      random_(seed),
      onlyMarks_(onlyMarks),
      content_(lumarch::GetContentMgr().GetDocContent(document.Pdf(), true)),
      outside_(document, stepsBetweenLooks) {
  constexpr int kMostPages = 4;
  for (int i = 0; i < kMostPages; ++i) {
    const Item page = content_->GetRootItem()->GetChild(i);
    if (!page) break;
    content_->LoadPageItems(page);
    pages_.push_back(page);
  }
}

// Walks the tree anew at each call, because every edit may add, remove or move items.
RandomContentEdits::Items RandomContentEdits::ListItems() const {
  Items items;
  for (const Item& page : pages_) Collect(page, items);
  return items;
}

// Draws between one and most times. Pages and groups that are drawn are dropped without another
// try, so the result may be shorter or empty, and the same item may be in it twice.
RandomContentEdits::Items RandomContentEdits::Pick(int most) {
  const Items all = ListItems();
  Items picked;
  if (all.empty()) return picked;
  for (int count = 1 + Random(most); count > 0; --count) {
    const Item item = all[Random(static_cast<int>(all.size()))];
    if (item->GetType() != lumarch::kContentPage && item->GetType() != lumarch::kContentGroup) picked.push_back(item);
  }
  return picked;
}

bool RandomContentEdits::MoveItems(const Items& items, const Item& target, bool into) {
  return content_->MoveItems(items, target, into);
}

std::string RandomContentEdits::Move() {
  for (int attempt = 0; attempt < 50; ++attempt) {
    const Items items = Pick(2);
    const Items targets = Pick(1);
    const bool into = Random(2);
    // Many random pairs can't be moved, hence the repeated tries. Note that CanMoveItems gets the
    // opposite of the flag that MoveItems gets.
    if (items.empty() || targets.empty() || !content_->CanMoveItems(items, targets.front(), !into)) continue;
    // The order, the pages and the forms have to be noted before the move, which changes them.
    const auto order = PaintingOrder(ListItems());
    Items moved;
    // A container takes its descendants along, so they count as moved too.
    for (const Item& item : items) Collect(item, moved);
    const int page = targets.front()->GetPageIndex();
    const auto isOnOther = [&](const Item& item) { return item->GetPageIndex() != page; };
    const bool crossesPages = std::ranges::any_of(items, isOnOther);
    const bool crossesForms = items.front()->GetFormContent() != targets.front()->GetFormContent();
    if (!MoveItems(items, targets.front(), into)) return "";
    // On one page a move may change the picture only where touching objects have swapped their
    // order.
    mayLookDifferent_ = crossesPages || CoverEachOther(moved, order, ListItems());
    return crossesPages ? "move to a page" : crossesForms ? "move across forms" : "move";
  }
  return "";
}

std::string RandomContentEdits::MovePage() {
  const Items page = {pages_[Random(static_cast<int>(pages_.size()))]};
  const Item target = pages_[Random(static_cast<int>(pages_.size()))];
  // Only the order of reading may change. Pictures are kept per page item, so each page must still
  // look the same and mayLookDifferent_ stays as it is.
  mayReadDifferent_ = true;
  return MoveItems(page, target, false) ? "move page" : "";
}

std::string RandomContentEdits::ConvertOrEdit() {
  const std::string conversion = onlyMarks_ ? "" : ConvertAtRandom(document_, random_);
  // Both flags are set anew here for every step, before Edit may raise them; otherwise the
  // allowance of one step would carry over to the next.
  mayLookDifferent_ = conversion == kPdfUaConversion;
  // Other programs say a replacement text only in a "Span", where automatic tagging puts it.
  mayReadDifferent_ = conversion == kAutomaticTagging && hasReplacedText_;
  return conversion.empty() ? Edit() : conversion;
}

// Tries one edit and returns its name, or an empty string if nothing was done, which Run skips.
std::string RandomContentEdits::Edit() {
  const Items items = Pick(3);
  if (items.empty()) return "";
  // With marks only, the draw ends at 5 and reaches just the cases that change marks. Otherwise it
  // goes up to 11, and 9 to 11 have no case and fall through to Move.
  switch (Random(onlyMarks_ ? 6 : 12)) {
    case 0:
    case 1:
    case 2:
      return content_->MarkItemsAsArtifact(items, Random(3), Random(16), Random(2) ? "Header" : "") ? "artifact" : "";
    case 3:
      return content_->UnwrapItems(items) ? "no artifact" : "";
    case 4: {
      const uint32_t property = 1 + Random(onlyMarks_ ? 2 : 3);
      mayReadDifferent_ = property == lumarch::kContentActualText;
      // Stays set for the rest of the run, because a replacement text from an early step still
      // matters to an automatic tagging much later.
      hasReplacedText_ |= mayReadDifferent_;
      return items.front()->SetProperty(property, Random(3) ? u"text" : u"") ? "property" : "";
    }
    case 5:
      // The tag matters to other readers only where a replacement text exists, as that counts in a
      // "Span" alone.
      mayReadDifferent_ = !items.front()->GetProperty(lumarch::kContentActualText).empty();
      return items.front()->SetProperty(lumarch::kContentTag, Random(2) ? u"Span" : u"P") ? "tag" : "";
    case 6:
      content_->DeleteItems({items.front()});
      mayLookDifferent_ = true;
      return "delete";
    case 7:
      return content_->InsertContainer(items.front(), "Span") ? "container" : "";
    case 8:
      return MovePage();
  }
  return Move();
}

// Describes the document by page item, so that index i means the same page in every state,
// wherever the page now lies.
RandomContentEdits::State RandomContentEdits::Capture() {
  State state;
  for (const Item& page : pages_) {
    state.pages.push_back(Describe(*page));
    state.pictures.push_back(DrawSmall(document_.Pdf(), page->GetPageIndex()));
    state.contradictions += CountContradictions(document_.Pdf(), page->GetPageIndex());
  }
  state.structure = DescribeStructure(document_.Pdf());
  // A container that a move has emptied keeps its element, to be filled again.
  state.referencesWithoutContent = CountReferencesWithoutContent(document_.Pdf(), EmptySequences::kAreContent);
  state.cellsAndListItems = CountCellsAndListItems(document_.Pdf());
  return state;
}

void RandomContentEdits::CheckTrees(const std::string& when) {
  for (size_t i = 0; i < pages_.size(); ++i) {
    // The tree that was edited in place must equal one read anew from the document. This finds
    // items that an edit has failed to update.
    const std::string fresh = DescribeFreshPage(document_.Pdf(), pages_[i]->GetPageIndex());
    const std::string difference = FirstDifference(fresh, DescribeExactly(*pages_[i]));
    if (!difference.empty())
      problems_.push_back(when + ": the items of a page are not those of a fresh one: " + difference);
  }
}

void RandomContentEdits::ComparePictures(const State& expected, const State& actual, const std::string& when) {
  constexpr int kFew = 8;
  for (size_t i = 0; i < pages_.size(); ++i) {
    const int differences = CountDifferences(expected.pictures[i], actual.pictures[i]);
    // Up to 8 differing places pass, and the ninth makes it a problem.
    if (differences > kFew) {
      problems_.push_back(when + ": page item " + std::to_string(i) + " looks different in " +
                          std::to_string(differences) + " places");
    }
  }
}

// The strict comparison, for undo, redo and steps without an undo step: here the flags of the edit
// excuse nothing.
void RandomContentEdits::Compare(const State& expected, const State& actual, const std::string& when) {
  ComparePictures(expected, actual, when);
  for (size_t i = 0; i < pages_.size(); ++i) {
    const std::string difference = FirstDifference(expected.pages[i], actual.pages[i]);
    if (!difference.empty()) problems_.push_back(when + ": other items: " + difference);
  }
  const std::string difference = FirstDifference(expected.structure, actual.structure);
  if (!difference.empty()) problems_.push_back(when + ": other structure: " + difference);
}

std::vector<std::string> RandomContentEdits::Run(int steps) {
  // The states between the undo steps.
  std::vector<State> states = {Capture()};
  std::vector<std::string> names;
  for (int step = 0; step < steps && problems_.empty(); ++step) {
    // Remembered to tell below whether the edit has made an undo step.
    const int undoSteps = document_.Undo().CountUndo();
    const std::string name = ConvertOrEdit();
    if (name.empty()) continue;
    ++counts_[name];
    const std::string when = "step " + std::to_string(step) + ", " + name;
    const State state = Capture();
    CheckTrees(when);
    if (!mayLookDifferent_) ComparePictures(states.back(), state, when);
    if (mayLookDifferent_ || mayReadDifferent_) outside_.Look();
    if (const std::string seen = outside_.FollowStep(); !seen.empty()) problems_.push_back(when + ": " + seen);
    // Only a rise is a problem, so contradictions that the document brought along don't count. The
    // references below are treated alike.
    if (state.contradictions > states.back().contradictions) {
      problems_.push_back(when + ": content and structure don't agree any more");
    }
    if (state.referencesWithoutContent > states.back().referencesWithoutContent)
      problems_.push_back(when + ": a reference has no content any more");
    // Applies to every kind of move, as their names all begin with "move". Other edits, such as a
    // deletion, may remove cells and list items.
    if (name.starts_with("move") && state.cellsAndListItems < states.back().cellsAndListItems)
      problems_.push_back(when + ": a cell or list item is gone");
    // Without an undo step the document must be as before. The state isn't stored, since the loops
    // below undo and redo once for each name.
    if (document_.Undo().CountUndo() == undoSteps) {
      Compare(states.back(), state, when + " without undo step");
      continue;
    }
    // Keeps states one longer than names: states[i] is the document before names[i] and states[i +
    // 1] the one after it.
    states.push_back(state);
    names.push_back(when);
  }
  // Goes backwards: with three names, the first undo takes back names[2] and must lead to
  // states[2].
  for (size_t i = names.size(); i > 0 && problems_.empty(); --i) {
    document_.Undo().Undo();
    CheckTrees("undo of " + names[i - 1]);
    Compare(states[i - 1], Capture(), "undo of " + names[i - 1]);
  }
  // Starts from the document with every step undone, so the first redo must lead to states[1].
  // After a problem neither loop goes on.
  for (size_t i = 0; i < names.size() && problems_.empty(); ++i) {
    document_.Undo().Redo();
    CheckTrees("redo of " + names[i]);
    Compare(states[i + 1], Capture(), "redo of " + names[i]);
  }
  return problems_;
}

// Prints how often each edit took effect and then the problems. The result is 0 without problems
// and 1 otherwise, fit for an exit code.
int RandomContentEdits::Report(const std::vector<std::string>& problems) const {
  for (const auto& [name, times] : counts_) std::printf("%s %d, ", name.c_str(), times);
  std::printf("%zu problems\n", problems.size());
  for (const std::string& problem : problems) std::printf("  %s\n", problem.c_str());
  return problems.empty() ? 0 : 1;
}

}  // namespace test
