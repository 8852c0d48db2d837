// What the accessibility rules find in the structure tree.
#pragma once

#include <functional>
#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/page_rules.h"
#include "platform/host/validation/rules.h"

namespace host {

/// Walks the tree once, for all rules together. An element is judged when everything below it was seen, and left out
/// when it shows only on pages that are not part of the run.
class StructureRules {
 public:
  StructureRules(const PageRules& pages, Findings& findings) : pages_(pages), findings_(findings) {}

  /// Examines all elements. `goesOn` is asked after each element; when it is false, the walk ends and returns false.
  bool Examine(const QPD_StructTree& tree, const std::function<bool()>& goesOn);

 private:
  /// An element on the way from the root to where the walk is.
  struct Level : ElementFacts {
    /// The number of the element in document order.
    size_t order;
    size_t nextKid = 0;
    /// True for a heading that leaves out a level after the one before it.
    bool skipsHeading = false;
    bool isOnExaminedPage = false;
    bool isOnOtherPage = false;
  };
  struct Found {
    size_t order;
    AccessibilityRule rule;
    QPD_ValidatorElementLocation place;
  };

  bool Walk(const QPD_StructTree& tree, const std::function<bool()>& goesOn);
  void Enter(QPD_StructElement* element);
  void SeeReference(QPD_StructNode* reference);
  void SeePage(const QPD_Dictionary* page);
  void Leave();
  void Judge(const Level& level);

  const PageRules& pages_;
  Findings& findings_;
  std::vector<Level> path_;
  size_t entered_ = 0;
  int lastHeading_ = 0;
  std::vector<AccessibilityRule> broken_;
  std::vector<Found> found_;
};

}  // namespace host
