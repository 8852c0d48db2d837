#include "engine/tagtree/content_tagger.h"

#include <algorithm>
#include <utility>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/rects.h"
#include "engine/content/replacement_text.h"
#include "engine/content/sequence_cutter.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool IsEmptyMark(QPD_PageObject* object) { return PageObjectGetType(object) == kPageObjectEmptyMark; }

/// Returns the layers that show or hide the object, but not those within a replacement text, which stay there.
MarkItems GetLayers(QPD_PageObject* object) {
  MarkItems items = GetMarkItems(object);
  items.resize(FindReplacement(items));
  std::erase_if(items, [](const MarkItem& item) { return !item.IsLayer(); });
  return items;
}

/// Whether the sequence says something of its content beside what it is, such as the language.
bool DescribesContent(const MarkItem& item) {
  if (item.IsReversed()) return true;
  QPD_Dictionary* properties = item.GetTag() == "Artifact" ? nullptr : item.GetProperties();
  return PDFDictionaryGetCount(properties) > (item.GetMCID() >= 0 ? 1 : 0);
}

/// Whether objects that join the sequence would be a second one with its MCID, as they don't get what is around it.
bool WouldBeParted(const MarkItem& sequence, const std::vector<PageObjectLocation>& objects) {
  const MarkItems items = GetMarkItems(GetObjectAtLocation(objects.front()));
  const auto isLayer = [](const MarkItem& item) { return item.IsLayer(); };
  if (std::all_of(items.begin(), std::ranges::find(items, sequence), isLayer)) return false;
  return std::ranges::any_of(objects, [&](const PageObjectLocation& location) {
    const MarkItems others = GetMarkItems(GetObjectAtLocation(location));
    return std::ranges::find(others, sequence) == others.end();
  });
}

/// Takes the first object and all that directly follow it in the same layers off the list. Places without an object
/// don't count, nor do empty sequences in front. In a form that must keep its marks, it takes one sequence.
std::vector<PageObjectLocation> TakeRun(std::span<const PageObjectLocation>& objects) {
  std::vector<PageObjectLocation> run;
  MarkItems layers;
  bool keepsMarks = false;
  for (; !objects.empty(); objects = objects.subspan(1)) {
    const PageObjectLocation& next = objects.front();
    QPD_PageObject* object = GetObjectAtLocation(next);
    if (!object || (run.empty() && IsEmptyMark(object))) continue;
    if (run.empty()) {
      layers = GetLayers(object);
      keepsMarks = IsInSharedTaggedForm(next.page, next.list);
    } else {
      const int last = ObjectContainerIndexOf(next.list, GetObjectAtLocation(run.back()));
      const bool follows = last >= 0 && ObjectContainerIndexOf(next.list, object) == last + 1;
      if (!follows || GetLayers(object) != layers) break;
      if (keepsMarks && GetObjectMCID(object) != GetObjectMCID(GetObjectAtLocation(run.front()))) break;
    }
    run.push_back(next);
  }
  return run;
}

}  // namespace

ContentTagger::ContentTagger(CTagTree& tree) : tree_(tree), edit_(tree.GetDocument()) {}

ContentTagger::~ContentTagger() {
  for (auto& [list, changes] : changes_) {
    if (changes.left.empty()) continue;
    RepairCutSequences(changes);
    std::set<int> unused = std::exchange(changes.left, {});
    for (const int mcid : GetPaintedMCIDs(changes.page, list))
      if (unused.erase(mcid) > 0)
        SeparateWordsAround(tree_, tree_.FindMarkedContentRaw(PDFPageGetDict(changes.page), list, mcid));
    for (const int mcid : unused) DeleteReference(changes, mcid);
    ReleaseSequences(edit_, changes.page, list, unused);
  }
  for (const Node& element : left_) tree_.DeleteWhenEmpty(element);
}

ContentTagger::Tagged ContentTagger::TagNext(std::span<const PageObjectLocation>& objects, const Node& parent,
                                             const Node& anchor) {
  const std::vector<PageObjectLocation> run = TakeRun(objects);
  if (run.empty() || !tree_.CanHoldKids(parent) || parent->IsRoot()) return {};
  const PageObjectLocation& first = run.front();
  ListChanges& changes = GetChanges(first.page, first.list);
  QPD_Dictionary* page = PDFPageGetDict(first.page);

  // The reference gets its place first: what the objects leave behind may be the anchor, or all that the parent holds.
  MarkItem sequence = FindOwnSequence(changes, run);
  Tagged tagged = {sequence.Get() ? tree_.FindMarkedContentRaw(page, first.list, sequence.GetMCID()) : nullptr};
  if (!tagged.reference) {
    const int mcid = edit_.GetFreeMCID(first.page, first.list);
    tagged.reference = tree_.CreateMarkedContentNode({parent, anchor, page}, first.list, mcid);
    if (!tagged.reference) return {};
    sequence = MarkItem(HostBytes(StructElementGetType, StructNodeGetElement(parent->GetHostNode())), nullptr)
                   .CopyWithMCID(mcid);
  } else if (const Node former = tagged.reference->GetParentNode(); former != parent) {
    tagged.isChanged = tree_.MoveNode(tagged.reference, parent, anchor);
    // A single object leaves its element behind, as any moved node does. Where several objects become one, the elements
    // that they leave have to go.
    if (run.size() > 1) left_.push_back(former);
  }
  MarkItemSuccessors copies;
  changes.tagged.emplace_back();
  for (const PageObjectLocation& location : run) {
    tagged.isChanged |= PutInto(sequence, changes, location, copies);
    changes.tagged.back().push_back(location.position);
  }
  if (tagged.isChanged) SeparateWordsAround(tree_, tagged.reference);
  return tagged;
}

ContentTagger::ListChanges& ContentTagger::GetChanges(QPD_Page* page, QPD_PageObjectHolder* list) {
  if (const auto known = changes_.find(list); known != changes_.end()) return known->second;
  if (PageObjectHolderGetForm(list)) OpenFormsAround(page, list);
  return changes_.emplace(list, ListChanges{page, list, {}, {}, {}}).first->second;
}

void ContentTagger::OpenFormsAround(QPD_Page* page, QPD_PageObjectHolder* list) {
  QPD_PageObjectHolder* outer = PDFPageGetObjectHolder(page);
  for (QPD_PageObject* form : FindEnclosingForms(page, list).value_or(std::vector<QPD_PageObject*>())) {
    QPD_PageObjectHolder* inside = GetFormObjects(form);
    const std::vector<ListedObject> siblings = ListObjects(outer);
    const uint64_t position = std::ranges::find(siblings, form, &ListedObject::object)->position;
    const PageObjectLocation location = {page, std::exchange(outer, inside), position};
    if (!tree_.FindObjectContentRefRaw(PDFPageGetDict(page), location.list, form)) continue;
    SeparateObjects(edit_, &tree_, page, location.list, {location.position});
    const Node reference = tree_.FindObjectContentRefRaw(PDFPageGetDict(page), location.list, form);
    edit_.SetMarks(location, GetLayers(form));
    std::vector<PageObjectLocation> parts;
    for (const ListedObject& listed : ListObjects(inside))
      if (GetObjectMCID(listed.object) < 0) parts.push_back({page, inside, listed.position});
    std::span<const PageObjectLocation> rest(parts);
    ContentTagger tagger(tree_);
    for (Node last = reference; !rest.empty();)
      if (const Node part = tagger.TagNext(rest, reference->GetParentNode(), last).reference) last = part;
    tree_.DeleteNode(reference, /*recordUndo=*/true);
  }
}

std::map<int, int>& ContentTagger::GetObjectsByMCID(ListChanges& changes) {
  if (changes.objectsByMCID) return *changes.objectsByMCID;
  std::map<int, int>& counts = changes.objectsByMCID.emplace();
  for (const ListedObject& listed : ListObjects(changes.list)) {
    if (IsEmptyMark(listed.object)) continue;
    for (const MarkItem& item : GetMarkItems(listed.object)) ++counts[item.GetMCID()];
  }
  return counts;
}

MarkItem ContentTagger::FindOwnSequence(ListChanges& changes, const std::vector<PageObjectLocation>& objects) {
  const int mcid = GetObjectMCID(GetObjectAtLocation(objects.front()));
  if (mcid < 0) return {};
  MarkItem own;
  int count = 0;
  for (const PageObjectLocation& location : objects) {
    if (IsEmptyMark(GetObjectAtLocation(location))) continue;
    for (const MarkItem& item : GetMarkItems(GetObjectAtLocation(location))) {
      if (item.GetMCID() != mcid) continue;
      ++count;
      if (!own.Get()) own = item;
    }
  }
  return count == GetObjectsByMCID(changes)[mcid] && !WouldBeParted(own, objects) ? own : MarkItem();
}

bool ContentTagger::PutInto(const MarkItem& sequence, ListChanges& changes, const PageObjectLocation& location,
                            MarkItemSuccessors& copies) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  const MarkItems before = GetMarkItems(object);
  if (std::ranges::find(before, sequence) != before.end()) return false;

  MarkItems after = GetLayers(object);
  after.push_back(sequence);
  const int weight = IsEmptyMark(object) ? 0 : 1;
  const size_t replacement = FindReplacement(before);
  for (size_t i = 0; i < before.size(); ++i) {
    const MarkItem& item = before[i];
    if (item.IsLayer()) {
      if (i >= replacement) after.push_back(item);
      continue;
    }
    if (DescribesContent(item))
      after.push_back(copies.Get(item, [](const MarkItem& old) { return old.CopyWithMCID(-1); }));
    if (item.GetMCID() < 0) continue;
    GetObjectsByMCID(changes)[item.GetMCID()] -= weight;
    changes.left.insert(item.GetMCID());
  }
  // The form gets one tag as a whole, so what is in it loses its own.
  UntagFormContent(edit_, location, UntaggedContent::kUnmarked);
  edit_.SetMarks(location, after);
  if (changes.objectsByMCID) (*changes.objectsByMCID)[sequence.GetMCID()] += weight;
  return true;
}

void ContentTagger::DeleteReference(const ListChanges& changes, int mcid) {
  const Node reference = tree_.FindMarkedContentRaw(PDFPageGetDict(changes.page), changes.list, mcid);
  if (!reference) return;
  left_.push_back(reference->GetParentNode());
  tree_.DeleteNode(reference, /*recordUndo=*/true);
}

void ContentTagger::RepairCutSequences(ListChanges& changes) {
  SequenceCutter cutter(edit_, &tree_, changes.page, changes.list);
  const std::set<int> left = changes.left;
  std::set<int> seen, before;
  for (const ListedObject& listed : ListObjects(changes.list)) {
    std::set<int> here;
    for (const MarkItem& item : GetMarkItems(listed.object))
      if (left.contains(item.GetMCID())) here.insert(item.GetMCID());
    for (const int mcid : here)
      if (!seen.insert(mcid).second && !before.contains(mcid)) changes.left.insert(cutter.Cut(mcid));
    cutter.Mark(listed);
    before = std::move(here);
  }
}

void ContentTagger::PassTagged(const PageObjectLocation& object) {
  // A form is opened when something in it is tagged, not for an object that is only passed.
  if (PageObjectHolderGetForm(object.list) && !changes_.contains(object.list)) return;
  GetChanges(object.page, object.list).tagged.push_back({object.position});
}

void ContentTagger::MoveTogether() {
  for (auto& [list, changes] : changes_) {
    if (changes.tagged.empty() || !CanEditList(changes.page, list)) continue;
    const auto getObject = [&](uint64_t position) { return ObjectContainerGetAt(list, position); };
    const auto getIndex = [&](const std::vector<uint64_t>& sequence) {
      return ObjectContainerIndexOf(list, getObject(sequence.front()));
    };
    // All go to the sequence that is painted first. Behind a box that is painted last, they would be taken for the end
    // of the page.
    uint64_t last = std::ranges::min_element(changes.tagged, {}, getIndex)->front();
    ObjectContainerGetPrev(list, &last);
    std::set<int> parted;
    for (const std::vector<uint64_t>& sequence : changes.tagged) {
      const int first = getIndex(sequence);
      const int behind = last ? ObjectContainerIndexOf(list, getObject(last)) : -1;
      if (first < behind) continue;
      if (first == behind + 1 || !CanMove(list, first, static_cast<int>(sequence.size()), behind)) {
        last = sequence.back();
        continue;
      }
      // The move may cut a sequence at the new place, and one that the moved objects are a part of.
      for (const uint64_t position : {last, sequence.front()})
        for (const MarkItem& item : GetMarkItems(getObject(position)))
          if (item.GetMCID() >= 0) changes.left.insert(item.GetMCID());
      parted.insert({GetObjectMCID(getObject(last)), GetObjectMCID(getObject(sequence.front()))});
      for (const uint64_t position : sequence) last = edit_.Move({changes.page, list, position}, last);
    }
    ReleaseEmptyMarks(edit_, changes.page, list, parted);
  }
}

bool ContentTagger::CanMove(QPD_PageObjectHolder* list, int first, int count, int behind) {
  const auto getBox = [&](int index) { return PageObjectGetBBox(ObjectContainerGetByIndex(list, index)); };
  const auto [begin, end] = first > behind ? std::pair(behind + 1, first) : std::pair(first + count, behind + 1);
  for (int i = begin; i < end; ++i) {
    const FloatRect other = getBox(i);
    for (int moving = first; moving < first + count; ++moving)
      if (MayPaintOver(getBox(moving), other)) return false;
  }
  return true;
}

}  // namespace lumarch
