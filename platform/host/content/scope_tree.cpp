/*
 * Builds the tree of scopes in one pass over the steps; the queries then climb it from child to
 * parent. Scope 0 is the root, which spans the whole content and has the parent -1.
 */
#include "platform/host/content/scope_tree.h"

namespace host {

ScopeTree::ScopeTree(const std::vector<ContentStep>& steps, const std::vector<bool>& interrupted) {
  const auto last = static_cast<uint32_t>(steps.size());
  ofStep_.reserve(steps.size());
  ofSlot_.reserve(steps.size() + 1);
  int open = Open(-1, false, 0);
  const auto close = [&](uint32_t slot) {
    scopes_[open].end = slot;
    open = scopes_[open].parent;
  };
  for (uint32_t i = 0; i < last; ++i) {
    if (interrupted[i] && scopes_[open].isText) {
      // The slot belongs to the scope around the text, and the text goes on in a new scope that
      // begins at the same slot.
      close(i);
      ofSlot_.push_back(open);
      open = Open(open, true, i);
    } else {
      ofSlot_.push_back(open);
    }
    // Noted before the operator takes effect: q lies in the outer scope, its Q in the inner one.
    // The steps q, f, Q have the scopes 0, 1, 1 and the four slots 0, 1, 1, 0.
    ofStep_.push_back(open);
    // An operator without its counterpart is ignored.
    const bool isInText = scopes_[open].isText;
    const Operator code = steps[i].code;
    if (code == Operator::kSave) open = Open(open, false, i);
    // `open > 0` keeps a surplus Q from closing the root.
    if (code == Operator::kRestore && open > 0 && !isInText) close(i + 1);
    if (code == Operator::kBeginText && !isInText) open = Open(open, true, i);
    if (code == Operator::kEndText && isInText) close(i + 1);
  }
  ofSlot_.push_back(open);
  // Scopes left open, the root among them, end behind the last step.
  for (; open >= 0; open = scopes_[open].parent) scopes_[open].end = last;
}

int ScopeTree::Open(int parent, bool isText, uint32_t begin) {
  scopes_.push_back({parent, parent < 0 ? 0 : scopes_[parent].depth + 1, isText, begin, begin});
  return static_cast<int>(scopes_.size()) - 1;
}

int ScopeTree::Common(int a, int b) const {
  while (a != b) {
    // The deeper one climbs, so neither can pass the common scope.
    if (scopes_[a].depth >= scopes_[b].depth)
      a = scopes_[a].parent;
    else
      b = scopes_[b].parent;
  }
  return a;
}

// `inner` must lie within `outer`, or the climb would run past the root.
int ScopeTree::Below(int outer, int inner) const {
  if (outer == inner) return outer;
  while (scopes_[inner].parent != outer) inner = scopes_[inner].parent;
  return inner;
}

int ScopeTree::TextBetween(int outer, int inner) const {
  while (inner != outer && !scopes_[inner].isText) inner = scopes_[inner].parent;
  return inner;
}

}  // namespace host
