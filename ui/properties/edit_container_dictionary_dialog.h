// Edits the properties of one marked-content sequence.
#pragma once

#include <memory>

#include "engine/content/content_item.h"
#include "ui/properties/edit_content_dictionary_dialog.h"

namespace accessibility_plugin {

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
  bool HasRules() const override { return false; }
  bool Apply() override;

 private:
  std::shared_ptr<lumarch::IPDF_ContentItem> container_;
};

}  // namespace accessibility_plugin
