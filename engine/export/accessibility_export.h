// Export of a document as a text that can be read aloud from beginning to end.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/export/exports.h"
#include "engine/export/text_file.h"

namespace lumarch {

/// Follows the structure tree: gathers what is to be read from each page, one top element a step, then writes one page
/// a step. A document without structure, or whose structure leaves out the text or shall be ignored, is written page by
/// page as the host recognises its layout.
class QPD_AccessbilityExport : public IPDF_QXExports {
 public:
  explicit QPD_AccessbilityExport(QPD_Document* document) : document_(document) {}

  ExportStepResult ExportStep(void* handle) override;
  bool SetTextCallback(CallBack_ExportAccessibilityText* callback) override;

 private:
  /// In the order of the structure tree. An element stands for all that is below it: it has an alternate text.
  using Nodes = std::vector<QPD_StructNode*>;

  bool OpenFile();
  ExportStepResult ExportTaggedStep(QPD_StructTree* tree);
  ExportStepResult ExportUntaggedStep(QPD_StructTree* tree);

  void CollectNode(QPD_StructNode* node);
  void AddNodeToPage(QPD_StructNode* node);
  /// Those that the structure does not name, for signing adds no tags.
  void CollectSignatures();
  void ExportPage(int pageIndex, const Nodes& nodes);

  void ShowProgress(std::u16string phrase, float percent);

  QPD_Document* document_;
  CallBack_ExportAccessibilityText* callback_ = nullptr;
  std::optional<TextFile> file_;
  /// Nothing before the first step.
  std::optional<bool> isTextInStructure_;
  /// The next top element, or the next page of a document without structure.
  int stepIndex_ = 0;
  /// What is still to be written, by page index.
  std::map<int, Nodes> pageNodes_;
  /// What is read behind the nodes of a page.
  std::map<int, std::u16string> signatures_;
  /// The page that the latest node was on: a node that names none goes there too.
  int currentPage_ = 0;
  QPD_Dictionary* currentPageDict_ = nullptr;
  /// How many pages were written.
  int pageStep_ = 0;
};

}  // namespace lumarch
