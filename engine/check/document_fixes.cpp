/*
 * Picks the repair that belongs to a rule's number. Tab order, language and document properties
 * are written here, straight into the pages, the catalog and the document information, while
 * tagging and bookmarks are passed on to classes of their own. The untyped argument is cast by the
 * rule alone, so the caller must hand over exactly the type that the rule asks for.
 */
#include "engine/check/document_fixes.h"

#include <string>

#include "engine/check/auto_tag.h"
#include "engine/check/bm_add_accessibility.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/kept_entries_undo_item.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

bool FixTabOrder(QPD_Document* document) {
  EditScope edit(document);
  auto undo = std::make_unique<KeptEntriesUndoItem>(document);
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* page = PDFDocumentGetPage(document, i);
    if (!page) continue;
    // The old entry has to be kept before it is overwritten, or undoing would bring back the new
    // one.
    undo->Keep(page, "Tabs");
    // In PDF the value S makes the Tab key follow the structure order.
    PDFDictionarySetName(page, "Tabs", "S");
  }
  edit.Record(std::move(undo));
  return true;
}

bool FixPrimaryLanguage(QPD_Document* document, const std::u16string& language) {
  QPD_Dictionary* catalog = PDFDocumentGetRoot(document);
  if (catalog) PDFDictionarySetUnicodeText(catalog, "Lang", language.c_str());
  // The pointer becomes the result: true when there was a catalog to write to.
  return catalog;
}

/// Makes viewers show the title instead of the file name.
bool ShowTitle(QPD_Document* document) {
  QPD_Dictionary* catalog = PDFDocumentGetRoot(document);
  if (!catalog) return false;
  // An existing dictionary is extended and not replaced, so the other viewer settings in it
  // survive.
  QPD_Dictionary* preferences = PDFDictionaryGetDict(catalog, "ViewerPreferences");
  if (!preferences) {
    preferences = PDFDictionaryNew();
    PDFDictionarySetDirect(catalog, "ViewerPreferences", AsObject(preferences));
  }
  PDFDictionarySetBoolean(preferences, "DisplayDocTitle", 1);
  return true;
}

bool FixDocumentProperties(QPD_Document* document, QS_WideString* const* values) {
  // The order must match that of the caller's values, because `values` moves on by one with each
  // key. It must therefore point to at least four entries.
  const char16_t* keys[] = {u"Title", u"Author", u"Subject", u"Keywords"};
  for (const char16_t* key : keys) {
    const WideStringHolder name(WideStringNewFromText(key, -1));
    // The first failure ends the repair: with a failure at the subject, title and author stay
    // written and `ShowTitle` is not reached.
    if (!PDFDocumentSetInfoText(document, name, *values++, 0)) return false;
  }
  return ShowTitle(document);
}

}  // namespace

bool ApplyFix(QPD_Document* document, int rule, void* argument) {
  if (!document) return false;
  switch (rule) {
    case kTaggedRule:
      // Unlike the arguments of the next three rules, this one may be null and is passed on
      // untested.
      return CreateAutoTag(document)->TagDocument(static_cast<_qpd_converter_callbacks_*>(argument));
    case kLanguageRule:
      // The test for null has to stand before the dereference; without a language the repair
      // reports false.
      return argument && FixPrimaryLanguage(document, *static_cast<std::u16string*>(argument));
    case kTitleRule:
      return argument && FixDocumentProperties(document, static_cast<QS_WideString**>(argument));
    case kBookmarksRule:
      return argument && BM_AddAccessibility(document, *static_cast<BookmarkFixRequest*>(argument)).RunAddBookmarks();
    case kTabOrderRule:
      return FixTabOrder(document);
  }
  return false;
}

}  // namespace lumarch
