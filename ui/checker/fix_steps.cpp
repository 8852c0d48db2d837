/*
 * Keeps two flags in the document's record: whether a fix is running, and whether one has run.
 * FixScope sets both, FollowFix wraps the undo items that come while the first is set, and
 * CheckAfterReload reads the second. The scope must therefore still be alive when an undo item
 * passes through FollowFix.
 */
#include "ui/checker/fix_steps.h"

#include <utility>

#include "common/document_access.h"
#include "core/application.h"
#include "platform/interface/document.h"
#include "ui/checker/accessibility_check.h"

namespace accessibility_plugin {

namespace {

struct Fixes {
  /// True while a fix runs.
  bool isRunning = false;
  /// True once the document has had a fix.
  bool hasRun = false;
};

class FixStep : public lumarch::IUndoItem {
 public:
  FixStep(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item)
      : document_(document), item_(std::move(item)) {}

  void Undo() override {
    item_->Undo();
    CheckAgain();
  }
  void Redo() override {
    item_->Redo();
    CheckAgain();
  }
  void Release() override {
    // Release ends the life of an item, as it does here, so the pointer gives up ownership first;
    // otherwise deleting this step would delete the inner item again.
    item_.release()->Release();
    delete this;
  }

 private:
  void CheckAgain() const {
    QN_Document* document = document_ ? FindShownDocument(document_.Get()) : nullptr;
    if (document) theApp.GetCheck()->CheckAgain(document);
  }

  const lumarch::DocumentReference document_;
  std::unique_ptr<lumarch::IUndoItem> item_;
};

}  // namespace

FixScope::FixScope(QPD_Document* document) : document_(document) {
  lumarch::DocumentRecord::Of(document).Part<Fixes>() = {.isRunning = true, .hasRun = true};
}

FixScope::~FixScope() {
  // The document may be gone before the scope ends. `hasRun` stays set for later reloads.
  if (document_) lumarch::DocumentRecord::Of(document_.Get()).Part<Fixes>().isRunning = false;
}

std::unique_ptr<lumarch::IUndoItem> FollowFix(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item) {
  const Fixes* fixes = lumarch::FindDocumentPart<Fixes>(document);
  if (!fixes || !fixes->isRunning || !item) return item;
  return std::make_unique<FixStep>(document, std::move(item));
}

void CheckAfterReload(QN_Document* document) {
  const Fixes* fixes = lumarch::FindDocumentPart<Fixes>(DocumentGetPDFDocument(document));
  if (fixes && fixes->hasRun) theApp.GetCheck()->CheckAgain(document);
}

}  // namespace accessibility_plugin
