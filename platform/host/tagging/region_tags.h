// What of a page's regions has tags already.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// True for a blank between words, which has no place of its own.
bool IsBlank(const RegionContent& content);
bool IsDrawing(const RegionContent& content);
/// True when both stand in one line. When the first one is a text, the line runs as that does.
bool StandInOneLine(const RegionContent& a, const RegionContent& b);

void ForAllContents(const Region& region,
                    const std::function<void(const Region& holder, const RegionContent& content)>& visit);

class RegionTags {
 public:
  struct Tag {
    bool isTagged = false;
    /// The reference in the structure. Null for an artifact, and for content that tells nothing of the order of
    /// reading.
    QPD_StructNode* node = nullptr;
  };
  enum State { kNothing = 0, kOpen = 1, kTagged = 2, kMixed = 3 };

  RegionTags(const Region& page, const TaggedContent& tagged, const QPD_StructTree& tree);

  /// The tag of the content. `holder` is the region whose own content it is.
  Tag Find(const Region& holder, const RegionContent& content) const;
  /// The references to all that the region holds, in reading order. Artifacts have none.
  std::vector<QPD_StructNode*> FindAll(const Region& region) const;
  State StateOf(const Region& region) const;
  /// True when some text or picture has no tags.
  bool LacksText(const Region& region) const;
  /// True when most texts have tags.
  bool IsMostlyTagged(const Region& region) const;
  bool IsPageMostlyTagged() const { return isPageMostlyTagged_; }
  /// The node around the region's first tag that stands right in an element of the type; null when there is none.
  QPD_StructNode* FindPart(std::string_view type, const Region& region) const;
  /// The reference to the annotation in an element that lacks the text of the link; null when there is none.
  QPD_StructNode* FindBareLink(const Region& link) const;

 private:
  const TaggedContent& tagged_;
  const QPD_StructTree& tree_;
  bool hasTaggedContent_ = false;
  bool isPageMostlyTagged_ = false;
  /// The boxes of the pictures that have tags.
  std::vector<FloatRect> pictures_;
};

}  // namespace host
