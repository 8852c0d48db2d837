#include "platform/host/annotations/field_appearance.h"

#include "platform/host/annotations/field_text.h"
#include "platform/host/base/boxes.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/number_array.h"

namespace host {
namespace {

/// A copy of the dictionary under the key, or a new one.
QPD_Dictionary* CopyOf(const QPD_Dictionary* dictionary, std::string_view key) {
  QPD_Dictionary* old = dictionary ? dictionary->GetDictionary(key) : nullptr;
  return old ? static_cast<QPD_Dictionary*>(old->Clone()) : NewDictionary();
}

QPD_Dictionary* NewHelvetica() {
  QPD_Dictionary* font = NewDictionary();
  font->Set("Type", NewName("Font"));
  font->Set("Subtype", NewName("Type1"));
  font->Set("BaseFont", NewName("Helvetica"));
  font->Set("Encoding", NewName("WinAnsiEncoding"));
  return font;
}

/// A dictionary with everything of the old appearance but its content. The font of that name is among its resources.
QPD_Dictionary* NewAppearance(QPD_Dictionary* old, const QPD_Dictionary* widget, const QPD_Dictionary* form,
                              const std::string& font) {
  QPD_Dictionary* appearance = old ? static_cast<QPD_Dictionary*>(old->Clone()) : NewDictionary();
  for (const char* key : {"Filter", "DecodeParms", "Length"}) Release(appearance->Remove(key));
  appearance->Set("Type", NewName("XObject"));
  appearance->Set("Subtype", NewName("Form"));
  if (!appearance->GetArray("BBox")) {
    const FloatRect rect = Ordered(widget->GetRect("Rect"));
    appearance->Set("BBox", NewBox({0, 0, rect.right - rect.left, rect.top - rect.bottom}));
  }

  QPD_Dictionary* resources = CopyOf(appearance, "Resources");
  QPD_Dictionary* fonts = CopyOf(resources, "Font");
  if (!fonts->GetDictionary(font)) {
    const QPD_Dictionary* common = form->GetDictionary("DR");
    const QPD_Dictionary* commonFonts = common ? common->GetDictionary("Font") : nullptr;
    QPD_Dictionary* found = commonFonts ? commonFonts->GetDictionary(font) : nullptr;
    fonts->Set(font, found ? found : NewHelvetica());
  }
  resources->Set("Font", fonts);
  appearance->Set("Resources", resources);
  return appearance;
}

/// Puts the text in the place of the old one. What stands around it draws background and border.
std::string ReplaceText(const std::string& old, const std::string& text) {
  const std::string marked = "/Tx BMC\n" + text + "EMC";
  const size_t begin = old.find("/Tx");
  const size_t end = old.rfind("EMC");
  if (begin == std::string::npos || end == std::string::npos || end < begin) return marked;
  return old.substr(0, begin) + marked + old.substr(end + 3);
}

}  // namespace

void RenewAppearance(const QPD_FormField& field, QPD_Dictionary* widget) {
  QPD_Document* document = widget->Document();
  QPD_Dictionary* form = document ? document->Catalog()->GetDictionary("AcroForm") : nullptr;
  if (!form) return;
  QPD_Object* written = field.Inherited("DA");
  const DefaultAppearance look(written ? written->Bytes() : form->GetBytes("DA"));

  if (!widget->GetDictionary("AP")) widget->Set("AP", NewDictionary());
  QPD_Dictionary* appearances = widget->GetDictionary("AP");
  QPD_Stream* old = appearances->GetStream("N");
  // The appearance gets a new stream, because other widgets may show the old one.
  QPD_Stream* stream = NewStream({}, NewAppearance(old ? old->Dict() : nullptr, widget, form, look.font));
  document->Add(stream);
  appearances->Set("N", stream);

  QPD_Dictionary* fonts = stream->Dict()->GetDictionary("Resources")->GetDictionary("Font");
  FieldText text(field, *widget, look, QPD_Font::Of(document, fonts->GetDictionary(look.font)),
                 stream->Dict()->GetRect("BBox"));
  stream->SetData(ReplaceText(old ? old->Decoded() : std::string(), text.Draw()));
  if (!text.IsComplete()) form->Set("NeedAppearances", NewBoolean(true));
}

}  // namespace host
