/*
 * Walks the tree of elements that the host recognises on a page and writes its text block by
 * block. `ExportRecognizedPage` runs the recognition and hands the root to a `PageWalk`, which
 * goes down through `AddKids` and `AddContent`. Inline elements add to the block around them,
 * while a nested block first has the text before it written, so the file keeps the order of the
 * tree. Text objects are gathered as pieces and joined only when a line is finished, because
 * `PageTexts` finds the spacing between neighbours.
 */
#include "engine/export/recognized_page.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/recognized_elements.h"
#include "engine/export/annotation_texts.h"
#include "engine/export/page_texts.h"
#include "engine/export/text_file.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

using enum recognized::Type;

/// Whether the element is a block, which stands on lines of its own.
bool IsBlock(uint32_t type) { return type != kSpan && type != kLink && type != kAnnotation && type != kField; }

/// Writes the blocks of one page, each when it ends.
class PageWalk {
 public:
  PageWalk(QPD_Page* page, const PageTexts& texts, QPD_StructTree* tree, const AnnotationTexts& annotations,
           const PageRest* rest, TextFile& file)
      : page_(page), texts_(texts), tree_(tree), annotations_(annotations), rest_(rest), file_(file) {}

  void ExportBlock(QPD_LR_StructureElementRef* element) {
    const uint32_t type = LRStructureElementGetType(element);
    if (type == kFigure && annotations_.IsPlain()) return;
    Block block;
    AddKids(element, block);
    // A label that holds only pieces waits for the content that comes next, so "1." and "First"
    // share one run. A label with finished lines, such as an annotation's text, is written like
    // other blocks.
    if (type == kLabel && block.text.empty()) {
      label_ = std::move(block.run);
      return;
    }
    // A label that no content has taken is written here by itself, as for a list item with an
    // empty body.
    TakeLabel(block);
    Write(block);
  }

 private:
  struct Block {
    std::u16string text;
    /// The pieces that follow `text` and are not yet joined.
    std::vector<TextPiece> run;
  };

  // Leaves the block empty but ready for more: `AddKids` goes on filling it after a nested block.
  // "a", a nested "b" and "c" become three writes in that order.
  void Write(Block& block) {
    FinishRun(block);
    file_.Write(block.text);
    block.text.clear();
  }

  void AddKids(QPD_LR_StructureElementRef* element, Block& block) {
    ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      // Content has no structure element of its own, so the type of the element around it decides
      // how it is read.
      if (LRStructureElementIsEmpty(inner)) {
        AddContent(kid, LRStructureElementGetType(element), block);
      } else if (IsBlock(LRElementGetType(kid))) {
        Write(block);
        ExportBlock(inner);
      } else {
        AddKids(inner, block);
      }
    });
  }

  void AddContent(QPD_LR_ElementRef* element, uint32_t parentType, Block& block) {
    const std::optional<RecognizedContent> content = ReadContent(element);
    if (!content) return;
    if (!content->object) {
      if (!rest_ || rest_->annotations.contains(content->annotation))
        AddLine(annotations_.GetAnnotText(content->annotation), block);
    } else if (parentType == kFigure) {
      // Text inside a figure ends up here too and adds nothing, since `GetAlternateText` answers
      // only for images.
      AddLine(GetAlternateText(content->object), block);
    } else if ((parentType == kSpan || parentType == kLink) && (!rest_ || rest_->texts.contains(content->object))) {
      TakeLabel(block);
      // Without a sequence or a cell, the pieces count as one sequence for `Join`, which sorts
      // neighbours on the same line by their position on the page.
      block.run.push_back({content->object, content->first, content->count});
    }
  }

  // Must run before new pieces are added, or the label would stand behind its text.
  void TakeLabel(Block& block) {
    block.run.insert(block.run.end(), label_.begin(), label_.end());
    label_.clear();
  }

  // An empty text leaves the label waiting. Otherwise the label and the pieces gathered so far are
  // finished first, which keeps them in front of this line.
  void AddLine(const std::u16string& text, Block& block) {
    if (text.empty()) return;
    TakeLabel(block);
    FinishRun(block);
    block.text += text + kLineEnd;
  }

  void FinishRun(Block& block) {
    const std::u16string text = texts_.Join(block.run);
    if (!text.empty()) block.text += text + kLineEnd;
    block.run.clear();
  }

  /// Returns the alternate text of an image that is tagged as a figure; empty for all else.
  std::u16string GetAlternateText(QPD_PageObject* object) const {
    if (!tree_ || PageObjectGetType(object) != kPageObjectImage) return {};
    QPD_MarkedContentRef* reference =
        StructTreeGetMCRForObject(tree_, PDFPageGetDict(page_), PDFPageGetObjectHolder(page_), object, 0);
    // Only the direct parent counts: an image in a span within a figure gives no text.
    QPD_StructElement* parent = StructNodeGetParent(StructNodeFromMCR(reference));
    if (!parent || GetMappedType(parent) != "Figure") return {};
    return HostText(StructElementGetText, parent, kStructAlternateText);
  }

  QPD_Page* page_;
  const PageTexts& texts_;
  QPD_StructTree* tree_;
  const AnnotationTexts& annotations_;
  const PageRest* rest_;
  TextFile& file_;
  /// The bullet or number of a list item, which is read together with the item's text.
  std::vector<TextPiece> label_;
};

}  // namespace

void ExportRecognizedPage(QPD_Page* page, const PageTexts& texts, QPD_StructTree* tree,
                          const AnnotationTexts& annotations, const PageRest* rest, TextFile& file) {
  const HostHolder<LRRelease> context(LRCreate(page));
  if (!context) return;
  // A failure does not return at once, because a root that is not empty still has its structure
  // released below.
  const bool isRecognized = Recognize(context);
  const RecognizedElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  if (LRStructureElementIsEmpty(root)) return;
  if (isRecognized) PageWalk(page, texts, tree, annotations, rest, file).ExportBlock(root);
  // Has to follow the walk, which reads the elements of this structure.
  LRReleaseStructure(root);
}

}  // namespace lumarch
