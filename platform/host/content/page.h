// A page as its holders know it: a handle on the page dictionary and on the live list of its content.
//
// The editor's page of a dictionary is one for all (`host::PageOf`). A page that a caller makes for itself shares the
// live list once its content is parsed; before that it has an empty list of its own, which no content stream hears of.
#pragma once

#include "platform/host/content/page_object_holder.h"

struct QPD_Page {
  QPD_Document* Document() const;
  QPD_Dictionary* Dict() const;
  QPD_PageObjectHolder* Content() const;
  bool IsParsed() const;
  void Parse();
};
