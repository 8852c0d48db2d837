#include "engine/export/accessibility_export.h"

#include "engine/content/content_limits.h"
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

/// Where the progress stands when the structure has been read.
constexpr float kCollected = 50;

std::u16string GetAlternateText(QPD_StructElement* element) {
  return HostText(StructElementGetText, element, kStructAlternateText);
}

/// Returns the form field that the element stands for; null when it stands for anything else.
QPD_Dictionary* FindField(QPD_StructElement* element) {
  if (StructElementCountKids(element) != 1) return nullptr;
  QPD_Dictionary* object = ObjectRefGetObject(StructNodeGetObjectRef(StructElementGetKid(element, 0)));
  return HostBytes(PDFDictionaryGetString, object, "Subtype") == "Widget" ? object : nullptr;
}

bool IsHidden(QPD_Dictionary* annotation) {
  constexpr int kHidden = 0x02;
  constexpr int kNoView = 0x20;
  return PDFDictionaryGetInteger(annotation, "F") & (kHidden | kNoView);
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
  const int topElements = callback_->IsIgnoreStructure() ? 0 : StructTreeCountKids(hostTree);
  const bool isRead = nextTopElement_ >= topElements;
  const ExportStepResult result = isRead ? ExportNextPage(hostTree, topElements > 0) : CollectNext(hostTree);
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

AnnotationTexts QPD_AccessbilityExport::MakeAnnotationTexts() const {
  return AnnotationTexts(document_, *callback_, callback_->GetExportMode() != 0);
}

void QPD_AccessbilityExport::ShowProgress(std::u16string phrase, float percent) {
  callback_->TranslateText(phrase);
  callback_->SetStatusText(std::move(phrase));
  callback_->SetProgress(static_cast<int>(percent));
}

ExportStepResult QPD_AccessbilityExport::CollectNext(QPD_StructTree* tree) {
  if (!references_) references_.emplace(tree);
  CollectNode(StructNodeFromElement(StructTreeGetKid(tree, nextTopElement_++)));
  const int count = StructTreeCountKids(tree);
  ShowProgress(u"parsing the document", kCollected * static_cast<float>(nextTopElement_) / static_cast<float>(count));
  return ExportStepResult::kGoesOn;
}

ExportStepResult QPD_AccessbilityExport::ExportNextPage(QPD_StructTree* tree, bool isStructured) {
  const int count = PDFDocumentGetPageCount(document_);
  if (nextPage_ >= count) return ExportStepResult::kFailed;
  if (const CQPD_PageProxy page = LoadPrivatePage(document_, nextPage_); page.GetPage()) {
    if (!CanEditPage(page.GetPage())) NoteDamagedPage(nextPage_);
    const PageTexts texts(page.GetPage());
    if (isStructured) {
      ExportStructuredPage(page.GetPage(), texts, pageNodes_[nextPage_]);
    } else {
      ExportRecognizedPage(page.GetPage(), texts, tree, MakeAnnotationTexts(), nullptr, *file_);
    }
  }
  if (++nextPage_ == count) ExportSignaturesWithoutPage();
  const float before = isStructured ? kCollected : 0;
  ShowProgress(u"Exporting the text",
               before + (100 - before) * static_cast<float>(nextPage_) / static_cast<float>(count));
  return nextPage_ == count ? ExportStepResult::kFinished : ExportStepResult::kGoesOn;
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

void QPD_AccessbilityExport::ExportStructuredPage(QPD_Page* page, const PageTexts& texts, const Nodes& nodes) {
  const ReadableTexts readable = FindReadableTexts(page, texts, references_->On(PDFPageGetDict(page)));
  if (readable.tagged.empty() && !readable.untagged.empty()) {
    ExportRecognizedPage(page, texts, nullptr, MakeAnnotationTexts(), nullptr, *file_);
    // The structure may still have texts that somebody wrote.
    for (QPD_StructNode* node : nodes)
      if (QPD_StructElement* element = StructNodeGetElement(node))
        file_->WriteUnchanged(GetAlternateText(element) + kLineEnd);
    return;
  }
  const AnnotationTexts annotations(document_, *callback_, false);
  ExportNodes(page, texts, annotations, nodes);
  const PageRest rest = {readable.untagged, FindUntaggedAnnotations(PDFPageGetDict(page), annotations)};
  if (!rest.texts.empty() || !rest.annotations.empty())
    ExportRecognizedPage(page, texts, nullptr, annotations, &rest, *file_);
}

std::unordered_set<QPD_Dictionary*> QPD_AccessbilityExport::FindUntaggedAnnotations(
    QPD_Dictionary* page, const AnnotationTexts& annotations) const {
  const std::shared_ptr<IInnerTagTree> tree = GetInnerTagTree(document_);
  std::unordered_set<QPD_Dictionary*> untagged;
  QPD_Array* list = PDFDictionaryGetArray(page, "Annots");
  for (int i = 0; i < PDFArrayGetCount(list); ++i) {
    QPD_Dictionary* annotation = PDFArrayGetDict(list, i);
    if (tree->FindAnnotRefRaw(page, annotation)) continue;
    // A hidden signature is read, too: a listener must know that somebody has signed.
    const std::u16string text =
        IsHidden(annotation) ? annotations.GetSignatureText(annotation) : annotations.GetAnnotText(annotation);
    if (!text.empty()) untagged.insert(annotation);
  }
  return untagged;
}

void QPD_AccessbilityExport::ExportSignaturesWithoutPage() {
  const AnnotationTexts annotations = MakeAnnotationTexts();
  if (annotations.IsPlain()) return;
  std::unordered_set<QPD_Dictionary*> seen;
  std::vector<QPD_Dictionary*> fields;
  const auto collect = [&](QPD_Array* list) {
    for (int i = 0; i < PDFArrayGetCount(list); ++i)
      if (QPD_Dictionary* field = PDFArrayGetDict(list, i); seen.insert(field).second) fields.push_back(field);
  };
  for (int i = 0; i < PDFDocumentGetPageCount(document_); ++i)
    collect(PDFDictionaryGetArray(PDFDocumentGetPage(document_, i), "Annots"));
  fields.clear();
  collect(PDFDictionaryGetArray(PDFDictionaryGetDict(PDFDocumentGetRoot(document_), "AcroForm"), "Fields"));
  for (size_t i = 0; i < fields.size(); ++i) {
    const std::u16string text = annotations.GetSignatureText(fields[i]);
    if (!text.empty()) file_->Write(text + kLineEnd);
    collect(PDFDictionaryGetArray(fields[i], "Kids"));
  }
}

void QPD_AccessbilityExport::ExportNodes(QPD_Page* page, const PageTexts& texts, const AnnotationTexts& annotations,
                                         const Nodes& nodes) {
  const MarkedObjects content(page);
  std::vector<TextPiece> run;
  QPD_StructElement* owner = nullptr;
  const auto writeRun = [&] {
    std::u16string text = texts.Join(run);
    text.erase(0, text.find_first_not_of(u' '));
    if (!text.empty()) file_->Write(text + kLineEnd);
    run.clear();
  };
  for (QPD_StructNode* node : nodes) {
    if (QPD_StructElement* element = StructNodeGetElement(node)) {
      writeRun();
      // Several buttons of a group have a text each, but only one of them is chosen.
      file_->WriteUnchanged(annotations.GetNamedText(GetAlternateText(element), FindField(element)) + kLineEnd);
    } else if (QPD_MarkedContentRef* reference = StructNodeGetMCR(node)) {
      const LinePlace place = FindLinePlace(node);
      if (place.owner != owner) writeRun();
      owner = place.owner;
      for (const PlacedObject& object : content.Find(reference))
        run.push_back({.object = object.object, .sequence = reference, .cell = place.cell});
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
}

}  // namespace lumarch
