/*
 * Decides what is visible from the default configuration "D" in the catalog's "OCProperties". IsOn
 * judges a single group, IsShown combines groups by a policy or passes an expression to IsTrue,
 * and HidingLayer applies IsShown from an object outwards through its forms. Without a
 * configuration everything is shown, and IsOn must not be reached, as it reads `states_`
 * unchecked.
 */
#include "platform/host/content/layers.h"

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/pdf/document.h"

namespace host {

Layers::Layers(QPD_Document& document) {
  const QPD_Dictionary* catalog = document.Catalog();
  const QPD_Dictionary* properties = catalog ? catalog->GetDictionary("OCProperties") : nullptr;
  states_ = properties ? properties->GetDictionary("D") : nullptr;
  isOnByDefault_ = !states_ || !states_->IsName("BaseState", "OFF");
}

QPD_Dictionary* Layers::HidingLayer(const QPD_PageObject& object) const {
  QPD_Dictionary* hiding = nullptr;
  // The walk goes from the inside out and each hidden layer replaces the one before, so the
  // outermost remains. Marks are read in reverse for the same reason.
  const auto look = [&](QPD_Dictionary* layer) { hiding = IsShown(layer) ? hiding : layer; };
  for (const QPD_PageObject* inner = &object; states_ && inner;) {
    if (inner->marks)
      for (auto item = inner->marks->rbegin(); item != inner->marks->rend(); ++item)
        if ((*item)->tag == "OC") look((*item)->Properties());
    const QPD_Form* form = inner->holder ? inner->holder->Form() : nullptr;
    if (form) look(form->Dict()->GetDictionary("OC"));
    inner = form ? form->painting : nullptr;
  }
  return hiding;
}

bool Layers::IsShown(QPD_Dictionary* layer) const {
  if (!states_ || !layer) return true;
  // An expression takes precedence over the policy and the groups.
  if (const QPD_Array* expression = layer->GetArray("VE")) return IsTrue(*expression, 0);
  const std::string_view policy = layer->GetBytes("P");
  // A missing policy is neither reversed nor "All", so it acts as "AnyOn".
  const bool isReversed = policy.ends_with("Off");
  if (QPD_Dictionary* group = layer->GetDictionary("OCGs")) return IsOn(group) != isReversed;
  const QPD_Array* groups = layer->GetArray("OCGs");
  // Without "OCGs" the dictionary is a plain group and not a combination.
  if (!groups) return IsOn(layer);
  const bool needsAll = policy.starts_with("All");
  for (int i = 0; i < groups->Count(); ++i) {
    QPD_Object* group = groups->Value(i);
    // Stops at the first group that settles the matter. Under "AnyOff", a group that is on decides
    // nothing, and the next one that is off returns true; under "AllOn", the first that is off
    // returns false.
    if (group && group->Dictionary() && (IsOn(group->Dictionary()) != isReversed) != needsAll) return !needsAll;
  }
  return needsAll || groups->Count() == 0;
}

bool Layers::IsOn(QPD_Dictionary* group) const {
  // Only the list that contradicts the base state matters. Groups are compared by identity, not by
  // content.
  const QPD_Array* exceptions = states_->GetArray(isOnByDefault_ ? "OFF" : "ON");
  for (int i = 0; exceptions && i < exceptions->Count(); ++i)
    if (exceptions->Value(i) == group) return !isOnByDefault_;
  return isOnByDefault_;
}

/// Evaluates an expression that joins layers by "And", "Or" and "Not".
bool Layers::IsTrue(const QPD_Array& expression, int depth) const {
  constexpr int kDeepest = 30;
  QPD_Object* first = expression.Value(0);
  const std::string_view joint = first ? first->Bytes() : std::string_view();
  // The depth limit ends expressions that contain themselves.
  for (int i = 1; i < expression.Count() && depth < kDeepest; ++i) {
    QPD_Object* part = expression.Value(i);
    if (!part) continue;
    const bool isTrue = part->Array() ? IsTrue(*part->Array(), depth + 1) : IsOn(part->Dictionary());
    if (joint == "Not") return !isTrue;
    // "Or" is settled by the first true part, and "And" by the first false one. If no part settles
    // it, "And" is true and "Or" is false.
    if (isTrue == (joint == "Or")) return isTrue;
  }
  return joint != "Or";
}

}  // namespace host
