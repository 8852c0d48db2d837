// Decides how a changed list goes into the content that it was read from: which objects keep their operators, and in
// which slots marks begin and end and other objects are written.
//
// Marks nest with q ... Q and BT ... ET. Where a sequence begins in one text object and ends in another, the text is
// interrupted around the mark.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/host/content/content_steps.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/scope_tree.h"

namespace host {

class WritePlan {
 public:
  struct Event {
    enum Kind { kBeginMark, kEndMark, kObject };
    Kind kind = kObject;
    uint32_t slot = 0;
    /// True when the event lies inside BT ... ET.
    bool isInText = false;
    /// An object that is written anew.
    const QPD_PageObject* object = nullptr;
    QPD_ContentMarkItem* mark = nullptr;
    /// True for a mark around objects that are all written anew.
    bool isAroundNew = false;
    /// True when those objects have the same surroundings.
    bool sharesFrame = false;
    FramePtr frame = nullptr;
  };

  WritePlan(const QPD_PageObjectHolder& list, const ReadContent& read);

  const std::vector<ContentStep>& Steps() const { return steps_; }
  /// The events in the order of their slots.
  const std::vector<Event>& Events() const { return events_; }
  /// True for a step that paints an object that is not in its place any more.
  bool IsDropped(uint32_t step) const { return dropped_[step]; }
  /// True when states and places have to be known for writing: only marks between untouched operators need none.
  bool NeedsState() const { return needsState_; }
  /// True when a new object would have to stand where a path is being built, because a text does so too.
  bool BreaksPath() const { return breaksPath_; }

 private:
  struct Leaf {
    const QPD_PageObject* object;
    /// The slots in front of the object and behind it; equal for an object that is written anew.
    uint32_t begin = 0;
    uint32_t end = 0;
    int scope = 0;
    bool isKept = false;
  };
  /// A mark around neighbouring leaves.
  struct Span {
    QPD_ContentMarkItem* mark;
    int first;
    int last;
    /// True when the mark stands as close around its objects as possible.
    bool isTight;
  };
  /// Where a mark begins or ends.
  struct Edge {
    int scope;
    uint32_t slot;
  };

  void FindLeaves(const QPD_PageObjectHolder& list, const ReadContent& read);
  void FindSlots();
  uint32_t FindSlot(const ScopeTree& scopes, uint32_t from, uint32_t to) const;
  void FindSpans();
  void InterruptText();
  void PlaceEvents();
  void AddMark(Event::Kind kind, const ScopeTree& scopes, const Span& span);
  void AddEvent(Event event);

  void SetScopes(const ScopeTree& scopes);
  /// The innermost scope that holds the leaf and the next one; the whole content beyond either end.
  int CommonWithNext(const ScopeTree& scopes, int leaf) const;
  Edge EdgeOf(const ScopeTree& scopes, const Span& span, Event::Kind kind) const;

  std::vector<ContentStep> steps_;
  std::vector<bool> dropped_;
  std::vector<bool> interrupted_;
  std::vector<Leaf> leaves_;
  /// The marks in the order in which they begin, outer ones first.
  std::vector<Span> spans_;
  std::vector<Event> events_;
  bool needsState_ = false;
  bool breaksPath_ = false;
};

}  // namespace host
