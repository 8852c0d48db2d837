// Tags a whole document automatically.
#pragma once

#include <memory>

#include "engine/check/tag_report_provide.h"
#include "platform/interface/types.h"

namespace lumarch {

/// One run for one document. The editor recognises what the pages say and writes the structure, in place of an older
/// one and as one undo step. A run that fails or is cancelled leaves the document as it was. Every run releases the
/// document's tag tree.
class IPDF_AutoTag {
 public:
  virtual ~IPDF_AutoTag() = default;

  /// `progress` may be null. False when the document was not tagged.
  virtual bool TagDocument(_qpd_converter_callbacks_* progress) = 0;
  /// Tags the document, then writes the report of what was recognised into the file, which stays the caller's. False
  /// when one of the two failed.
  virtual bool BuildTagReport(QS_FileAccess* file, std::shared_ptr<IPDF_ResultsProvide> provider,
                              _qpd_converter_callbacks_* progress) = 0;
  /// The index of the page that made the run fail; -1 when none did.
  virtual int GetFailedPage() const = 0;
};

std::unique_ptr<IPDF_AutoTag> CreateAutoTag(QPD_Document* document);

}  // namespace lumarch
