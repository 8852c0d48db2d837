// The engine's way to the running editor.
#pragma once

#include <memory>

#include "engine/content/provider.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

/// A page for the length of one operation: the editor's own, or a private one that is loaded here and released with
/// this holder. Edits reach the document only when the page's content is written back.
class CQPD_PageProxy {
 public:
  explicit CQPD_PageProxy(QPD_Page* lent = nullptr) : lent_(lent) {}
  explicit CQPD_PageProxy(HostHolder<PDFPageDestroy> own) : own_(std::move(own)) {}

  /// Null when the document has no such page.
  QPD_Page* GetPage() const { return own_ ? own_.Get() : lent_; }

 private:
  QPD_Page* lent_ = nullptr;
  HostHolder<PDFPageDestroy> own_;
};

/// Loads a page with its content. The editor does not keep it loaded afterwards.
CQPD_PageProxy LoadPrivatePage(QPD_Document* document, int pageIndex);

/// The annotations of a page for the length of one operation: the editor's own list, or one made on a private page.
class CQPD_AnnotListProxy {
 public:
  explicit CQPD_AnnotListProxy(QPD_AnnotList* lent = nullptr) : lent_(lent) {}
  explicit CQPD_AnnotListProxy(CQPD_PageProxy page);

  /// The private page; null when the list is the editor's.
  QPD_Page* GetPage() const { return page_.GetPage(); }
  QPD_AnnotList* GetAnnotList() const { return own_ ? own_.Get() : lent_; }

 private:
  QPD_AnnotList* lent_ = nullptr;
  // The list must go before its page, so the order of these two counts.
  CQPD_PageProxy page_;
  HostHolder<PDFAnnotListRelease> own_;
};

/// Holds the plug-in's provider. Without one, it does itself what can be done so.
class CProviderProxy {
 public:
  void SetProvider(std::shared_ptr<IPDF_Provider> provider) { provider_ = std::move(provider); }
  /// Gives neutral answers while no provider is registered.
  IPDF_Provider& GetProvider() const { return *provider_; }

  CQPD_PageProxy GetPageProxy(QPD_Document* document, int pageIndex);
  CQPD_AnnotListProxy GetAnnotListProxy(QPD_Document* document, int pageIndex);
  /// Writes the page's objects into its content when no provider sees to it. True when it has written them.
  bool NotifyPageContentChanged(QPD_Document* document, int pageIndex);

 private:
  std::shared_ptr<IPDF_Provider> provider_ = std::make_shared<IPDF_Provider>();
};

/// Writes the objects of a page into its content at once. False for null, and for a page that could not be read whole.
bool WritePageContent(QPD_Page* page);

/// Returns the one proxy, which is made on first use.
const std::shared_ptr<CProviderProxy>& GetProviderProxy();

/// Returns the provider that the proxy holds.
IPDF_Provider& GetProvider();
/// Registers the plug-in's provider with the proxy; null takes it back.
void SetProvider(std::shared_ptr<IPDF_Provider> provider);

}  // namespace lumarch
