// What the accessibility rules find in the structure tree.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/page_rules.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Walks the tree once, for all rules together.
class StructureRules {
 public:
  StructureRules(const PageRules& pages, Findings& findings) : pages_(pages), findings_(findings) {}

  /// `goesOn` is asked after each element; false ends the walk.
  void Examine(const QPD_StructTree& tree, const std::function<bool()>& goesOn);

 private:
  /// An element on the way from the root to where the walk is.
  struct Level {
    QPD_StructElement* element;
    std::string type;
    size_t nextKid = 0;
    bool hasAlternateText = false;
    /// Something below shows on a page, or is an annotation.
    bool hasContent = false;
    bool hasAnnotation = false;
  };

  void Enter(QPD_StructElement* element);
  void Leave();
  void ExamineParent(const Level& level, const std::string& parent);
  void ExamineAlternateText(const Level& level, bool isInsideAlternateText);
  void ExamineHeading(const Level& level);

  const PageRules& pages_;
  Findings& findings_;
  std::vector<Level> path_;
  int lastHeading_ = 0;
};

}  // namespace host
