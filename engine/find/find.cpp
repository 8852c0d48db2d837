/*
 * Searches pages for artifacts, for content or annotations without tags, and for OCR suspects.
 * FindNext goes from page to page, and FindInPage sends each kind of search either over the page
 * objects or over the annotations. A search that finds something also gives back the position from
 * which the next one goes on. IsStillMatch tells whether an earlier match still holds.
 */
#include "engine/find/find.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/provider_proxy.h"
#include "engine/find/object_cursor.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

constexpr const char* kArtifactTag = "Artifact";
constexpr const char* kSuspectTag = "Suspect";

bool MatchesPageObject(QPD_PageObject* object, PDFFindType type) {
  // An empty sequence has nothing that could be shown or tagged.
  if (PageObjectGetType(object) == kPageObjectEmptyMark) return false;
  // A negative MCID means that the object belongs to no tagged sequence. Shadings are not reported
  // here, even without an MCID.
  if (type == FindUnmarkedContent) return PageObjectGetType(object) != kPageObjectShading && GetObjectMCID(object) < 0;
  return ContentMarkHasItem(ReadContentMark(object), type == FindArtifacts ? kArtifactTag : kSuspectTag);
}

bool AreInOneArtifact(QPD_PageObject* first, QPD_PageObject* second) {
  const MarkItems others = GetMarkItems(second);
  // It is enough that the two share one artifact sequence; other marks around them may differ.
  return std::ranges::any_of(GetMarkItems(first), [&](const MarkItem& sequence) {
    return sequence.GetTag() == kArtifactTag && std::ranges::count(others, sequence) > 0;
  });
}

/// Whether the search looks into the form. The mark of a form holds for all that is in it: the content of a tagged form
/// is tagged, and the content of an artifact was found with the form.
bool MayHoldMatches(QPD_PageObject* form, PDFFindType type) {
  // In a search for unmarked content, a form without a tag is a match and is entered as well. In a
  // search for artifacts or suspects, a form that matches is reported whole, and one that does not
  // is entered.
  return MatchesPageObject(form, type) == (type == FindUnmarkedContent);
}

bool StepToMatch(ObjectCursor& cursor, PDFFindType type) {
  // An object is tested only after a step, so a search that goes on from the last match does not
  // report it again. If that match is a form, it may still be entered first.
  do {
    QPD_PageObject* object = cursor.GetObject();
    if (PageObjectGetType(object) == kPageObjectForm && MayHoldMatches(object, type)) cursor.EnterForm();
    if (!cursor.Step()) return false;
  } while (!MatchesPageObject(cursor.GetObject(), type));
  return true;
}

FindResult FindPageObjectsInPage(QPD_Page* page, int pageIndex, PDFFindType type, const FindPosition& start) {
  PDFPageParseContent(page, nullptr);
  ObjectCursor cursor(page, start);
  if (!StepToMatch(cursor, type)) return {};
  QPD_PageObject* first = cursor.GetObject();
  std::vector<FindInfo> matches;
  // Followers are compared with the first object, not with the one before, so all matches share an
  // artifact with it. Step comes last in the condition: the cursor stays on the last match, and
  // the position given back is that of the match. Other kinds of search give one match at a time.
  do {
    matches.push_back({type, pageIndex, cursor.GetBox(), cursor.GetPlace()});
  } while (type == FindArtifacts && AreInOneArtifact(first, cursor.GetFollower()) && cursor.Step());
  return {std::move(matches), cursor.GetPosition()};
}

bool IsTagged(QPD_Document* document, QPD_Page* page, QPD_Dictionary* annotation) {
  const auto tree = GetExistingTagTree(document);
  return tree && tree->FindObjectRefNode(PDFPageGetDict(page), annotation);
}

bool IsOnPage(QPD_Page* page, QPD_Dictionary* annotation) {
  // Compares pointers and does not look into the annotation, which may have been removed since it
  // was found.
  QPD_Array* annotations = PDFDictionaryGetArray(PDFPageGetDict(page), "Annots");
  for (int i = 0, count = PDFArrayGetCount(annotations); i < count; ++i)
    if (PDFArrayGetDict(annotations, i) == annotation) return true;
  return false;
}

bool MatchesSubtype(const std::string& subtype, PDFFindType type) {
  if (type == FindUnmarkedAnnots) return subtype != "Popup";
  return subtype == (type == FindUnmarkedComments ? "Text" : "Link");
}

FindResult FindAnnotsInPage(QPD_Document* document, QPD_Page* page, int pageIndex, PDFFindType type,
                            const FindPosition& start) {
  const HostHolder<PDFAnnotListRelease> annotations(PDFAnnotListNew(page));
  const int count = PDFAnnotListCount(annotations);
  for (auto index = static_cast<int>(start.position); index < count; ++index) {
    QPD_Annot* annotation = PDFAnnotListGetAt(annotations, index);
    if (!MatchesSubtype(HostBytes(PDFAnnotGetSubtype, annotation), type)) continue;
    QPD_Dictionary* dictionary = PDFAnnotGetDict(annotation);
    if (IsTagged(document, page, dictionary)) continue;
    const FindInfo match{type, pageIndex, PDFAnnotGetRect(annotation), FindAnnot{dictionary}};
    // For annotations a position is the index at which to go on: a match at index 4 gives 5.
    return {{match}, {static_cast<uint64_t>(index) + 1, {}}};
  }
  return {};
}

}  // namespace

FindResult FindInPage(QPD_Document* document, int pageIndex, PDFFindType type, const FindPosition& start) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  if (!page.GetPage()) return {};
  switch (type) {
    case FindArtifacts:
    case FindUnmarkedContent:
    case FindOCRSuspects:
      return FindPageObjectsInPage(page.GetPage(), pageIndex, type, start);
    case FindUnmarkedComments:
    case FindUnmarkedLinks:
    case FindUnmarkedAnnots:
      return FindAnnotsInPage(document, page.GetPage(), pageIndex, type, start);
  }
  return {};
}

FindResult FindNext(QPD_Document* document, int startPage, PDFFindType type, const FindPosition& start,
                    int& pagesSearched) {
  const int pageCount = PDFDocumentGetPageCount(document);
  FindResult result = FindInPage(document, startPage, type, start);
  // The count is not reset here, so it can run on over several calls and end the search after a
  // full round. The start page comes up again, this time from its top, for matches before the
  // start: with 3 pages, a count of 0 and a start on page 1, the order is 1, 2, 0, 1.
  for (int pageIndex = startPage; result.matches.empty() && pagesSearched < pageCount; ++pagesSearched) {
    pageIndex = (pageIndex + 1) % pageCount;
    result = FindInPage(document, pageIndex, type, {});
  }
  return result;
}

bool IsStillMatch(QPD_Document* document, const FindInfo& match) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, match.pageIndex);
  // IsOnPage has to come first: it leaves the pointer unread, while IsTagged hands it to the tag
  // tree.
  if (const auto* annotation = std::get_if<FindAnnot>(&match.element))
    return IsOnPage(page.GetPage(), annotation->annotDict) &&
           !IsTagged(document, page.GetPage(), annotation->annotDict);
  const auto [list, position] = std::get<FindPageObject>(match.element);
  QPD_PageObject* object = ObjectContainerGetAt(list, position);
  // A form that was deleted keeps its objects for an undo.
  return object && FindEnclosingForms(page.GetPage(), list) && MatchesPageObject(object, match.type);
}

}  // namespace lumarch
