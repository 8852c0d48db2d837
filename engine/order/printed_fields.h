// Form fields that a browser has only printed: nobody can fill them in, but their drawings are tagged.
#pragma once

#include <vector>

#include "engine/order/table_plan.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Where the document has real fields, such an element is the border of one.
bool IsOnlyPrinted(const ITagTree::Node& element);
/// The same without words.
bool IsDrawnField(const ITagTree::Node& element);

/// Whoever frames the words of a line means such fields between them, too, though their borders are higher.
void AddCutFields(CTagTree& tree, QPD_Page* page, ContentPieces& pieces);

/// Nobody can recognise such fields: adds those beside the words of the rows to their cells, or to those of their
/// columns.
void AddPrintedFields(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows);

}  // namespace lumarch
