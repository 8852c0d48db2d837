/*
 * Carries alternate texts across a new tagging of the document. The constructor must run before
 * the tags are made anew and GiveBack after it; in between, this object holds each text with its
 * page and rectangle. GiveBack first matches the texts to new figures by place, then makes a
 * figure for each text that is left.
 */
#include "ui/export/figure_texts.h"

#include <algorithm>

#include "engine/check/alternate_text.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace accessibility_plugin {

namespace {

// The centre decides, so the edges may differ: an old figure from 100 to 200 has its centre at 150
// and matches a new one from 90 to 190.
bool IsWithin(const lumarch::FindingPlace& inner, const lumarch::FindingPlace& outer) {
  const FloatPoint centre = lumarch::GetCentre(inner.rect);
  return inner.pageIndex == outer.pageIndex && FloatRectContainsPoint(outer.rect, centre.x, centre.y);
}

}  // namespace

FigureTexts::FigureTexts(QPD_Document* document) : document_(document) {
  lumarch::CAlternateText figures(document);
  figures.Load(false);
  while (const lumarch::FigureRecord* figure = figures.Next())
    if (!IsBlank(figure->currentText)) texts_.push_back({figure->place, figure->currentText});
}

void FigureTexts::GiveBack() {
  if (!document_ || texts_.empty()) return;
  const lumarch::EditScope edit(document_.Get());
  GiveToFigures();
  for (const Text& text : texts_) AddFigure(text);
}

void FigureTexts::GiveToFigures() {
  lumarch::CAlternateText figures(document_.Get());
  figures.Load(true);
  while (const lumarch::FigureRecord* figure = figures.Next()) {
    const auto text = std::ranges::find_if(texts_, [&](const Text& one) { return IsWithin(one.place, figure->place); });
    if (text == texts_.end()) continue;
    figures.SetAltText(false, text->text);
    // Each text goes to one figure only. What remains in the list afterwards is what GiveBack
    // hands to AddFigure.
    texts_.erase(text);
  }
  figures.CommitChanges();
}

void FigureTexts::AddFigure(const Text& text) const {
  const auto tree = lumarch::GetInnerTagTree(document_.Get());
  // A negative page index is taken as the first page.
  const lumarch::CQPD_PageProxy page =
      lumarch::GetProviderProxy()->GetPageProxy(document_.Get(), std::max(0, text.place.pageIndex));
  if (!tree || !page.GetPage()) return;
  lumarch::TagNodeInsertPos place = tree->FindInsertPosNearRect(page.GetPage(), text.place.rect);
  place.page = PDFPageGetDict(page.GetPage());
  if (const auto figure = tree->CreateNode({place, u"", u"Figure"}))
    lumarch::GiveText(document_.Get(), figure, kStructAlternateText, text.text);
}

}  // namespace accessibility_plugin
