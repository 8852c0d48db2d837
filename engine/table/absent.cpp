// The table model is not part of this build: no document has an editor.
#include "engine/table/table_editor.h"

namespace lumarch {

IPDF_TableEditorMgr& GetTableEditorMgr() {
  static class : public IPDF_TableEditorMgr {
    std::shared_ptr<IPDF_TableEditor> GetTableEditor(QPD_Document*) override { return nullptr; }
    void ReleaseDocument(QPD_Document*) override {}
  } manager;
  return manager;
}

}  // namespace lumarch
