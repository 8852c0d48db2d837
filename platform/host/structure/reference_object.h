// How a reference to content stands in the file.
#pragma once

#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// Makes an entry for "K": a bare MCID when `implied` is the page of the content, else a dictionary that names the
/// page.
QPD_Object* NewReferenceObject(QPD_Document* document, const ContentReference& reference,
                               const QPD_Dictionary* implied);

}  // namespace host
