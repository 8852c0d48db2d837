// Edits the properties of one marked-content sequence.
#pragma once

#include <memory>

#include "engine/content/content_item.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "ui/properties/edit_content_dictionary_dialog.h"

namespace accessibility_plugin {

/// The user works on a copy, since other sequences may have the same dictionary. Only the dictionary of a layer is
/// edited itself, for it is the layer.
class CDlgEditContainerDictionary : public CDlgEditContentDictionary {
 public:
  CDlgEditContainerDictionary(QN_Document* document, std::shared_ptr<lumarch::IPDF_ContentItem> container,
                              bool viewOnly, HWND parent)
      : CDlgEditContentDictionary(document, Kind::kCatalog, container->GetMarkPropertyDict(), viewOnly, parent),
        container_(std::move(container)) {}

 protected:
  Look GetLook() const override {
    return {u"IDS_STR_DICTDLAG_CONTAINER", u"IDS_STR_DICTDLG_TIPS", u"IDS_STR_DICTDLG_CONTAINERROOT"};
  }
  Entry LoadRoot() override;
  bool HasRules() const override { return false; }
  bool Apply() override;

 private:
  bool IsLayer() const;

  std::shared_ptr<lumarch::IPDF_ContentItem> container_;
  HostHolder<PDFDictionaryRelease> copy_;
};

}  // namespace accessibility_plugin
