// One undo step for all that happens to a document meanwhile, whoever does it and through whatever operation: changes
// of PDF objects, of page content and of the structure. Pages must not be inserted, deleted or moved in it.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

struct QN_DocumentStep;

/// Begins the step; end it with DocumentStepEnd. Null while the document has another one open.
inline constexpr HostOperation<26, 950, QN_DocumentStep*(QN_Document* document, const char16_t* title)>
    DocumentStepBegin{{"DocumentStepBegin"}};

/// Puts the step on the undo stack, unless nothing was changed or the document has closed, and frees the handle. Undo
/// and redo are announced as a reload of the document.
inline constexpr HostOperation<26, 951, void(QN_DocumentStep* step)> DocumentStepEnd{{"DocumentStepEnd"}};
