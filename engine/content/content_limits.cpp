/*
 * Decides whether page content may be edited, tagged, untagged or moved, from two questions: can
 * every list concerned be written, and would a form with tagged content that is painted more than
 * once be touched. The objects are grouped by list first, so each list is judged together with all
 * objects chosen from it. Tagging and untagging relax the second question through a predicate of
 * their own. A move also needs both ends to be editable, and follows the forms between the two
 * lists with a `Way`.
 */
#include "engine/content/content_limits.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>

#include "engine/content/content_marks.h"
#include "engine/content/form_use.h"
#include "engine/content/inverse_matrix.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Form objects, the outermost first.
using Forms = std::vector<QPD_PageObject*>;

Forms GetFormsAround(QPD_Page* page, QPD_PageObjectHolder* list) {
  return FindEnclosingForms(page, list).value_or(Forms());
}

bool IsSharedAndTagged(QPD_PageObjectHolder* list) {
  // All three must hold: a form without MCIDs has no tags to lose, and one that is painted once
  // has no other painting that could lose them.
  return PageObjectHolderGetForm(list) && !GetUsedMCIDs(list).empty() && PageObjectHolderIsShared(list);
}

/// Whether the object is a form which paints tagged content, itself or through forms in it, in a list that `isMeant`
/// accepts.
template <typename IsMeant>
bool HoldsTaggedForm(QPD_PageObject* object, IsMeant isMeant) {
  bool holds = false;
  // Only the lists matter here, not where they are painted, so the walk starts with a plain
  // matrix. It also visits the forms nested in the object.
  ForEachListIn(GetFormObjects(object), FloatMatrix(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    holds = holds || (!GetUsedMCIDs(list).empty() && isMeant(list));
  });
  return holds;
}

bool CanWrite(QPD_Page* page, QPD_PageObjectHolder* list) {
  const auto canWrite = [](QPD_PageObject* form) { return PageObjectHolderCanWrite(GetFormObjects(form)) != 0; };
  // This looks outwards, from the list up to the page. Forms among the objects themselves are
  // tested in `CanWriteObjects`.
  return PageObjectHolderCanWrite(PDFPageGetObjectHolder(page)) &&
         std::ranges::all_of(GetFormsAround(page, list), canWrite);
}

struct ObjectsOfList {
  QPD_Page* page;
  std::set<uint64_t> positions;
};

std::map<QPD_PageObjectHolder*, ObjectsOfList> GroupByList(const std::vector<PageObjectLocation>& objects) {
  std::map<QPD_PageObjectHolder*, ObjectsOfList> lists;
  // Locations without an object are left out, and duplicates fall together in the set. The page is
  // that of the first location of a list, so all locations of one list must name the same page.
  for (const PageObjectLocation& location : objects)
    if (GetObjectAtLocation(location))
      lists.try_emplace(location.list, location.page).first->second.positions.insert(location.position);
  return lists;
}

bool CanWriteObjects(const std::vector<PageObjectLocation>& objects) {
  const auto isDamaged = [](QPD_PageObjectHolder* list) { return !PageObjectHolderCanWrite(list); };
  return std::ranges::all_of(GroupByList(objects), [&](const auto& ofList) {
    const auto& [list, chosen] = ofList;
    // A form among the objects that cannot be written is an obstacle only when it has tagged
    // content.
    return CanWrite(chosen.page, list) && std::ranges::none_of(chosen.positions, [&](uint64_t position) {
             return HoldsTaggedForm(ObjectContainerGetAt(list, position), isDamaged);
           });
  });
}

/// Whether the objects are tagged, and nothing else is in their marked content.
bool AreWholeSequences(QPD_PageObjectHolder* list, const std::set<uint64_t>& positions) {
  // If a and b share MCID 2, choosing both leaves 2 out of `others` and the answer is true. With a
  // alone, 2 is in both sets and the answer is false.
  std::set<int> chosen, others;
  for (const ListedObject& listed : ListObjects(list)) {
    if (PageObjectGetType(listed.object) == kPageObjectEmptyMark) continue;
    const bool isChosen = positions.contains(listed.position);
    if (isChosen && GetObjectMCID(listed.object) < 0) return false;
    for (const MarkItem& item : GetMarkItems(listed.object)) (isChosen ? chosen : others).insert(item.GetMCID());
  }
  // -1 stands for sequences without an MCID. Chosen and other objects may both have such sequences
  // without sharing any tagged content.
  chosen.erase(-1);
  return std::ranges::none_of(chosen, [&](int mcid) { return others.contains(mcid); });
}

bool IsNothingElseTagged(QPD_PageObjectHolder* list, const std::set<uint64_t>& positions) {
  // With tagged objects at two positions and an untagged one at a third, both tagged ones must be
  // chosen. The untagged one makes no difference.
  return std::ranges::all_of(ListObjects(list), [&](const ListedObject& listed) {
    return GetObjectMCID(listed.object) < 0 || positions.contains(listed.position);
  });
}

/// Whether the objects can be edited. `isHarmless` tells for a form that is painted elsewhere, too, whether the edit of
/// its objects leaves the tags there as they are.
template <typename IsHarmless>
bool CanEditLists(const std::vector<PageObjectLocation>& objects, IsHarmless isHarmless) {
  return CanWriteObjects(objects) && std::ranges::all_of(GroupByList(objects), [&](const auto& ofList) {
           const auto& [list, chosen] = ofList;
           // The predicate is asked only for lists in a shared form with tags; for others, being
           // writable is enough.
           return !IsInSharedTaggedForm(chosen.page, list) || isHarmless(list, chosen.positions);
         });
}

/// The way from one list to another: out of some forms, then into others.
class Way {
 public:
  // Page dictionaries are compared rather than page handles, so two handles of one page count as
  // the same page.
  Way(const PageObjectLocation& from, QPD_Page* page, QPD_PageObjectHolder* list)
      : list_(list),
        changesPage_(PDFPageGetDict(from.page) != PDFPageGetDict(page)),
        changesResources_(PageObjectHolderGetResources(from.list) != PageObjectHolderGetResources(list)) {
    const Forms left = GetFormsAround(from.page, from.list);
    const Forms entered = GetFormsAround(page, list);
    // Forms around both lists are not crossed. From a list in A and B to one in A and C, only B is
    // left and only C is entered; with the page's own list as the goal, all forms of the start are
    // left.
    const auto [firstLeft, firstEntered] = std::ranges::mismatch(left, entered);
    FloatMatrix matrix;
    for (auto form = left.end(); form != firstLeft;) {
      // The border is noted before the form's matrix is applied, because its matrix has to lead to
      // the space inside the form. The loop runs from the innermost form outwards.
      borders_.push_back({*--form, matrix});
      matrix = MatrixConcat(matrix, FormObjectGetMatrix(*form));
    }
    for (QPD_PageObject* form : std::span(firstEntered, entered.end())) {
      // On the way in, the inverse comes first, again to reach the space inside. If the form that
      // is left scales by 2 and the one entered by 4, the matrix scales by 0.5: a length of 10 is
      // 20 outside and 5 in the new form.
      matrix = MatrixConcat(matrix, InvertMatrix(FormObjectGetMatrix(form)));
      borders_.push_back({form, matrix});
    }
  }

  bool IsOpenTo(QPD_PageObject* object) const {
    const auto showsUnchanged = [&](const PlacedObject& form) {
      return FormObjectShowsUnchanged(form.object, object, form.matrix) != 0;
    };
    // Without borders the first test is true, as when both lists lie in the same forms.
    return std::ranges::all_of(borders_, showsUnchanged) && (!GetFormObjects(object) || IsOpenToForm(object));
  }

 private:
  bool IsOpenToForm(QPD_PageObject* object) const {
    QPD_PageObjectHolder* form = GetFormObjects(object);
    // A form without resources of its own uses those of the content around it, so its names could
    // mean something else in a list with other resources.
    const bool borrowsResources = !PDFDictionaryGetDict(ObjectContainerGetDictionary(form), "Resources");
    // If the form paints the target list, putting it there would make it paint itself.
    if (Paints(form, list_) || (borrowsResources && changesResources_)) return false;
    return !changesPage_ || !HoldsTaggedForm(object, PageObjectHolderIsShared);
  }

  QPD_PageObjectHolder* list_;
  bool changesPage_;
  bool changesResources_;
  /// The forms that are left or entered, each with the matrix from the first list to its space.
  std::vector<PlacedObject> borders_;
};

}  // namespace

bool CanEditList(QPD_Page* page, QPD_PageObjectHolder* list) {
  return CanWrite(page, list) && !IsInSharedTaggedForm(page, list);
}

bool CanEditObjects(const std::vector<PageObjectLocation>& objects) {
  // No edit counts as harmless here, so any object in a shared form with tags makes the answer
  // false.
  return CanEditLists(objects, [](QPD_PageObjectHolder*, const std::set<uint64_t>&) { return false; });
}

bool CanTagObjects(const std::vector<PageObjectLocation>& objects) { return CanEditLists(objects, AreWholeSequences); }

bool CanUntagObjects(const std::vector<PageObjectLocation>& objects) {
  return CanEditLists(objects, IsNothingElseTagged);
}

bool CanEditPage(QPD_Page* page) {
  bool canEdit = PageObjectHolderCanWrite(PDFPageGetObjectHolder(page));
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    // An unwritable list without objects is no obstacle. The page's own list gets no such
    // exception, as it is tested above.
    canEdit &= PageObjectHolderCanWrite(list) || !ObjectContainerGetFirstPosition(list);
  });
  return canEdit;
}

bool IsInSharedTaggedForm(QPD_Page* page, QPD_PageObjectHolder* list) {
  return std::ranges::any_of(GetFormsAround(page, list),
                             [](QPD_PageObject* object) { return IsSharedAndTagged(GetFormObjects(object)); });
}

bool HasSharedTaggedForm(QPD_Page* page) {
  bool has = false;
  ForEachObjectList(page,
                    [&](QPD_PageObjectHolder* list, const FloatMatrix&) { has = has || IsSharedAndTagged(list); });
  return has;
}

bool CanMoveToList(const std::vector<PageObjectLocation>& objects, QPD_Page* page, QPD_PageObjectHolder* list) {
  if (!CanEditObjects(objects) || !CanEditList(page, list)) return false;
  std::map<QPD_PageObjectHolder*, Way> ways;
  return std::ranges::all_of(objects, [&](const PageObjectLocation& from) {
    // The way depends on the list and page of the location, not on the position, so the one made
    // for the first object serves all others from that list. Objects already in the target list
    // cross nothing.
    return from.list == list ||
           ways.try_emplace(from.list, from, page, list).first->second.IsOpenTo(GetObjectAtLocation(from));
  });
}

}  // namespace lumarch
