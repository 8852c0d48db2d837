#include "platform/host/content/page_contents.h"

#include <unordered_set>
#include <vector>

#include "platform/host/content/form_object.h"

namespace host {
namespace {

/// Forms inside more forms than this stay unopened.
constexpr int kDeepestForm = 40;

}  // namespace

PageContents::PageEntry& PageContents::Entry(QPD_Dictionary* page) {
  PageEntry& entry = pages_[page];
  if (!entry.page) entry.page = std::make_unique<QPD_Page>(document_, page);
  return entry;
}

QPD_Page* PageContents::Page(QPD_Dictionary* page) { return Entry(page).page.get(); }

QPD_PageObjectHolder* PageContents::Content(QPD_Dictionary* page) {
  PageEntry& entry = Entry(page);
  if (!entry.content) {
    entry.content = std::make_unique<PageContentList>(document_, page, entry.page.get());
    entry.content->Read();
  }
  return entry.content.get();
}

QPD_Form* PageContents::Form(QPD_Stream* stream, QPD_Dictionary* resources) {
  if (const auto known = forms_.find(stream); known != forms_.end())
    return known->second.isBeingRead ? nullptr : known->second.form.get();
  if (depth_ == kDeepestForm) return nullptr;
  FormEntry& entry = forms_[stream];
  entry.form = std::make_unique<QPD_Form>(document_, stream, resources);
  ++depth_;
  entry.form->Read();
  --depth_;
  entry.isBeingRead = false;
  return entry.form.get();
}

bool PageContents::IsShared(const QPD_Stream* stream) const {
  return shared_ ? shared_->contains(stream) : FindShared().contains(stream);
}

PageContents::Streams PageContents::FindShared() const {
  Streams shared;
  std::unordered_map<const QPD_Stream*, const QPD_Dictionary*> users;
  const auto note = [&](const QPD_Dictionary* page, QPD_Object* content) {
    const QPD_Stream* stream = content ? content->Stream() : nullptr;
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

void PageContents::BeforeSave() {
  shared_ = FindShared();
  for (auto& [stream, entry] : forms_) entry.form->Write();
  for (auto& [page, entry] : pages_)
    if (entry.content) entry.content->Write();
  shared_.reset();
}

QPD_Page* PageOf(QPD_Document* document, QPD_Dictionary* page) {
  return document && page ? document->Part<PageContents>().Page(page) : nullptr;
}

QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page) {
  return document && page ? document->Part<PageContents>().Content(page) : nullptr;
}

QPD_Form* FormContent(QPD_Document* document, QPD_Stream* form, QPD_Dictionary* resources) {
  return document && form ? document->Part<PageContents>().Form(form, resources) : nullptr;
}

void ForAllLists(QPD_PageObjectHolder* content, const std::function<void(QPD_PageObjectHolder*)>& action) {
  std::vector<QPD_PageObjectHolder*> lists = {content};
  std::unordered_set<QPD_PageObjectHolder*> seen = {content};
  for (size_t i = 0; i < lists.size(); ++i) {
    action(lists[i]);
    for (const QPD_PageObject* object : lists[i]->Objects()) {
      const auto* form = dynamic_cast<const FormObject*>(object);
      if (form && form->Form() && seen.insert(form->Form()).second) lists.push_back(form->Form());
    }
  }
}

void WriteWithForms(QPD_PageObjectHolder* content) {
  ForAllLists(content, [](QPD_PageObjectHolder* list) { list->Write(); });
}

void ReadReplaced(QPD_PageObjectHolder* content) {
  ForAllLists(content, [](QPD_PageObjectHolder* list) { list->ReadIfReplaced(); });
}

}  // namespace host
