/*
 * Builds the index of a list on demand and keeps it with the document, to be filled anew when the
 * list's revision differs.
 */
#include "engine/content/list_index.h"

#include "engine/content/content_marks.h"
#include "engine/document/document_record.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

struct ListIndexes {
  std::unordered_map<QPD_PageObjectHolder*, ListIndex> byList;
};

}  // namespace

const ListIndex& ListIndex::Of(QPD_PageObjectHolder* list) {
  static const ListIndex kEmpty;
  QPD_Document* document = PageObjectHolderGetDocument(list);
  if (!document) return kEmpty;
  // References to values of an unordered_map survive the insertion of others, so a caller can hold
  // one index while it asks for that of a nested form.
  ListIndex& index = DocumentRecord::Of(document).Part<ListIndexes>().byList[list];
  const uint64_t revision = PageObjectHolderGetRevision(list);
  if (index.revision == revision) return index;
  index = {{}, {}, revision};
  for (const ListedObject& listed : ListObjects(list)) {
    // Objects without an MCID report a negative one and are left out.
    if (const int mcid = GetObjectMCID(listed.object); mcid >= 0) index.objectsByMCID[mcid].push_back(listed);
    if (PageObjectAsFormObject(listed.object)) index.forms.push_back(listed.object);
  }
  return index;
}

}  // namespace lumarch
