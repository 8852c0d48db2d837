/*
 * Asks the host for the names of documents and of the application.
 */
#include "common/titles.h"

#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin::CGeneralUtils {

std::u16string GetDocumentTitle(QN_Document* document) {
  // Null is not passed to the host; it takes the same fallback as an empty name.
  const std::u16string name = document ? HostText(DocumentGetName, document) : std::u16string();
  return name.empty() ? Translate(u"IDS_UNTITLED") : name;
}

std::u16string GetApplicationTitle() { return HostText(AppGetTitle); }

}  // namespace accessibility_plugin::CGeneralUtils
