/*
 * Changes the reading order at random and measures after each step what was lost. Run() lets
 * ConvertAtRandom() or Edit() act, takes a census of text, tags and words, and hands the one
 * before and the one after to FindLosses(). The name of the edit travels along and decides which
 * losses count, so its wording matters. Pictures from before the first edit are the measure for
 * how pages look until a PDF/UA conversion renews them. At the end everything is undone and
 * compared with the states noted on the way.
 */
#include "tests/random/random_order_edits.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/content_mgr.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/host/application/page.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "tests/random/random_conversion.h"
#include "tests/support/census.h"
#include "tests/support/page_pictures.h"

namespace test {

using namespace lumarch;

namespace {

// Edits, pictures and the walk over objects all keep to the first pages, at most this many.
constexpr int kMostPages = 4;

// Edit() ends a name with this and FindLosses() looks for it there, so both must use the same
// text.
constexpr char kLetters[] = " letters";

// Whatever is neither a clearing nor a move counts as tagging, "areas" included.
TagStep GetStep(const std::string& kind) {
  return kind.starts_with("clear") ? TagStep::kClear : kind == "move" ? TagStep::kMove : TagStep::kTag;
}

}  // namespace

RandomOrderEdits::RandomOrderEdits(QN_Document& document, unsigned seed, int stepsBetweenLooks)
    : document_(document),
      random_(seed),
      state_(document, seed),
      pageCount_(std::min(kMostPages, document.Pdf()->PageCount())),
      outside_(document, stepsBetweenLooks) {
  TakePictures();
}

IPDF_Order& RandomOrderEdits::Order() const {
  return *GetContentMgr().GetDocContent(document_.Pdf(), true)->GetOrder();
}

// Gives one to three indexes, which may repeat. Without items the list stays empty, and Pick() is
// not asked to divide by zero.
std::vector<int> RandomOrderEdits::PickItems(int count) {
  std::vector<int> items;
  for (int i = 1 + Pick(3); i > 0 && count > 0; --i) items.push_back(Pick(count));
  return items;
}

// Measures by the box of the first page, whichever page the frame is then used on.
FloatRect RandomOrderEdits::PickRect() {
  const FloatRect page = PDFPageGetBox(document_.Page(0)->Content());
  const auto share = [&] { return static_cast<float>(Pick(1000)) / 1000; };
  const float width = page.right - page.left, height = page.top - page.bottom;
  const float left = Pick(2) ? page.left : page.left + share() * width, bottom = page.bottom + share() * height;
  // The width can reach almost twice that of the page: from 0 on a page 600 wide, a share of 0.75
  // ends at 900. So half of the frames that begin at the left edge span the whole page.
  return {left, bottom, left + 2 * share() * width, bottom + share() * height};
}

std::string RandomOrderEdits::Edit() {
  const int page = Pick(pageCount_);
  // Grouping decides what counts as one item, so it is set before the items are fetched and
  // counted.
  Order().SetDisplayOptions({.groupLikeItems = Pick(2) == 0});
  const auto items = Order().GetPageIterator(page);
  if (!items) return {};
  const int count = items->GetCount();
  const auto type = static_cast<uint32_t>(Pick(kTagAsArtifact + 1));
  // The highest type takes content out of the structure, and the name "clear" tells FindLosses()
  // that text may go.
  const std::string verb = type == kTagAsArtifact ? "clear" : "tag";
  switch (Pick(16)) {
    case 0:
    case 1:
    case 2:
    case 3: {
      const std::vector<int> moving = PickItems(count);
      // The place runs from -1 to the last index: -1, 0, 1 or 2 for three items.
      return Order().MoveItems(page, moving, Pick(count + 1) - 1) ? "move" : "";
    }
    case 4:
    case 5:
      return Order().RetagSelection(page, {PickRect(), PickRect()}) ? "areas" : "";
    case 6:
    case 7:
    case 8:
      return Order().TagPageItemsAs(page, type, PickItems(count)) ? verb + " items" : "";
    case 9:
      // The index just past the last item can be drawn too, which on an empty page is 0.
      return Order().ClearStructureOfItems({Pick(count + 1)}, page) ? "clear items" : "";
    case 10:
      // Clearing a whole page leaves little for later steps, so it is tried in only one of 128
      // edits.
      return Pick(8) == 0 && Order().ClearStructure(page) ? "clear page" : "";
    default: {
      const FloatRect rect = PickRect();
      const bool takesLetters = Pick(2);
      const auto selection = items->GetItemsInRect(rect, Pick(2), takesLetters);
      const bool isTagged = !selection->GetItems().empty() && Order().TagSelectionAs(type, selection);
      return isTagged ? verb + (takesLetters ? kLetters : " selection") : "";
    }
  }
}

// Visits objects depth first, those inside forms right after their form. An object is read if the
// structure refers to it or to a form around it; without a tag tree none is.
void RandomOrderEdits::ForEachObject(const std::function<void(QPD_PageObject*, bool isRead)>& action) const {
  const auto tree = FindTagTree(document_.Pdf());
  // A form that is tagged as a whole is read with all that it paints.
  const std::function<void(QPD_Page*, QPD_PageObjectHolder*, bool)> visit =
      [&](QPD_Page* page, QPD_PageObjectHolder* list, bool isRead) {
        for (const ListedObject& listed : ListObjects(list)) {
          const bool isOwn = tree && tree->FindObjectContentRefRaw(PDFPageGetDict(page), list, listed.object);
          action(listed.object, isRead || isOwn);
          visit(page, GetFormObjects(listed.object), isRead || isOwn);
        }
      };
  for (int i = 0; i < pageCount_; ++i) {
    QPD_Page* page = document_.Page(i)->Content();
    visit(page, PDFPageGetObjectHolder(page), false);
  }
}

std::u16string RandomOrderEdits::GetReadText() const {
  std::u16string text;
  ForEachObject([&](QPD_PageObject* object, bool isRead) {
    if (isRead) text += GetTextObjectText(object);
  });
  // Some fonts mean another blank by theirs. At an end it does not count.
  std::erase_if(text, IsSpace);
  // Sorted, the text no longer depends on the reading order, and std::ranges::includes in
  // FindLosses() needs both sides sorted.
  std::ranges::sort(text);
  return text;
}

size_t RandomOrderEdits::MeasureLostContent() const {
  size_t size = 0;
  ForEachObject([&](QPD_PageObject* object, bool isRead) {
    if (isRead || GetObjectMCID(object) < 0) return;
    // Text counts by its characters, so cutting it in two does not change the sum: "abc" gives 3,
    // and so do "a" and "bc".
    size += PageObjectGetType(object) == kPageObjectText ? GetTextObjectText(object).size() : 1;
  });
  return size;
}

RandomOrderEdits::Census RandomOrderEdits::TakeCensus() const {
  QPD_Document* pdf = document_.Pdf();
  return {GetReadText(),  MeasureLostContent(), CountReferencesWithoutContent(pdf), CountReplacementTexts(pdf),
          HeardTags(pdf), HeardWords(pdf)};
}

std::string RandomOrderEdits::FindLosses(const std::string& kind, const Census& before, const Census& now) const {
  std::string faults = FindDifference();
  // Counts repeated characters too: "aab" before and "ab" now is a loss, while additional text is
  // none.
  if (!kind.starts_with("clear") && !std::ranges::includes(now.text, before.text)) faults += "Text is lost. ";
  // Only a rise is a fault, since a file may begin with some of these.
  if (now.lostContent > before.lostContent) faults += "An MCID leads nowhere. ";
  if (now.replacementTexts > before.replacementTexts) faults += "A replacement text is said twice. ";
  const bool keepsCells = kind == "move" || kind == "areas";
  if (keepsCells && now.heard.CountCellsAndListItems() < before.heard.CountCellsAndListItems())
    faults += "A cell or list item is destroyed. ";
  // Who takes single letters tears their word, and who clears a tag wants to hear no more of it.
  if (!kind.ends_with(kLetters) && !kind.starts_with("clear")) faults += now.words.FindTornSince(before.words);
  return faults + now.heard.FindFaultsSince(before.heard, GetStep(kind));
}

void RandomOrderEdits::TakePictures() {
  for (int i = 0; i < pageCount_; ++i) pictures_[i] = DrawSmall(document_.Pdf(), i);
}

std::string RandomOrderEdits::FindDifference() const {
  constexpr int kNotSeen = 20;
  for (const auto& [page, before] : pictures_)
    if (const int count = CountDifferences(before, DrawSmall(document_.Pdf(), page)); count > kNotSeen)
      return "Page " + std::to_string(page) + " looks different: " + std::to_string(count) + " points. ";
  return {};
}

std::string RandomOrderEdits::Run(int steps) {
  // The first entry is the state before any edit, which undoing everything must reach again.
  std::vector<std::string> states = {state_.State()};
  std::string names;
  const int first = document_.Undo().CountUndo();
  Census census = TakeCensus();
  for (int i = 0; i < steps && pageCount_ > 0; ++i) {
    const std::string conversion = ConvertAtRandom(document_, random_);
    const std::string kind = conversion.empty() ? Edit() : conversion;
    // An attempt that changed nothing still uses up one of the steps.
    if (kind.empty()) continue;
    ++counts_[kind];
    names += kind + ", ";
    // This conversion may change how pages look, so later steps are measured against the pages as
    // it left them.
    if (conversion == kPdfUaConversion) {
      TakePictures();
      outside_.Look();
    }
    // The census after one step serves as the one before the next, so each step takes only one.
    const Census before = std::exchange(census, TakeCensus());
    // A conversion decides anew what is text.
    std::string faults = state_.FindNewFaults();
    faults += conversion.empty() ? FindLosses(kind, before, census) : FindDifference();
    if (census.emptyReferences > before.emptyReferences) faults += "A reference is without content. ";
    faults += outside_.FollowStep();
    if (!faults.empty()) return names + faults;
    // Keeps the index equal to the number of undo steps since the start: after a first edit with
    // one undo step, 1 equals the size and the state becomes states[1]. Other counts add nothing.
    if (document_.Undo().CountUndo() - first == static_cast<int>(states.size())) states.push_back(state_.State());
  }
  while (document_.Undo().CountUndo() > first) {
    document_.Undo().Undo();
    const size_t index = document_.Undo().CountUndo() - first;
    // Counts for which no state was noted are passed over.
    if (index < states.size() && state_.State() != states[index])
      return names + "undo leads elsewhere:\n" + states[index] + "\nbut:\n" + state_.State();
  }
  return {};
}

}  // namespace test
