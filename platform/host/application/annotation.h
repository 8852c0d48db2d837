// An annotation as the editor shows it. The handle belongs to the annotation dictionary and follows it from page to
// page.
#pragma once

#include "platform/interface/types.h"

struct QN_Annot {
  /// The page with the annotation, or the last one that had it.
  QN_Page* page;
  QPD_Dictionary* const dictionary;
  /// The latest handle that the page's list had for it.
  QPD_Annot* pdf = nullptr;

  bool IsFormField() const;
};
