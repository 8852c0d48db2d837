/*
 * Splits the content of a page into runs that are read as one. A new piece is compared with the
 * last piece of the running group by structure or tag, and mostly also with the box around the
 * whole group by distance. If it does not fit, the group is closed and the piece starts the next
 * one. Finish closes the last group, which would otherwise be missing from the result.
 */
#include "engine/order/items/item_grouping.h"

#include <algorithm>
#include <utility>

#include "engine/content/marked_content.h"
#include "engine/content/rects.h"
#include "engine/order/items/item_structure.h"
#include "platform/interface/geometry.h"
#include "platform/interface/heading_level.h"

namespace lumarch {

namespace {

const std::initializer_list<std::string_view> kTexts = {"P", "Span", "Link", "Code", "Reference", "Note"};

std::string GetHeadingTag(IPDF_ContentItem& item) {
  const std::string tag = GetTag(item);
  return HeadingLevel(tag) ? tag : std::string();
}

}  // namespace

void ItemGrouping::AddToRunningGroup(const std::shared_ptr<IPDF_ContentItem>& content) {
  if (!group_.empty() && !CanJoinGroup(*content)) FinishGroup();
  group_.push_back(content);
}

OrderItems ItemGrouping::Finish() {
  if (!group_.empty()) FinishGroup();
  return std::move(items_);
}

void ItemGrouping::FinishGroup() {
  items_.push_back(std::exchange(group_, {}));
  groupRect_ = {};
  // Goes back to 0 together with the group, or the first pieces of the next one would be left out
  // of its box.
  measured_ = 0;
}

const FloatRect& ItemGrouping::GetGroupRect() {
  // Adds just the pieces that came since the last call, so a long group is not united anew for
  // each test.
  for (; measured_ < group_.size(); ++measured_)
    groupRect_ = FloatRectUnion(groupRect_, rects_.Get(*group_[measured_]));
  return groupRect_;
}

bool ItemGrouping::CanJoinGroup(IPDF_ContentItem& next) {
  return hasStructure_ ? JoinsByStructure(next) : JoinsByTag(next);
}

bool ItemGrouping::JoinsByTag(IPDF_ContentItem& next) {
  const auto isText = [](const std::string& tag) { return IsOneOf(tag, {"P", "Span", "Link", "Code"}); };
  const std::string tag = GetTag(next);
  const std::string lastTag = GetTag(*group_.back());
  // Equal tags start a new group: a P after a P stands alone, while a Span near a P joins it.
  return tag != lastTag && isText(tag) && isText(lastTag) && IsNear(next);
}

bool ItemGrouping::JoinsByStructure(IPDF_ContentItem& next) {
  IPDF_ContentItem& last = *group_.back();
  QPD_StructElement* element = GetOrderItemElement(next);
  QPD_StructElement* lastElement = GetOrderItemElement(last);
  QPD_StructElement* lastTable = FindAround(lastElement, {"Table"});
  // The first match decides, so a list inside a table goes with the table. Distance plays no part
  // for tables, contents and lists.
  if (QPD_StructElement* table = FindAround(element, {"Table"})) return table == lastTable;
  if (QPD_StructElement* contents = FindAround(element, {"TOC"})) return contents == FindAround(lastElement, {"TOC"});
  if (QPD_StructElement* list = FindListOf(element)) return list == FindListOf(lastElement);

  const std::string type = GetMappedType(element);
  const std::string lastType = GetMappedType(lastElement);
  if (type == "Figure" || lastType == "Figure") return false;
  const std::string heading = GetHeadingTag(next);
  if (!heading.empty()) return heading == GetHeadingTag(last) && IsNear(next);

  const bool isLastHeading = IsInHeading(lastElement);
  const bool isLastText = IsOneOf(lastType, kTexts);
  if (IsInHeading(element)) return (isLastHeading || isLastText) && IsNear(next);
  // Text does not go on from a table or from content that is itself tagged as a heading.
  if (!IsOneOf(type, kTexts) || lastTable || !GetHeadingTag(last).empty()) return false;
  if (isLastText) return IsNear(next);
  return isLastHeading && StandsUnderHeading(next);
}

bool ItemGrouping::IsNear(IPDF_ContentItem& next) { return CompareItemBoxes(GetGroupRect(), rects_.Get(next)); }

bool ItemGrouping::StandsUnderHeading(IPDF_ContentItem& next) {
  constexpr double kGap = 24.1;
  constexpr double kIndent = 36.1;
  const FloatRect& above = GetGroupRect();
  const FloatRect rect = rects_.Get(next);
  if (GetGap(above, rect) <= 0) return true;
  // With a heading whose left is 72 and bottom 700, text with its left at 90 and top at 680 joins,
  // at a gap of 20 and an indent of 18. Text that starts left of the heading does not, unless they
  // touch.
  return above.left <= rect.left && rect.top <= above.top && above.bottom - rect.top < kGap &&
         rect.left - above.left < kIndent;
}

bool CompareItemBoxes(const FloatRect& group, const FloatRect& next) {
  constexpr double kGapInLine = 10.1;
  constexpr double kLineGap = 22.1;
  // The largest gap between lines that do not stand below each other.
  constexpr double kShiftedLineGap = 20.1;
  constexpr double kShift = 35.1;
  if (GetGap(group, next) <= 0) return true;

  // Coordinates grow upwards, so the next box is below when its top is no higher than the group's
  // bottom. Boxes that share some height are judged as one line, and there the next one must stand
  // to the right.
  const bool isBelow = next.top <= group.bottom;
  if (!isBelow && next.bottom < group.top) {
    const float gap = next.left - group.right;
    return gap >= 0 && gap < kGapInLine;
  }
  const float lineGap = isBelow ? group.bottom - next.top : next.bottom - group.top;
  float shift = 0;
  if (next.right <= group.left) {
    shift = group.left - next.left;
  } else if (next.left >= group.right || (next.left > group.left && next.right >= group.right)) {
    // The smaller shift of the two edges counts. For a group from 100 to 300 and a next line from
    // 120 to 330 it is 20, so the line joins at a gap of 15 but not at 21.
    shift = std::min(next.left - group.left, next.right - group.right);
  } else if (next.left <= group.left && next.right < group.right) {
    shift = std::min(group.left - next.left, group.right - next.right);
  } else {
    // One box spans the other's width here, so there is no shift to judge and the wider line gap
    // holds.
    return lineGap < kLineGap;
  }
  return shift >= 0 && shift < kShift && lineGap < kShiftedLineGap;
}

}  // namespace lumarch
