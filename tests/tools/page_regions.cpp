// Prints what the host recognises in a document, a block a line in reading order: type, tab, text. Running titles and
// page numbers are "Artifact".
//
// page_regions IN.pdf
#include <cstdio>
#include <string>
#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/recognition/document/document_layout.h"
#include "platform/text/text.h"
#include "tests/tools/open.h"

namespace {

using host::Region;

struct Block {
  std::string type;
  std::string text;
};

std::string TextOf(const host::RegionContent& content) {
  if (!content.object || content.object->Type() != kPageObjectText) return "";
  const auto& text = static_cast<const host::TextObject&>(*content.object);
  std::u16string out;
  for (int i = content.first; i < content.first + content.count; ++i)
    if (const host::TextEntry& entry = text.Entries()[i]; !entry.IsKerning() && text.State().font)
      out += text.State().font->Unicode(entry.code);
  return text::ToUtf8(out) + ' ';
}

std::string TypeOf(const Region& region) {
  switch (region.type) {
    case Region::kHeading:
      return 'H' + std::to_string(region.level);
    case Region::kParagraph:
    case Region::kCaption:
      return "P";
    case Region::kNote:
      return "Note";
    case Region::kListItem:
      return "LI";
    case Region::kContentsEntry:
      return "TOCI";
    case Region::kHeaderCell:
      return "TH";
    case Region::kDataCell:
      return "TD";
    case Region::kFigure:
      return "Figure";
    case Region::kArtifact:
      return "Artifact";
    default:
      return "";
  }
}

/// `block` is the one that the parent stands in, -1 outside all.
void Add(const Region& region, int block, std::vector<Block>* out) {
  if (region.type == Region::kLabel) return;
  const std::string type = TypeOf(region);
  const bool isInside = block >= 0 && region.type == Region::kParagraph;
  if (!type.empty() && !isInside) {
    // What goes on from the page before belongs to the last block of its kind.
    int last = static_cast<int>(out->size()) - 1;
    while (region.goesOn && last >= 0 && ((*out)[last].type == "Artifact" || (*out)[last].type == "Figure")) --last;
    if (region.goesOn && last >= 0 && (*out)[last].type == type) {
      block = last;
    } else {
      block = static_cast<int>(out->size());
      out->push_back({type, ""});
    }
  }
  for (const host::RegionContent& content : region.content)
    if (block >= 0) (*out)[block].text += TextOf(content);
  for (const Region& kid : region.kids) Add(kid, block, out);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "page_regions IN.pdf\n");
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  const host::DocumentLayout layout(document.get());
  std::vector<Block> blocks;
  for (int i = 0; i < document->PageCount(); ++i) Add(layout.Page(i), -1, &blocks);
  for (const Block& block : blocks) std::printf("%s\t%s\n", block.type.c_str(), block.text.c_str());
}
