// What of a page's regions has tags already.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// Blanks between words have no place of their own.
bool IsBlank(const RegionContent& content);
bool IsDrawing(const RegionContent& content);
/// As far as the first one is a text, along the way that it runs.
bool StandInOneLine(const RegionContent& a, const RegionContent& b);

void ForAllContents(const Region& region,
                    const std::function<void(const Region& holder, const RegionContent& content)>& visit);

class RegionTags {
 public:
  struct Tag {
    bool isTagged = false;
    /// Null for an artifact, and for what tells nothing of the order of reading.
    QPD_StructNode* node = nullptr;
  };
  enum State { kNothing = 0, kOpen = 1, kTagged = 2, kMixed = 3 };

  RegionTags(const Region& page, const TaggedContent& tagged, const QPD_StructTree& tree);

  /// The holder is the region whose own content this is.
  Tag Find(const Region& holder, const RegionContent& content) const;
  /// Of all that the region holds, as it is read. Artifacts have none.
  std::vector<QPD_StructNode*> FindAll(const Region& region) const;
  State StateOf(const Region& region) const;
  /// Some text has no tags, or a picture.
  bool LacksText(const Region& region) const;
  /// Most of its texts have tags.
  bool IsMostlyTagged(const Region& region) const;
  bool IsPageMostlyTagged() const { return isPageMostlyTagged_; }
  /// The node around the first tag of the region that stands right in an element of the type; null when there is none.
  QPD_StructNode* FindPart(std::string_view type, const Region& region) const;
  /// The reference to the annotation in an element that lacks the text of the link; null when there is none.
  QPD_StructNode* FindBareLink(const Region& link) const;

 private:
  const TaggedContent& tagged_;
  const QPD_StructTree& tree_;
  bool hasTaggedContent_ = false;
  bool isPageMostlyTagged_ = false;
  /// Those that have tags.
  std::vector<FloatRect> pictures_;
};

}  // namespace host
