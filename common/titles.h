// What documents and the editor are called.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin::CGeneralUtils {

/// The document's file name. "Untitled" in the user's language for a document without one, and for null.
std::u16string GetDocumentTitle(QN_Document* document);

/// The editor's name, for the captions of messages.
std::u16string GetApplicationTitle();

}  // namespace accessibility_plugin::CGeneralUtils
