// The table editor is not part of this build.
#include "engine/table/table_editor_mgr.h"

namespace lumarch {

IPDF_TableEditorMgr* GetTableEditorMgr() { return nullptr; }

}  // namespace lumarch
