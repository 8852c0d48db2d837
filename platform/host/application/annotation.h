// An annotation as the editor shows it. The handle belongs to the annotation dictionary and follows it from page to
// page.
#pragma once

#include "platform/interface/types.h"

struct QN_Annot {
  /// The page that it lies on, or lay on last.
  QN_Page* page;
  QPD_Dictionary* const dictionary;
  /// The latest handle that the page's list had for it.
  QPD_Annot* pdf = nullptr;

  bool IsFormField() const;
};
