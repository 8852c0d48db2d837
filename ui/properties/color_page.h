// The page of the property sheet that names and converts the colours of what is selected.
#pragma once

#include "engine/check/color_space.h"
#include "ui/properties/property_page.h"
#include "ui/properties/property_sheet_request.h"

namespace accessibility_plugin {

/// Shows the colours of the selected content. It holds nothing of the document, but asks the panel for its selection
/// each time.
class CDlgPropertyColor : public PropertyPage {
 public:
  using PropertyPage::PropertyPage;

  void InitDlg();
  /// Enables the page when the selection of that panel has content that may be edited.
  void Refresh(PropertySheetRequest::Source source);
  /// Enables the page and its tab.
  void EnablePage(bool enable);

 private:
  std::vector<std::shared_ptr<lumarch::IPDFTreeNode>> CollectSelection() const;
  void UpdateColorSpaceLabel(lumarch::CColorSpace& colors);
  lumarch::ColorConversionSettings ReadSettings();
  void ConvertColors();

  PropertySheetRequest::Source source_ = PropertySheetRequest::kContentPanel;
};

}  // namespace accessibility_plugin
