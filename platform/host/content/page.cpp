/*
 * Hands out the document's live list once the page is parsed, and until then a private list that
 * is made on first demand.
 */
#include "platform/host/content/page.h"

#include "platform/host/content/page_contents.h"

using namespace host;

QPD_Page::QPD_Page() = default;
QPD_Page::QPD_Page(QPD_Document* document, QPD_Dictionary* dictionary)
    : isEditors_(true), document_(document), dictionary_(dictionary) {}
QPD_Page::~QPD_Page() = default;

void QPD_Page::Load(QPD_Document* document, QPD_Dictionary* dictionary) {
  document_ = document;
  dictionary_ = dictionary;
  isParsed_ = false;
  live_ = nullptr;
  own_ = nullptr;
}

void QPD_Page::Parse() { isParsed_ = document_ && dictionary_; }

QPD_PageObjectHolder* QPD_Page::Content() {
  // An editor's page parses itself here; without document or dictionary it stays unparsed and
  // falls through to own_.
  if (isEditors_) Parse();
  if (isParsed_ && !live_) live_ = PageContent(document_, dictionary_);
  if (live_) return live_;
  if (!own_) own_ = std::make_unique<QPD_PageObjectHolder>(document_, dictionary_, this);
  return own_.get();
}
