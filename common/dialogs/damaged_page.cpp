#include "common/dialogs/damaged_page.h"

#include <algorithm>

#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/translation.h"
#include "engine/content/content_limits.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

void TellOfDamagedPage(QPD_Document* document, const std::set<int>& pageIndexes) {
  const auto damaged = std::ranges::find_if(pageIndexes, [&](int index) {
    QPD_Page* page = PageGetPDFPage(DocumentGetPage(FindShownDocument(document), index));
    return page && !lumarch::CanEditPage(page);
  });
  if (damaged == pageIndexes.end()) return;
  ShowMessage({.text = FormatWString(Translate(u"IDS_STR_PAGE_DAMAGED").c_str(), *damaged + 1), .icon = kIconWarning});
}

}  // namespace accessibility_plugin
