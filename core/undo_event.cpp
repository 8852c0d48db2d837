#include "core/undo_event.h"

#include "common/document_access.h"
#include "core/application.h"
#include "engine/document/running_edit.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/records.h"
#include "ui/checker/fix_steps.h"
#include "ui/properties/property_sheet_request.h"

namespace accessibility_plugin {

using lumarch::IUndoItem;

namespace {

void UpdatePropertySheet() {
  theApp.ShowPropertySheet({PropertySheetRequest::kUpdate, PropertySheetRequest::kTagsPanel});
}

template <auto kReplay>
void Replay(void* step) {
  (static_cast<IUndoItem*>(step)->*kReplay)();
  UpdatePropertySheet();
}

}  // namespace

void CUndoEvent::PushUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown || !item) return;
  HostUndoRecord record;
  record.item = FollowFix(document, std::move(item)).release();
  record.undo = Replay<&IUndoItem::Undo>;
  record.redo = Replay<&IUndoItem::Redo>;
  record.release = [](void* step) { static_cast<IUndoItem*>(step)->Release(); };
  AppAddUndoItem(u"", shown, 0, &record);
  lumarch::RunAfterEdit(document, this, UpdatePropertySheet);
}

void CUndoEvent::NotifyDocumentChanged(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (shown) AppExtNotifyDocumentChanged(shown);
}

}  // namespace accessibility_plugin
