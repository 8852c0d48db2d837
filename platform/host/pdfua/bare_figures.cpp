/*
 * Gives content to figures that have a box in the structure but nothing below them. Pictures
 * marked as plain artifacts are matched to the figures by page and place, then marked anew as
 * content and hung below the element. This takes two passes, since whether the pictures fill
 * enough of a figure is known only when all of them have been seen.
 */
#include "platform/host/pdfua/bare_figures.h"

#include <algorithm>
#include <list>
#include <map>
#include <vector>

#include "platform/host/content/clipped_box.h"
#include "platform/host/pdf/number_array.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/sequence_maker.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

struct BareFigure {
  QPD_StructElement* element;
  /// The region that stands for the figure when its content is marked.
  Region region;
  /// The box around the pictures found so far.
  FloatRect shown = {};
};

using BareFigures = std::list<BareFigure>;

BareFigures FindBareFigures(const QPD_StructTree& tree) {
  // A list keeps its items where they are, also when sorted. Pointers to the figures and their
  // regions are held until the end.
  BareFigures figures;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    QPD_Object* box = element->Kids().empty() ? element->Attribute("Layout", "BBox") : nullptr;
    if (!box || !box->Array() || !element->Page() || StandardType(*element) != "Figure") return;
    Region region;
    region.type = Region::kFigure;
    region.box = Ordered(ReadBox(*box->Array()));
    figures.push_back({element, std::move(region)});
  });
  // Smaller figures come first, since a picture with its caption may have another figure around both.
  figures.sort([](const BareFigure& a, const BareFigure& b) { return Area(a.region.box) < Area(b.region.box); });
  return figures;
}

/// True for an artifact of which nobody has said more, such as a running title.
bool IsPlainArtifact(const PaintedObject& painted) {
  // The check for marks comes before the tests that read them.
  return painted.isArtifact && !painted.element && painted.object->marks && painted.object->Type() != kPageObjectText &&
         !SequenceMaker::IsNamedArtifact(painted.object->marks) &&
         std::ranges::any_of(*painted.object->marks, [](const MarkItem& item) { return item->tag == "Artifact"; });
}

}  // namespace

void FillBareFigures(QPD_Document& document) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  BareFigures figures = tree ? FindBareFigures(*tree) : BareFigures();
  if (figures.empty()) return;

  std::map<QPD_PageObjectHolder*, std::map<QPD_PageObject*, BareFigure*>> pictures;
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    constexpr float kOverhang = 2;
    if (!IsPlainArtifact(painted)) return;
    const FloatRect box = painted.toPage.Box(ClippedBox(*painted.object));
    // The first match wins, which is the smallest figure that fits. A picture may stick out a
    // little: 1.5 is accepted, 2 is not.
    const auto figure = std::ranges::find_if(figures, [&](const BareFigure& one) {
      return one.element->Page() == painted.page && Overhang(box, one.region.box) < kOverhang;
    });
    if (figure == figures.end()) return;
    figure->shown = Union(figure->shown, box);
    pictures[painted.list].emplace(painted.object, &*figure);
  });
  for (const auto& [list, ofFigures] : pictures) {
    SequenceMaker maker(*list, *tree);
    // The maker sees the marks of the whole list before it starts a sequence, so that new ids stay
    // clear of those in use.
    for (const QPD_PageObject* object : list->Objects()) maker.Reserve(object->marks);
    // Runs over a copy, since marks are set on the list meanwhile.
    for (QPD_PageObject* object : std::vector(list->Objects())) {
      const auto picture = ofFigures.find(object);
      // The box around the pictures must fill at least half of the figure. For a figure of 100 by
      // 100, pictures around 60 by 80 give 2 * 4800 = 9600 < 10000 and stay artifacts, while 50 by
      // 100 is just enough. Whatever is passed over ends the sequence, so that none reaches across
      // it.
      if (picture == ofFigures.end() || 2 * Area(picture->second->shown) < Area(picture->second->region.box)) {
        maker.End();
        continue;
      }
      QPD_StructElement* element = picture->second->element;
      list->SetMarks(object, maker.Next(object->marks, {.element = &picture->second->region}, element->Type()));
      // Without a new sequence the picture goes on in the last one, which has its reference
      // already.
      if (maker.Begun() < 0) continue;
      // Goes behind the kids added so far, so that sequences of a list keep their order of
      // painting.
      tree->Insert(tree->NewMarkedContent(element->Page(), list->Dict(), maker.Begun()), element,
                   static_cast<int>(element->Kids().size()));
    }
  }
}

}  // namespace host
