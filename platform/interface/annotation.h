// Annotations as the editor shows them.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// PDF annotation behind the application's annotation; borrowed.
inline constexpr HostOperation<173, 0, QPD_Annot*(QN_Annot* annot)> AnnotGetPDFAnnot{{"AnnotGetPDFAnnot"}};

/// Its document, borrowed.
inline constexpr HostOperation<173, 10, QN_Document*(QN_Annot* annot)> AnnotGetDocument{{"AnnotGetDocument"}};

/// Page it lies on (the new page after a move), borrowed, 0 when none.
inline constexpr HostOperation<173, 11, QN_Page*(QN_Annot* annot)> AnnotGetPage{{"AnnotGetPage"}};

/// Non-zero for a form-field widget.
inline constexpr HostOperation<173, 13, int(QN_Annot* annot)> AnnotIsFormField{{"AnnotIsFormField"}};
