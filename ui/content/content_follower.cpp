/*
 * Gathers the pages or documents whose content changes during an edit and has them refilled once
 * it is over.
 */
#include "ui/content/content_follower.h"

#include <algorithm>
#include <utility>

#include "engine/document/running_edit.h"

namespace accessibility_plugin {

namespace {

bool IsDocument(const ContentItem& item) { return item->GetType() == lumarch::kContentDocument; }

}  // namespace

void ContentFollower::OnBeforeItemsRemoved(QPD_Document* document, const Items& items) {
  // The items themselves are about to go, so their parent is noted.
  for (const Item& item : items) NoteChange(document, GetParentItem(item));
}

void ContentFollower::NoteChange(QPD_Document* document, Item item) {
  while (item && !IsDocument(item) && item->GetType() != lumarch::kContentPage) item = GetParentItem(item);
  if (!item || !changed_->insert(item).second) return;
  // The weak pointer expires with the set, so a late call does not touch a destroyed follower.
  lumarch::RunAfterEdit(document, this, [this, alive = std::weak_ptr(changed_)] {
    if (!alive.expired()) Tell();
  });
}

void ContentFollower::Tell() {
  // Emptied before refill_ runs, so changes noted meanwhile start a new round.
  const std::set<Item> changed = std::exchange(*changed_, {});
  const auto root = std::ranges::find_if(changed, IsDocument);
  // A changed document stands for all its pages.
  refill_(root == changed.end() ? Items(changed.begin(), changed.end()) : Items{*root});
}

}  // namespace accessibility_plugin
