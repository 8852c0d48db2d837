/*
 * Answers for a page by looking up its dictionary's number in the document at each call, so a page
 * that has moved keeps its handle and one that is gone gives -1 or null. Annotation lists and the
 * text page are made when first asked for and then kept; the document's edits and a flag decide
 * when they are read again.
 */
#include "platform/host/application/page.h"

#include <algorithm>

#include "platform/host/annotations/annot_list.h"
#include "platform/host/application/document.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/text_page/text_page.h"

namespace {

bool AreSame(QPD_AnnotList& list, QPD_AnnotList& fresh) {
  if (list.Count() != fresh.Count()) return false;
  for (int i = 0; i < list.Count(); ++i) {
    const QPD_Annot& one = *list.At(i);
    const QPD_Annot& other = *fresh.At(i);
    if (one.Dict() != other.Dict() ||
        !std::ranges::equal(one.Replies(), other.Replies(), {}, &QPD_Annot::Dict, &QPD_Annot::Dict))
      return false;
  }
  return true;
}

}  // namespace

QN_Page::QN_Page(QN_Document* document, QPD_Dictionary* dictionary) : document(document), dictionary(dictionary) {}

QN_Page::~QN_Page() = default;

int QN_Page::Index() const {
  QPD_Document* pdf = document->Pdf();
  return pdf ? pdf->PageIndex(dictionary->number) : -1;
}

QPD_Page* QN_Page::Content() const { return Index() < 0 ? nullptr : host::PageOf(document->Pdf(), dictionary); }

bool QN_Page::IsParsed() const {
  const QPD_Page* content = Content();
  return content && content->IsParsed();
}

void QN_Page::Write() {
  if (IsParsed()) host::WriteWithForms(Content()->Content());
}

void QN_Page::Close() {
  text_.reset();
  annotationLists_.clear();
}

void QN_Page::Reload() {
  if (IsParsed()) host::ReadReplaced(Content()->Content());
  RefreshText();
}

QPD_AnnotList* QN_Page::Annotations() {
  if (Index() < 0) return nullptr;
  // HasNewEdits has to come first: it takes annotationsRead_ by address, and an empty vector
  // tested before it would skip the call.
  if (document->Pdf()->HasNewEdits(&annotationsRead_) || annotationLists_.empty()) {
    auto fresh = std::make_unique<QPD_AnnotList>(dictionary);
    // An equal list is dropped, so callers keep getting the same annotation objects. A different
    // one is appended, since callers may still hold the older list.
    if (annotationLists_.empty() || !AreSame(*annotationLists_.back(), *fresh))
      annotationLists_.push_back(std::move(fresh));
  }
  return annotationLists_.back().get();
}

QN_Annot* QN_Page::Annotation(QPD_Dictionary* annotation) {
  QPD_AnnotList* list = annotation ? Annotations() : nullptr;
  for (int i = 0; list && i < list->Count(); ++i)
    if (list->At(i)->Dict() == annotation) return document->AnnotationOf(*this, list->At(i));
  return nullptr;
}

QPD_TextPage* QN_Page::Text() {
  if (Index() < 0) return nullptr;
  if (!text_) {
    Content()->Parse();
    text_ = std::make_unique<QPD_TextPage>(Content(), nullptr);
    // A new text page has not been parsed yet; the flag makes the line below do it.
    textIsOld_ = true;
  }
  if (textIsOld_) text_->Parse();
  textIsOld_ = false;
  return text_.get();
}
