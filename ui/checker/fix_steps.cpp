#include "ui/checker/fix_steps.h"

#include <utility>

#include "common/document_access.h"
#include "core/application.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/document.h"
#include "ui/checker/accessibility_check.h"

namespace accessibility_plugin {

namespace {

struct Fixes {
  /// The rule that is being fixed; null while none is.
  const CheckRule* running = nullptr;
  bool hasTagged = false;
};

class FixStep : public lumarch::IUndoItem {
 public:
  FixStep(QPD_Document* document, const CheckRule& rule, std::unique_ptr<lumarch::IUndoItem> item)
      : document_(document), rule_(rule), item_(std::move(item)) {}

  void Undo() override {
    item_->Undo();
    CheckAgain();
  }
  void Redo() override {
    item_->Redo();
    CheckAgain();
  }
  void Release() override {
    item_.release()->Release();
    delete this;
  }

 private:
  void CheckAgain() const {
    QN_Document* document = document_ ? FindShownDocument(document_.Get()) : nullptr;
    const bool isSkipped =
        document && theApp.GetCheck()->GetResults(document)->GetRuleStatus(rule_.id) == lumarch::kRuleSkipped;
    if (document && !isSkipped) theApp.GetCheck()->RefreshRule(document, rule_);
  }

  const lumarch::DocumentReference document_;
  const CheckRule& rule_;
  std::unique_ptr<lumarch::IUndoItem> item_;
};

}  // namespace

FixScope::FixScope(QPD_Document* document, const CheckRule& rule) : document_(document) {
  auto& fixes = lumarch::DocumentRecord::Of(document).Part<Fixes>();
  fixes.running = &rule;
  fixes.hasTagged |= rule.id == kTaggedRule;
}

FixScope::~FixScope() {
  if (document_) lumarch::DocumentRecord::Of(document_.Get()).Part<Fixes>().running = nullptr;
}

std::unique_ptr<lumarch::IUndoItem> FollowFix(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item) {
  const Fixes* fixes = lumarch::FindDocumentPart<Fixes>(document);
  if (!fixes || !fixes->running || !item) return item;
  return std::make_unique<FixStep>(document, *fixes->running, std::move(item));
}

void CheckAfterReload(QN_Document* document) {
  const Fixes* fixes = lumarch::FindDocumentPart<Fixes>(DocumentGetPDFDocument(document));
  if (fixes && fixes->hasTagged) theApp.GetCheck()->RefreshAll(document);
}

}  // namespace accessibility_plugin
