/*
 * Counts the running edits of a document and starts the waiting work when the last one ends.
 */
#include "engine/document/running_edit.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace lumarch {

namespace {

struct WaitingWork {
  const void* key;
  std::function<void()> work;
};

struct RunningEdits {
  int count = 0;
  std::vector<WaitingWork> waiting;
};

}  // namespace

RunningEdit::RunningEdit(QPD_Document* document) : document_(document) {
  if (document) ++DocumentRecord::Of(document).Part<RunningEdits>().count;
}

RunningEdit::~RunningEdit() {
  RunningEdits* edits = FindDocumentPart<RunningEdits>(document_.Get());
  if (!edits || --edits->count > 0) return;
  // The list is moved out first, so it outlives the record if some work closes the document, and
  // work that is added meanwhile does not change the list under the loop.
  for (const WaitingWork& one : std::exchange(edits->waiting, {})) {
    // Asked before each piece of work, because the one before may have closed the document.
    if (document_) one.work();
  }
}

void RunAfterEdit(QPD_Document* document, const void* key, std::function<void()> work) {
  RunningEdits* edits = FindDocumentPart<RunningEdits>(document);
  if (!edits || edits->count == 0) return work();
  if (std::ranges::find(edits->waiting, key, &WaitingWork::key) == edits->waiting.end()) {
    edits->waiting.push_back({key, std::move(work)});
  }
}

}  // namespace lumarch
