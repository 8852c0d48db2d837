/*
 * Names the colour space of what is selected in the Content or Tags panel and converts its colours
 * when the button is clicked. Refresh stores which panel asked, and CollectSelection goes back to
 * that panel each time, so a conversion works on the selection of that moment. Both paths gather
 * the colours in a short-lived CColorSpace, which also supplies the text of the label. InitDlg
 * must have filled the lists before ReadSettings turns their indices into settings.
 */
#include "ui/properties/color_page.h"

#include "common/dialogs/damaged_page.h"
#include "common/document_access.h"
#include "common/text_pieces.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/view.h"
#include "platform/kivra/check_box.h"
#include "platform/kivra/label.h"
#include "platform/windows/files.h"
#include "ui/content/content_panel.h"
#include "ui/properties/property_sheet.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

/// The index of the first colour space that colours can be converted to.
constexpr int kFirstTarget = 1;
// The intent list starts at entry 0, so this is both the index in the list and the value passed on
// as the intent.
constexpr int kRelativeColorimetric = 1;

std::u16string GetIccFolder() { return HostText(AppGetDataFolder) + u"\\icc"; }

// Leaves out the entries before firstEntry, so an index in the list is lower by firstEntry than
// the one in the translated text. `current` counts in the list.
void FillList(Kivra::ComboBox& list, const char16_t* key, size_t firstEntry, int current) {
  const auto entries = CGeneralUtils::SplitText(Translate(key), u'|');
  for (size_t i = firstEntry; i < entries.size(); ++i) list.AddItem(entries[i]);
  list.SetCurrentIndex(current);
}

}  // namespace

void CDlgPropertyColor::InitDlg() {
  sheet_.Get<Kivra::Label>(u"labelColorSpaceValue").SetText(Translate(u"IDS_STR_UNKNOW_COLORSPACE"));
  FillList(sheet_.Get<Kivra::ComboBox>(u"comboBoxConvertTo"), u"IDS_STR_COLORSPACE_TYPE", kFirstTarget, 0);
  FillList(sheet_.Get<Kivra::ComboBox>(u"comboBoxRenderingIntent"), u"IDS_STR_COLOR_RENDERING_INTENT", 0,
           kRelativeColorimetric);
  sheet_.Get<Kivra::CheckBox>(u"checkBoxPreserveCmykPrimaries").SetWrap(true);
  sheet_.Get<Kivra::Button>(u"pushButtonConvertColors").clicked.Connect([this] { ConvertColors(); });
}

// The source is stored because ConvertColors collects the selection again later. Without a
// document the label keeps its text.
void CDlgPropertyColor::Refresh(PropertySheetRequest::Source source) {
  TakeActiveDocument();
  source_ = source;
  if (!GetDocument()) return EnablePage(false);
  lumarch::CColorSpace colors(GetDocument());
  EnablePage(colors.Collect(CollectSelection()));
  UpdateColorSpaceLabel(colors);
}

void CDlgPropertyColor::EnablePage(bool enable) {
  sheet_.EnableTab(CDlgPropertySheet::kColorTab, enable);
  sheet_.Get<Kivra::Button>(u"pushButtonConvertColors").Enable(enable);
}

// An empty result stands for nothing to convert: a document that can't be edited, a panel without
// a view of it, or the root selected in the Content panel.
std::vector<std::shared_ptr<lumarch::IPDFTreeNode>> CDlgPropertyColor::CollectSelection() const {
  if (!CanEdit()) return {};
  if (source_ == PropertySheetRequest::kContentPanel) {
    const auto view = theApp.GetContentPanel()->FindView(GetDocument());
    if (!view || view->IsRootSelected()) return {};
    const auto items = view->GetSelectedContentItems();
    return {items.begin(), items.end()};
  }
  const auto view = theApp.GetTagPanel()->FindView(GetDocument());
  if (!view || view->CheckTreeState()) return {};
  const auto nodes = view->GetSelectedTagNodes();
  return {nodes.begin(), nodes.end()};
}

void CDlgPropertyColor::UpdateColorSpaceLabel(lumarch::CColorSpace& colors) {
  std::u16string name = colors.GetColorSpaceName(GetIccFolder());
  if (name == lumarch::kSeveralColorSpaces) name = Translate(u"IDS_STR_MULTIPLE_COLORSPACE");
  // Tested last, so that an empty translation is replaced as well as an empty name.
  if (name.empty()) name = Translate(u"IDS_STR_UNKNOW_COLORSPACE");
  sheet_.Get<Kivra::Label>(u"labelColorSpaceValue").SetText(name);
}

lumarch::ColorConversionSettings CDlgPropertyColor::ReadSettings() {
  const auto isChecked = [this](const char16_t* box) { return sheet_.Get<Kivra::CheckBox>(box).GetCheck() == 1; };
  const auto indexOf = [this](const char16_t* list) -> uint32_t {
    return sheet_.Get<Kivra::ComboBox>(list).GetCurrentIndex();
  };
  // The target list lacks the first entry, so its index 0 means target 1 and index 2 means target
  // 3. The intent needs no such shift.
  return {.embedProfile = isChecked(u"checkBoxEmbedProfile"),
          .preserveBlack = isChecked(u"checkBoxPreserveBlack"),
          .grayToBlack = isChecked(u"checkBoxPromoteCmykBlack"),
          .preservePrimaries = isChecked(u"checkBoxPreserveCmykPrimaries"),
          .target = indexOf(u"comboBoxConvertTo") + kFirstTarget,
          .intent = indexOf(u"comboBoxRenderingIntent")};
}

void CDlgPropertyColor::ConvertColors() {
  const lumarch::ColorConversionSettings settings = ReadSettings();
  // Checked before the edit begins, so that a missing profile folder leaves the document
  // untouched.
  if (settings.embedProfile && !PathFileExistsW(GetIccFolder().c_str())) return;
  std::set<int> refusedPages;
  bool hasKeptColors = false;
  Edit([&] {
    lumarch::CColorSpace colors(GetDocument());
    if (!colors.Collect(CollectSelection())) return false;
    const bool hasConverted = colors.ConvertColors(settings, GetIccFolder());
    // Read before the return below, so that refused pages and kept colours are reported even when
    // nothing was converted.
    refusedPages = colors.GetRefusedPages();
    hasKeptColors = colors.HasKeptColors();
    if (!hasConverted) return false;
    UpdateColorSpaceLabel(colors);
    DocViewRefresh(DocumentGetCurrentView(FindShownDocument(GetDocument())));
    return true;
  });
  TellOfRefusedEdit(GetDocument(), refusedPages);
  if (hasKeptColors) sheet_.ShowMessage(Translate(u"IDS_STR_COLORS_KEPT"));
}

}  // namespace accessibility_plugin
