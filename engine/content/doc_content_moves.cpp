// Moving content items, annotations and pages.
#include <algorithm>
#include <ranges>

#include "engine/content/content_limits.h"
#include "engine/content/content_mover.h"
#include "engine/content/doc_content.h"
#include "engine/content/layers.h"
#include "engine/content/object_container.h"
#include "engine/content/page_move_undo.h"
#include "engine/content/replacement_text.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

namespace {

bool IsPage(const ContentItem& item) { return item->GetType() == kContentPage; }

/// Whether anything at all can be put beside the target, or into it.
bool TakesItems(const ContentItem& target, bool beside) {
  switch (target->GetType()) {
    case kContentDocument:
      return !beside;
    case kContentPage:
    case kContentGroup:
      return beside;
    case kContentAnnotation:
      return false;
  }
  return beside || !IsSingleObject(*target);
}

bool CanMovePage(const ContentItem& page, const ContentItem& target) {
  // A page that follows the target already has nowhere to go.
  if (IsPage(target)) return page->GetPageIndex() != target->GetPageIndex() + 1 && page != target;
  return target->GetType() == kContentDocument;
}

/// Whether a sequence in the item has an MCID. Forms don't count.
bool HoldsTaggedSequence(const ContentItem& item) {
  if (item->GetType() == kContentForm) return false;
  if (item->GetType() == kContentContainer && item->GetContainer()->GetOwnMCID() >= 0) return true;
  return std::ranges::any_of(item->GetChildren(), HoldsTaggedSequence);
}

bool LiesIn(ContentItem item, const ContentItem& around) {
  while (item && item != around) item = item->GetParentItem();
  return item != nullptr;
}

/// Returns the innermost container around the item that has a replacement text; null when there is none.
ContentItem FindReplacingContainer(const ContentItem& item) {
  for (ContentItem around = item->GetParentItem(); around; around = around->GetParentItem()) {
    if (around->GetType() == kContentContainer && IsReplacement(around->GetContainer()->GetSequence())) return around;
  }
  return nullptr;
}

bool CanMoveContent(const ContentItem& item, const ContentItem& target, bool beside, bool intoTagged) {
  const uint32_t type = item->GetType();
  if (type == kContentDocument || type == kContentGroup || type == kContentAnnotation) return false;
  if (IsPage(target) || target->GetType() == kContentDocument) return false;
  const bool amongTexts = target->GetType() == (beside ? kContentText : kContentTextGroup);
  if (amongTexts && type != kContentText) return false;
  // Tagged content within tagged content would belong to two structure elements.
  if (intoTagged && HoldsTaggedSequence(item)) return false;
  // Content that leaves the sequence of a replacement text would be heard twice.
  const ContentItem replacing = FindReplacingContainer(item);
  if (replacing && !LiesIn(beside ? target->GetParentItem() : target, replacing)) return false;
  return !LiesIn(target, item);
}

/// Returns the list that the target stands in, or its own when things go into a form.
QPD_PageObjectHolder* GetTargetList(const ContentItem& target, bool beside) {
  if (!beside && target->GetType() == kContentForm) return GetFormObjects(target->GetPageObject());
  return target->GetList(target->GetPage().GetPage());
}

/// Moves the annotation to another place, or to another page. There it gets a new element of the type that it had, so
/// that it is read with that page.
bool MoveAnnotationItem(ContentItemsEdit& edit, CPDF_ContentItem& item, int pageIndex, int position) {
  QPD_Dictionary* annotation = item.GetAnnotDict();
  const bool changesPage = item.GetPageIndex() != pageIndex;
  IInnerTagTree* tree = edit.GetTree();
  const auto reference = tree && changesPage ? tree->GetNodeByHandle(item.GetStructNode()) : nullptr;
  // An annotation that stays on its page leaves a gap in the list, so its index is one lower.
  const int index = changesPage ? position + 1 : position;
  if (!GetProvider().NotifyObjectsMoved(edit.GetDocument(), pageIndex, annotation, index)) return false;
  if (!reference) return true;
  const std::u16string type = reference->GetParentNode()->GetType();
  tree->DeleteNodes({reference});
  tree->SetAnnotationTagType(edit.GetPage(edit.GetDocument(), pageIndex), annotation, type);
  return true;
}

}  // namespace

bool CPDF_DocContent::CanMoveItems(const Items& items, const Item& targetItem, bool beside) {
  const ContentItem target = ToContentItem(targetItem);
  const ContentItems moved = GetOutermostItems(items);
  if (!target || target->IsRemoved() || moved.empty() || !TakesItems(target, beside)) return false;
  if (IsPage(moved.front())) {
    return std::ranges::all_of(moved,
                               [&](const ContentItem& item) { return IsPage(item) && CanMovePage(item, target); });
  }
  const ContentItem home = beside ? target->GetParentItem() : target;
  const bool intoTagged = home && home->GetType() != kContentForm && home->GetMCID(nullptr) >= 0;
  const auto fits = [&](const ContentItem& item) {
    return !IsPage(item) && CanMoveContent(item, target, beside, intoTagged) &&
           // What is seen must stay visible, and what is hidden must stay hidden.
           GetHidingLayers(item->GetParentItem()) == GetHidingLayers(home);
  };
  if (!std::ranges::all_of(moved, fits)) return false;
  ItemPages pages;
  return CanMoveToList(pages.GetObjects(moved), pages.GetPageOf(*target), GetTargetList(target, beside));
}

bool CPDF_DocContent::MoveItems(const Items& items, const Item& target, bool into) {
  const ContentItems moved = GetOutermostItems(items);
  const bool isAmongAnnotations = target && target->GetType() == (into ? kContentGroup : kContentAnnotation);
  if (isAmongAnnotations) return MoveAnnotations(moved, *ToContentItem(target));
  if (!CanMoveItems(items, target, !into)) return false;
  if (IsPage(moved.front())) return MovePages(moved, target->GetPageIndex() + 1);
  ContentItemsEdit edit(GetDocument());
  ContentMover mover(edit, moved);
  into ? mover.MoveInto(*ToContentItem(target)) : mover.MoveBehind(*ToContentItem(target));
  edit.DeleteUnusedReferences();
  return true;
}

bool CPDF_DocContent::MoveAnnotations(const ContentItems& annotations, CPDF_ContentItem& target) {
  const int pageIndex = target.GetPageIndex();
  if (pageIndex < 0 || annotations.empty() || !std::ranges::all_of(annotations, &CPDF_ContentItem::GetAnnotDict))
    return false;
  const int position = target.GetAnnotDict() ? target.GetIndex() : 0;
  ContentItemsEdit edit(GetDocument());
  for (const ContentItem& annotation : annotations | std::views::reverse) {
    const int formerPage = annotation->GetPageIndex();
    if (!MoveAnnotationItem(edit, *annotation, pageIndex, position)) return false;
    FollowPage(formerPage, {});
    FollowPage(pageIndex, {});
  }
  return true;
}

bool CPDF_DocContent::MovePages(const ContentItems& pages, int destination) {
  std::vector<uint32_t> numbers;
  for (const ContentItem& page : pages) {
    numbers.push_back(PDFObjectGetObjNum(AsObject(PDFDocumentGetPage(GetDocument(), page->GetPageIndex()))));
  }
  EditScope edit(GetDocument());
  for (const uint32_t number : numbers) {
    auto move = std::make_unique<CPageMoveUndo>(GetDocument(), number);
    if (!move->Move(destination)) return false;
    edit.Record(std::move(move));
    // The next page goes behind this one, so that they keep their order.
    destination = PDFDocumentGetPageIndex(GetDocument(), number) + 1;
  }
  return true;
}

}  // namespace lumarch
