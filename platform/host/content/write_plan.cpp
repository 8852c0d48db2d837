/*
 * Plans how a changed list of objects is written into content that exists already: which steps are
 * dropped, where new objects go, and where marks begin and end. The constructor runs the stages in
 * a fixed order, since each builds on the leaves, slots or spans of those before. `FindSlots` and
 * `InterruptText` note in `interrupted_` where a text object has to be broken, and the scopes are
 * built anew after each, as they depend on it. The events come out in the order in which they are
 * to be written.
 */
#include "platform/host/content/write_plan.h"

#include <algorithm>
#include <utility>

namespace host {
namespace {

constexpr int kNowhere = -1;

/// Tells for each number whether it belongs to the longest run that ascends; `kNowhere` never does.
std::vector<bool> LongestAscent(const std::vector<int>& numbers) {
  std::vector<int> ends;  // the index of the smallest number that ends an ascent of each length
  std::vector<int> before(numbers.size(), kNowhere);
  for (int i = 0; i < static_cast<int>(numbers.size()); ++i) {
    if (numbers[i] == kNowhere) continue;
    // Equal numbers do not ascend: the later one takes the place of the earlier and makes no run
    // longer.
    const auto place = std::lower_bound(ends.begin(), ends.end(), numbers[i],
                                        [&](int index, int number) { return numbers[index] < number; });
    if (place != ends.begin()) before[i] = *(place - 1);
    if (place == ends.end())
      ends.push_back(i);
    else
      *place = i;
  }
  std::vector<bool> belongs(numbers.size());
  // Follows the links back from the end of the longest run. For 5, 9, 7, 8 the 7 takes the place
  // of the 9 in `ends`, the 8 comes behind it, and 5, 7, 8 belong.
  for (int i = ends.empty() ? kNowhere : ends.back(); i != kNowhere; i = before[i]) belongs[i] = true;
  return belongs;
}

}  // namespace

// Slot i lies in front of step i, and one more lies behind the last step, so `interrupted_` is
// longer by one.
WritePlan::WritePlan(const QPD_PageObjectHolder& list, const ReadContent& read)
    : steps_(ReadSteps(*read.bytes)), dropped_(steps_.size()), interrupted_(steps_.size() + 1) {
  FindLeaves(list, read);
  FindSlots();
  FindSpans();
  InterruptText();
  PlaceEvents();
}

void WritePlan::FindLeaves(const QPD_PageObjectHolder& list, const ReadContent& read) {
  const std::vector<ReadContent::Object>& objects = read.objects;
  std::vector<int> places;
  for (const QPD_PageObject* object : list.Objects()) {
    // The search needs `read.objects` sorted by look. Two objects with the same look get the same
    // place, of which the ascent keeps only one, so the other is written as new.
    const auto found =
        std::lower_bound(objects.begin(), objects.end(), object->Look(),
                         [](const ReadContent::Object& entry, uint64_t look) { return entry.look < look; });
    const bool isRead = found != objects.end() && found->look == object->Look();
    places.push_back(isRead ? static_cast<int>(found->begin) : kNowhere);
  }
  // Objects can stay in the content only while their order there is that of the list. The longest
  // ascent keeps as many as possible; the others are written anew.
  const std::vector<bool> isKept = LongestAscent(places);

  const auto stepAt = [this](uint32_t place) {
    return static_cast<uint32_t>(std::ranges::lower_bound(steps_, place, {}, &ContentStep::begin) - steps_.begin());
  };
  // All painting steps that were read are dropped at first, and those of kept leaves are taken
  // back below.
  for (const ReadContent::Object& object : objects)
    if (const uint32_t step = stepAt(object.begin); object.end > object.begin && step < steps_.size())
      dropped_[step] = true;
  // Texts without characters are left out, since strict readers want no marks around them.
  for (uint32_t i = 0; i < steps_.size(); ++i)
    if (steps_[i].isEmptyText) dropped_[i] = true;
  uint32_t behindLast = 0;
  for (int i = 0; i < list.Count(); ++i) {
    Leaf leaf{list.At(i)};
    leaf.isKept = isKept[i];
    if (leaf.isKept) {
      const uint32_t own = stepAt(static_cast<uint32_t>(places[i]));
      const bool isEmpty = leaf.object->Type() == kPageObjectEmptyMark;
      // The leaf begins with its path, but behind the last leaf, since a text can stand between the path and its
      // painting.
      leaf.begin = isEmpty ? own : std::max(steps_[own].pathStep, behindLast);
      behindLast = leaf.end = isEmpty ? own : own + 1;
      if (!isEmpty) dropped_[own] = false;
    } else if (leaf.object->Type() != kPageObjectEmptyMark) {
      needsState_ = true;
    }
    leaves_.push_back(leaf);
  }
  needsState_ |= std::find(dropped_.begin(), dropped_.end(), true) != dropped_.end();
  // A dropped painting takes its path along, but only where nothing else stands between the two,
  // which would be lost with it.
  for (uint32_t i = 0; i < steps_.size(); ++i)
    if (dropped_[i] && steps_[i].isPurePath)
      for (uint32_t path = steps_[i].pathStep; path < i; ++path) dropped_[path] = true;
}

void WritePlan::FindSlots() {
  const ScopeTree scopes(steps_, interrupted_);
  uint32_t from = 0;
  for (size_t i = 0; i < leaves_.size();) {
    if (leaves_[i].isKept) {
      from = leaves_[i++].end;
      continue;
    }
    // New leaves in a row share one slot between their kept neighbours. If the last kept leaf ends
    // at 5 and the next begins at 9, the slots 5 to 9 are tried.
    size_t next = i;
    while (next < leaves_.size() && !leaves_[next].isKept) ++next;
    const auto last = static_cast<uint32_t>(steps_.size());
    const uint32_t slot = FindSlot(scopes, from, next < leaves_.size() ? leaves_[next].begin : last);
    for (; i < next; ++i) {
      leaves_[i].begin = leaves_[i].end = slot;
      if (leaves_[i].object->Type() == kPageObjectEmptyMark) continue;
      if (scopes.At(scopes.OfSlot(slot)).isText) interrupted_[slot] = true;
      breaksPath_ |= slot < steps_.size() && steps_[slot].isInsidePath;
    }
  }
}

// Finds the slot for a new object. The further out it is, the less has to be undone there.
uint32_t WritePlan::FindSlot(const ScopeTree& scopes, uint32_t from, uint32_t to) const {
  const auto cost = [&](uint32_t slot) {
    const Scope& scope = scopes.At(scopes.OfSlot(slot));
    const bool isInsidePath = slot < steps_.size() && steps_[slot].isInsidePath;
    // The pair compares the path first, so a deep slot outside a path beats a shallow one inside.
    // A text object counts one deeper, as it has to be interrupted.
    return std::pair(isInsidePath, scope.isText ? scope.depth + 1 : scope.depth);
  };
  uint32_t best = from;
  // Of slots with equal cost the first one wins.
  for (uint32_t slot = from; slot <= to; ++slot)
    if (cost(slot) < cost(best)) best = slot;
  return best;
}

void WritePlan::FindSpans() {
  // The spans around the present leaf, outermost first. `PlaceEvents` relies on spans being added
  // by first leaf, the outer before the inner.
  std::vector<int> open;
  for (int i = 0; i < static_cast<int>(leaves_.size()); ++i) {
    const MarkItems none;
    const MarkItems& marks = leaves_[i].object->marks ? *leaves_[i].object->marks : none;
    // Marks are compared by pointer from the outside in. If one leaf has marks A and B and the
    // next only A, the span of A goes on and that of B ends. Should B come back later, it gets a
    // new span.
    size_t shared = 0;
    while (shared < open.size() && shared < marks.size() && spans_[open[shared]].mark == marks[shared].get()) ++shared;
    open.resize(shared);
    for (; shared < marks.size(); ++shared) {
      // A mark with a replacement text stands close around its objects. Text extraction looks at the graphics state
      // where replaced text ends: it must be that of the text.
      const bool isTight = marks[shared]->ReplacesText() || (shared > 0 && spans_[open.back()].isTight);
      open.push_back(static_cast<int>(spans_.size()));
      spans_.push_back({marks[shared].get(), i, i, isTight});
    }
    for (const int span : open) spans_[span].last = i;
  }
}

void WritePlan::SetScopes(const ScopeTree& scopes) {
  // A kept leaf has the scope of its last step, the painting, since its path can begin elsewhere.
  // A new one has that of its slot.
  for (Leaf& leaf : leaves_)
    leaf.scope = leaf.begin < leaf.end ? scopes.OfStep(leaf.end - 1) : scopes.OfSlot(leaf.begin);
}

int WritePlan::CommonWithNext(const ScopeTree& scopes, int leaf) const {
  constexpr int kWhole = 0;
  if (leaf < 0 || leaf + 1 >= static_cast<int>(leaves_.size())) return kWhole;
  return scopes.Common(leaves_[leaf].scope, leaves_[leaf + 1].scope);
}

void WritePlan::InterruptText() {
  const ScopeTree scopes(steps_, interrupted_);
  SetScopes(scopes);
  for (const Span& span : spans_) {
    const int own = scopes.Common(leaves_[span.first].scope, leaves_[span.last].scope);
    const auto interrupt = [&](int before) {
      const int around = CommonWithNext(scopes, before);
      // If the leaf at an end of the mark shares a deeper scope with its neighbour than the marked
      // leaves share among themselves, the end would fall inside that scope. Breaking a text
      // object on the way lets the mark stand outside it.
      if (scopes.At(around).depth <= scopes.At(own).depth) return;
      const int text = scopes.TextBetween(own, around);
      if (text == own) return;
      const Leaf& leaf = leaves_[before];
      // The break comes right behind the leaf in front, or behind the inner scope that holds this
      // leaf in the text.
      interrupted_[text == leaf.scope ? leaf.end : scopes.At(scopes.Below(text, leaf.scope)).end] = true;
      needsState_ = true;
    };
    // An index of -1, like that of the last leaf below, yields the whole content as common scope,
    // so the lambda returns before it reads a leaf.
    interrupt(span.first - 1);
    interrupt(span.last);
  }
}

// Finds the place for an end of a mark. It lies as far out as it can without taking in a neighbour, and begins and ends
// in one scope. It lies further in only when the mark shares a scope with a neighbour that does not hold all its own
// objects.
WritePlan::Edge WritePlan::EdgeOf(const ScopeTree& scopes, const Span& span, Event::Kind kind) const {
  const int own = scopes.Common(leaves_[span.first].scope, leaves_[span.last].scope);
  const int before = CommonWithNext(scopes, span.first - 1);
  const int after = CommonWithNext(scopes, span.last);
  const int outermost = scopes.Deeper(before, after);
  // When free, both ends take the same scope. If the marked leaves share depth 2 and the
  // neighbours share depth 1 and 0 with them, both ends go to depth 1.
  const bool isFree = !span.isTight && scopes.At(outermost).depth <= scopes.At(own).depth;
  const bool begins = kind == Event::kBeginMark;
  const int scope = isFree ? outermost : scopes.Deeper(own, begins ? before : after);
  const Leaf& leaf = leaves_[begins ? span.first : span.last];
  if (scope == leaf.scope) return {scope, begins ? leaf.begin : leaf.end};
  // The leaf lies deeper than the edge, so the edge goes around the whole child scope that holds
  // it.
  const Scope& child = scopes.At(scopes.Below(scope, leaf.scope));
  return {scope, begins ? child.begin : child.end};
}

void WritePlan::PlaceEvents() {
  const ScopeTree scopes(steps_, interrupted_);
  SetScopes(scopes);
  std::vector<int> open;
  size_t next = 0;
  for (int i = 0; i < static_cast<int>(leaves_.size()); ++i) {
    // Outer marks begin before inner ones, then comes the object, and below the inner marks end
    // first. So events at the same slot nest properly.
    for (; next < spans_.size() && spans_[next].first == i; ++next) {
      open.push_back(static_cast<int>(next));
      AddMark(Event::kBeginMark, scopes, spans_[next]);
    }
    if (!leaves_[i].isKept && leaves_[i].object->Type() != kPageObjectEmptyMark)
      AddEvent({.slot = leaves_[i].begin, .object = leaves_[i].object});
    for (; !open.empty() && spans_[open.back()].last == i; open.pop_back())
      AddMark(Event::kEndMark, scopes, spans_[open.back()]);
  }
}

void WritePlan::AddMark(Event::Kind kind, const ScopeTree& scopes, const Span& span) {
  const Edge edge = EdgeOf(scopes, span, kind);
  Event event{.kind = kind, .slot = edge.slot, .isInText = scopes.At(edge.scope).isText, .mark = span.mark};
  for (int i = span.first; i <= span.last; ++i) {
    const QPD_PageObject& object = *leaves_[i].object;
    // A single kept leaf is enough for the mark not to count as one around new objects.
    if (leaves_[i].isKept) {
      event.isAroundNew = false;
      break;
    }
    if (object.Type() == kPageObjectEmptyMark) continue;
    // The first new object sets the frame. Later ones are compared with it, and one that differs
    // clears `sharesFrame` for good.
    if (!event.isAroundNew) event.frame = object.state->frame;
    event.sharesFrame =
        Frame::AreSame(object.state->frame.get(), event.frame.get()) && (event.sharesFrame || !event.isAroundNew);
    event.isAroundNew = true;
  }
  AddEvent(std::move(event));
}

void WritePlan::AddEvent(Event event) {
  // Slots must not go back from one event to the next. After an event at slot 7, one meant for
  // slot 5 moves to 7, which keeps the order of the list.
  if (!events_.empty()) event.slot = std::max(event.slot, events_.back().slot);
  events_.push_back(std::move(event));
}

}  // namespace host
