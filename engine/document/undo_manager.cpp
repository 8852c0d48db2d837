/*
 * Gathers undo items in an open group per document and passes the group to the sink when its last
 * edit ends. BeginUndoGroup and EndUndoGroup count the edits, so nested scopes share one group.
 * The group is a part of the document's record and disappears with it.
 */
#include "engine/document/undo_manager.h"

#include <utility>

#include "engine/document/document_record.h"
#include "engine/document/group_undo_item.h"

namespace lumarch {

namespace {

/// The step that the edits of a document are collecting.
struct OpenUndoGroup {
  explicit OpenUndoGroup(QPD_Document* document) : items(std::make_unique<CGroupUndoItem>(document)) {}

  std::unique_ptr<CGroupUndoItem> items;
  int edits = 0;
};

}  // namespace

CUndoManager& GetUndoManager() {
  static CUndoManager manager;
  return manager;
}

bool CUndoManager::BeginUndoGroup(QPD_Document* document) {
  if (!sink_) return false;
  ++DocumentRecord::Of(document).Part<OpenUndoGroup>().edits;
  return true;
}

void CUndoManager::EndUndoGroup(QPD_Document* document) {
  OpenUndoGroup* open = FindDocumentPart<OpenUndoGroup>(document);
  if (!open || --open->edits > 0) return;
  // The items are taken out before the part is removed, which would destroy them. The sink is
  // called last, when this group is no longer open.
  std::unique_ptr<CGroupUndoItem> items = std::move(open->items);
  DocumentRecord::Of(document).RemovePart<OpenUndoGroup>();
  if (sink_ && items->GetCount() > 0) sink_->PushUndoItem(document, std::move(items));
}

int CUndoManager::CountItems(QPD_Document* document) const {
  const OpenUndoGroup* open = FindDocumentPart<OpenUndoGroup>(document);
  return open ? open->items->GetCount() : 0;
}

void CUndoManager::TakeBack(QPD_Document* document, int keptItems) {
  // With five items and `keptItems` 3, the last two are split off, undone in reverse order and
  // freed with the temporary group.
  if (OpenUndoGroup* open = FindDocumentPart<OpenUndoGroup>(document)) open->items->SplitOff(keptItems)->Undo();
}

void CUndoManager::AddUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item) {
  if (OpenUndoGroup* open = FindDocumentPart<OpenUndoGroup>(document)) open->items->AddItem(std::move(item));
}

void CUndoManager::NotifyDocumentChanged(QPD_Document* document) {
  if (sink_) sink_->NotifyDocumentChanged(document);
}

}  // namespace lumarch
