/*
 * Pairs page content tagged as "Form" with the widget whose rectangle it falls on. The widgets are
 * collected first, and a page without them is done before its content is walked. The matrix of
 * each object list brings the boxes to the page, where the widget rectangles are.
 */
#include "engine/tagtree/tagged_prints.h"

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/field_prints.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

std::vector<TaggedPrint> FindTaggedPrints(CTagTree& tree, QPD_Page* page) {
  QPD_Dictionary* pageDict = PDFPageGetDict(page);
  std::vector<QPD_Dictionary*> widgets;
  std::vector<FloatRect> fields;
  QPD_Array* annotations = PDFDictionaryGetArray(pageDict, "Annots");
  const int count = PDFArrayGetCount(annotations);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* annotation = PDFArrayGetDict(annotations, i);
    if (!IsWidgetAnnotation(annotation)) continue;
    widgets.push_back(annotation);
    // Filled in step with the widgets, so that one index serves both lists. Skipping an annotation
    // has to skip it in both.
    FloatRectNormalize(&fields.emplace_back(PDFDictionaryGetRect(annotation, "Rect")));
  }
  if (widgets.empty()) return {};
  std::vector<TaggedPrint> prints;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const auto& [position, object] : ListObjects(list)) {
      const ITagTree::Node reference = tree.FindObjectContentRefRaw(pageDict, list, object);
      // Only the direct parent counts: content in a span within a "Form" is not taken.
      if (!reference || !IsOfType(reference->GetParentNode(), {u"Form"})) continue;
      const auto field = FindFieldOf(fields, MatrixTransformRect(matrix, GetVisibleBox(object)));
      // The offset of the rectangle found is the index of its widget: the third rectangle belongs
      // to widgets[2].
      if (field != fields.end()) prints.push_back({widgets[field - fields.begin()], {page, list, position}});
    }
  });
  return prints;
}

}  // namespace lumarch
