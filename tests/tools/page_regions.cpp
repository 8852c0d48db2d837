// Prints what the host recognises on each page, a block a line: page_regions IN.pdf
#include <cstdio>
#include <string>

#include "platform/host/content/text_object.h"
#include "platform/host/recognition/document_layout.h"
#include "platform/text/text.h"
#include "tests/tools/open.h"

namespace {

using host::Region;

const char* NameOf(Region::Type type) {
  constexpr const char* kNames[] = {"Document", "P",  "H",  "Caption", "L",    "LI",   "Lbl",  "LBody", "Table",
                                    "TR",       "TH", "TD", "Figure",  "Span", "Link", "Form", "Annot", "Artifact"};
  return kNames[type];
}

std::string TextOf(const host::RegionContent& content) {
  if (!content.object || content.object->Type() != kPageObjectText) return "[]";
  const auto& text = static_cast<const host::TextObject&>(*content.object);
  std::u16string out;
  for (int i = content.first; i < content.first + content.count; ++i)
    if (const host::TextEntry& entry = text.Entries()[i]; !entry.IsKerning())
      out += text.State().font->Unicode(entry.code);
  return text::ToUtf8(out);
}

void Print(const Region& region, int depth) {
  if (region.type == Region::kSpan || region.type == Region::kLink) {
    for (const host::RegionContent& content : region.content) std::fputs(TextOf(content).c_str(), stdout);
    return;
  }
  std::printf("\n%*s%s", 2 * depth, "", NameOf(region.type));
  if (region.level) std::printf("%d", region.level);
  std::printf(region.goesOn ? "+ " : " ");
  for (const Region& kid : region.kids) Print(kid, depth + 1);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "page_regions IN.pdf\n");
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  host::DocumentLayout layout(document.get());
  for (int i = 0; i < document->PageCount(); ++i) Print(layout.Page(i), 0);
  std::puts("");
}
