// Annotations of a page as PDF objects.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The annotation dictionary, the same handle that every other way to it gives.
inline constexpr HostOperation<52, 2, QPD_Dictionary*(QPD_Annot* annotation)> PDFAnnotGetDict{{"PDFAnnotGetDict"}};

/// The subtype, such as "Link".
inline constexpr HostOperation<52, 3, void(QPD_Annot* annotation, QS_ByteString** out)> PDFAnnotGetSubtype{
    {"PDFAnnotGetSubtype"}};

/// The rectangle in page space, its sides in order.
inline constexpr HostOperation<52, 5, FloatRect(QPD_Annot* annotation)> PDFAnnotGetRect{{"PDFAnnotGetRect"}};

/// The number of annotations on the page that reply to this one ("IRT").
inline constexpr HostOperation<52, 10, int(QPD_Annot* annotation)> PDFAnnotCountReplies{{"PDFAnnotCountReplies"}};

/// The reply at the index, in the order of the page; null out of range. Chains of replies always end.
inline constexpr HostOperation<52, 11, QPD_Annot*(QPD_Annot* annotation, int index)> PDFAnnotGetReply{
    {"PDFAnnotGetReply"}};

/// Non-zero when both links lead to the same place.
inline constexpr HostOperation<52, 900, int(QPD_Dictionary* link, QPD_Dictionary* other)> PDFLinksLeadAlike{
    {"PDFLinksLeadAlike"}};

// Lists of a page's annotations, in the order of "Annots".

/// A new list; release with PDFAnnotListRelease.
inline constexpr HostOperation<53, 0, QPD_AnnotList*(QPD_Page* page)> PDFAnnotListNew{{"PDFAnnotListNew"}};

/// Frees the list and the annotations in it. Their dictionaries stay.
inline constexpr HostOperation<53, 1, void(QPD_AnnotList* list)> PDFAnnotListRelease{{"PDFAnnotListRelease"}};

/// Adds what the annotations look like to a render context, see drawing.h. The arguments without a name are 0 and 1.
inline constexpr HostOperation<53, 3,
                               void(QPD_AnnotList* list, QPD_Page* page, QPD_RenderContext* context, int,
                                    FloatMatrix matrix, int, QPD_RenderOptions* options)>
    PDFAnnotListDisplay{{"PDFAnnotListDisplay"}};

/// The annotation at the index; null out of range.
inline constexpr HostOperation<53, 4, QPD_Annot*(QPD_AnnotList* list, int index)> PDFAnnotListGetAt{
    {"PDFAnnotListGetAt"}};

/// The number of annotations.
inline constexpr HostOperation<53, 5, int(QPD_AnnotList* list)> PDFAnnotListCount{{"PDFAnnotListCount"}};
