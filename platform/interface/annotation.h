// Annotations as the editor shows them. For what stands in the file see pdf_annotation.h.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The annotation as a PDF object.
inline constexpr HostOperation<173, 0, QPD_Annot*(QN_Annot* annotation)> AnnotGetPDFAnnot{{"AnnotGetPDFAnnot"}};

/// The document that holds the annotation.
inline constexpr HostOperation<173, 10, QN_Document*(QN_Annot* annotation)> AnnotGetDocument{{"AnnotGetDocument"}};

/// The page that the annotation is on now.
inline constexpr HostOperation<173, 11, QN_Page*(QN_Annot* annotation)> AnnotGetPage{{"AnnotGetPage"}};

/// Non-zero for the widget of a form field.
inline constexpr HostOperation<173, 13, int(QN_Annot* annotation)> AnnotIsFormField{{"AnnotIsFormField"}};
