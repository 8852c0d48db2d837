#include "engine/content/reading_order.h"

#include <algorithm>
#include <functional>

#include "engine/content/object_container.h"
#include "engine/content/recognized_elements.h"
#include "engine/content/text_measures.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

/// All content below a recognised element, in reading order.
void CollectContent(QPD_LR_StructureElementRef* element, std::vector<RecognizedContent>& contents) {
  ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
    if (!LRStructureElementIsEmpty(inner)) return CollectContent(inner, contents);
    if (const auto content = ReadContent(kid)) contents.push_back(*content);
  });
}

std::vector<RecognizedContent> RecognizeContent(QPD_Page* page) {
  std::vector<RecognizedContent> contents;
  const HostHolder<LRRelease> context(LRCreate(page));
  if (!context || !Recognize(context)) return contents;
  const RecognizedElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  if (LRStructureElementIsEmpty(root)) return contents;
  CollectContent(root, contents);
  LRReleaseStructure(root);
  return contents;
}

bool IsBlankObject(QPD_PageObject* object) {
  return PageObjectGetType(object) == kPageObjectText && HoldsNothingVisible(object, 0, TextObjectCountChars(object));
}

}  // namespace

ReadingOrder::ReadingOrder(QPD_Page* page) : page_(page) {
  int place = 0;
  const RecognizedContent* last = nullptr;
  const std::vector<RecognizedContent> contents = RecognizeContent(page);
  for (const RecognizedContent& content : contents) {
    const bool goesOn = last && content.object && content.object == last->object &&
                        content.first == last->first + last->count && !content.isReversed && !last->isReversed;
    last = &content;
    if (goesOn) continue;
    ++place;
    if (!content.object) {
      annotations_.emplace(content.annotation, AnnotationPlace{place, content.precedesLabel});
      continue;
    }
    parts_[content.object].push_back({place, content.first, content.isReversed});
  }
  for (auto& [object, parts] : parts_) std::ranges::sort(parts, {}, &Part::first);
  AddObjects(PDFPageGetObjectHolder(page));
  std::ranges::stable_sort(objects_, {}, [&](const PageObjectLocation& object) { return GetPlace(object); });
  for (const PageObjectLocation& object : objects_)
    if (IsBlankObject(GetObjectAtLocation(object))) blanks_.insert(object.position);
}

void ReadingOrder::AddObjects(QPD_PageObjectHolder* list) {
  for (const ListedObject& listed : ListObjects(list)) {
    const size_t inside = objects_.size() + 1;
    const int before = objects_.empty() ? 0 : GetPlace(objects_.back());
    objects_.push_back({page_, list, listed.position});
    AddObjects(GetFormObjects(listed.object));
    if (parts_.contains(listed.object)) continue;
    const int place = inside < objects_.size() ? GetPlace(objects_[inside]) : before;
    parts_[listed.object] = {{place, 0, false}};
  }
}

int ReadingOrder::GetPlace(const PageObjectLocation& object) const {
  return GetParts(GetObjectAtLocation(object)).front().place;
}

const std::vector<ReadingOrder::Part>& ReadingOrder::GetParts(QPD_PageObject* object) const {
  static const std::vector<Part> kUnknown = {{0, 0, false}};
  const auto parts = parts_.find(object);
  return parts == parts_.end() ? kUnknown : parts->second;
}

std::optional<int> ReadingOrder::FindPlace(QPD_Dictionary* annotation) const {
  const auto place = annotations_.find(annotation);
  return place == annotations_.end() ? std::nullopt : std::optional(place->second.place);
}

bool ReadingOrder::PrecedesLabel(QPD_Dictionary* annotation) const {
  const auto place = annotations_.find(annotation);
  return place != annotations_.end() && place->second.precedesLabel;
}

std::vector<PageObjectLocation> ReadingOrder::GetBefore(const PageObjectLocation& object) const {
  return GetBefore(std::ranges::find(objects_, object));
}

std::vector<PageObjectLocation> ReadingOrder::GetBefore(int place) const {
  Objects before = GetBefore(FindFirstBehind(place));
  // Another text may be read between the words of one.
  std::ranges::stable_sort(before, std::greater(), [&](const PageObjectLocation& object) {
    int last = 0;
    for (const Part& part : GetParts(GetObjectAtLocation(object)))
      if (part.place <= place) last = std::max(last, part.place);
    return last;
  });
  return before;
}

std::vector<PageObjectLocation> ReadingOrder::GetBefore(Objects::const_iterator end) const {
  Objects before(objects_.begin(), end);
  std::erase_if(before, [&](const PageObjectLocation& object) { return blanks_.contains(object.position); });
  std::ranges::reverse(before);
  return before;
}

std::vector<PageObjectLocation> ReadingOrder::GetBehind(int place) const {
  Objects behind(FindFirstBehind(place), objects_.end());
  std::erase_if(behind, [&](const PageObjectLocation& object) { return blanks_.contains(object.position); });
  return behind;
}

std::vector<PageObjectLocation>::const_iterator ReadingOrder::FindFirstBehind(int place) const {
  return std::ranges::find_if(objects_, [&](const auto& object) { return GetPlace(object) > place; });
}

}  // namespace lumarch
