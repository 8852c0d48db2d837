#include "ui/properties/property_sheet.h"

#include "common/dialogs/hidden_dialogs.h"
#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "ui/content/content_panel.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

using Request = PropertySheetRequest;

namespace {

CDlgPropertyTag::Nodes GetSelectedTags() {
  const auto view = theApp.GetTagPanel()->FindView(GetActivePdfDocument());
  return view ? view->GetSelectedTagNodes() : CDlgPropertyTag::Nodes();
}

template <typename Panel>
bool IsInFront(Panel& panel) {
  const auto view = panel.FindView(GetActivePdfDocument());
  return view && view->IsVisible();
}

}  // namespace

CDlgPropertySheet::~CDlgPropertySheet() {
  // The pages let go of the document first. The window outlives them, and a field that loses the focus with it would
  // call them.
  Drop();
  Show(false);
}

void CDlgPropertySheet::Fill() {
  GetTabs().currentChanged.Connect([this](int tab) { OnTabChanged(tab); });
  content_.InitDlg();
  tag_.InitDlg();
  color_.InitDlg();
  if (const auto close = Get<Kivra::ButtonBox>(u"buttonBox").GetButton(Kivra::kOKButton)) {
    close->SetText(Translate(u"ID_STR_CLOSE"));
    close->clicked.Connect([this] { OnDismissed(); });
  }
}

void CDlgPropertySheet::UpdateFromSelection(const Request& request) {
  if (busyScopes_ > 0 && request.kind != Request::kReset) return;
  const bool isContent = request.source == Request::kContentPanel;
  switch (request.kind) {
    case Request::kHide:
      return Show(false);
    case Request::kShow:
      source_ = request.source;
      Show(true);
      GetTabs().SetCurrentIndex(isContent ? kContentTab : kTagTab);
      return SetFocusToCtrl(this);
    case Request::kUpdate:
      if (request.setFocus) SetFocusToCtrl(this);
      return IsVisible() ? Load() : Drop();
    case Request::kReset:
      return Reset(request.source);
    case Request::kEnable:
      return isContent ? content_.EnablePage(true) : tag_.EnableControls(true);
    case Request::kDrop:
      return Drop();
  }
}

void CDlgPropertySheet::Load() {
  const bool showsTags = IsInFront(*theApp.GetTagPanel());
  // While another panel is in front, the sheet stays with the last one.
  if (showsTags != IsInFront(*theApp.GetContentPanel()))
    source_ = showsTags ? Request::kTagsPanel : Request::kContentPanel;
  if (source_ == Request::kTagsPanel) tag_.SetNodes(GetSelectedTags());
  LoadContentPage();
  if (source_ == Request::kContentPanel) tag_.SetNodes(content_.CollectTagNodes());
  // The colour page waits until the user opens it, since it has to walk over all selected content.
  if (GetTabs().GetCurrentIndex() == kColorTab) return color_.Refresh(source_);
  color_.EnablePage(true);
}

void CDlgPropertySheet::LoadContentPage() {
  if (source_ == Request::kContentPanel) return content_.LoadFromContentPanel();
  content_.LoadFromTagNode(tag_.GetContentReferenceNode());
}

void CDlgPropertySheet::OnTabChanged(int tab) {
  SetFocusToCtrl(this);
  if (tab == kContentTab) LoadContentPage();
  if (tab == kColorTab) color_.Refresh(source_);
}

void CDlgPropertySheet::Reset(Request::Source source) {
  // The page is disabled first, so that what the user has typed is still written.
  if (source == Request::kContentPanel) {
    content_.EnablePage(false);
    content_.ClearItems();
  } else {
    tag_.EnableControls(false);
    tag_.ClearNodes();
  }
  color_.EnablePage(false);
}

void CDlgPropertySheet::Drop() {
  content_.ClearItems();
  tag_.ClearNodes();
}

void CDlgPropertySheet::RunEditor(CModalDialog&& editor) {
  const Busy busy(*this);
  const HiddenDialogs hidden(theApp.GetFloatingDialogs(), GetActivePdfDocument());
  editor.Run();
}

}  // namespace accessibility_plugin
