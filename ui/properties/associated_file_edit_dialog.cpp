/*
 * Edits the description of one associated file: its relationship, source, media type, path and
 * text. Fill copies file_ into the controls, the handlers adapt them to the chosen source, and
 * Accept alone writes back, after its checks, so a cancelled dialog leaves the shared object as it
 * was. A new file may choose its source and path; an existing one keeps its source, and its path
 * can be changed only when it is a URL.
 */
#include "ui/properties/associated_file_edit_dialog.h"

#include <algorithm>
#include <iterator>

#include "common/translation.h"
#include "platform/interface/file.h"
#include "platform/interface/holders.h"
#include "platform/kivra/button.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/multi_line_edit.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kUrlFileSystem[] = u"URL";

// Pairs the key of the shown text with the value stored in the file. The order gives the index in
// the list, and the first entry stands in for a relationship that is not here.
constexpr struct {
  const char16_t* text;
  const char16_t* name;
} kRelationships[] = {
    {u"IDS_STR_RELATIONSHIP_DEFAULT", u"Unspecified"},
    {u"IDS_STR_RELATIONSHIP_SOURCE", u"Source"},
    {u"IDS_STR_RELATIONSHIP_DATA", u"Data"},
    {u"IDS_STR_RELATIONSHIP_ALTERNATIVE", u"Alternative"},
    {u"IDS_STR_RELATIONSHIP_SUPPLEMENT", u"Supplement"},
};

constexpr const char16_t* kMediaTypes[] = {
    u"application/envoy",
    u"application/fractals",
    u"application/futuresplash",
    u"application/hta",
    u"application/internet-property-stream",
    u"application/mathml+xml",
    u"application/pdf",
    u"application/vnd.fdf",
    u"application/vnd.xfdf",
    u"application/vnd.xdp",
    u"application/vnd.bxml",
    u"application/vnd.ofd",
    u"application/vnd.vessary",
};

// Tests a path by opening it. The holder is a temporary, so it lets go of the stream before the
// function returns.
bool CanRead(const std::u16string& path) {
  return !path.empty() && HostHolder<FileStreamClose>(FileStreamOpenRead(path.c_str()));
}

}  // namespace

bool IsUrl(const lumarch::TagAFObject& file) { return file.fileSystem == kUrlFileSystem; }

// The result refers into the file object, so it changes with the file's names and must not outlive
// the object.
const std::u16string& GetShownPath(const lumarch::TagAFObject& file) {
  return file.unicodeFileName.empty() ? file.fileName : file.unicodeFileName;
}

int CDlgAssociatedFilesTagsEdit::FindRelationship() const {
  const auto found =
      std::ranges::find_if(kRelationships, [&](const auto& one) { return file_->relationship == one.name; });
  return found == std::end(kRelationships) ? 0 : static_cast<int>(found - kRelationships);
}

void CDlgAssociatedFilesTagsEdit::Fill() {
  SetWindowTitle(Translate(isNew_ ? u"IDS_STR_AFTITLE_NEW" : u"IDS_STR_AFTITLE_EDIT"));
  auto& relationship = Get<Kivra::ComboBox>(u"comboBoxRelationship");
  for (const auto& one : kRelationships) relationship.AddItem(Translate(one.text));
  relationship.SetCurrentIndex(FindRelationship());

  const bool isUrl = IsUrl(*file_);
  auto& source = Get<Kivra::ComboBox>(u"comboBoxSource");
  // The order must match the enum Source, whose values serve as indexes in this list.
  for (const char16_t* text : {u"IDS_STR_SOURCE_LOCALFILE", u"IDS_STR_SOURCE_URL"}) source.AddItem(Translate(text));
  source.SetCurrentIndex(isUrl ? kUrl : kLocalFile);
  source.Enable(isNew_, true);

  auto& mediaType = Get<Kivra::ComboBox>(u"comboBoxMediaType");
  mediaType.SetEditable(true);
  for (const char16_t* text : kMediaTypes) mediaType.AddItem(text);
  mediaType.SetCurrentIndex(0);
  // An existing file shows its own media type, even one that the list lacks, which is why the box
  // is editable.
  if (!isNew_) mediaType.SetText(file_->mediaType);
  mediaType.Enable(!isUrl, true);

  auto& path = Get<Kivra::Edit>(u"lineEditPath");
  path.SetText(GetShownPath(*file_));
  path.Enable(isNew_ || isUrl, true);
  auto& browse = Get<Kivra::Button>(u"pushButtonBrowse");
  browse.Enable(isNew_, true);
  Get<Kivra::MultiLineEdit>(u"plainTextEditDesc").SetText(file_->description);

  // Connected last, since OnSourceChanged would clear the path and media type that were just
  // filled in.
  source.selectionChanged.Connect([this](int chosen) { OnSourceChanged(chosen); });
  browse.clicked.Connect([this] { OnBrowse(); });
}

void CDlgAssociatedFilesTagsEdit::OnSourceChanged(int source) {
  const bool isLocal = source == kLocalFile;
  auto& mediaType = Get<Kivra::ComboBox>(u"comboBoxMediaType");
  if (isLocal) {
    mediaType.SetCurrentIndex(0);
  } else {
    mediaType.SetText({});
  }
  mediaType.Enable(isLocal, true);
  Get<Kivra::Button>(u"pushButtonBrowse").Enable(isLocal, true);
  // A path on disk makes no address and the reverse, so a change of source starts with an empty
  // path.
  Get<Kivra::Edit>(u"lineEditPath").SetText({});
}

void CDlgAssociatedFilesTagsEdit::OnBrowse() {
  const std::u16string path = AskForFile(Kivra::kOpenFile, {}, Translate(u"IDS_STR_ALLFILE") + u"(*.*)|*.*||");
  if (!path.empty()) Get<Kivra::Edit>(u"lineEditPath").SetText(path);
}

bool CDlgAssociatedFilesTagsEdit::Accept() {
  const bool isUrl = Get<Kivra::ComboBox>(u"comboBoxSource").GetCurrentIndex() == kUrl;
  const std::u16string path = Get<Kivra::Edit>(u"lineEditPath").GetText();
  if (isNew_ && !isUrl && !CanRead(path)) return Refuse(u"IDS_STR_WARNING_TAGAF_FILEPATH");
  if (isUrl && path.empty()) return Refuse(u"IDS_STR_WARNING_TAGAF_URLEMPTY");
  const int relationship = Get<Kivra::ComboBox>(u"comboBoxRelationship").GetCurrentIndex();
  // A relationship missing from the list is shown as the first entry. Writing only after a new
  // choice keeps it: a file with "Other" shows index 0, and OK without a choice leaves "Other" in
  // place.
  if (isNew_ || relationship != FindRelationship()) file_->relationship = kRelationships[relationship].name;
  if (isUrl) file_->fileSystem = kUrlFileSystem;
  // Both spellings are replaced together, but only for a changed path. Otherwise a fileName that
  // differs from the shown unicodeFileName would be lost.
  if (path != GetShownPath(*file_)) file_->fileName = file_->unicodeFileName = path;
  file_->mediaType = Get<Kivra::ComboBox>(u"comboBoxMediaType").GetText();
  file_->description = Get<Kivra::MultiLineEdit>(u"plainTextEditDesc").GetText();
  return true;
}

}  // namespace accessibility_plugin
