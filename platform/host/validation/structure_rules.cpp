/*
 * Walks the structure tree depth first, with path_ as its stack instead of recursion. On the way
 * down, Enter gives an element what it takes from its ancestors, such as whether a text replaces
 * it. On the way up, Leave judges it and adds its contents, annotations and pages to its parent,
 * so each element is judged with everything below it counted. Broken rules wait in found_ until
 * the walk ends and are then reported in document order.
 */
#include "platform/host/validation/structure_rules.h"

#include <algorithm>
#include <utility>

#include "platform/host/validation/annotations.h"
#include "platform/host/validation/texts.h"

namespace host {

// An object serves for one walk, since found_, entered_ and lastHeading_ are not reset. Findings
// made before a cancellation are still reported.
bool StructureRules::Examine(const QPD_StructTree& tree, const std::function<bool()>& goesOn) {
  const bool isWhole = Walk(tree, goesOn);
  // Sorted from top to bottom, as people go through the findings. Elements are judged after those in them.
  std::ranges::stable_sort(found_, {}, &Found::order);
  for (const Found& found : found_) findings_.Fail(found.rule, found.place);
  return isWhole;
}

bool StructureRules::Walk(const QPD_StructTree& tree, const std::function<bool()>& goesOn) {
  for (QPD_StructNode* top : tree.Kids()) {
    Enter(top->Element());
    while (!path_.empty()) {
      Level& level = path_.back();
      if (level.nextKid == level.element->Kids().size()) {
        Leave();
        if (!goesOn()) return false;
        continue;
      }
      // nextKid moves on before Enter is called, because Enter grows path_ and may leave `level`
      // dangling.
      QPD_StructNode* kid = level.element->Kids()[level.nextKid++];
      if (QPD_StructElement* element = kid->Element()) {
        Enter(element);
      } else {
        SeeReference(kid);
      }
    }
  }
  return true;
}

void StructureRules::Enter(QPD_StructElement* element) {
  Level level{{.element = element, .type = StandardType(*element)}, entered_++};
  level.hasAlternateText = !IsBlank(element->Text(kStructAlternateText));
  level.hasActualText = !IsBlank(element->Text(kStructActualText));
  if (!path_.empty()) {
    const Level& parent = path_.back();
    // NonStruct is looked through: for a TR in a NonStruct in a Table, the parent type is Table.
    level.parentType = parent.type == "NonStruct" ? parent.parentType : parent.type;
    level.isReplaced = parent.isReplaced || parent.hasAlternateText || parent.hasActualText;
    level.holdsLabels = parent.holdsLabels;
  }
  // Labels may stand anywhere in an element that takes them. But a list has its own, also inside a note.
  level.holdsLabels = (level.holdsLabels && level.type != "L") || TakesLabels(level.type);
  const int heading = HeadingLevel(level.type);
  // Level 3 after level 1 skips, as 3 > 2, but a level 4 right after it does not, as lastHeading_
  // is then 3. It starts at 0, so a first heading of level 2 skips, too.
  level.skipsHeading = heading > lastHeading_ + 1;
  if (heading > 0) lastHeading_ = heading;
  // Nothing in an artifact is examined, since nobody hears it.
  if (level.type == "Artifact") level.nextKid = element->Kids().size();
  // Must come before SeePage, which marks the last level of path_.
  path_.push_back(std::move(level));
  SeePage(element->Page());
}

void StructureRules::SeeReference(QPD_StructNode* reference) {
  SeePage(reference->Page());
  Level& level = path_.back();
  if (const QPD_MarkedContentRef* content = reference->MarkedContent()) {
    level.contents += pages_.IsPresent(*content);
  } else if (const QPD_ObjectRef* object = reference->ObjectReference(); object && object->Target()) {
    ++level.contents;
    if (object->TargetKind() != kStructAnnotation) return;
    ++level.annotations;
    level.showsAnnotation = level.showsAnnotation || IsVisible(*object->Target(), reference->Page());
  }
}

void StructureRules::SeePage(const QPD_Dictionary* page) {
  if (!page) return;
  (pages_.IsExamined(page) ? path_.back().isOnExaminedPage : path_.back().isOnOtherPage) = true;
}

// The level is taken off before its sums are passed on, so that path_.back() is the parent.
void StructureRules::Leave() {
  const Level level = std::move(path_.back());
  path_.pop_back();
  Judge(level);
  if (path_.empty()) return;
  Level& parent = path_.back();
  parent.contents += level.contents;
  parent.annotations += level.annotations;
  parent.showsAnnotation = parent.showsAnnotation || level.showsAnnotation;
  parent.isOnExaminedPage = parent.isOnExaminedPage || level.isOnExaminedPage;
  parent.isOnOtherPage = parent.isOnOtherPage || level.isOnOtherPage;
}

void StructureRules::Judge(const Level& level) {
  // An element without any known page is still judged. One that is left out here has already
  // counted for the heading order in Enter.
  if (level.isOnOtherPage && !level.isOnExaminedPage) return;

  broken_.clear();
  ExamineElement(level, &broken_);
  if (level.skipsHeading) broken_.push_back(kHeadingNestingRule);
  for (AccessibilityRule rule : broken_)
    found_.push_back({level.order, rule, QPD_ValidatorElementLocation(level.element)});
}

}  // namespace host
