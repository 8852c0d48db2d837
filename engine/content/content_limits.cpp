#include "engine/content/content_limits.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>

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

/// The object is a form, and it or one in it has tagged content and is such a one.
template <typename IsMeant>
bool HoldsTaggedForm(QPD_PageObject* object, IsMeant isMeant) {
  bool holds = false;
  ForEachListIn(GetFormObjects(object), FloatMatrix(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    holds = holds || (!GetUsedMCIDs(list).empty() && isMeant(list));
  });
  return holds;
}

/// The way from one list to another: out of some forms, then into others.
class Way {
 public:
  Way(const PageObjectLocation& from, QPD_Page* page, QPD_PageObjectHolder* list)
      : list_(list),
        changesPage_(PDFPageGetDict(from.page) != PDFPageGetDict(page)),
        changesResources_(PageObjectHolderGetResources(from.holder) != PageObjectHolderGetResources(list)) {
    const Forms left = GetFormsAround(from.page, from.holder);
    const Forms entered = GetFormsAround(page, list);
    const auto [firstLeft, firstEntered] = std::ranges::mismatch(left, entered);
    FloatMatrix matrix;
    for (auto form = left.end(); form != firstLeft;) {
      borders_.push_back({*--form, matrix});
      matrix = MatrixConcat(matrix, FormObjectGetMatrix(*form));
    }
    for (QPD_PageObject* form : std::span(firstEntered, entered.end())) {
      matrix = MatrixConcat(matrix, InvertMatrix(FormObjectGetMatrix(form)));
      borders_.push_back({form, matrix});
    }
  }

  bool IsOpenTo(QPD_PageObject* object) const {
    const auto showsUnchanged = [&](const PlacedObject& form) {
      return FormObjectShowsUnchanged(form.object, object, form.matrix) != 0;
    };
    return std::ranges::all_of(borders_, showsUnchanged) && (!GetFormObjects(object) || IsOpenToForm(object));
  }

 private:
  bool IsOpenToForm(QPD_PageObject* object) const {
    QPD_PageObjectHolder* form = GetFormObjects(object);
    const bool borrowsResources = !PDFDictionaryGetDict(ObjectContainerGetDictionary(form), "Resources");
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
  const auto canWrite = [](QPD_PageObject* form) { return PageObjectHolderCanWrite(GetFormObjects(form)) != 0; };
  return PageObjectHolderCanWrite(PDFPageGetObjectHolder(page)) &&
         std::ranges::all_of(GetFormsAround(page, list), canWrite);
}

bool CanEditObjects(const std::vector<PageObjectLocation>& objects) {
  const auto isDamaged = [](QPD_PageObjectHolder* list) { return !PageObjectHolderCanWrite(list); };
  std::set<QPD_PageObjectHolder*> asked;
  return std::ranges::all_of(objects, [&](const PageObjectLocation& location) {
    QPD_PageObject* object = GetObjectAtLocation(location);
    if (!object) return true;
    if (asked.insert(location.holder).second && !CanEditList(location.page, location.holder)) return false;
    return !HoldsTaggedForm(object, isDamaged);
  });
}

bool CanEditPage(QPD_Page* page) {
  bool canEdit = PageObjectHolderCanWrite(PDFPageGetObjectHolder(page));
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    canEdit &= PageObjectHolderCanWrite(list) || !ObjectContainerGetFirstPosition(list);
  });
  return canEdit;
}

bool IsInSharedTaggedForm(QPD_Page* page, QPD_PageObjectHolder* list) {
  return std::ranges::any_of(GetFormsAround(page, list), [](QPD_PageObject* object) {
    QPD_PageObjectHolder* form = GetFormObjects(object);
    return !GetUsedMCIDs(form).empty() && PageObjectHolderIsShared(form);
  });
}

bool CanMoveToList(const std::vector<PageObjectLocation>& objects, QPD_Page* page, QPD_PageObjectHolder* list) {
  if (!CanEditObjects(objects) || !CanEditList(page, list) || IsInSharedTaggedForm(page, list)) return false;
  std::map<QPD_PageObjectHolder*, Way> ways;
  return std::ranges::all_of(objects, [&](const PageObjectLocation& from) {
    if (from.holder == list) return true;
    const auto [way, isNew] = ways.try_emplace(from.holder, from, page, list);
    if (isNew && IsInSharedTaggedForm(from.page, from.holder)) return false;
    return way->second.IsOpenTo(GetObjectAtLocation(from));
  });
}

}  // namespace lumarch
