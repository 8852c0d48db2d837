#include "engine/content/free_mcids.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

/// Only damaged files have higher ones. A new MCID must not follow these: the parent tree needs an entry for each one
/// below it.
constexpr int kHighestMCID = 500'000;

}  // namespace

int FreeMCIDs::Take(QPD_Page* page, QPD_PageObjectHolder* list) {
  Known& known = lists_[list];
  if (!ObjectContainerGetAt(list, known.witness)) {
    known.witness = ObjectContainerGetFirstPosition(list);
    for (const ListedObject& listed : ListObjects(list))
      for (const MarkItem& item : GetMarkItems(listed.object))
        if (item.GetMCID() <= kHighestMCID) known.last = std::max(known.last, item.GetMCID());
  }
  const auto tree = GetExistingTagTree(document_);
  QPD_StructTree* hostTree = tree ? tree->GetStructTreeHandle() : nullptr;
  do {
    ++known.last;
  } while (StructTreeGetMCR(hostTree, PDFPageGetDict(page), list, known.last, 0));
  return known.last;
}

}  // namespace lumarch
