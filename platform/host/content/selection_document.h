// A new document with copies of page objects of another one, for saving a selection. The other one must stay open as
// long as the builder.
#pragma once

#include <memory>
#include <vector>

#include "platform/host/content/page.h"
#include "platform/host/pdf/document.h"

struct QPD_SelectionDocBuilder {
  QPD_SelectionDocBuilder();

  QPD_Document* Document() const { return document_.get(); }
  /// Adds an empty page that is as large as the source page and turned like it.
  QPD_Page* AddPage(QPD_Page* source);
  /// Appends a copy that looks as the object does on the source of the last page. `forms` are the forms around it,
  /// outermost first.
  void Add(QPD_PageObjectHolder* target, const std::vector<QPD_Form*>& forms, const QPD_PageObject& object);

 private:
  /// Gives a form without resources those that it has used where it was painted.
  void LendResources(const host::FormObject& form);

  std::unique_ptr<QPD_Document> document_;
  /// The source of the page that was added last.
  QPD_Page* page_ = nullptr;
};
