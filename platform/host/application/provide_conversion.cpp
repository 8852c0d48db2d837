/*
 * Tags a PDF document page by page while the caller drives the work, and also provides document
 * steps and the separation of words. Start attaches a RunningConversion to the document, each
 * Continue tags at most one page, and the last one turns all changes into a single undo step. The
 * changes gather in the tagger and leave it once, either to be undone by TakeBack or to live on in
 * a TaggingStep. The document owns the running conversion and the converter only watches it, so
 * closing the document ends the work.
 */
#include <algorithm>
#include <exception>
#include <memory>
#include <optional>
#include <utility>

#include "platform/host/application/application.h"
#include "platform/host/application/document_step.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/arrays.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/document_tagger.h"
#include "platform/host/tagging/word_separator.h"
#include "platform/interface/document_step.h"
#include "platform/interface/progress_records.h"
#include "platform/interface/tagged_conversion.h"

using namespace host;

// Holds a copy of the caller's record. The same object also serves as the converter's source,
// under another type.
struct QPD_ConverterCallbacksHandler {
  ConverterReportCallbacks record;
};

struct QPD_ConvertOptions {};

struct QPD_ConvertProgress {
  // Only the pointer is kept, so the record must live as long as this object.
  const _qpd_converter_callbacks_* record;

  // Without a record or without this function, the work counts as not cancelled.
  bool IsCancelled() const { return record && record->isCancelled && record->isCancelled(record->clientData); }
  void SetPosition(int page) const {
    if (record && record->setPosition) record->setPosition(record->clientData, page);
  }
};

/// A conversion while it runs. It belongs to its document: when the user closes that meanwhile, there is nothing to
/// take back.
struct RunningConversion : DocumentPart {
  explicit RunningConversion(QPD_Document* document) : document(document), wasChanged(document->IsChanged()) {}

  QPD_Document* document;
  bool wasChanged;
  // Null until Start sets it; TakeBack and Finish rely on it.
  std::unique_ptr<DocumentTagger> tagger;
  int nextPage = 0;
  // Lets a converter notice the end of this object: the only lasting shared pointer is this
  // member, so every weak pointer to it expires when the document drops the part. It holds the
  // address of this object, which therefore must stay in place.
  std::shared_ptr<RunningConversion*> self = std::make_shared<RunningConversion*>(this);
};

/// Tags a document step by step. When it is dropped before its end, the document is as it was.
struct QPD_TaggedPDFConverter {
  explicit QPD_TaggedPDFConverter(const ConverterReportCallbacks& record) : record_(record) {}
  ~QPD_TaggedPDFConverter() { TakeBack(); }

  bool Start(QPD_Document* document);
  TaggingOutcome Continue(const QPD_ConvertProgress* progress);
  int FailedPage() const { return failedPage_; }

 private:
  /// The running conversion. Null when there is none, also after its document has closed.
  RunningConversion* Running() const;
  /// False when the page stays without tags.
  bool TagNextPage(RunningConversion& running);
  void TakeBack();
  void Finish(RunningConversion& running);

  const ConverterReportCallbacks record_;
  std::weak_ptr<RunningConversion*> running_;
  // Counts from 0; -1 while no page has failed since the last Start.
  int failedPage_ = -1;
};

namespace {

/// The category of the region in the report of automatic tagging; nothing when the report does not list it.
std::optional<int> CategoryOf(const Region& region) {
  switch (region.type) {
    case Region::kArtifact:
      return 1;
    // Headings, captions and notes are reported as paragraphs are, all with 2.
    case Region::kParagraph:
    case Region::kHeading:
    case Region::kCaption:
    case Region::kNote:
      return 2;
    case Region::kListItem:
      return 3;
    case Region::kFigure:
      return 4;
    case Region::kTable:
      return 5;
    case Region::kTableRow:
      return 6;
    case Region::kHeaderCell:
      return 7;
    case Region::kTableOfContents:
      return 8;
    // Such a region is only left out of the report; this has no influence on its tagging.
    default:
      return {};
  }
}

/// The undo step of a conversion. It takes the changes back in the document where they were made.
struct TaggingStep {
  QN_Document* document;
  DocumentChanges changes;
  // Tells Release on which side of the step the document stands.
  bool isUndone = false;

  // The document is reloaded first, so that listeners who hear of it already find the new state.
  void Refresh() {
    document->Reload(-1);
    Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::reloaded, document);
  }
  static void Undo(void* item) {
    auto* step = static_cast<TaggingStep*>(item);
    step->changes.Undo();
    step->isUndone = true;
    step->Refresh();
  }
  static void Redo(void* item) {
    auto* step = static_cast<TaggingStep*>(item);
    step->changes.Redo();
    step->isUndone = false;
    step->Refresh();
  }
  static void Release(void* item) {
    // Takes the step back into ownership, so it is deleted at the end of this call. Only changes
    // that stand undone are abandoned, as TakeBack does after its own undo.
    const std::unique_ptr<TaggingStep> step(static_cast<TaggingStep*>(item));
    if (step->isUndone) step->changes.Abandon();
  }
};

}  // namespace

RunningConversion* QPD_TaggedPDFConverter::Running() const {
  const auto running = running_.lock();
  return running ? *running : nullptr;
}

bool QPD_TaggedPDFConverter::Start(QPD_Document* document) {
  // An unfinished conversion of this converter is taken back first, even if the new document is
  // then refused.
  TakeBack();
  failedPage_ = -1;
  if (!document || !document->Catalog() || document->PageCount() == 0) return false;
  // Read before the tagger is built, so that nothing the tagger does can alter the answer. It
  // replaces the value that the part's constructor reads later.
  const bool wasChanged = document->IsChanged();
  auto tagger = std::make_unique<DocumentTagger>(document);
  // This part is made after all that the tagger has read, so that it goes before them.
  auto& running = document->Part<RunningConversion>();
  running.wasChanged = wasChanged;
  running.tagger = std::move(tagger);
  running_ = running.self;
  return true;
}

TaggingOutcome QPD_TaggedPDFConverter::Continue(const QPD_ConvertProgress* progress) {
  // Also the answer after the work is done or taken back, since both remove the running
  // conversion.
  if (!Running()) return kTaggingFailed;
  if (progress && progress->IsCancelled()) {
    TakeBack();
    return kTaggingCancelled;
  }
  const int pages = Running()->document->PageCount();
  // The number of pages done once this call succeeds, taken before TagNextPage moves nextPage on.
  // With three pages, nextPage is 0, 1 and 2 in turn and done is 1, 2 and 3, so the third call
  // finishes. If the document has shrunk to two pages while nextPage is 3, done is 2, no page is
  // tagged and the conversion finishes.
  const int done = std::min(Running()->nextPage + 1, pages);
  if (Running()->nextPage < pages && !TagNextPage(*Running())) {
    // Back to counting from 0: when nextPage was 4 of 10 pages, done is 5 and the failed page is
    // 4.
    failedPage_ = done - 1;
    TakeBack();
    return kTaggingFailed;
  }
  if (progress) progress->SetPosition(done);
  // The user may have closed the document meanwhile.
  if (!Running()) return kTaggingCancelled;
  if (done < pages) return kTaggingGoesOn;
  Finish(*Running());
  return kTaggingDone;
}

bool QPD_TaggedPDFConverter::TagNextPage(RunningConversion& running) {
  // Moves on before the tagging, while page keeps the index that the report needs.
  const int page = running.nextPage++;
  const auto report = [&](const Region& region) {
    const std::optional<int> category = CategoryOf(region);
    if (category && record_.report)
      record_.report(record_.clientData, *category, region.doubt, static_cast<uint32_t>(page), &region.box);
  };
  // A standard exception becomes a plain failure here, so that Continue can answer with an
  // outcome. What the page had changed by then is undone by TakeBack.
  try {
    if (!DocumentTagger::CanTag(running.document, page)) return false;
    running.tagger->TagPage(page, report);
  } catch (const std::exception&) {
    return false;
  }
  return true;
}

void QPD_TaggedPDFConverter::TakeBack() {
  RunningConversion* running = Running();
  if (!running) return;
  // The changes are moved out of the tagger because they are still needed after RemovePart, which
  // destroys the tagger together with running. The document pointer is copied below for the same
  // reason.
  DocumentChanges changes = running->tagger->TakeChanges();
  changes.Undo();
  QPD_Document* document = running->document;
  // Reads the former structure now, since a later reading would mark the document as changed.
  QPD_StructTree::Of(document, false);
  document->SetChanged(running->wasChanged);
  document->RemovePart<RunningConversion>();
  changes.Abandon();
}

void QPD_TaggedPDFConverter::Finish(RunningConversion& running) {
  running.tagger->Finish();
  DocumentChanges changes = running.tagger->TakeChanges();
  // Looked up while running still exists, since RemovePart ends it. If the editor has no document
  // for this PDF, the tags stay but there is no undo step.
  QN_Document* document = Application::Get().DocumentOf(running.document);
  running.document->RemovePart<RunningConversion>();
  if (!document) return;
  document->SetChanged();
  // The whole conversion is one step for the user. The undo record owns the new TaggingStep and
  // frees it through Release.
  document->Undo().Push(u"Tag Document", {.item = new TaggingStep{document, std::move(changes)},
                                          .undo = TaggingStep::Undo,
                                          .redo = TaggingStep::Redo,
                                          .release = TaggingStep::Release});
}

namespace host {

namespace {

// Writes the parts of all texts into one flat array, with a null after each group: groups of two
// and one parts give a, b, null, c, null. The caller takes over the objects.
void SeparateWords(const ReadText* texts, int count, int goesOn, QS_PtrArray* out) {
  if (count <= 0 || !out) return;
  std::vector<PlacedText> placed;
  for (const ReadText& text : std::span(texts, count))
    placed.emplace_back(static_cast<const TextObject*>(text.object), Matrix::From(text.matrix));
  // The separator is a part of the document, so the same one serves later calls. The document is
  // taken from the first text, hence the check for an empty input above.
  WordSeparator& separator = texts->object->holder->Document()->Part<WordSeparator>();
  for (WordSeparator::Parts& parts : separator.Separate(placed, goesOn)) {
    for (auto& part : parts) out->values.push_back(static_cast<QPD_PageObject*>(part.release()));
    out->values.push_back(nullptr);
  }
}

}  // namespace

void ProvideConversion(FunctionTables& tables) {
  tables.Provide(DocumentStepBegin, [](QN_Document* document, const char16_t* title) -> QN_DocumentStep* {
    // A document whose changes are already being logged gets no second step, so steps do not nest.
    if (!document->Pdf() || document->Pdf()->changeLog) return nullptr;
    return new QN_DocumentStep(document, title ? title : u"");
  });
  tables.Provide(DocumentStepEnd, [](QN_DocumentStep* step) { delete step; });

  tables.Provide(ConverterCallbacksHandlerCreate, [](const ConverterReportCallbacks* record) {
    // A null record becomes one whose functions are all null, which TagNextPage checks before it
    // reports.
    return new QPD_ConverterCallbacksHandler{record ? *record : ConverterReportCallbacks()};
  });
  tables.Provide(ConverterCallbacksHandlerRelease, [](QPD_ConverterCallbacksHandler* handler) { delete handler; });
  // The source is the handler itself under another type, so it needs no release of its own. The
  // handler must last until TaggedPDFConverterCreate has copied its record.
  tables.Provide(ConverterCallbacksGetSource, [](QPD_ConverterCallbacksHandler* handler) {
    return reinterpret_cast<QPD_ConverterSource*>(handler);
  });

  // The options have no effect, since there is only one way to tag a document.
  tables.Provide(ConvertOptionsCreate, [] { return new QPD_ConvertOptions(); });
  tables.Provide(ConvertOptionsRelease, [](QPD_ConvertOptions* options) { delete options; });
  tables.Provide(ConvertOptionsSetInt, [](QPD_ConvertOptions*, int) {});

  tables.Provide(ConvertProgressCreate,
                 [](_qpd_converter_callbacks_* record) { return new QPD_ConvertProgress{record}; });
  tables.Provide(ConvertProgressRelease, [](QPD_ConvertProgress* progress) { delete progress; });

  tables.Provide(TaggedPDFConverterCreate, [](QPD_ConverterSource* source) -> QPD_TaggedPDFConverter* {
    // Undoes the cast of ConverterCallbacksGetSource, so only a pointer from there may be passed.
    const auto* handler = reinterpret_cast<QPD_ConverterCallbacksHandler*>(source);
    return handler ? new QPD_TaggedPDFConverter(handler->record) : nullptr;
  });
  // Releasing a converter in the middle of its work also takes back the tags made so far, through
  // its destructor.
  tables.Provide(TaggedPDFConverterRelease, [](QPD_TaggedPDFConverter* converter) { delete converter; });
  tables.Provide(TaggedPDFConverterStart,
                 [](QPD_TaggedPDFConverter* converter, QPD_Document* document, QPD_ConvertOptions*) -> int {
                   return converter && converter->Start(document);
                 });
  tables.Provide(TaggedPDFConverterContinue, [](QPD_TaggedPDFConverter* converter, QPD_ConvertProgress* progress) {
    return static_cast<int>(converter ? converter->Continue(progress) : kTaggingFailed);
  });
  tables.Provide(TaggedPDFConverterGetFailedPage,
                 [](QPD_TaggedPDFConverter* converter) { return converter ? converter->FailedPage() : -1; });
  tables.Provide(TaggedPDFSeparateWords, SeparateWords);
}

}  // namespace host
