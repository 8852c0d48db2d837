// The table editors of the open documents.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

class IPDF_TableEditorMgr {
 public:
  virtual ~IPDF_TableEditorMgr() = default;

  /// The document closes, or its tables are edited no more.
  virtual void ReleaseDocument(QPD_Document* document) = 0;
};

/// The one manager; null while this build has no table editor.
IPDF_TableEditorMgr* GetTableEditorMgr();

}  // namespace lumarch
