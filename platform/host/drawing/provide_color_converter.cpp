/*
 * Fills the tables with the operations of the colour converter. The caller makes one for a
 * document, may name a folder of profiles, has page objects converted one at a time and releases
 * the converter at the end.
 */
#include "platform/host/base/strings.h"
#include "platform/host/content/page.h"
#include "platform/host/drawing/color_converter.h"
#include "platform/host/drawing/provide.h"
#include "platform/interface/color_converter.h"
#include "platform/text/paths.h"

namespace host {

void ProvideColorConverter(FunctionTables& tables) {
  tables.Provide(ColorConverterNew, [](QPD_Document* document) { return new QPD_ColorConverter(document); });
  tables.Provide(ColorConverterRelease, [](QPD_ColorConverter* converter) { delete converter; });
  tables.Provide(ColorConverterSetIccFolder, [](QPD_ColorConverter* converter, QS_WideString* folder) {
    converter->SetProfileFolder(text::RealPath(View(folder)));
  });
  tables.Provide(ColorConverterGetColorSpaceName,
                 [](QPD_ColorConverter*, QPD_PageObject* object, QPD_Dictionary* resources, QS_ByteString** out) {
                   // Without an object the answer is an empty name.
                   Answer(out, object ? QPD_ColorConverter::SpaceName(object, resources) : std::string());
                 });
  // The flags and the intent have no effect: black and primary colours stay pure in any case, and plain formulas know
  // no intent.
  tables.Provide(ColorConverterConvert,
                 [](QPD_ColorConverter* converter, QPD_Page* page, QPD_Dictionary* resources, QPD_PageObject* object,
                    uint32_t target, uint32_t, uint8_t flags) -> int {
                   // Only the lowest bit of the flags is passed on: 3 asks for the profile to be
                   // embedded, 2 does not.
                   constexpr uint8_t kEmbedProfile = 1;
                   if (!object) return 0;
                   // Resources from the caller take precedence; those of the page's content step
                   // in when he gives none. With neither, Convert receives null.
                   if (!resources && page) resources = page->Content()->Resources();
                   return converter->Convert(object, resources, static_cast<QPD_ColorConverter::Target>(target),
                                             flags & kEmbedProfile);
                 });
}

}  // namespace host
