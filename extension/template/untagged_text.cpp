#include "extension/template/untagged_text.h"

#include <algorithm>
#include <cmath>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/order.h"
#include "extension/page_geometry.h"
#include "extension/page_text_entries.h"
#include "extension/template/template_nodes.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/text_object.h"
#include "platform/windows/characters.h"

namespace accessibility_plugin {

using lumarch::GetCentre;

namespace {

struct TaggedTextEntry {
  /// The box as the page is shown.
  FloatRect box;
  TagNode reference;
};
using Anchors = std::vector<const TaggedTextEntry*>;

/// Texts that follow each other and go to one side of one reference.
struct Attachment {
  TagNode reference;
  bool isBehind;
  std::vector<lumarch::PageObjectLocation> objects;
};

/// Returns the first anchor with the least measure; null when there are none.
template <typename Measure>
const TaggedTextEntry* FindLeast(const Anchors& anchors, Measure measure) {
  const auto least =
      std::ranges::min_element(anchors, {}, [&](const TaggedTextEntry* one) { return measure(one->box); });
  return least == anchors.end() ? nullptr : *least;
}

template <typename Accepts>
Anchors Select(Anchors anchors, Accepts accepts) {
  std::erase_if(anchors, [&](const TaggedTextEntry* one) { return !accepts(one->box); });
  return anchors;
}

/// Returns the tagged text that a text in the box joins. On its own line it is the one that it overlaps most, else its
/// neighbour, by preference the left one. Without any on the line it is the nearest one.
const TaggedTextEntry* FindAnchorEntry(const FloatRect& box, const Anchors& tagged) {
  constexpr float kSameOverlap = 0.01F;
  constexpr float kPreferenceForLeft = 5;
  const auto distance = [&](const FloatRect& other) { return GetTextDistance(box, other); };
  const Anchors line = Select(tagged, [&](const FloatRect& other) { return IsSameTextLine(box, other); });
  if (line.empty()) return FindLeast(tagged, distance);

  // Negative for an overlap.
  const auto gap = [&](const FloatRect& other) {
    return std::max(box.left, other.left) - std::min(box.right, other.right);
  };
  if (const float least = gap(FindLeast(line, gap)->box); least < 0) {
    const auto overlapsMost = [&](const FloatRect& other) {
      return gap(other) < 0 && gap(other) <= least + kSameOverlap;
    };
    return FindLeast(Select(line, overlapsMost), distance);
  }
  return FindLeast(line, [&](const FloatRect& other) {
    // Of two anchors that are as good, the left one wins.
    const bool isLeft = other.right <= box.left;
    return std::pair(gap(other) + (isLeft ? 0 : kPreferenceForLeft), !isLeft);
  });
}

bool GoesBehind(const FloatRect& box, const FloatRect& anchor) {
  constexpr float kLeastReach = 2;
  const FloatPoint own = GetCentre(box);
  const FloatPoint other = GetCentre(anchor);
  const bool isAboveOrBelow = std::abs(own.x - other.x) <= std::max(kLeastReach, (anchor.right - anchor.left) / 2);
  return isAboveOrBelow ? own.y <= other.y : other.x <= own.x;
}

/// Whether the text draws a line: it has only blanks, or one sign three times and more. Dots are no line, for they lead
/// to something.
bool IsRuleLineText(QPD_PageObject* text) {
  constexpr std::u16string_view kDots = u".\u00B7\u2024\u2025\u2026\u22C5\uFF0E";
  constexpr size_t kShortestLine = 3;
  std::u16string signs;
  for (int i = 0, count = TextObjectCountChars(text); i < count; ++i) {
    const std::optional<std::u16string> character = GetCharacterText(text, i);
    if (character && character->empty()) return false;
    signs += character.value_or(u"");
  }
  std::erase_if(signs, IsSpace);
  return signs.empty() || (signs.size() >= kShortestLine && signs.find_first_not_of(signs[0]) == signs.npos &&
                           windows::IsPunctuation(signs[0]) && kDots.find(signs[0]) == kDots.npos);
}

bool IsInsideTable(const TagNode& node) {
  return FindAtOrAbove(node, [](auto& one) { return TemplateTypeToOrderCode(one) == lumarch::kTagAsTable; }) != nullptr;
}

bool Follows(const lumarch::PageObjectLocation& object, const lumarch::PageObjectLocation& before) {
  uint64_t position = before.position;
  lumarch::ObjectContainerGetNext(before.list, &position);
  return object.list == before.list && object.position == position;
}

/// Finds a place beside tagged text for each untagged one. Blanks go with the text in front of them.
std::vector<Attachment> PlanAttachments(const PageTextEntries& untagged, const std::vector<TaggedTextEntry>& tagged,
                                        const PageGeometry& geometry) {
  Anchors anchors;
  for (const TaggedTextEntry& entry : tagged) anchors.push_back(&entry);
  std::vector<Attachment> plan;
  for (const PageTextEntry& text : untagged) {
    if (!IsBodyText(text)) {
      if (!plan.empty() && Follows(text.location, plan.back().objects.back()))
        plan.back().objects.push_back(text.location);
      continue;
    }
    const FloatRect box = geometry.RectToPageViewSpace(text.box);
    const TaggedTextEntry& anchor = *FindAnchorEntry(box, anchors);
    if (IsRuleLineText(text.object) && IsInsideTable(anchor.reference)) continue;
    const bool isBehind = GoesBehind(box, anchor.box);
    if (plan.empty() || plan.back().reference != anchor.reference || plan.back().isBehind != isBehind)
      plan.push_back({anchor.reference, isBehind, {}});
    plan.back().objects.push_back(text.location);
  }
  return plan;
}

}  // namespace

void AttachUntaggedPageText(QPD_Page* page, lumarch::ITagTree& tree,
                            const std::vector<lumarch::PageObjectLocation>& repeatedBlock) {
  const PageGeometry geometry(page);
  std::vector<TaggedTextEntry> tagged;
  PageTextEntries untagged;
  for (const PageTextEntry& text : CollectPageTextEntries(page)) {
    if (text.isArtifact || std::ranges::count(repeatedBlock, text.location) > 0) continue;
    const TagNodes references = tree.GetNodesOfContentItem({text.location});
    if (references.empty()) {
      untagged.push_back(text);
    } else if (IsBodyText(text)) {
      tagged.push_back({geometry.RectToPageViewSpace(text.box), references.front()});
    }
  }
  if (tagged.empty()) return;

  // What goes behind one reference keeps its order.
  std::map<TagNode, TagNode> lastBehind;
  for (const auto& [reference, isBehind, objects] : PlanAttachments(untagged, tagged, geometry)) {
    TagNode& last = lastBehind.try_emplace(reference, reference).first->second;
    const TagNode made =
        tree.TagPageContent(objects, reference->GetParentNode(), isBehind ? last : reference->GetPrevSibling());
    if (made && isBehind) last = made;
  }
}

}  // namespace accessibility_plugin
