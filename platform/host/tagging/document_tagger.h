// Tags a document by its layout: recognises the regions of its pages, marks their content and builds the structure
// tree. An older structure goes.
//
// Between two pages the document is sound, but not yet whole. Whoever stops early takes the changes back.
#pragma once

#include <functional>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/recognition/document_layout.h"
#include "platform/host/tagging/document_changes.h"
#include "platform/host/tagging/element_builder.h"
#include "platform/host/tagging/heading_levels.h"
#include "platform/host/tagging/structure_destinations.h"

namespace host {

class DocumentTagger {
 public:
  /// Reads the document's layout and begins a new structure tree.
  explicit DocumentTagger(QPD_Document* document);

  /// False for a page with content that cannot be read to its end: no marks can be written into that.
  static bool CanTag(QPD_Document* document, int index);

  /// Called for each region, outer ones first.
  using Report = std::function<void(const Region& region)>;
  /// Pages are tagged in their order, each once.
  void TagPage(int index, const Report& report = {});

  /// Once all pages are tagged: tables are whole, and what leads to elements of the old structure leads into the new
  /// one.
  void Finish();
  /// All that was changed so far. The tagger is done then.
  DocumentChanges TakeChanges() { return std::move(changes_); }

 private:
  static QPD_StructTree* BeginTree(QPD_Document* document, DocumentChanges* changes);
  void RememberNumbers(const Region& region);

  QPD_Document* document_;
  const PageContents::Run run_;
  const StructureDestinations destinations_;
  DocumentChanges changes_;
  DocumentLayout layout_;
  ElementBuilder builder_;
  WordBlanks blanks_;
  HeadingLevels headings_;
};

}  // namespace host
