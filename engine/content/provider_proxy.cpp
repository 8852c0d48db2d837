#include "engine/content/provider_proxy.h"

#include "platform/interface/pdf_document.h"

namespace lumarch {

CQPD_PageProxy LoadPrivatePage(QPD_Document* document, int pageIndex) {
  QPD_Dictionary* dictionary = PDFDocumentGetPage(document, pageIndex);
  if (!dictionary) return CQPD_PageProxy();
  HostHolder<PDFPageDestroy> page(PDFPageCreate());
  PDFPageLoad(page, document, dictionary, 0);
  PDFPageParseContent(page, nullptr);
  return CQPD_PageProxy(std::move(page));
}

CQPD_AnnotListProxy::CQPD_AnnotListProxy(CQPD_PageProxy page)
    : page_(std::move(page)), own_(page_.GetPage() ? PDFAnnotListNew(page_.GetPage()) : nullptr) {}

CQPD_PageProxy CProviderProxy::GetPageProxy(QPD_Document* document, int pageIndex) {
  QPD_Page* page = GetPage(document, pageIndex);
  return page ? CQPD_PageProxy(page) : LoadPrivatePage(document, pageIndex);
}

CQPD_AnnotListProxy CProviderProxy::GetAnnotListProxy(QPD_Document* document, int pageIndex) {
  QPD_AnnotList* list = GetPageAnnotList(document, pageIndex);
  return list ? CQPD_AnnotListProxy(list) : CQPD_AnnotListProxy(LoadPrivatePage(document, pageIndex));
}

QPD_Page* CProviderProxy::GetPage(QPD_Document* document, int pageIndex) {
  return provider_ ? provider_->GetPage(document, pageIndex) : nullptr;
}

QPD_AnnotList* CProviderProxy::GetPageAnnotList(QPD_Document* document, int pageIndex) {
  return provider_ ? provider_->GetPageAnnotList(document, pageIndex) : nullptr;
}

QPD_InteractiveForm* CProviderProxy::GetInteractiveForm(QPD_Document* document, int pageIndex) {
  return provider_ ? provider_->GetInteractiveForm(document, pageIndex) : nullptr;
}

QPD_Annot* CProviderProxy::GetAnnot(QPD_Document* document, int pageIndex, QPD_Dictionary* annotDict) {
  return provider_ ? provider_->GetAnnot(document, pageIndex, annotDict) : nullptr;
}

std::u16string CProviderProxy::GetDocumentFileName(QPD_Document* document) {
  return provider_ ? provider_->GetDocumentFileName(document) : std::u16string();
}

bool CProviderProxy::NotifyPageContentChanged(QPD_Document* document, int pageIndex) {
  if (provider_ && provider_->NotifyPageContentChanged(document, pageIndex)) return false;
  return WritePageContent(GetPageProxy(document, pageIndex).GetPage());
}

void CProviderProxy::RefreshPage(QPD_Document* document, int pageIndex, bool notify) {
  if (provider_) provider_->RefreshPage(document, pageIndex, notify);
}

std::u16string CProviderProxy::GetContentLabel(int kind) {
  return provider_ ? provider_->GetContentLabel(kind) : std::u16string();
}

void CProviderProxy::DrawShapes(QPD_Document* document, int pageIndex, int overlayKind,
                                const std::list<OverlayRect>& rects) {
  if (provider_) provider_->DrawShapes(document, pageIndex, overlayKind, rects);
}

void CProviderProxy::DrawLines(QPD_Document* document, int pageIndex, int overlayKind,
                               const std::list<OverlayLine>& lines) {
  if (provider_) provider_->DrawLines(document, pageIndex, overlayKind, lines);
}

void CProviderProxy::DrawLabeledRects(QPD_Document* document, int pageIndex, int overlayKind,
                                      const std::list<OverlayLabel>& labels) {
  if (provider_) provider_->DrawLabeledRects(document, pageIndex, overlayKind, labels);
}

bool CProviderProxy::MovePage(QPD_Document* document, int destination, uint16_t pageIndex) {
  return provider_ && provider_->MovePage(document, destination, pageIndex);
}

bool CProviderProxy::NotifyObjectsMoved(QPD_Document* document, int pageIndex, QPD_Dictionary* annotDict, int index) {
  return provider_ && provider_->NotifyObjectsMoved(document, pageIndex, annotDict, index);
}

bool CProviderProxy::NotifyAnnotTagged(QPD_Document* document, QPD_Dictionary* annotDict) {
  return provider_ && provider_->NotifyAnnotTagged(document, annotDict);
}

bool CProviderProxy::IsDocumentRestricted(QPD_Document* document) {
  return provider_ && provider_->IsDocumentRestricted(document);
}

std::string CProviderProxy::GetTempFilePath() { return provider_ ? provider_->GetTempFilePath() : std::string(); }

char16_t CProviderProxy::GetPathSeparator() { return provider_ ? provider_->GetPathSeparator() : u'/'; }

bool CProviderProxy::ReloadParsedPages(QPD_Document* document) {
  return provider_ && provider_->ReloadParsedPages(document);
}

bool CProviderProxy::IsRightToLeftUI() { return provider_ && provider_->IsRightToLeftUI(); }

void CProviderProxy::UpdateOrderView(QPD_Document* document, int pageIndex, const std::map<int, FloatRect>& itemRects) {
  if (provider_) provider_->UpdateOrderView(document, pageIndex, itemRects);
}

const std::shared_ptr<CProviderProxy>& GetProviderProxy() {
  static const auto proxy = std::make_shared<CProviderProxy>();
  return proxy;
}

bool WritePageContent(QPD_Page* page) {
  const HostHolder<PDFPageContentGeneratorRelease> generator(PDFPageCreateContentGenerator(page));
  PDFPageContentGeneratorStart(generator, 0);
  return PDFPageContentGeneratorContinue(generator, nullptr) != 0;
}

void SetProvider(std::shared_ptr<IPDF_Provider> provider) { GetProviderProxy()->SetProvider(std::move(provider)); }

}  // namespace lumarch
