#include "platform/host/pdfua/used_fonts.h"

#include "platform/host/content/text_object.h"
#include "platform/host/pdfua/painted_objects.h"

namespace host {

UsedFonts::UsedFonts(QPD_Document* document) : reader_(document) {
  constexpr int kInvisible = 3;
  ForAllObjects(*document, nullptr, [&](const PaintedObject& painted) {
    if (painted.object->Type() != kPageObjectText) return;
    const auto& text = static_cast<const TextObject&>(*painted.object);
    QPD_Dictionary* dictionary = text.State().font->Dict();
    if (!dictionary) return;
    UsedFont& used = fonts_[dictionary];
    if (!used.font) {
      used.font = reader_.Of(dictionary);
      used.place = {painted.pageIndex, painted.toPage.Box(text.Box())};
    }
    const bool isVisible = text.State().renderMode != kInvisible;
    for (const TextEntry& entry : text.Entries()) {
      if (entry.IsKerning()) continue;
      used.codes.insert(entry.code);
      if (isVisible) used.visibleCodes.insert(entry.code);
    }
  });
}

}  // namespace host
