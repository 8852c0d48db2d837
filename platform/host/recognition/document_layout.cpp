#include "platform/host/recognition/document_layout.h"

#include "platform/host/recognition/page_text.h"
#include "platform/host/recognition/region_maker.h"
#include "platform/host/recognition/text_block.h"

namespace host {

DocumentLayout::DocumentLayout(QPD_Document* document) : document_(document) {
  struct PageLines {
    std::vector<LayoutLine> lines;
    FloatRect visible;
  };
  std::vector<PageLines> pages;
  for (int i = 0; i < document->PageCount(); ++i) {
    PageText page(document, document->Page(i));
    measures_.Add(page.lines);
    titles_.Add(i, page.lines, page.pieces.visible);
    pages.push_back({std::move(page.lines), page.pieces.visible});
  }
  measures_.Finish();
  headings_.SetBody(measures_.Body());

  std::vector<std::vector<TextBlock>> blocks;
  for (size_t i = 0; i < pages.size(); ++i) {
    std::erase_if(pages[i].lines, [&](const LayoutLine& line) { return titles_.Has(i, line, pages[i].visible); });
    blocks.push_back(MakeBlocks(pages[i].lines, measures_));
    headings_.Add(blocks.back());
  }
  headings_.Finish();

  beginnings_.resize(pages.size());
  ListNesting lists;
  for (size_t i = 0; i < pages.size(); ++i) {
    beginnings_[i].lists = lists;
    const std::vector<bool> isItem = FindItems(blocks[i]);
    for (size_t k = 0; k < blocks[i].size(); ++k)
      if (headings_.LevelOf(blocks[i][k]) > 0)
        lists.Close();
      else
        lists.Add(blocks[i][k], isItem[k]);
    if (i == 0 || pages[i].lines.empty() || blocks[i - 1].empty()) continue;
    const TextBlock& last = blocks[i - 1].back();
    const LayoutLine& line = pages[i - 1].lines.back();
    beginnings_[i].goesOn =
        headings_.LevelOf(last) == 0 &&
        GoesOnAcross(last, line, RoomBehind(pages[i - 1].lines, pages[i - 1].lines.size() - 1), pages[i].lines.front());
  }
}

Region DocumentLayout::Page(int index, const FloatRect* selection) const {
  PageText page(document_, document_->Page(index), selection);
  const Beginning beginning = selection ? Beginning() : beginnings_[index];
  RegionMaker maker(page, beginning.lists);
  std::erase_if(page.lines, [&](const LayoutLine& line) {
    const bool isTitle = !selection && titles_.Has(index, line, page.pieces.visible);
    if (isTitle) maker.AddArtifact(line);
    return isTitle;
  });
  const std::vector<TextBlock> blocks = MakeBlocks(page.lines, measures_);
  const std::vector<bool> isItem = FindItems(blocks);
  for (size_t i = 0; i < blocks.size(); ++i)
    maker.AddBlock(blocks[i], page.lines, headings_.LevelOf(blocks[i]), isItem[i], i == 0 && beginning.goesOn);
  return maker.Finish();
}

}  // namespace host
