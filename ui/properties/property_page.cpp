#include "ui/properties/property_page.h"

#include "common/document_access.h"
#include "platform/interface/document.h"
#include "ui/properties/property_sheet.h"

namespace accessibility_plugin {

void PropertyPage::TakeActiveDocument() { document_ = lumarch::DocumentReference(GetActivePdfDocument()); }

bool PropertyPage::CanEdit() const { return GetDocument() && CGeneralUtils::CanEditPdfDocument(GetDocument()); }

bool PropertyPage::Edit(const std::function<bool()>& edit) {
  if (!CanEdit()) return false;
  const lumarch::DocumentReference document = document_;
  const CDlgPropertySheet::Busy busy(sheet_);
  if (edit() && document) DocumentSetChanged(FindShownDocument(document.Get()));
  return true;
}

}  // namespace accessibility_plugin
