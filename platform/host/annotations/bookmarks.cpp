#include "platform/host/annotations/bookmarks.h"

#include <set>
#include <vector>

namespace host {

void ForEachBookmark(QPD_Document& document, const std::function<void(QPD_Dictionary& bookmark)>& visit) {
  const QPD_Dictionary* catalog = document.Catalog();
  const QPD_Dictionary* outlines = catalog ? catalog->GetDictionary("Outlines") : nullptr;
  std::vector<QPD_Dictionary*> waiting{outlines ? outlines->GetDictionary("First") : nullptr};
  // Each bookmark is visited once, since a damaged outline may lead back to itself.
  std::set<const QPD_Dictionary*> seen{nullptr};
  while (!waiting.empty()) {
    QPD_Dictionary* bookmark = waiting.back();
    waiting.pop_back();
    if (!seen.insert(bookmark).second) continue;
    visit(*bookmark);
    for (const char* next : {"Next", "First"}) waiting.push_back(bookmark->GetDictionary(next));
  }
}

}  // namespace host
