/*
 * Serves the export to accessible text while it runs: it moves the progress bar, puts the export's
 * English phrases into the user's language, and passes on the host's settings and its reading of
 * dates. SetStatusText only stores its text; the next SetProgress shows it, so a new status
 * appears together with the next step. The phrase table is constant, and the stored status is the
 * only thing that changes in the object itself.
 */
#include "ui/export/text_export_callback.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/date_time.h"

namespace accessibility_plugin {

namespace {

// The English text is the search key. It must equal what the export sends, including case and
// spaces.
struct Phrase {
  std::u16string_view english;
  const char16_t* key;
};

// Only whole phrases match, so "Text" does not interfere with "RichText", nor "Checked" with
// "Unchecked". The order of the rows therefore doesn't matter as long as no English phrase occurs
// twice. A phrase without a row stays in English.
constexpr Phrase kPhrases[] = {
    {u"parsing the document", u"IDS_STR_ACCESSIBLE_PARSING"},
    {u"Exporting the text", u"IDS_STR_ACCESSIBLE_EXPORTING"},
    {u"Unknown", u"IDS_STR_ACCESSIBLE_UNKNOWN"},
    {u"PushButton", u"IDS_STR_ACCESSIBLE_PUSHBUTTON"},
    {u"RadioButton", u"IDS_STR_ACCESSIBLE_RADIOBUTTON"},
    {u"Checked", u"IDS_STR_ACCESSIBLE_CHECKED"},
    {u"Unchecked", u"IDS_STR_ACCESSIBLE_UNCHECKED"},
    {u"CheckBox", u"IDS_STR_ACCESSIBLE_CHECKBOX"},
    {u"Text", u"IDS_STR_ANNOT_TEXT"},
    {u"RichText", u"IDS_STR_ACCESSIBLE_RICHTEXT"},
    {u"this is File", u"IDS_STR_ACCESSIBLE_ISFILE"},
    {u"ListBox", u"IDS_STR_ACCESSIBLE_LISTBOX"},
    {u"ComboBox", u"IDS_STR_ACCESSIBLE_COMBOBOX"},
    {u"Signer's identity unknown", u"IDS_STR_ACCESSIBLE_IDENTITY_UNKNOWN"},
    {u"Time", u"IDS_STR_ACCESSIBLE_TIME"},
    {u"Reason", u"IDS_STR_ACCESSIBLE_REASON"},
    {u"Location", u"IDS_STR_ACCESSIBLE_LOCATION"},
    {u"Signed by", u"IDS_STR_ACCESSIBLE_SIGNEDBY"},
    {u"Click to sign", u"IDS_STR_ACCESSIBLE_CLICK_SIGN"},
    {u"Signature field is unsigned", u"IDS_STR_ACCESSIBLE_SIGNATURE_UNSIGNED"},
    {u"Unsigned signature field", u"IDS_STR_ACCESSIBLE_UNSIGNED_SIGNATURE"},
    {u"Multimedia", u"IDS_STR_ACCESSIBLE_MULTIMEDIA"},
    {u"blank", u"IDS_STR_ACCESSIBLE_BLANK"},
    {u"File Attachment comment", u"IDS_STR_ACCESSIBLE_FILEATTACHMENT_COM"},
    {u"Typewriter comment", u"IDS_STR_ACCESSIBLE_TYPEWRITER_COM"},
    {u"Callout comment", u"IDS_STR_ACCESSIBLE_CALLOUT_COM"},
    {u"Textbox comment", u"IDS_STR_ACCESSIBLE_TEXTBOX_COM"},
    {u"Rectangle comment", u"IDS_STR_ACCESSIBLE_RECTANGLE_COM"},
    {u"Oval comment", u"IDS_STR_ACCESSIBLE_OVAL_COM"},
    {u"Polygon comment", u"IDS_STR_ACCESSIBLE_POLYGON_COM"},
    {u"Cloud comment", u"IDS_STR_ACCESSIBLE_CLOUD_COM"},
    {u"Arrow comment", u"IDS_STR_ACCESSIBLE_ARROW_COM"},
    {u"Line comment", u"IDS_STR_ACCESSIBLE_LINE_COM"},
    {u"Pencil comment", u"IDS_STR_ACCESSIBLE_PENCIL_COM"},
    {u"Approved comment", u"IDS_STR_ACCESSIBLE_APPROVED_COM"},
    {u"Replace comment", u"IDS_STR_ACCESSIBLE_REPLACE_COM"},
    {u"Insert Text comment", u"IDS_STR_ACCESSIBLE_INSERTTEXT_COM"},
    {u"Note comment", u"IDS_STR_ACCESSIBLE_NOTE_COM"},
    {u"Highlight comment", u"IDS_STR_ACCESSIBLE_HIGHLIGHT_COM"},
    {u"Squiggly comment", u"IDS_STR_ACCESSIBLE_SQUIGGLY_COM"},
    {u"Underline comment", u"IDS_STR_ACCESSIBLE_UNDERLINE_COM"},
    {u"Strikeout comment", u"IDS_STR_ACCESSIBLE_STRIKEOUT_COM"},
    {u"Distance Measurement comment", u"IDS_STR_ACCESSIBLE_DISTANCE_COM"},
    {u"Perimeter Measurement comment", u"IDS_STR_ACCESSIBLE_PERIMETER_COM"},
    {u"Area Measurement comment", u"IDS_STR_ACCESSIBLE_AREA_COM"},
};

}  // namespace

void QXExport_AccessibilityText::SetProgress(int percent) {
  // The bar is full only when the file is in its place.
  constexpr int kAlmostDone = 99;
  bar_.SetText(status_);
  // A report of 42 moves the bar to 42, one of 100 only to 99.
  bar_.MoveTo(std::min(percent, kAlmostDone));
}

void QXExport_AccessibilityText::TranslateText(std::u16string& text) {
  // Text that merely contains a phrase, such as "Time: 10", is not found and stays as it is.
  const auto* phrase = std::ranges::find(kPhrases, text, &Phrase::english);
  if (phrase == std::end(kPhrases)) return;
  std::u16string translation = Translate(phrase->key);
  // Without a translation the English phrase is kept, so the exported file does not get a gap in
  // its place.
  if (!translation.empty()) text = std::move(translation);
}

uint32_t QXExport_AccessibilityText::GetExportMode() { return AppExtGetExportMode(); }

bool QXExport_AccessibilityText::IsIgnoreStructure() { return AppExtGetIgnoreStructure(); }

bool QXExport_AccessibilityText::ParseDate(const std::string& text, uint16_t (&fields)[8]) {
  const HostHolder<DateTimeDestroy> time(DateTimeFromText(text.c_str(), 1));
  // All eight fields are copied in the host's order. When the text can't be read as a date, the
  // caller's fields stay untouched and the result is false.
  if (time) std::copy_n(DateTimeGetFields(time), std::size(fields), fields);
  return time;
}

}  // namespace accessibility_plugin
