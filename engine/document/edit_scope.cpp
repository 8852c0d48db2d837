/*
 * Counts the nested scopes of a document and lets the outermost one finish the edit. The
 * destructor first runs the waiting work, then closes the undo group, and the member `running_`
 * ends after that. So work from RunAtEndOfEdit still lands in the undo step, while work from
 * RunAfterEdit comes once the step is closed.
 */
#include "engine/document/edit_scope.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/document/undo_manager.h"

namespace lumarch {

namespace {

struct LastWork {
  const void* key;
  std::function<void()> work;
};

struct OpenScopes {
  int count = 0;
  std::vector<LastWork> waiting;
};

}  // namespace

EditScope::EditScope(QPD_Document* document)
    : document_(document),
      running_(document),
      opened_(document && GetUndoManager().BeginUndoGroup(document)),
      earlierItems_(GetUndoManager().CountItems(document)) {
  if (document) ++DocumentRecord::Of(document).Part<OpenScopes>().count;
}

EditScope::~EditScope() {
  DoLastWork();
  if (opened_ && document_) GetUndoManager().EndUndoGroup(document_.Get());
}

void EditScope::DoLastWork() {
  OpenScopes* scopes = FindDocumentPart<OpenScopes>(document_.Get());
  if (!scopes) return;
  // The waiting work edits, too, and may add more work.
  while (scopes->count == 1 && !scopes->waiting.empty())
    for (const LastWork& one : std::exchange(scopes->waiting, {})) one.work();
  // Lowered only now, so that a scope opened by the waiting work counts as the second one and
  // leaves the list to this scope.
  --scopes->count;
}

void EditScope::Record(std::unique_ptr<IUndoItem> item) {
  GetUndoManager().AddUndoItem(document_.Get(), std::move(item));
}

void EditScope::TakeBack() {
  GetUndoManager().TakeBack(document_.Get(), earlierItems_);
  OpenScopes* scopes = FindDocumentPart<OpenScopes>(document_.Get());
  // An inner scope keeps the list, as work in it may belong to edits of the outer scopes.
  if (scopes && scopes->count == 1) scopes->waiting.clear();
}

void RunAtEndOfEdit(QPD_Document* document, const void* key, std::function<void()> work) {
  OpenScopes* scopes = FindDocumentPart<OpenScopes>(document);
  if (!scopes || scopes->count == 0) return work();
  if (std::ranges::find(scopes->waiting, key, &LastWork::key) == scopes->waiting.end())
    scopes->waiting.push_back({key, std::move(work)});
}

}  // namespace lumarch
