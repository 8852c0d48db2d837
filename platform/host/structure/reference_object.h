// How a reference to content stands in the file.
#pragma once

#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// A new entry for "K": a bare MCID for content of the page that `implied` names already, else a dictionary with the
/// page.
QPD_Object* NewReferenceObject(QPD_Document* document, const ContentReference& reference,
                               const QPD_Dictionary* implied);

}  // namespace host
