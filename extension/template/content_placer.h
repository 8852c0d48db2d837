// Fills the new structure of the target with the text that lies in the template's boxes.
#pragma once

#include "extension/repeated_blocks.h"
#include "extension/template/content_boxes.h"
#include "extension/template/target_structure.h"
#include "extension/template/text_claims.h"

namespace accessibility_plugin {

/// Boxes overlap: a link lies in its paragraph, and a paragraph that goes on in the next column covers others. So the
/// smaller ones of a page have the first choice.
///
/// All that it is made with must outlive it.
class ContentPlacer {
 public:
  ContentPlacer(QPD_Document* target, lumarch::ITagTree& tree, const TargetNodeMap& counterparts,
                const TemplateContentBoxes& boxes, const RepeatedBlockMap& blocks);

  /// Gives the text in each box to its element, but leaves the repeated blocks out. Counts `placedBoxes` and
  /// `failedBoxes`. False when it stopped at a box that failed.
  bool PlaceContentBoxes(const TemplateTagOptions& options, TemplateTagResult& counts);
  /// Gives each repeated block a paragraph of its own, at the end of the part of the document that its page begins in.
  void WrapRepeatedBlocks();

 private:
  using Boxes = std::vector<const TemplateContentBox*>;

  /// Claims the text for the boxes of one page. False when it stopped at a box that failed.
  bool ClaimText(Boxes boxes, TextClaims& claims, const TemplateTagOptions& options, TemplateTagResult& counts);
  TagNode FindTopElementOfPage(int pageIndex) const;

  QPD_Document* target_;
  lumarch::ITagTree& tree_;
  const TargetNodeMap& counterparts_;
  const RepeatedBlockMap& blocks_;
  /// By page index, in document order.
  std::map<int, Boxes> boxes_;
};

}  // namespace accessibility_plugin
