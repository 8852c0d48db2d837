// Tags a document by its layout: recognises the regions of its pages, marks their content and builds the structure
// tree. What is to keep its tags keeps them, and the rest goes in between.
//
// Between two pages the document is sound, but not yet whole. Whoever stops early takes the changes back.
#pragma once

#include <functional>
#include <optional>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/recognition/document/document_layout.h"
#include "platform/host/recognition/page/read_pages.h"
#include "platform/host/tagging/document_changes.h"
#include "platform/host/tagging/element_builder.h"
#include "platform/host/tagging/heading_levels.h"
#include "platform/host/tagging/picture_texts.h"
#include "platform/host/tagging/structure_destinations.h"
#include "platform/host/tagging/tagged_content.h"
#include "platform/host/tagging/text_languages.h"

namespace host {

class DocumentTagger {
 public:
  /// Reads the document's layout and begins a new structure tree. An older tree goes.
  explicit DocumentTagger(QPD_Document* document);
  /// Keeps the structure and the given tags, and tags the rest. Stamps become artifacts.
  DocumentTagger(QPD_Document* document, TaggedContent tagged, PrintedTexts printed);

  /// False for a page with content that cannot be read to its end: no marks can be written into that.
  static bool CanTag(QPD_Document* document, int index);

  /// Called for each region, outer ones first.
  using Report = std::function<void(const Region& region)>;
  /// Pages are tagged in their order, each once.
  void TagPage(int index, const Report& report = {});
  /// Call it in place of `TagPage` for a page on which only what is there for the look lacks tags.
  void PassPage(int index);

  /// Call it once all pages are tagged. Completes tables, and lets links to elements of the old structure lead into the
  /// new one.
  void Finish();
  /// Hands over all changes so far. The tagger cannot be used afterwards.
  DocumentChanges TakeChanges() { return std::move(changes_); }

 private:
  static QPD_StructTree* BeginTree(QPD_Document* document, DocumentChanges* changes);
  ContentMarker Mark(QPD_PageObjectHolder* page, const Region& regions);
  void RememberNumbers(const Region& region);

  QPD_Document* document_;
  const PageContents::Run run_;
  const TaggedContent tagged_;
  const PrintedTexts printed_;
  /// Links into the structure. Only there while the structure is a new one.
  const std::optional<StructureDestinations> destinations_;
  PictureTexts pictures_;
  TextLanguages languages_;
  DocumentChanges changes_;
  /// The pages that were read and are not tagged yet.
  ReadPages read_;
  /// The layout, read when the first page is tagged, if not before.
  std::optional<DocumentLayout> layout_;
  QPD_StructTree* tree_;
  ElementBuilder builder_;
  WordBlanks blanks_;
  HeadingLevels headings_;
  /// True when the page before was a new one, which the next new one follows.
  bool isBehindNewPage_ = false;
};

}  // namespace host
