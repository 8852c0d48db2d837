/*
 * Keeps the lists of a document's pages and forms, makes them on demand and writes them back.
 * Content() and Form() read on the first request and keep the list for later ones. PlaceForm()
 * gives that list to the first place that paints the stream and makes more for further places
 * until a limit is passed. Write() goes down through the painted forms and stores inner ones
 * first, because storing can move a form to another stream, which its painter must then name.
 * Answers about what pages share are reused only while a Run lives.
 */
#include "platform/host/content/page_contents.h"

#include <algorithm>
#include <unordered_set>
#include <vector>

#include "platform/host/content/form_object.h"
#include "platform/host/content/form_pages.h"
#include "platform/host/pdf/qpdf_file.h"

namespace host {
namespace {

/// The deepest form that is opened.
constexpr int kDeepestForm = 40;

/// The most objects of a document, or more when its file is large. The content that exceeds them is cut off.
constexpr int64_t kMostObjects = 200'000;

/// The most objects in the lists that are made for further places of forms, or more when the file is large. Beyond it,
/// the places of a form have one list in common.
constexpr int64_t kMostCopies = 50'000;

/// Takes the name of a form out of resources whose content does not paint it any more.
void ForgetName(QPD_Dictionary* resources, QPD_Stream* form) {
  QPD_Dictionary* objects = resources ? resources->GetDictionary("XObject") : nullptr;
  // Goes backwards, so that removing an entry does not shift those still to be visited. The key is
  // copied first, since it lies in the entry that is removed.
  for (size_t i = objects ? objects->Entries().size() : 0; i-- > 0;)
    if (const QPD_Dictionary::Entry& entry = objects->Entries()[i]; entry.value->Resolve() == form)
      objects->Remove(std::string(std::string_view(entry.key)));
}

void WriteList(QPD_PageObjectHolder* list) {
  // A different resource dictionary after Write() is the sign that the list has moved to a stream
  // of its own.
  QPD_Dictionary* before = list->Resources();
  list->Write();
  if (list->Resources() == before) return;
  // The list stands in a stream of its own now. The next place that paints the old stream does not need the names of
  // the new forms.
  for (const QPD_PageObject* object : list->Objects())
    if (const auto* form = AsForm(object); form && form->Known() && form->Stream() != form->Known()->ReadFrom())
      ForgetName(before, form->Stream());
}

}  // namespace

int64_t PageContents::Limit(int64_t least) const {
  // With `least` at 200,000, a file of 30,000 bytes gets 200,000 and one of 5,000,000 bytes gets
  // 5,000,000.
  return std::max(least, static_cast<int64_t>(document_->File().Size()));
}

// Limit() reads document_, so that member must stay declared before objects_.
PageContents::PageContents(QPD_Document* document) : document_(document), objects_(Limit(kMostObjects)) {}

PageContents::PageEntry& PageContents::Entry(QPD_Dictionary* page) {
  // Creates the entry if there is none. References into an unordered_map survive later insertions,
  // so callers may hold this one while other pages are added.
  PageEntry& entry = pages_[page];
  if (!entry.page) entry.page = std::make_unique<QPD_Page>(document_, page);
  return entry;
}

QPD_Page* PageContents::Page(QPD_Dictionary* page) { return Entry(page).page.get(); }

QPD_PageObjectHolder* PageContents::Content(QPD_Dictionary* page) {
  PageEntry& entry = Entry(page);
  if (!entry.content) {
    // The list is registered before it is read, so a request for the same page during Read() gets
    // this list and does not start a second one.
    entry.content = std::make_unique<PageContentList>(document_, page, entry.page.get());
    entry.content->Read();
    Record(entry.content.get());
  }
  return entry.content.get();
}

const QPD_PageObjectHolder* PageContents::KnownContent(QPD_Dictionary* page) const {
  const auto entry = pages_.find(page);
  return entry == pages_.end() ? nullptr : entry->second.content.get();
}

bool PageContents::IsLive(const QPD_PageObjectHolder* list) const {
  // Form lists pass on their document alone. A page list must also be the registered one, because
  // SeenContent makes page lists that are not kept here.
  return list && list->Document() == document_ && (!list->IsPage() || KnownContent(list->Dict()) == list);
}

QPD_Form* PageContents::Form(QPD_Stream* stream, QPD_Dictionary* resources) {
  // A form that is asked for while it is being read paints itself, directly or through others;
  // null ends that recursion.
  if (const auto known = forms_.find(stream); known != forms_.end())
    return known->second.isBeingRead ? nullptr : known->second.form;
  // The outermost form enters at depth 0, so forty can be open inside one another and the next
  // gets null. No entry is made for it, so it can still be opened later from a shallower place.
  if (depth_ == kDeepestForm) return nullptr;
  FormEntry& entry = forms_[stream];
  entry.form = formLists_.emplace_back(std::make_unique<QPD_Form>(document_, stream, resources)).get();
  ++depth_;
  entry.form->Read();
  --depth_;
  Record(entry.form);
  entry.isBeingRead = false;
  return entry.form;
}

QPD_Form* PageContents::PlaceForm(QPD_Stream* stream, const QPD_Form& like) {
  // With a small file and a form of 20,000 objects, the first place takes the list that Form()
  // made. The next two get their own and bring copies_ to 40,000. The fourth brings it to 60,000,
  // above 50,000, so its list becomes the common one, which all later places get.
  FormEntry& entry = forms_[stream];
  if (entry.form && !entry.isPlaced) {
    entry.isPlaced = true;
    return entry.form;
  }
  if (entry.common) return entry.common;
  copies_ += like.Count();
  QPD_Form* form = formLists_.emplace_back(std::make_unique<QPD_Form>(document_, stream, like.Inherited())).get();
  // Has to come before the check of the limit, since assigning the whole entry clears `common`.
  if (!entry.form) entry = {form, false, true};
  if (copies_ > Limit(kMostCopies)) {
    entry.common = form;
    form->isCommon = true;
  }
  form->ReadLike(like);
  Record(form);
  return form;
}

void PageContents::MoveForm(QPD_Form* form, QPD_Stream* from, QPD_Stream* to) {
  // Other places may still stand in the old stream, so its entry goes only if it names this very
  // list. An entry that the new stream already has is left as it is.
  if (const auto entry = forms_.find(from); entry != forms_.end() && entry->second.form == form) forms_.erase(entry);
  forms_.try_emplace(to, FormEntry{form, false, true});
}

void PageContents::BeginRecording() {
  recorded_.emplace();
  for (const auto& [dictionary, entry] : pages_) Record(entry.content.get());
  for (const auto& form : formLists_) Record(form.get());
}

void PageContents::Record(QPD_PageObjectHolder* list) {
  // Does nothing outside a recording. Lists read during one are noted right after reading, so
  // their state as read is what gets restored.
  if (recorded_ && list) recorded_->emplace_back(list);
}

void PageContents::EndRecording(ChangeLog& log) {
  // Needs a BeginRecording() before it, as recorded_ is dereferenced unchecked. Only lists that
  // differ from their noted state reach the log.
  for (ListState& state : *recorded_)
    if (state.IsPast()) log.Add([kept = std::move(state)]() mutable { kept.Exchange(); });
  recorded_.reset();
}

PageContents::Run::Run(QPD_Document* document) : contents_(document->Part<PageContents>()) { ++contents_.runs_; }

PageContents::Run::~Run() {
  // Runs can be nested; only the end of the outermost one drops the cached answers.
  if (--contents_.runs_ > 0) return;
  contents_.shared_.reset();
  contents_.paintings_.reset();
}

bool PageContents::IsShared(const QPD_Stream* stream) {
  // Outside a Run each call searches all pages anew, since "Contents" may have changed in between.
  if (!shared_ || runs_ == 0) shared_ = FindShared();
  return shared_->contains(stream);
}

bool PageContents::IsPaintedOften(const QPD_Stream* form) {
  if (!paintings_ || runs_ == 0) paintings_ = CountPaintings();
  const auto found = paintings_->find(form);
  return found != paintings_->end() && found->second > 1;
}

// Counts for each form the pages whose resources name it. If two pages have one resource
// dictionary that names a form, the form has two users and both pages are returned; a page whose
// forms all have one user is not.
std::vector<QPD_Dictionary*> PageContents::PagesWithSharedForms() const {
  std::unordered_map<const QPD_Dictionary*, std::vector<QPD_Dictionary*>> pages;  // by their resources
  for (int i = 0; i < document_->PageCount(); ++i) {
    QPD_Dictionary* page = document_->Page(i);
    QPD_Object* resources = page ? document_->PageEntry(page, "Resources") : nullptr;
    if (resources && resources->Dictionary()) pages[resources->Dictionary()].push_back(page);
  }
  std::unordered_map<const QPD_Dictionary*, std::vector<const QPD_Stream*>> forms;
  std::unordered_map<const QPD_Stream*, size_t> users;
  for (const auto& [resources, their] : pages) {
    std::vector<const QPD_Stream*>& found = forms[resources] = FormsIn(resources);
    for (const QPD_Stream* form : found) users[form] += their.size();
  }
  std::vector<QPD_Dictionary*> sharing;
  for (const auto& [resources, their] : pages)
    if (std::ranges::any_of(forms[resources], [&](const QPD_Stream* form) { return users[form] > 1; }))
      sharing.insert(sharing.end(), their.begin(), their.end());
  return sharing;
}

PageContents::Paintings PageContents::CountPaintings() {
  // Reads in the pages that could paint a form in common. Other pages are counted below only if
  // their list exists already.
  for (QPD_Dictionary* page : PagesWithSharedForms()) Content(page);
  Paintings paintings;
  for (int i = 0; i < document_->PageCount(); ++i)
    if (const auto entry = pages_.find(document_->Page(i)); entry != pages_.end() && entry->second.content)
      CountPaintings(*entry->second.content, &paintings);
  return paintings;
}

void PageContents::CountPaintings(const QPD_PageObjectHolder& content, Paintings* paintings) const {
  for (const QPD_PageObject* object : content.Objects()) {
    // The list behind a stream is walked at most twice. If 30 forms each paint the next one twice,
    // that makes about 60 walks instead of a billion.
    const auto* form = AsForm(object);
    // Counted up to two, which is often enough. The same holds for all that the form paints.
    if (form && form->Seen() && ++(*paintings)[form->Seen()->ReadFrom()] <= 2) CountPaintings(*form->Seen(), paintings);
  }
}

PageContents::Streams PageContents::FindShared() const {
  Streams shared;
  std::unordered_map<const QPD_Stream*, const QPD_Dictionary*> users;
  const auto note = [&](const QPD_Dictionary* page, QPD_Object* content) {
    const QPD_Stream* stream = content ? content->Stream() : nullptr;
    // emplace() keeps the first page noted for a stream, so only a different page makes it shared;
    // one page that names a part twice does not.
    if (stream && users.emplace(stream, page).first->second != page) shared.insert(stream);
  };
  for (int i = 0; i < document_->PageCount(); ++i) {
    QPD_Dictionary* page = document_->Page(i);
    QPD_Object* contents = page ? page->Value("Contents") : nullptr;
    note(page, contents);
    const QPD_Array* parts = contents ? contents->Array() : nullptr;
    for (int part = 0; parts && part < parts->Count(); ++part) note(page, parts->Value(part));
  }
  return shared;
}

void PageContents::Write(QPD_PageObjectHolder* content) {
  const ChangeLog::Pause pause(document_);
  std::unordered_set<QPD_PageObjectHolder*> seen;
  Write(content, content->IsPage() ? content->Dict() : nullptr, &seen);
}

void PageContents::Write(QPD_PageObjectHolder* content, QPD_Dictionary* page,
                         std::unordered_set<QPD_PageObjectHolder*>* seen) {
  for (QPD_PageObject* object : content->Objects()) {
    auto* form = AsForm(object);
    if (!form || !form->Known()) continue;
    // A list painted in several places is written once, but each of these places still has to
    // follow it below.
    if (seen->insert(form->Known()).second) Write(form->Known(), page, seen);
    QPD_Stream* before = form->Stream();
    form->Follow();
    if (form->Stream() == before) continue;
    // The form is back on the stream its list was read from, so the name of the one it leaves is
    // dropped.
    if (form->Stream() == form->Known()->ReadFrom()) ForgetName(content->Resources(), before);
    if (page) document_->TellFormReplaced(page, before->Dict(), *form->Known());
  }
  WriteList(content);
}

QPD_PageObjectHolder* PageContents::FindPainting(const QPD_Form* form) const {
  // Looks only at what the pages paint directly, not inside their forms.
  for (const auto& [dictionary, entry] : pages_)
    if (entry.content && FindFormObject(*entry.content, form)) return entry.content.get();
  return nullptr;
}

void PageContents::BeforeSave() {
  // Lets all pages use one answer of IsShared(); without it each question would go through the
  // whole document again.
  const Run run(document_);
  for (int i = 0; i < document_->PageCount(); ++i)
    if (const auto page = pages_.find(document_->Page(i)); page != pages_.end() && page->second.content)
      Write(page->second.content.get());
  // All lists are written, since annotations and patterns have forms, too.
  for (size_t i = 0; i < formLists_.size(); ++i) formLists_[i]->Write();
}

const FormObject* FindFormObject(const QPD_PageObjectHolder& list, const QPD_Form* form) {
  for (const QPD_PageObject* object : list.Objects())
    if (const auto* found = AsForm(object); found && found->Known() == form) return found;
  return nullptr;
}

QPD_Page* PageOf(QPD_Document* document, QPD_Dictionary* page) {
  return document && page ? document->Part<PageContents>().Page(page) : nullptr;
}

QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page) {
  return document && page ? document->Part<PageContents>().Content(page) : nullptr;
}

SeenContent::SeenContent(QPD_Document* document, QPD_Dictionary* page)
    : content_(document->Part<PageContents>().KnownContent(page)) {
  if (content_) return;
  // Only the page handle is registered by this; the list itself stays out of pages_, so IsLive()
  // is false for it.
  own_ = std::make_unique<PageContentList>(document, page, PageOf(document, page));
  own_->Read();
  content_ = own_.get();
}

QPD_Form* FormContent(QPD_Document* document, QPD_Stream* form, QPD_Dictionary* resources) {
  return document && form ? document->Part<PageContents>().Form(form, resources) : nullptr;
}

void ForAllLists(QPD_PageObjectHolder* content, const std::function<void(QPD_PageObjectHolder*)>& action) {
  std::vector<QPD_PageObjectHolder*> lists = {content};
  std::unordered_set<QPD_PageObjectHolder*> seen = {content};
  // Goes by index, because push_back may move the vector's memory. The action runs before the
  // objects are looked at, so forms are found in the list as the action leaves it.
  for (size_t i = 0; i < lists.size(); ++i) {
    action(lists[i]);
    for (const QPD_PageObject* object : lists[i]->Objects()) {
      const auto* form = AsForm(object);
      if (form && form->Known() && seen.insert(form->Known()).second) lists.push_back(form->Known());
    }
  }
}

void WriteWithForms(QPD_PageObjectHolder* content) { content->Document()->Part<PageContents>().Write(content); }

void ReadReplaced(QPD_PageObjectHolder* content) {
  ForAllLists(content, [](QPD_PageObjectHolder* list) { list->ReadIfReplaced(); });
}

}  // namespace host
