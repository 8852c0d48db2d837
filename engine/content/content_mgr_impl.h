// The engine's own keeper of content trees.
#pragma once

#include <memory>

#include "engine/content/content_mgr.h"

namespace lumarch {

class CPDF_DocContent;

/// Holds the application's handler. The trees themselves are parts of their documents' records and go with them.
class CPDF_ContentMgr : public IPDF_ContentMgr {
 public:
  std::shared_ptr<IPDF_DocContent> GetDocContent(QPD_Document* document, bool create) override;
  void RemoveDocContent(QPD_Document* document) override;
  void SetEventHandler(std::shared_ptr<IPDF_ContentEventHandler> handler) override { handler_ = std::move(handler); }

  /// Empty when the document has no content tree yet.
  std::shared_ptr<CPDF_DocContent> FindDocContent(QPD_Document* document) const;
  IPDF_ContentEventHandler* GetEventHandler() const { return handler_.get(); }

 private:
  std::shared_ptr<IPDF_ContentEventHandler> handler_;
};

CPDF_ContentMgr& GetContentMgrImpl();

}  // namespace lumarch
