// Annotations of a page.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Annotation dictionary; borrowed; same handle as the one found through the structure tree (compared by
/// identity).
inline constexpr HostOperation<52, 2, QPD_Dictionary*(QPD_Annot* annot)> PDFAnnotGetDict{{"PDFAnnotGetDict"}};

/// Fills out with the subtype name without slash.
inline constexpr HostOperation<52, 3, void(QPD_Annot* annot, QS_ByteString** out)> PDFAnnotGetSubtype{
    {"PDFAnnotGetSubtype"}};

/// Annotation rectangle in page space, normalised.
inline constexpr HostOperation<52, 5, FloatRect(QPD_Annot* annot)> PDFAnnotGetRect{{"PDFAnnotGetRect"}};

/// Number of annotations of the page whose IRT names this one.
inline constexpr HostOperation<52, 10, int(QPD_Annot* annotation)> PDFAnnotCountReplies{{"PDFAnnotCountReplies"}};

/// Borrowed reply in annotation order; the host must not build endless chains from cyclic IRT entries.
inline constexpr HostOperation<52, 11, QPD_Annot*(QPD_Annot* annotation, int index)> PDFAnnotGetReply{
    {"PDFAnnotGetReply"}};

/// List of the page's annotations in /Annots order, owned, release with PDFAnnotListRelease before the page.
inline constexpr HostOperation<53, 0, QPD_AnnotList*(QPD_Page* page)> PDFAnnotListNew{{"PDFAnnotListNew"}};

/// Releases the list and its annotation handles.
inline constexpr HostOperation<53, 1, void(QPD_AnnotList* list)> PDFAnnotListRelease{{"PDFAnnotListRelease"}};

/// Adds the annotations' appearances to the render context (the two ints are 0 and 1).
inline constexpr HostOperation<53, 3,
                               void(QPD_AnnotList* list, QPD_Page* page, QPD_RenderContext* context, int,
                                    FloatMatrix matrix, int, QPD_RenderOptions* options)>
    PDFAnnotListDisplay{{"PDFAnnotListDisplay"}};

/// Annotation, borrowed from the list; 0 out of range.
inline constexpr HostOperation<53, 4, QPD_Annot*(QPD_AnnotList* list, int index)> PDFAnnotListGetAt{
    {"PDFAnnotListGetAt"}};

/// Number of annotations in Annots order.
inline constexpr HostOperation<53, 5, int(QPD_AnnotList* list)> PDFAnnotListCount{{"PDFAnnotListCount"}};

/// Index of the annotation, -1 when absent.
inline constexpr HostOperation<53, 6, int(QPD_AnnotList* list, QPD_Annot* annot)> PDFAnnotListIndexOf{
    {"PDFAnnotListIndexOf"}};
