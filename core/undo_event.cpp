#include "core/undo_event.h"

#include "common/document_access.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/records.h"
#include "ui/checker/fix_steps.h"

namespace accessibility_plugin {

using lumarch::IUndoItem;

void CUndoEvent::PushUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown || !item) return;
  HostUndoRecord record;
  record.item = FollowFix(document, std::move(item)).release();
  record.undo = [](void* step) { static_cast<IUndoItem*>(step)->Undo(); };
  record.redo = [](void* step) { static_cast<IUndoItem*>(step)->Redo(); };
  record.release = [](void* step) { static_cast<IUndoItem*>(step)->Release(); };
  AppAddUndoItem(u"", shown, 0, &record);
}

void CUndoEvent::NotifyDocumentChanged(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (shown) AppExtNotifyDocumentChanged(shown);
}

}  // namespace accessibility_plugin
