/*
 * Carries out the edits, saving and closing of one open document and tells plug-ins about them.
 * The page edits share one course: turn away a closed document or unusable arguments, tell the
 * "before" event, change the PDF document, refresh the view, then tell what was done. `Save` and
 * `SaveAs` meet in `Write`, which settles what becomes of signatures and usage rights. Editor
 * pages are kept by their dictionary and not by index, so a handle stays with its page when pages
 * move. `Close` sets `pdf_` to null, hence the test of `open_` before `pdf_` is used.
 */
#include "platform/host/application/document.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <utility>

#include "platform/host/application/application.h"
#include "platform/host/application/signatures.h"
#include "platform/host/base/arrays.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/claims.h"
#include "platform/host/structure/lost_pages.h"
#include "platform/host/tagging/stray_links.h"
#include "platform/interface/message_box.h"
#include "platform/windows/user.h"

using host::Application;

namespace {

// Parameters and values are deduced apart, so an argument need not have the callback's exact type:
// `ReplacePages` passes a plain nullptr.
template <typename... Parameters, typename... Values>
void Tell(void (*_qn_page_event_callbacks_::*event)(void*, Parameters...), Values... values) {
  Application::Get().events.pages.Tell(event, values...);
}

void TellRenumbered() { Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::pagesRenumbered); }

QS_WordArray Words(const std::vector<int>& values) { return {{values.begin(), values.end()}}; }

// Makes a page without content, as large as the page at index `like`. It is not yet part of the
// document; the caller inserts it.
QPD_Dictionary* BlankPage(QPD_Document& pdf, int like) {
  QPD_Dictionary* page = host::NewDictionary();
  page->Set("Type", host::NewName("Page"));
  page->Set("Resources", host::NewDictionary());
  // In a document of three pages, -1 becomes 0 and 3 becomes 2. Without pages the inner max keeps
  // the upper bound at 0, since std::clamp must not get one below the lower bound.
  QPD_Dictionary* neighbour = pdf.Page(std::clamp(like, 0, std::max(0, pdf.PageCount() - 1)));
  QPD_Object* box = neighbour ? pdf.PageEntry(neighbour, "MediaBox") : nullptr;
  if (box) {
    page->Set("MediaBox", box->Clone());
  } else {
    // With no box to copy, the page gets US Letter, 612 by 792 points.
    QPD_Array* letter = host::NewArray();
    for (const int side : {0, 0, 612, 792}) letter->Add(host::NewInteger(side));
    page->Set("MediaBox", letter);
  }
  return page;
}

}  // namespace

// The frame is made before the view and the panels, which are both built on it. Members are
// initialized in the order of their declaration, so that order in the header matters.
QN_Document::QN_Document(std::unique_ptr<QPD_Document> pdf, QN_Window* mainFrame)
    : pdf_(std::move(pdf)),
      frame_(windows::CreateWindow(
          {.parent = mainFrame, .rect = {0, 0, 1280, 750}, .style = WS_CHILD | WS_VISIBLE, .procedure = {}})),
      view_(std::make_unique<QN_DocView>(this, frame_)),
      panels_(std::make_unique<QN_PanelManager>(pdf_.get(), frame_)) {
  // This part is made now, so that it is told before each save.
  pdf_->Part<host::StrayLinks>();
  if (const QPD_Dictionary* encryption = pdf_->Trailer()->GetDictionary("Encrypt"))
    securityHandler = encryption->GetText("Filter");
  // A certification that allows no changes locks the document from the start.
  modifyLocked = host::IsCertifiedAsFinal(*pdf_);
  constexpr int kNoEditing = 2;
  if (modifyLocked) restrictionState = kNoEditing;
}

QN_Document::~QN_Document() = default;

std::string QN_Document::Path() const {
  return open_ && !pdf_->Path().empty() ? std::filesystem::absolute(pdf_->Path()).string() : std::string();
}

QN_Page* QN_Document::Page(int index) { return open_ ? PageOf(pdf_->Page(index)) : nullptr; }

// Makes the editor's page when it is first asked for and returns the same one afterwards. A page
// that was removed from the document gives null, though its entry stays in `pages_`.
QN_Page* QN_Document::PageOf(QPD_Dictionary* dictionary) {
  if (!open_ || !dictionary || pdf_->PageIndex(dictionary->number) < 0) return nullptr;
  std::unique_ptr<QN_Page>& page = pages_[dictionary];
  if (!page) page = std::make_unique<QN_Page>(this, dictionary);
  return page.get();
}

void QN_Document::SetChanged() {
  if (open_) pdf_->SetChanged();
}

// All the given bits must be granted: with permissions 4, asking for 12 gives false.
bool QN_Document::HasPermission(uint32_t bits) const { return open_ && (pdf_->Permissions() & bits) == bits; }

// Listeners hear of the save before `IsChanged` is read, so changes that they make now are written
// too. One of them may also close the document, so `open_` is tested again.
bool QN_Document::Save(std::string* message) {
  if (!open_) return false;
  Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::beforeSave, this);
  return open_ && (!pdf_->IsChanged() || Write(pdf_->Path(), message));
}

bool QN_Document::SaveAs(const std::string& path, std::string* message) {
  if (!open_) return false;
  Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::beforeSave, this);
  return open_ && Write(path, message);
}

// Unchanged documents are written without a question. A changed one first needs consent to break
// its signature, then loses its usage rights and the claims that no longer hold. `isWritten_` is
// set only after a changed document was saved; from then on its signatures count as broken and
// nobody is asked again.
bool QN_Document::Write(const std::string& path, std::string* message) {
  const bool isSigned = !isWritten_ && host::IsSigned(*pdf_);
  if (!pdf_->IsChanged())
    return isSigned || host::HasUsageRights(*pdf_) ? pdf_->SaveAsOpened(path, message) : pdf_->Save(path, message);
  if (isSigned && !GiveUpSignature(path)) {
    if (message) *message = path + " keeps its signature and was not saved. Save under another name";
    return false;
  }
  host::DropUsageRights(*pdf_);
  for (const std::u16string& line : host::DropFalseClaims(*pdf_)) Application::Get().user.Read(line);
  if (!pdf_->Save(path, message)) return false;
  isWritten_ = true;
  return true;
}

bool QN_Document::GiveUpSignature(const std::string& path) const {
  host::User& user = Application::Get().user;
  // The overload with an error code returns false instead of throwing when a file does not exist,
  // so a new path counts as a copy. The signed original stays untouched then, and a notice is
  // enough.
  if (std::error_code absent; !std::filesystem::equivalent(path, pdf_->Path(), absent)) {
    user.Read(u"The signature of the document does not hold for the changed copy.");
    return true;
  }
  host::Question question{.text =
                              u"The document is signed. Once its changes are saved, the signature no longer holds. "
                              u"Save them all the same?",
                          .title = {},
                          .buttons = host::Question::kYesNo,
                          .checkBox = {}};
  // The document may have been closed while the question was waiting for its answer.
  return user.Answer(question) == kAnswerYes && open_;
}

void QN_Document::Close() {
  // The document itself holds one reference, so a single `KeepOpen` makes the count 2 and the
  // close is put off. Letting go of that reference closes nothing; `Close` has to be called again.
  // `closing_` stops a listener that calls `Close` from starting over.
  waitsToClose_ = keepers_.use_count() > 1;
  if (waitsToClose_ || !open_ || std::exchange(closing_, true)) return;
  // Holds the document, since a listener of the event may open another one in its place.
  const std::shared_ptr<QN_Document> alive = shared_from_this();
  Application& application = Application::Get();
  if (application.ActiveDocument() == this)
    application.events.documents.Tell(&_qn_doc_event_callbacks_::deactivated, this);
  // Undo steps point to this document and its PDF document, so they go while both are still there.
  undo_.Clear();
  application.events.documents.Tell(&_qn_doc_event_callbacks_::closing, this);
  panels_->RemoveAll();
  textSelection_.Clear();
  objectSelection_ = {};
  // The editor's pages and annotations stay in their maps, so that old handles still point to
  // objects; they only lose their tie to the PDF document.
  for (const auto& [dictionary, page] : pages_) page->Close();
  for (const auto& [dictionary, annotation] : annotations_) annotation->pdf = nullptr;
  open_ = false;
  // The PDF document is kept to the end of this function. Nobody finds it any more, but panels and views that are only
  // closed now may still look at it.
  const std::unique_ptr<QPD_Document> pdf = std::move(pdf_);
  application.Forget(this);
  // Told before the window is destroyed, so that listeners still get a living window.
  application.events.application.Tell(&_qn_app_event_callbacks_::windowDestroyed, frame_);
  DestroyWindow(frame_);
}

// For -1, `Page` gives null and the loop takes the pages in `pages_`, which are those asked for so
// far.
void QN_Document::Reload(int page) {
  if (!open_) return;
  if (QN_Page* one = Page(page)) one->Reload();
  if (page == -1)
    for (const auto& [dictionary, one] : pages_) one->Reload();
  view_->Refresh();
}

void QN_Document::InsertBlankPages(int index, int count) {
  if (!open_ || count < 1) return;
  index = std::clamp(index, 0, pdf_->PageCount());
  Tell(&_qn_page_event_callbacks_::beforeInsert, this);
  // The new pages take the size of the page in front of them: with index 2 and count 3 they stand
  // at 2, 3 and 4, sized like page 1. At index 0 the first page serves instead.
  for (int i = 0; i < count; ++i) pdf_->InsertPage(index + i, BlankPage(*pdf_, index - 1));
  view_->Refresh();
  Tell(&_qn_page_event_callbacks_::inserted, this, static_cast<uint32_t>(index), count);
  TellRenumbered();
}

void QN_Document::DeletePages(const std::vector<int>& pages) {
  if (!open_ || pages.empty()) return;
  Tell(&_qn_page_event_callbacks_::beforeDelete, this);
  // Goes from the back, so that the remaining indexes stay right. For 1 and 3, removing 1 first
  // would turn 3 into the former page 4. This relies on ascending indexes.
  for (auto page = pages.rbegin(); page != pages.rend(); ++page) pdf_->RemovePage(*page);
  if (QPD_StructTree* tree = QPD_StructTree::Of(pdf_.get())) host::RemoveLostPages(*tree);
  view_->Refresh();
  QS_WordArray indexes = Words(pages);
  Tell(&_qn_page_event_callbacks_::deleted, this, &indexes);
  TellRenumbered();
}

void QN_Document::ReplacePages(const std::vector<int>& pages) {
  if (!open_ || pages.empty()) return;
  Tell(&_qn_page_event_callbacks_::beforeReplace, this);
  for (const int page : pages) {
    // Made before the old page goes, since it takes its size from it. Removing and inserting at
    // one index leaves the other page numbers alone, so no renumbering is told.
    QPD_Dictionary* blank = BlankPage(*pdf_, page);
    pdf_->RemovePage(page);
    pdf_->InsertPage(page, blank);
  }
  if (QPD_StructTree* tree = QPD_StructTree::Of(pdf_.get())) host::RemoveLostPages(*tree);
  view_->Refresh();
  QS_WordArray indexes = Words(pages);
  Tell(&_qn_page_event_callbacks_::replaced, this, static_cast<uint32_t>(pages.front()), nullptr, &indexes);
}

void QN_Document::ExchangePages(int first, int second) {
  if (!open_ || first == second || !pdf_->Page(first) || !pdf_->Page(second)) return;
  if (first > second) std::swap(first, second);
  Tell(&_qn_page_event_callbacks_::beforeExchange, this);
  Exchange(first, second);
  view_->Refresh();
  Tell(&_qn_page_event_callbacks_::exchanged, this, static_cast<uint32_t>(first), static_cast<uint32_t>(second));
}

// All indexes are checked before anything is told or changed, so one bad index refuses the whole
// exchange. The pairs are exchanged one after the other, each on the result of the former.
void QN_Document::ExchangePages(const std::vector<int>& first, const std::vector<int>& second) {
  const auto isPage = [this](int page) { return page >= 0 && page < pdf_->PageCount(); };
  if (!open_ || first.empty() || first.size() != second.size() || !std::ranges::all_of(first, isPage) ||
      !std::ranges::all_of(second, isPage))
    return;
  Tell(&_qn_page_event_callbacks_::beforeExchange, this);
  for (size_t i = 0; i < first.size(); ++i)
    if (first[i] != second[i]) Exchange(std::min(first[i], second[i]), std::max(first[i], second[i]));
  view_->Refresh();
  QS_DWordArray from{{first.begin(), first.end()}}, to{{second.begin(), second.end()}};
  Tell(&_qn_page_event_callbacks_::exchangedPairs, this, &from, &to);
}

/// Exchanges two pages. `first` is the lower index.
void QN_Document::Exchange(int first, int second) {
  // With pages A B C D E, first 1 and second 3: D moves in front of B, giving A D B C E. B now
  // stands at 2, and moving it in front of index 4 gives A D C B E.
  pdf_->MovePages(first, {second});
  pdf_->MovePages(second + 1, {first + 1});
}

// The new stream takes the place of the whole content, while the page keeps its resources and
// other entries. The page is read again before listeners are told, so they find the new content.
void QN_Document::ReplaceContent(int index, std::string content) {
  QN_Page* page = Page(index);
  if (!page) return;
  Tell(&_qn_page_event_callbacks_::beforeReload, this);
  QPD_Stream* stream = host::NewStream(std::move(content));
  pdf_->Add(stream);
  page->dictionary->Set("Contents", stream);
  Reload(index);
  const host::Events& events = Application::Get().events;
  events.pages.Tell(&_qn_page_event_callbacks_::reloaded, this, static_cast<uint32_t>(index));
  events.documents.Tell(&_qn_doc_event_callbacks_::reloaded, this);
  events.documents.Tell(&_qn_doc_event_callbacks_::contentReplaced);
}

void QN_Document::RemoveProtection() {
  if (!open_) return;
  pdf_->RemoveEncryption();
  securityHandler.clear();
  Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::securityChanged, this);
}

// The destination counts pages as they stand before the move, and the page count itself means the
// end. A refused move tells no event.
bool QN_Document::MovePages(int destination, const std::vector<int>& pages) {
  const auto isPage = [this](int page) { return page >= 0 && page < pdf_->PageCount(); };
  if (!open_ || pages.empty() || destination < 0 || destination > pdf_->PageCount() ||
      !std::all_of(pages.begin(), pages.end(), isPage))
    return false;
  Tell(&_qn_page_event_callbacks_::beforeMove, this);
  pdf_->MovePages(destination, pages);
  view_->Refresh();
  QS_WordArray indexes = Words(pages);
  Tell(&_qn_page_event_callbacks_::moved, this, static_cast<uint32_t>(destination), &indexes);
  return true;
}
