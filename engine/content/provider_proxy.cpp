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
  QPD_Page* page = provider_->GetPage(document, pageIndex);
  return page ? CQPD_PageProxy(page) : LoadPrivatePage(document, pageIndex);
}

CQPD_AnnotListProxy CProviderProxy::GetAnnotListProxy(QPD_Document* document, int pageIndex) {
  QPD_AnnotList* list = provider_->GetPageAnnotList(document, pageIndex);
  return list ? CQPD_AnnotListProxy(list) : CQPD_AnnotListProxy(LoadPrivatePage(document, pageIndex));
}

bool CProviderProxy::NotifyPageContentChanged(QPD_Document* document, int pageIndex) {
  if (provider_->NotifyPageContentChanged(document, pageIndex)) return false;
  return WritePageContent(GetPageProxy(document, pageIndex).GetPage());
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

IPDF_Provider& GetProvider() { return GetProviderProxy()->GetProvider(); }

void SetProvider(std::shared_ptr<IPDF_Provider> provider) {
  GetProviderProxy()->SetProvider(provider ? std::move(provider) : std::make_shared<IPDF_Provider>());
}

}  // namespace lumarch
