/*
 * Runs layout recognition for one page and leaves the result in the tree. After Start, the first
 * successful Continue does all the work and returns 1; the next finds the tree set and returns 5.
 * The layout is kept with the document, so that several runs can share it.
 */
#include "platform/host/recognition/layout_context.h"

#include <vector>

#include "platform/host/recognition/document/document_layout.h"
#include "platform/host/recognition/shown_box.h"

namespace {

enum Status : int { kMore = 1, kFailed = 4, kDone = 5 };

/// The layout that all runs on a document share, for as long as it has the same pages.
class SharedLayout : public host::DocumentPart {
 public:
  explicit SharedLayout(QPD_Document* document) : document_(document) {}

  // Compares the pages by pointer and order, so a page added, removed or moved brings a new
  // layout, but a change inside a page doesn't. A new layout ends the life of the one returned
  // before.
  const host::DocumentLayout& Get() {
    std::vector<QPD_Dictionary*> pages;
    for (int i = 0; i < document_->PageCount(); ++i) pages.push_back(document_->Page(i));
    if (layout_ && pages == pages_) return *layout_;
    layout_.emplace(document_);
    pages_ = std::move(pages);
    return *layout_;
  }

 private:
  QPD_Document* document_;
  std::vector<QPD_Dictionary*> pages_;
  std::optional<host::DocumentLayout> layout_;
};

void TurnContents(const host::ShownBox& shown, host::Region* region) {
  for (host::RegionContent& content : region->content) content.box = shown.Of(content.box);
  for (host::Region& kid : region->kids) TurnContents(shown, &kid);
}

}  // namespace

void QPD_LR_Context::Start() {
  isStarted_ = true;
  tree = nullptr;
}

int QPD_LR_Context::Continue() {
  if (!isStarted_) return kFailed;
  if (tree) return kDone;
  QPD_Document* document = page_->Document();
  const int index = document && page_->Dict() ? document->PageIndex(page_->Dict()->number) : -1;
  if (index < 0) return kFailed;
  const FloatRect* selection = options.selection ? &*options.selection : nullptr;
  host::Region page = document->Part<SharedLayout>().Get().Page(index, selection);
  if (options.usePageMatrix) TurnContents(host::ShownBox(*document, page_->Dict()), &page);
  // Drops only artifacts directly below the page; the search doesn't go into the other kids.
  if (!options.recognizesArtifacts)
    std::erase_if(page.kids, [](const host::Region& kid) { return kid.type == host::Region::kArtifact; });
  tree = host::RecognizedElement::Tree(page, page_->Dict());
  return kMore;
}
