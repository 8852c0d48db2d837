#include "platform/host/recognition/tables/chunks/field_frames.h"

#include <algorithm>
#include <cmath>

#include "platform/host/annotations/form_field.h"
#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Whether the rule runs along one side of the field, from end to end.
bool IsSide(const Rule& rule, const FloatRect& field) {
  constexpr double kFrame = 4;
  const auto isNear = [](double a, double b) { return std::abs(a - b) < kFrame; };
  return rule.isHorizontal ? isNear(rule.from, field.left) && isNear(rule.to, field.right) &&
                                 (isNear(rule.position, field.bottom) || isNear(rule.position, field.top))
                           : isNear(rule.from, field.bottom) && isNear(rule.to, field.top) &&
                                 (isNear(rule.position, field.left) || isNear(rule.position, field.right));
}

}  // namespace

std::vector<FloatRect> PushButtons(const PagePieces& page) {
  std::vector<FloatRect> buttons;
  for (const AnnotationPiece& annotation : page.annotations)
    if (annotation.kind == AnnotationPiece::kField && QPD_FormField(annotation.dictionary).Type() == kFieldPushButton)
      buttons.push_back(annotation.box);
  return buttons;
}

std::vector<Rule> RulesBesideFields(const PagePieces& page) {
  constexpr ptrdiff_t kSides = 4;
  constexpr float kTouch = 1;
  std::vector<Rule> rules = page.rules;
  for (const FloatRect& button : PushButtons(page))
    std::erase_if(rules, [&](const Rule& rule) { return IsSide(rule, button); });
  for (const FloatRect& field : page.Fields()) {
    const auto frame = std::ranges::partition(rules, [&](const Rule& rule) { return !IsSide(rule, field); });
    // The sides of the cell around it may be as near, but they touch those of the cells beside it. A table may also end
    // right above the field.
    const auto touch = [&](const Rule& side, const Rule& other) { return Gap(side.Box(), other.Box()) < kTouch; };
    const auto isBeside = [&](const Rule& other) {
      return other.Box().bottom < field.top - kTouch &&
             std::any_of(frame.begin(), frame.end(), [&](const Rule& side) { return touch(side, other); });
    };
    const bool isInTable = std::any_of(rules.begin(), frame.begin(), isBeside);
    const auto isOfCell = [&](const Rule& side) {
      return isInTable &&
             std::any_of(rules.begin(), frame.begin(), [&](const Rule& other) { return touch(side, other); });
    };
    const auto own = std::ranges::partition(frame, isOfCell);
    const auto isWrittenOn = [&](const Rule& side) {
      return side.isHorizontal && side.position < (field.bottom + field.top) / 2;
    };
    if (std::ranges::ssize(own) >= kSides || std::ranges::all_of(own, isWrittenOn)) rules.erase(own.begin(), own.end());
  }
  return rules;
}

}  // namespace host
