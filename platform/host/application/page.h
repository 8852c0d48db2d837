// A page as the editor shows it. The handle belongs to the page dictionary: it follows the page through moves, and
// answers neutrally once the page was deleted or the document closed.
#pragma once

#include <memory>
#include <vector>

#include "platform/host/application/annotation.h"
#include "platform/host/base/reused_memory.h"
#include "platform/interface/types.h"

/// What the editor derives from a page's content: its text page.
struct QN_PageAux {
  QN_Page* page;
};

struct QN_Page : host::ReusedMemory<QN_Page> {
  QN_Page(QN_Document* document, QPD_Dictionary* dictionary);
  ~QN_Page();

  QN_Document* const document;
  QPD_Dictionary* const dictionary;
  QN_PageAux aux{this};

  /// The index of the page; -1 once it is no page of the document.
  int Index() const;
  /// The page with its live content; null once it is gone.
  QPD_Page* Content() const;
  bool IsParsed() const;
  /// Writes changed objects into the content stream, those of the forms on the page too.
  void Write();

  /// Gives back what belongs to the document, which is about to close.
  void Close();
  /// Takes up a content stream that was replaced in the file's objects.
  void Reload();

  /// The annotations as they stand in the page now; null once the page is gone. An older list stays valid.
  QPD_AnnotList* Annotations();
  /// The annotation with that dictionary; null when the page does not hold it.
  QN_Annot* Annotation(QPD_Dictionary* annotation);

  /// The text page, up to date; null once the page is gone.
  QPD_TextPage* Text();
  /// The text page if there is one already, as it was read.
  QPD_TextPage* KnownText() const { return text_.get(); }
  /// Marks the text as old, so that it is read again when it is next asked for.
  void RefreshText() { textIsOld_ = true; }

 private:
  std::vector<std::unique_ptr<QPD_AnnotList>> annotationLists_;  // the last one is in force
  uint64_t annotationsRead_ = 0;                                 // the document's edits by then
  std::unique_ptr<QPD_TextPage> text_;
  bool textIsOld_ = false;
};
