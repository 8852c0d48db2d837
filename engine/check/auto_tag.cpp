#include "engine/check/auto_tag.h"

#include "engine/check/check.h"
#include "engine/check/tag_report.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/holders.h"
#include "platform/interface/records.h"
#include "platform/interface/tagged_conversion.h"

namespace lumarch {

namespace {

constexpr int kUsualConversion = 20601;
constexpr uint32_t kNoPage = 0xFFFFFFFF;

void AutoTagReportCallback(void* report, int category, uint32_t confidence, uint32_t pageIndex, const FloatRect* box) {
  if (!report || pageIndex == kNoPage) return;
  (*static_cast<AutoTagReportMap*>(report))[pageIndex][category].push_back({*box, confidence});
}

class CPDF_AutoTag : public IPDF_AutoTag {
 public:
  explicit CPDF_AutoTag(QPD_Document* document) : document_(document) {}

  bool TagDocument(_qpd_converter_callbacks_* progress) override { return Convert(progress, nullptr); }

  bool BuildTagReport(QS_FileAccess* file, std::shared_ptr<IPDF_ResultsProvide> provider,
                      _qpd_converter_callbacks_* progress) override {
    AutoTagReportMap pages;
    if (!Convert(progress, &pages) || !provider) return false;
    // Blank pages give nothing to report, but they are tagged.
    if (pages.empty()) return true;
    const auto figures = CreateCheck(document_, nullptr)->CheckDocument({kFigureTextRule}, nullptr);
    return CAccTagReportManager(document_, pages, figures.get(), *provider).WriteReport(file);
  }

  int GetFailedPage() const override { return failedPage_; }

 private:
  bool Convert(_qpd_converter_callbacks_* progress, AutoTagReportMap* report) {
    ConverterReportCallbacks record;
    record.clientData = report;
    record.report = AutoTagReportCallback;
    const HostHolder<ConverterCallbacksHandlerRelease> handler(ConverterCallbacksHandlerCreate(&record));
    const HostHolder<TaggedPDFConverterRelease> converter(
        TaggedPDFConverterCreate(ConverterCallbacksGetSource(handler)));
    const HostHolder<ConvertProgressRelease> progressObject(ConvertProgressCreate(progress));
    const HostHolder<ConvertOptionsRelease> options(ConvertOptionsCreate());
    if (!converter || !progressObject || !options) return false;
    ConvertOptionsSetInt(options, kUsualConversion);
    if (!TaggedPDFConverterStart(converter, document_, options)) return false;
    const DocumentReference open(document_);
    int answer = kTaggingGoesOn;
    while (answer == kTaggingGoesOn) answer = TaggedPDFConverterContinue(converter, progressObject);
    failedPage_ = TaggedPDFConverterGetFailedPage(converter);
    if (!open) return false;
    // The tree is released after a cancel, too: somebody may have read it from the structure that was then taken back.
    GetTagTreeManager().ReleaseTagTree(document_);
    const bool isDone = answer == kTaggingDone;
    if (isDone) GetProvider().ReloadParsedPages(document_);
    GetTagEventHandlerMgrImpl().Fire(
        isDone ? &ITagEventHandler::OnTagTreeRebuilt : &ITagEventHandler::OnTagTreeReleased, document_);
    return isDone;
  }

  QPD_Document* document_;
  int failedPage_ = -1;
};

}  // namespace

std::unique_ptr<IPDF_AutoTag> CreateAutoTag(QPD_Document* document) { return std::make_unique<CPDF_AutoTag>(document); }

}  // namespace lumarch
