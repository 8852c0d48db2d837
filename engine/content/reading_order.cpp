#include "engine/content/reading_order.h"

#include <algorithm>
#include <functional>

#include "engine/content/object_container.h"
#include "engine/content/recognized_elements.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using Contents = std::vector<RecognizedContent>;

/// What a page shows, in reading order.
class PageContents {
 public:
  explicit PageContents(QPD_LR_StructureElementRef* root) { Collect(root, texts_, 0, false, {}); }

  Contents TakeTexts() { return std::move(texts_); }
  /// Returns the content of running titles.
  Contents TakeArtifacts() { return std::move(artifacts_); }

 private:
  void Collect(QPD_LR_StructureElementRef* element, Contents& contents, int block, bool isInFigure,
               PlaceInTables place) {
    using namespace recognized;
    constexpr uint32_t kPartsOfBlocks[] = {kSpan, kLink, kAnnotation, kField, kLabel, kListBody};
    const uint32_t type = LRStructureElementGetType(element);
    if (!std::ranges::count(kPartsOfBlocks, type)) block = ++blockCount_;
    if (type == kTable || (type == kList && place.table == 0)) place.table = ++tableCount_;
    if (type == kTableRow) place.row = ++rowCount_;
    isInFigure = (isInFigure || type == kFigure) && type != kCaption;
    const size_t start = contents.size();
    ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      if (!LRStructureElementIsEmpty(inner)) {
        if (type == kTableRow) ++place.cell;
        return Collect(inner, LRStructureElementGetType(inner) == kArtifact ? artifacts_ : contents, block, isInFigure,
                       place);
      }
      const auto content = ReadContent(kid);
      if (!content) return;
      contents.push_back(*content);
      contents.back().block = block;
      contents.back().isInFigure = isInFigure;
      contents.back().inTables = place;
    });
    if (type != kListItem && type != kListBody) return;
    // A label is read in one breath with the paragraph behind it, so it gets the block of that.
    for (size_t i = contents.size(); type == kListItem && i-- > start + 1;)
      if (contents[i - 1].block == block) contents[i - 1].block = contents[i].block;
    const auto isText = [](const RecognizedContent& content) {
      return content.object && PageObjectGetType(content.object) == kPageObjectText;
    };
    const auto first = std::find_if(contents.begin() + static_cast<std::ptrdiff_t>(start), contents.end(), isText);
    if (first != contents.end()) first->beginsItem = true;
  }

  Contents texts_, artifacts_;
  int blockCount_ = 0;
  int tableCount_ = 0;
  int rowCount_ = 0;
};

using Places = std::unordered_map<QPD_PageObject*, int>;

/// Finds for each object the place of the last object up to it that has one.
void FindPlacesBefore(QPD_PageObjectHolder* list, const Places& places, int& last, Places& before) {
  for (const ListedObject& listed : ListObjects(list)) {
    if (const auto place = places.find(listed.object); place != places.end()) last = place->second;
    before[listed.object] = last;
    FindPlacesBefore(GetFormObjects(listed.object), places, last, before);
  }
}

/// Puts artifacts into the order of reading: above the text they come first, below it last, and else behind what is
/// painted before them.
Contents InsertArtifacts(QPD_Page* page, Contents contents, Contents artifacts) {
  Places places;
  FloatRect text;
  for (int i = 0; i < std::ssize(contents); ++i) {
    places[contents[i].object] = i;
    if (contents[i].object) text = FloatRectUnion(text, contents[i].box);
  }
  // Blanks that only space out the letters of a word have a place already.
  std::erase_if(artifacts, [&](const RecognizedContent& content) { return places.contains(content.object); });
  if (artifacts.empty()) return contents;
  Places before;
  int last = -1;
  FindPlacesBefore(PDFPageGetObjectHolder(page), places, last, before);
  std::vector<std::pair<int, RecognizedContent>> placed;
  for (int i = 0; i < std::ssize(contents); ++i) placed.emplace_back(i, contents[i]);
  int place = -1;
  for (const RecognizedContent& content : artifacts) {
    const float middle = GetCentre(content.box).y;
    // Blanks stay with the words before them.
    if (HasExtent(content.box))
      place = middle > text.top      ? -1
              : middle < text.bottom ? static_cast<int>(contents.size())
                                     : before[content.object];
    placed.emplace_back(place, content);
  }
  std::ranges::stable_sort(placed, {}, &std::pair<int, RecognizedContent>::first);
  Contents all;
  for (const auto& [place, content] : placed) all.push_back(content);
  return all;
}

Contents RecognizeContent(QPD_Page* page) {
  const HostHolder<LRRelease> context(LRCreate(page));
  if (LROptions* options = LRGetOptions(context)) LROptionsSetBool(options, "RecognizeArtifacts", 1);
  if (!context || !Recognize(context)) return {};
  const RecognizedElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  if (LRStructureElementIsEmpty(root)) return {};
  PageContents contents(root);
  LRReleaseStructure(root);
  return InsertArtifacts(page, contents.TakeTexts(), contents.TakeArtifacts());
}

bool IsBlankObject(QPD_PageObject* object) {
  return PageObjectGetType(object) == kPageObjectText && HoldsNothingVisible(object, 0, TextObjectCountChars(object));
}

}  // namespace

ReadingOrder::ReadingOrder(QPD_Page* page) : page_(page) {
  int place = 0;
  const RecognizedContent* last = nullptr;
  const Contents contents = RecognizeContent(page);
  for (const RecognizedContent& content : contents) {
    const bool goesOn = last && content.object && content.object == last->object &&
                        content.first == last->first + last->count && !content.isReversed && !last->isReversed;
    last = &content;
    if (goesOn) continue;
    ++place;
    if (!content.object) {
      annotations_.emplace(content.annotation, AnnotationPlace{place, content.precedesLabel, content.inTables});
      continue;
    }
    parts_[content.object].push_back({place, content.first, content.isReversed, content.beginsItem, content.block,
                                      content.isInFigure, content.inTables});
  }
  for (auto& [object, parts] : parts_) std::ranges::sort(parts, {}, &Part::first);
  AddObjects(PDFPageGetObjectHolder(page));
  std::ranges::stable_sort(objects_, {}, [&](const PageObjectLocation& object) { return GetPart(object).place; });
  for (const PageObjectLocation& object : objects_)
    if (IsBlankObject(GetObjectAtLocation(object))) blanks_.insert(object.position);
}

void ReadingOrder::AddObjects(QPD_PageObjectHolder* list) {
  for (const ListedObject& listed : ListObjects(list)) {
    const size_t inside = objects_.size() + 1;
    const int before = objects_.empty() ? 0 : GetPart(objects_.back()).place;
    objects_.push_back({page_, list, listed.position});
    AddObjects(GetFormObjects(listed.object));
    if (parts_.contains(listed.object)) continue;
    const int place = inside < objects_.size() ? GetPart(objects_[inside]).place : before;
    parts_[listed.object] = {{place, 0, false, false, 0}};
  }
}

const ReadingOrder::Part& ReadingOrder::GetPart(const PageObjectLocation& object) const {
  return GetParts(GetObjectAtLocation(object)).front();
}

const std::vector<ReadingOrder::Part>& ReadingOrder::GetParts(QPD_PageObject* object) const {
  static const std::vector<Part> kUnknown = {{0, 0, false, false, 0}};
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

PlaceInTables ReadingOrder::GetPlaceInTables(QPD_Dictionary* annotation) const {
  const auto place = annotations_.find(annotation);
  return place == annotations_.end() ? PlaceInTables() : place->second.inTables;
}

std::optional<PageObjectLocation> ReadingOrder::FindLabel(QPD_Dictionary* field) const {
  const std::optional<int> place = FindPlace(field);
  if (!place) return std::nullopt;
  const Objects beside = PrecedesLabel(field) ? GetBehind(*place) : GetBefore(*place);
  const auto label = std::ranges::find_if(beside, [](const PageObjectLocation& object) {
    return PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  });
  if (label == beside.end()) return std::nullopt;
  const auto isInSameTable = [table = GetPlaceInTables(field).table](const Part& part) {
    return part.inTables.table == table;
  };
  return std::ranges::any_of(GetParts(GetObjectAtLocation(*label)), isInSameTable) ? std::optional(*label)
                                                                                   : std::nullopt;
}

std::vector<PageObjectLocation> ReadingOrder::GetBefore(const PageObjectLocation& object) const {
  return GetBefore(std::ranges::find(objects_, object));
}

std::vector<PageObjectLocation> ReadingOrder::GetBefore(int place) const {
  Objects before = GetBefore(FindFirstBehind(place));
  // The order of the page is not enough, as another text may be read between the words of one.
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
  return std::ranges::find_if(objects_, [&](const auto& object) { return GetPart(object).place > place; });
}

}  // namespace lumarch
