// A page as its holders know it: a handle on the page dictionary and on the live list of its content.
//
// The editor's page of a dictionary is one for all (`host::PageOf`); its content is parsed when it is first needed. A
// page that a caller makes for itself shares the live list once it is told to parse; before that it has an empty list
// of its own, which no content stream hears of. Being told to parse is cheap: the content is read when somebody asks
// for it.
#pragma once

#include <memory>

#include "platform/host/base/reused_memory.h"
#include "platform/host/content/page_object_holder.h"

struct QPD_Page : host::ReusedMemory<QPD_Page> {
  QPD_Page();
  /// Makes the editor's page of a dictionary.
  QPD_Page(QPD_Document* document, QPD_Dictionary* dictionary);
  ~QPD_Page();

  /// Binds the page to a page dictionary. What it held before goes.
  void Load(QPD_Document* document, QPD_Dictionary* dictionary);
  QPD_Document* Document() const { return document_; }
  QPD_Dictionary* Dict() const { return dictionary_; }

  bool IsEditors() const { return isEditors_; }
  bool IsParsed() const { return isParsed_; }
  /// Gives the page its live list. Does nothing for a page that is not bound, and for one that is parsed.
  void Parse();
  /// The live list, or the page's own as long as it has none. Never null.
  QPD_PageObjectHolder* Content();

 private:
  const bool isEditors_ = false;
  QPD_Document* document_ = nullptr;
  QPD_Dictionary* dictionary_ = nullptr;
  bool isParsed_ = false;
  QPD_PageObjectHolder* live_ = nullptr;
  std::unique_ptr<QPD_PageObjectHolder> own_;
};
