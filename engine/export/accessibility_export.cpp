#include "engine/export/accessibility_export.h"

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/export/annotation_texts.h"
#include "engine/export/page_texts.h"
#include "engine/export/recognized_page.h"
#include "engine/export/structured_text.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/progress_bar.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

std::u16string GetAlternateText(QPD_StructElement* element) {
  return HostText(StructElementGetText, element, kStructAlternateText);
}

}  // namespace

bool QPD_AccessbilityExport::SetTextCallback(CallBack_ExportAccessibilityText* callback) {
  callback_ = callback;
  return true;
}

ExportStepResult QPD_AccessbilityExport::ExportStep(void* handle) {
  if (!callback_ || !document_ || !OpenFile()) return ExportStepResult::kFailed;
  const std::shared_ptr<ITagTree> tree = GetExistingTagTree(document_);
  QPD_StructTree* hostTree = tree ? tree->GetStructTreeHandle() : nullptr;
  if (!isTextInStructure_) isTextInStructure_ = IsTextInStructure(document_);
  const bool isTagged = hostTree && *isTextInStructure_ && !callback_->IsIgnoreStructure();
  const ExportStepResult result = isTagged ? ExportTaggedStep(hostTree) : ExportUntaggedStep(hostTree);
  if (!file_->Flush()) return ExportStepResult::kFailed;
  const bool isCancelled = handle && CancelCheckIsCancelled(static_cast<QS_CancelCheck*>(handle));
  return isCancelled && result == ExportStepResult::kGoesOn ? ExportStepResult::kCancelled : result;
}

bool QPD_AccessbilityExport::OpenFile() {
  if (file_) return true;
  QS_FileAccess* file = callback_->OpenOutputFile();
  if (file) file_.emplace(file);
  return file != nullptr;
}

void QPD_AccessbilityExport::ShowProgress(std::u16string phrase, float percent) {
  callback_->TranslateText(phrase);
  callback_->SetStatusText(std::move(phrase));
  callback_->SetProgress(static_cast<int>(percent));
}

ExportStepResult QPD_AccessbilityExport::ExportTaggedStep(QPD_StructTree* tree) {
  const int count = StructTreeCountKids(tree);
  if (stepIndex_ < count) {
    CollectNode(StructNodeFromElement(StructTreeGetKid(tree, stepIndex_++)));
    if (stepIndex_ == count) CollectSignatures();
    ShowProgress(u"parsing the document", 50.f * static_cast<float>(stepIndex_) / static_cast<float>(count));
    return ExportStepResult::kGoesOn;
  }
  if (pageNodes_.empty()) return ExportStepResult::kFinished;
  const size_t pages = pageStep_++ + pageNodes_.size();
  const auto first = pageNodes_.extract(pageNodes_.begin());
  ExportPage(first.key(), first.mapped());
  ShowProgress(u"Exporting the text", 50 + 50.f * static_cast<float>(pageStep_) / static_cast<float>(pages));
  return ExportStepResult::kGoesOn;
}

ExportStepResult QPD_AccessbilityExport::ExportUntaggedStep(QPD_StructTree* tree) {
  const int count = PDFDocumentGetPageCount(document_);
  if (stepIndex_ >= count) return ExportStepResult::kFailed;
  const bool isIgnored = callback_->IsIgnoreStructure();
  // A structure without the text of the pages may still have texts that somebody wrote.
  for (int i = 0; stepIndex_ == 0 && !isIgnored && i < StructTreeCountKids(tree); ++i)
    CollectNode(StructNodeFromElement(StructTreeGetKid(tree, i)));
  if (const CQPD_PageProxy page = LoadPrivatePage(document_, stepIndex_); page.GetPage()) {
    const bool isPlain = callback_->GetExportMode() != 0;
    const AnnotationTexts annotations(document_, *callback_, isPlain);
    ExportRecognizedPage(page.GetPage(), isIgnored ? tree : nullptr, annotations, *file_);
    for (QPD_StructNode* node : pageNodes_[stepIndex_])
      if (QPD_StructElement* element = StructNodeGetElement(node))
        file_->WriteUnchanged(GetAlternateText(element) + kLineEnd);
  }
  ++stepIndex_;
  ShowProgress(u"Exporting the text", 100.f * static_cast<float>(stepIndex_) / static_cast<float>(count));
  return stepIndex_ == count ? ExportStepResult::kFinished : ExportStepResult::kGoesOn;
}

void QPD_AccessbilityExport::CollectNode(QPD_StructNode* node) {
  QPD_StructElement* element = StructNodeGetElement(node);
  if (!element || !GetAlternateText(element).empty()) return AddNodeToPage(node);
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) CollectNode(StructElementGetKid(element, i));
}

void QPD_AccessbilityExport::AddNodeToPage(QPD_StructNode* node) {
  QPD_Dictionary* page = StructNodeGetPage(node);
  if (page && page != currentPageDict_) {
    const int index = GetIndexOfPage(document_, page);
    // The structure may still name pages that the document has lost.
    if (index < 0) return;
    currentPage_ = index;
    currentPageDict_ = page;
  }
  pageNodes_[currentPage_].push_back(node);
}

void QPD_AccessbilityExport::CollectSignatures() {
  const std::shared_ptr<IInnerTagTree> tree = GetInnerTagTree(document_);
  const AnnotationTexts annotations(document_, *callback_, false);
  const int count = PDFDocumentGetPageCount(document_);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* page = PDFDocumentGetPage(document_, i);
    QPD_Array* list = PDFDictionaryGetArray(page, "Annots");
    for (int k = 0; k < PDFArrayGetCount(list); ++k) {
      QPD_Dictionary* annotation = PDFArrayGetDict(list, k);
      const std::u16string text = annotations.GetSignatureText(annotation);
      if (text.empty() || tree->FindAnnotRefRaw(page, annotation)) continue;
      pageNodes_.try_emplace(i);
      signatures_[i] += text + kLineEnd;
    }
  }
}

void QPD_AccessbilityExport::ExportPage(int pageIndex, const Nodes& nodes) {
  const CQPD_PageProxy page = LoadPrivatePage(document_, pageIndex);
  if (!page.GetPage()) return;
  const MarkedObjects content(page.GetPage());
  const PageTexts texts(page.GetPage());
  const AnnotationTexts annotations(document_, *callback_, false);

  std::vector<TextPiece> run;
  const auto writeRun = [&] {
    const std::u16string text = texts.Join(run);
    if (!text.empty()) file_->Write(text + kLineEnd);
    run.clear();
  };
  for (QPD_StructNode* node : nodes) {
    if (QPD_StructElement* element = StructNodeGetElement(node)) {
      writeRun();
      file_->WriteUnchanged(GetAlternateText(element) + kLineEnd);
    } else if (QPD_MarkedContentRef* reference = StructNodeGetMCR(node)) {
      for (const PlacedObject& object : content.Find(reference)) run.push_back({object.object});
    } else if (QPD_ObjectRef* reference = StructNodeGetObjectRef(node)) {
      // Most links say nothing: the text around them goes on.
      QPD_Dictionary* object = ObjectRefGetObject(reference);
      const std::u16string text = annotations.GetAnnotText(object ? object : ObjectRefGetDict(reference));
      if (text.empty()) continue;
      writeRun();
      file_->Write(text + kLineEnd);
    }
  }
  writeRun();
  if (const auto signatures = signatures_.find(pageIndex); signatures != signatures_.end())
    file_->Write(signatures->second);
}

}  // namespace lumarch
