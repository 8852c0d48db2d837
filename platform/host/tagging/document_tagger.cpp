/*
 * Takes a page through a fixed course: its text is laid out into regions, these get heading
 * levels, languages and picture texts, then the content is marked, and the builder makes elements
 * that refer to the marks. Builder, heading levels and recorded changes are shared by all pages.
 * Whether `destinations_` is there tells the two modes apart: with it the tree is new, without it
 * regions are fitted into the tree that is kept.
 */
#include "platform/host/tagging/document_tagger.h"

#include <utility>

#include "platform/host/tagging/page_places.h"

namespace host {
namespace {

void ReportAll(const Region& region, const DocumentTagger::Report& report) {
  for (const Region& kid : region.kids) {
    report(kid);
    ReportAll(kid, report);
  }
}

/// Takes these objects out of the regions. What belongs to no region becomes an artifact.
void TakeOut(const std::unordered_set<const QPD_PageObject*>& objects, Region* region) {
  std::erase_if(region->content, [&](const RegionContent& content) { return objects.contains(content.object); });
  for (Region& kid : region->kids) TakeOut(objects, &kid);
}

}  // namespace

// Members are made in the order of their declaration. Links and layout are thus set up while the
// old tree is still in the catalog, and `changes_` exists before `BeginTree` notes entries in it.
DocumentTagger::DocumentTagger(QPD_Document* document)
    : document_(document),
      run_(document),
      destinations_(document),
      pictures_(document),
      languages_(document),
      layout_(std::in_place, document, &read_),
      tree_(BeginTree(document, &changes_)),
      builder_(tree_),
      blanks_(document, &changes_) {}

DocumentTagger::DocumentTagger(QPD_Document* document, TaggedContent tagged, PrintedTexts printed)
    : document_(document),
      run_(document),
      tagged_(std::move(tagged)),
      printed_(std::move(printed)),
      tree_(QPD_StructTree::Of(document, true)),
      builder_(tree_),
      blanks_(document, &changes_) {}

QPD_StructTree* DocumentTagger::BeginTree(QPD_Document* document, DocumentChanges* changes) {
  QPD_Dictionary* catalog = document->Catalog();
  changes->Remember(catalog, "StructTreeRoot");
  changes->Remember(catalog, "MarkInfo");
  if (catalog->Has("StructTreeRoot")) catalog->Remove("StructTreeRoot");
  QPD_Dictionary* marked = catalog->GetDictionary("MarkInfo");
  // A copy is changed, since what was remembered is the old dictionary itself: altered in place,
  // it would give undo nothing to go back to.
  marked = marked ? marked->Clone()->Dictionary() : NewDictionary();
  marked->Set("Marked", NewBoolean(true));
  catalog->Set("MarkInfo", marked);
  return QPD_StructTree::Of(document, true);
}

bool DocumentTagger::CanTag(QPD_Document* document, int index) {
  const QPD_PageObjectHolder* content = PageContent(document, document->Page(index));
  return content && content->CanWrite();
}

void DocumentTagger::TagPage(int index, const Report& report) {
  QPD_Dictionary* page = document_->Page(index);
  QPD_PageObjectHolder* content = PageContent(document_, page);
  if (!content) return;
  if (!layout_) layout_.emplace(document_, &read_);
  // Read again if it is not there, since a page may stand in several places of the document.
  std::optional<PageText> read = read_.Take(page);
  OpenRegions regions{read ? layout_->Page(index, *std::move(read)) : layout_->Page(index)};
  if (!printed_.stamps.empty()) TakeOut(printed_.stamps, &regions.page);
  for (Region& region : regions.page.kids)
    if (region.type == Region::kHeading) region.level = headings_.Next(region.level);
  languages_.Tell(&regions.page);
  pictures_.Describe(*content, &regions.page);
  if (!destinations_) regions = FindOpenRegions(std::move(regions.page), tagged_, printed_, *tree_);
  // Only the first of several new pages in a row is looked up. If pages 3 and 4 are both new, page
  // 4 goes on where the builder stopped after page 3.
  if (regions.isNewPage && !isBehindNewPage_ && !regions.places.empty())
    regions.places.front() = FindPagePlace(*tree_, index);
  isBehindNewPage_ = regions.isNewPage;
  // The marks are found by the addresses of the contents, so the regions must not be moved or
  // copied between here and `builder_.Add`.
  const ContentMarker marks = Mark(content, regions.page);
  RememberNumbers(regions.page);
  builder_.Add(page, regions, marks);
  ForAllLists(content, &QPD_PageObjectHolder::ForgetTexts);
  if (report) ReportAll(regions.page, report);
}

void DocumentTagger::PassPage(int index) {
  // With an empty region nothing belongs to an element, so whatever has no tags becomes an
  // artifact.
  Mark(PageContent(document_, document_->Page(index)), Region());
  isBehindNewPage_ = false;
}

ContentMarker DocumentTagger::Mark(QPD_PageObjectHolder* page, const Region& regions) {
  ContentMarker marks(page, regions, tagged_, *tree_, &blanks_);
  std::vector<MarkedList> lists = marks.TakeLists();
  // Forms are written now: one that is painted elsewhere too gets a stream of its own, which the structure has to name.
  if (lists.size() > 1) WriteWithForms(page);
  // Asked for only after the forms are written, because `Dict()` can be another dictionary by
  // then.
  for (const MarkedList& list : lists) changes_.Remember(list.list->Dict(), "StructParents");
  changes_.Add(std::move(lists));
  return marks;
}

void DocumentTagger::Finish() {
  builder_.Finish();
  if (destinations_) destinations_->Redirect(&changes_);
}

void DocumentTagger::RememberNumbers(const Region& region) {
  for (const RegionContent& content : region.content)
    if (content.annotation) changes_.Remember(content.annotation, "StructParent");
  for (const Region& kid : region.kids) RememberNumbers(kid);
}

}  // namespace host
