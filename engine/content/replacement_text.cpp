#include "engine/content/replacement_text.h"

#include <algorithm>

#include "engine/content/object_container.h"
#include "platform/interface/pdf_dictionary.h"

namespace lumarch {

bool IsReplacement(const MarkItem& sequence) { return PDFDictionaryKeyExist(sequence.GetProperties(), "ActualText"); }

size_t FindReplacement(const MarkItems& marks) { return std::ranges::find_if(marks, IsReplacement) - marks.begin(); }

std::vector<PageObjectLocation> CollectReplacedObjects(const PageObjectLocation& object) {
  const MarkItems marks = GetMarkItems(GetObjectAtLocation(object));
  const size_t index = FindReplacement(marks);
  if (index == marks.size()) return {object};
  const auto isInside = [&](uint64_t position) {
    const MarkItems other = GetMarkItems(ObjectContainerGetAt(object.list, position));
    return index < other.size() && other[index] == marks[index];
  };
  uint64_t position = object.position;
  for (uint64_t before = position; isInside(before); ObjectContainerGetPrev(object.list, &before)) position = before;
  std::vector<PageObjectLocation> objects;
  for (; isInside(position); ObjectContainerGetNext(object.list, &position))
    objects.push_back({object.page, object.list, position});
  return objects;
}

}  // namespace lumarch
