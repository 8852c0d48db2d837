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

namespace {

/// Shows the message with the number of the first page for which `isSuch` is true. False when there is no such page.
template <typename IsSuch>
bool TellOfFirst(QPD_Document* document, const std::set<int>& pageIndexes, const char16_t* message, IsSuch isSuch) {
  const auto first = std::ranges::find_if(pageIndexes, [&](int index) {
    QPD_Page* page = PageGetPDFPage(DocumentGetPage(FindShownDocument(document), index));
    return page && isSuch(page);
  });
  if (first == pageIndexes.end()) return false;
  ShowMessage({.text = FormatWString(Translate(message).c_str(), *first + 1), .icon = kIconWarning});
  return true;
}

bool IsDamaged(QPD_Page* page) { return !lumarch::CanEditPage(page); }

}  // namespace

void TellOfDamagedPage(QPD_Document* document, const std::set<int>& pageIndexes) {
  TellOfFirst(document, pageIndexes, u"IDS_STR_PAGE_DAMAGED", IsDamaged);
}

void TellOfRefusedEdit(QPD_Document* document, const std::set<int>& pageIndexes) {
  if (!TellOfFirst(document, pageIndexes, u"IDS_STR_PAGE_DAMAGED", IsDamaged))
    TellOfFirst(document, pageIndexes, u"IDS_STR_PAGE_SHARED", lumarch::HasSharedTaggedForm);
}

}  // namespace accessibility_plugin
