#include "engine/document/edit_scope.h"

#include <utility>

#include "engine/document/undo_manager.h"

namespace lumarch {

EditScope::EditScope(QPD_Document* document)
    : document_(document),
      running_(document),
      opened_(document && GetUndoManager().BeginUndoGroup(document)),
      earlierItems_(GetUndoManager().CountItems(document)) {}

EditScope::~EditScope() {
  if (opened_ && document_) GetUndoManager().EndUndoGroup(document_.Get());
}

void EditScope::Record(std::unique_ptr<IUndoItem> item) {
  GetUndoManager().AddUndoItem(document_.Get(), std::move(item));
}

void EditScope::TakeBack() { GetUndoManager().TakeBack(document_.Get(), earlierItems_); }

}  // namespace lumarch
