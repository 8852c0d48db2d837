// Export of a document as a text that can be read aloud from beginning to end.
#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/export/annotation_texts.h"
#include "engine/export/exports.h"
#include "engine/export/structured_text.h"
#include "engine/export/text_file.h"

namespace lumarch {

/// Reads the structure tree first, one top element a step, then writes one page a step: what the structure has of it,
/// in its order, and then the rest as the host recognises it. A page whose text the structure leaves out is written as
/// it is recognised, and so are all pages of a document without structure, or whose structure shall be ignored.
class QPD_AccessbilityExport : public IPDF_QXExports {
 public:
  explicit QPD_AccessbilityExport(QPD_Document* document) : document_(document) {}

  ExportStepResult ExportStep(void* handle) override;
  bool SetTextCallback(CallBack_ExportAccessibilityText* callback) override;

 private:
  /// The nodes to be read, in the order of the structure tree. Where an element is among them, its alternate text is
  /// read in place of all that is below it.
  using Nodes = std::vector<QPD_StructNode*>;

  bool OpenFile();
  AnnotationTexts MakeAnnotationTexts() const;

  ExportStepResult CollectNext(QPD_StructTree* tree);
  void CollectNode(QPD_StructNode* node);
  void AddNodeToPage(QPD_StructNode* node);

  ExportStepResult ExportNextPage(QPD_StructTree* tree, bool isStructured);
  void ExportStructuredPage(QPD_Page* page, const PageTexts& texts, const Nodes& nodes);
  void ExportNodes(QPD_Page* page, const PageTexts& texts, const AnnotationTexts& annotations, const Nodes& nodes);
  /// Writes the signatures that no page shows: a listener must know that somebody has signed.
  void ExportSignaturesWithoutPage();
  /// Returns the annotations of the page that have a text and are not in the structure.
  std::unordered_set<QPD_Dictionary*> FindUntaggedAnnotations(QPD_Dictionary* page,
                                                              const AnnotationTexts& annotations) const;

  void ShowProgress(std::u16string phrase, float percent);

  QPD_Document* document_;
  CallBack_ExportAccessibilityText* callback_ = nullptr;
  std::optional<TextFile> file_;
  /// Empty before the first step, and for a document without structure.
  std::optional<MarkedContentByPage> references_;
  int nextTopElement_ = 0;
  int nextPage_ = 0;
  /// What the structure says of each page, by its index.
  std::unordered_map<int, Nodes> pageNodes_;
  /// The page that the latest node was on: a node that names none goes there too.
  int currentPage_ = 0;
  QPD_Dictionary* currentPageDict_ = nullptr;
};

}  // namespace lumarch
