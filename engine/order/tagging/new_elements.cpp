#include "engine/order/tagging/new_elements.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/places/text_parter.h"
#include "engine/order/tagging/picture_parts.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

void LeavePathsOut(QPD_Page* page, ContentPieces& pieces, uint32_t type) {
  if (type == kTagAsFigureWithCaption || type == kTagAsArtifact) return;
  const auto tree = FindTagTree(PDFPageGetDocument(page));
  const auto isDrawing = [&](const ContentPiece& piece) {
    if (!tree) return false;
    if (type != kTagAsFigure) return FindFigureOrFormula({*tree, page}, piece) != nullptr;
    const ITagTree::Nodes nodes = tree->GetNodesOfContentItem({piece.GetLocation(page)});
    // Browsers tag the borders of a table as the table's own content.
    return !nodes.empty() && !HasFixedKids(nodes.front()->GetParentNode());
  };
  const auto isLine = [&](const ContentPiece& piece) { return IsPath(piece) && !isDrawing(piece); };
  if (!std::ranges::all_of(pieces, isLine)) std::erase_if(pieces, isLine);
}

std::shared_ptr<CTagTree> GetStructureForTagging(QPD_Document* document) {
  const auto known = FindTagTree(document);
  const auto tree = known ? known : FindOrCreateTagTree(document);
  if (!known && tree) tree->CreateRootElement();
  if (tree && !IsMarkedAsTagged(document)) SetMarkedAsTagged(document, true);
  return tree;
}

void DescribeFigure(ITagTreeNode& figure, const ContentPieces& pieces) {
  const FloatRect box = GetBox(pieces);
  QPD_Array* sides = PDFArrayNew();
  for (const float side : {box.left, box.bottom, box.right, box.top}) PDFArrayAddNumber(sides, side);
  figure.SetAttribute("Layout", "BBox", AsObject(sides));
  figure.SetAttribute("Layout", "Width", PDFNumberNewFloat(std::abs(box.right - box.left)));
  figure.SetAttribute("Layout", "Height", PDFNumberNewFloat(std::abs(box.top - box.bottom)));
}

bool AreOnlyFields(const ContentPieces& pieces) {
  const auto isField = [](const ContentPiece& piece) { return IsWidgetAnnotation(piece.annotation); };
  const auto isLine = [](const ContentPiece& piece) { return !piece.annotation && IsPath(piece); };
  return std::ranges::any_of(pieces, isField) &&
         std::ranges::all_of(pieces, [&](const ContentPiece& piece) { return isField(piece) || isLine(piece); });
}

bool CanTagPieces(QPD_Page* page, ContentPieces pieces, uint32_t type) {
  std::erase_if(pieces, [](const ContentPiece& piece) { return piece.annotation != nullptr; });
  LeavePathsOut(page, pieces, type);
  // Whole objects can take their marked content along. Cells and parts of texts need a new one.
  std::vector<PageObjectLocation> whole, changed;
  for (const ContentPiece& piece : pieces)
    (type == kTagAsTable || IsPartOfText(piece) ? changed : whole).push_back(piece.GetLocation(page));
  return CanEditObjects(changed) && (type == kTagAsArtifact ? CanUntagObjects(whole) : CanTagObjects(whole));
}

void NameSequences(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& elements) {
  std::map<std::u16string, MCIDsByStream> byType;
  for (const ITagTree::Node& element : elements) {
    MCIDsByStream& ofType = byType[element->GetType()];
    for (auto& [stream, mcids] : FindOwnMCIDs(page, StructNodeGetElement(element->GetHostNode())))
      ofType[stream].merge(mcids);
  }
  PageContentEdit edit(document);
  for (const auto& [type, mcids] : byType) RenameMarkedContentTags(edit, page, mcids, WideToUtf8(type));
}

}  // namespace lumarch
