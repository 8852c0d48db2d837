// Each document has its table editor as a part of its record.
#include "engine/table/table_editor_impl.h"
#include "engine/tagtree/tag_change_listener.h"
#include "engine/tagtree/tag_event_handler_mgr.h"

namespace lumarch {

namespace {

// Ties an editor to the listener that makes it forget its tables when the document's tags change.
class DocumentTableEditor {
 public:
  explicit DocumentTableEditor(QPD_Document* document)
      : editor_(std::make_shared<CTableEditor>(document)),
        listener_(std::make_shared<TagChangeListener>(document, [editor = editor_] { editor->ForgetTables(); })) {
    GetTagEventHandlerMgrImpl().AddHandlerFirst(listener_);
  }
  ~DocumentTableEditor() {
    GetTagEventHandlerMgrImpl().RemoveHandler(listener_);
    // Callers may hold the editor longer than this object, so its table is closed here and not
    // left to its destructor.
    editor_->ForgetTables();
  }

  const std::shared_ptr<CTableEditor>& Get() const { return editor_; }

 private:
  // Must be declared before `listener_`, whose initializer copies this pointer into its callback;
  // members are initialized in the order of their declaration.
  const std::shared_ptr<CTableEditor> editor_;
  const std::shared_ptr<TagChangeListener> listener_;
};

class CPDF_TableEditorMgr : public IPDF_TableEditorMgr {
 public:
  std::shared_ptr<IPDF_TableEditor> GetTableEditor(QPD_Document* document) override {
    return document ? DocumentRecord::Of(document).Part<DocumentTableEditor>().Get() : nullptr;
  }

  void ReleaseDocument(QPD_Document* document) override {
    // Only looks for an editor, so that a release does not make one.
    if (const auto* editor = FindDocumentPart<DocumentTableEditor>(document)) editor->Get()->ForgetTables();
  }
};

}  // namespace

IPDF_TableEditorMgr& GetTableEditorMgr() {
  static CPDF_TableEditorMgr manager;
  return manager;
}

}  // namespace lumarch
