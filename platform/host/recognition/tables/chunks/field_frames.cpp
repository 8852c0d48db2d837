#include "platform/host/recognition/tables/chunks/field_frames.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <span>

#include "platform/host/annotations/form_field.h"
#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// How far the frame of a field may stand from it.
constexpr float kFrame = 4;

/// Whether the rule runs along one side of the field, from end to end.
bool IsSide(const Rule& rule, const FloatRect& field) {
  const auto isNear = [](double a, double b) { return std::abs(a - b) < kFrame; };
  return rule.isHorizontal ? isNear(rule.from, field.left) && isNear(rule.to, field.right) &&
                                 (isNear(rule.position, field.bottom) || isNear(rule.position, field.top))
                           : isNear(rule.from, field.bottom) && isNear(rule.to, field.top) &&
                                 (isNear(rule.position, field.left) || isNear(rule.position, field.right));
}

/// Whether each side of the field has one of the rules beyond it.
bool Surround(std::span<const Rule> rules, const FloatRect& field) {
  const auto hasRule = [rules](auto isThere) { return std::ranges::any_of(rules, isThere, &Rule::Box); };
  return hasRule([&](const FloatRect& rule) { return rule.right < field.left + kFrame; }) &&
         hasRule([&](const FloatRect& rule) { return rule.left > field.right - kFrame; }) &&
         hasRule([&](const FloatRect& rule) { return rule.top < field.bottom + kFrame; }) &&
         hasRule([&](const FloatRect& rule) { return rule.bottom > field.top - kFrame; });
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
  constexpr float kTouch = 1;
  std::vector<Rule> rules = page.rules;
  for (const FloatRect& button : PushButtons(page))
    std::erase_if(rules, [&](const Rule& rule) { return IsSide(rule, button); });
  for (const FloatRect& field : page.Fields()) {
    const auto sides = std::ranges::partition(rules, [&](const Rule& rule) { return !IsSide(rule, field); });
    const auto touches = [](std::span<const Rule> others) {
      return [others](const Rule& rule) {
        return std::ranges::any_of(others, [&](const Rule& other) { return Gap(rule.Box(), other.Box()) < kTouch; });
      };
    };
    std::vector<Rule> others;
    std::copy_if(rules.begin(), sides.begin(), std::back_inserter(others), touches(sides));
    // The sides of the cell around the field may be as near as its frame, but they go on in the cells all around. A
    // frame may touch a table, too, that ends right above it or begins right below.
    auto frame = std::ranges::partition(sides, touches(others));
    if (!Surround(frame, field) && Surround(sides, field) && !Surround(others, field)) frame = sides;
    const auto isWrittenOn = [&](const Rule& side) {
      return side.isHorizontal && side.position < (field.bottom + field.top) / 2;
    };
    if (Surround(frame, field) || std::ranges::all_of(frame, isWrittenOn)) rules.erase(frame.begin(), frame.end());
  }
  return rules;
}

}  // namespace host
