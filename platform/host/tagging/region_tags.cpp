/*
 * Tells which contents of a page have tags, from the map of tagged objects and, for annotations,
 * from the structure tree. The constructor first looks over the whole page, because the answer for
 * an annotation depends on what else there is tagged. Find decides for a single content, and the
 * questions about whole regions mostly add up its answers.
 */
#include "platform/host/tagging/region_tags.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/content/text_object.h"
#include "platform/host/tagging/text_places.h"

namespace host {

// An annotation with an empty box is no blank, so it still gets a place.
bool IsBlank(const RegionContent& content) { return !content.annotation && IsEmpty(content.box); }

bool IsDrawing(const RegionContent& content) {
  return content.object && (content.object->Type() == kPageObjectPath || content.object->Type() == kPageObjectShading);
}

bool StandInOneLine(const RegionContent& a, const RegionContent& b) {
  constexpr float kEnough = 0.4;  // of the lower one
  const auto* text = dynamic_cast<const TextObject*>(a.object);
  // A text whose matrix has a larger b than a runs up or down the page, so its line is compared by
  // widths. Anything but a text is taken to run across.
  const bool runsAcross = !text || std::abs(text->PreciseMatrix().a) >= std::abs(text->PreciseMatrix().b);
  const FloatRect both = Common(a.box, b.box);
  // For heights of 10 and 20 the shared part must be more than 4, so a small raised sign can still
  // belong to its line.
  return runsAcross ? both.top - both.bottom > kEnough * std::min(a.box.top - a.box.bottom, b.box.top - b.box.bottom)
                    : both.right - both.left > kEnough * std::min(a.box.right - a.box.left, b.box.right - b.box.left);
}

void ForAllContents(const Region& region,
                    const std::function<void(const Region& holder, const RegionContent& content)>& visit) {
  for (const RegionContent& content : region.content) visit(region, content);
  for (const Region& kid : region.kids) ForAllContents(kid, visit);
}

RegionTags::RegionTags(const Region& page, const TaggedContent& tagged, const QPD_StructTree& tree)
    : tagged_(tagged), tree_(tree), isPageMostlyTagged_(IsMostlyTagged(page)) {
  ForAllContents(page, [this](const Region& holder, const RegionContent& content) {
    const auto known = tagged_.find(content.object);
    // A null node marks an artifact, which does not count as tagged content here.
    if (known == tagged_.end() || !known->second) return;
    hasTaggedContent_ = true;
    if (holder.type == Region::kFigure) pictures_.push_back(content.box);
  });
}

RegionTags::Tag RegionTags::Find(const Region& holder, const RegionContent& content) const {
  if (!content.annotation) {
    const auto known = tagged_.find(content.object);
    // An object that is in the map with a null node counts as tagged, while one that is not in the
    // map is open.
    return known == tagged_.end() ? Tag() : Tag{true, known->second};
  }
  // A link whose text or picture has tags counts as tagged, since it goes around these.
  const auto isTagged = [this](const RegionContent& text) { return tagged_.contains(text.object); };
  // A tagged picture may lie in a figure outside the link, so it is found by its center within the
  // annotation's box.
  const auto isOnLink = [&](const FloatRect& picture) { return HoldsCenter(content.box, picture); };
  if (std::ranges::any_of(holder.content, isTagged) ||
      (holder.type == Region::kLink && std::ranges::any_of(pictures_, isOnLink)))
    return {true, nullptr};
  const QPD_ObjectRef* reference = tree_.FindObject(content.annotation);
  // The element of an annotation does not count when nothing else has tags, since it moves to the annotation's place
  // then.
  const auto isContent = [](QPD_StructNode* kid) { return kid->MarkedContent(); };
  // Marked content is not counted: a parent with the reference and two pieces of marked content
  // gives 1 and is alone, while a second reference makes it 2.
  const bool isAlone = reference && std::ranges::count_if(reference->Parent()->Kids(), std::not_fn(isContent)) == 1;
  return {reference && (hasTaggedContent_ || !isAlone), nullptr};
}

std::vector<QPD_StructNode*> RegionTags::FindAll(const Region& region) const {
  std::vector<QPD_StructNode*> tags;
  ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
    if (QPD_StructNode* node = IsBlank(content) ? nullptr : Find(holder, content).node) tags.push_back(node);
  });
  return tags;
}

RegionTags::State RegionTags::StateOf(const Region& region) const {
  int state = kNothing;
  ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
    // The states are bits, so open and tagged contents together give kMixed, and a region of
    // blanks alone stays kNothing.
    if (!IsBlank(content)) state |= Find(holder, content).isTagged ? kTagged : kOpen;
  });
  return static_cast<State>(state);
}

bool RegionTags::LacksText(const Region& region) const {
  bool lacksText = false;
  ForAllContents(region, [&](const Region& holder, const RegionContent& content) {
    // An annotation has no object, so a link without tags does not count by itself.
    lacksText |= content.object && !IsBlank(content) && !Find(holder, content).isTagged;
  });
  return lacksText;
}

bool RegionTags::IsMostlyTagged(const Region& region) const {
  int tagged = 0;
  int all = 0;
  ForAllContents(region, [&](const Region&, const RegionContent& content) {
    if (!content.object || content.object->Type() != kPageObjectText) return;
    ++all;
    tagged += tagged_.contains(content.object);
  });
  // Exactly half is not enough: 2 of 4 gives false, 3 of 4 true. A region without text gives false
  // as well.
  return 2 * tagged > all;
}

QPD_StructNode* RegionTags::FindPart(std::string_view type, const Region& region) const {
  const std::vector<QPD_StructNode*> tags = FindAll(region);
  return tags.empty() ? nullptr : PartOf(type, tags.front());
}

QPD_StructNode* RegionTags::FindBareLink(const Region& link) const {
  // The link needs content of its own, since front() must not be called on an empty list.
  QPD_ObjectRef* reference = tree_.FindObject(link.content.front().annotation);
  return reference && reference->Parent()->MappedTypeInNamespaces() == "Link" ? reference : nullptr;
}

}  // namespace host
