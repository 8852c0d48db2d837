#include "platform/host/recognition/document_layout.h"

#include "platform/host/recognition/page_text.h"
#include "platform/host/recognition/region_maker.h"
#include "platform/host/recognition/text_block.h"

namespace host {

DocumentLayout::DocumentLayout(QPD_Document* document) : document_(document) {
  std::vector<std::vector<LayoutLine>> pages;
  std::vector<FloatRect> visible;
  for (int i = 0; i < document->PageCount(); ++i) {
    PageText page(document, document->Page(i), nullptr);
    measures_.Add(page.lines);
    titles_.Add(i, page.lines, page.pieces.visible);
    for (const TurnedText& turned : page.turned) titles_.Add(i, turned.lines, turned.visible);
    pages.push_back(std::move(page.lines));
    visible.push_back(page.pieces.visible);
  }
  measures_.Finish();
  for (size_t i = 0; i < pages.size(); ++i) {
    titles_.Take(static_cast<int>(i), visible[i], &pages[i]);
    breaking_.Add(pages[i], measures_);
  }

  headings_.SetBody(measures_.Body());
  std::vector<std::vector<TextBlock>> blocks;
  for (const std::vector<LayoutLine>& lines : pages) {
    blocks.push_back(MakeBlocks(lines, measures_, breaking_));
    headings_.Add(blocks.back());
  }
  headings_.Finish();
  FindNeighbours(pages, blocks);
}

void DocumentLayout::FindNeighbours(const std::vector<std::vector<LayoutLine>>& pages,
                                    const std::vector<std::vector<TextBlock>>& blocks) {
  neighbours_.resize(pages.size());
  ListNesting lists;
  for (size_t i = 0; i < pages.size(); ++i) {
    neighbours_[i].lists = lists;
    if (i + 1 < pages.size()) neighbours_[i].nextNumber = FirstNumber(blocks[i + 1]);
    const std::vector<bool> isItem = FindItems(blocks[i], neighbours_[i].nextNumber);
    for (size_t k = 0; k < blocks[i].size(); ++k)
      if (headings_.LevelOf(blocks[i][k]) > 0)
        lists.Close();
      else
        lists.Add(blocks[i][k], isItem[k]);
    if (i == 0 || blocks[i].empty() || blocks[i - 1].empty()) continue;
    const TextBlock& last = blocks[i - 1].back();
    neighbours_[i].goesOn =
        headings_.LevelOf(last) == 0 && GoesOnAcross(last, pages[i - 1], pages[i].front(), breaking_);
  }
}

Region DocumentLayout::Page(int index, const FloatRect* selection) const {
  PageText page(document_, document_->Page(index), &measures_, selection);
  const Neighbours neighbours = selection ? Neighbours() : neighbours_[index];
  RegionMaker maker(page, neighbours.lists);
  if (!selection)
    for (const LayoutLine& title : titles_.Take(index, page.pieces.visible, &page.lines)) maker.AddArtifact(title);
  const std::vector<TextBlock> blocks = MakeBlocks(page.lines, measures_, breaking_);
  const std::vector<bool> isItem = FindItems(blocks, neighbours.nextNumber);
  for (size_t i = 0; i < blocks.size(); ++i)
    maker.AddBlock(blocks[i], page.lines, headings_.LevelOf(blocks[i]), isItem[i], i == 0 && neighbours.goesOn);
  for (TurnedText& turned : page.turned) {
    if (!selection)
      for (const LayoutLine& title : titles_.Take(index, turned.visible, &turned.lines)) maker.AddArtifact(title);
    for (const TextBlock& block : MakeBlocks(turned.lines, measures_, breaking_))
      maker.AddBlock(block, turned.lines, 0, false, false);
  }
  return maker.Finish();
}

}  // namespace host
