#include "platform/host/application/document_step.h"

#include <utility>

#include "platform/host/application/application.h"
#include "platform/host/content/page_contents.h"

using namespace host;

namespace {

struct OpenStep : DocumentPart {
  explicit OpenStep(QPD_Document* document) : document(document), log(std::make_shared<ChangeLog>(document)) {
    document->changeLog = log.get();
  }
  ~OpenStep() override { document->changeLog = nullptr; }

  QPD_Document* document;
  std::shared_ptr<ChangeLog> log;
};

struct FinishedStep {
  QN_Document* document;
  std::shared_ptr<ChangeLog> log;

  template <void (ChangeLog::*kReplay)()>
  static void Replay(void* item) {
    const auto& [document, log] = *static_cast<FinishedStep*>(item);
    (log.get()->*kReplay)();
    // Written now, since forms that had got a stream of their own go back to the old one, and so do the references to
    // them.
    document->Pdf()->Part<PageContents>().BeforeSave();
    document->Reload(-1);
    Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::reloaded, document);
  }
  static void Release(void* item) { delete static_cast<FinishedStep*>(item); }
};

}  // namespace

QN_DocumentStep::QN_DocumentStep(QN_Document* document, std::u16string title)
    : document_(document), title_(std::move(title)) {
  auto& contents = document->Pdf()->Part<PageContents>();
  // Written before the step begins, since what earlier edits have left to write is no part of it.
  contents.BeforeSave();
  contents.BeginRecording();
  log_ = document->Pdf()->Part<OpenStep>().log;
}

QN_DocumentStep::~QN_DocumentStep() {
  const std::shared_ptr<ChangeLog> log = log_.lock();
  if (!log) return;
  document_->Pdf()->Part<PageContents>().EndRecording(*log);
  document_->Pdf()->RemovePart<OpenStep>();
  if (log->IsEmpty()) return;
  document_->Undo().Push(title_, {.item = new FinishedStep{document_, log},
                                  .undo = FinishedStep::Replay<&ChangeLog::Undo>,
                                  .redo = FinishedStep::Replay<&ChangeLog::Redo>,
                                  .release = FinishedStep::Release});
}
