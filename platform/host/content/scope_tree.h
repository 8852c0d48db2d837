// How q ... Q and BT ... ET nest in a row of content steps. What lies in one pair lies in one scope.
//
// A text object can be interrupted: it ends in front of a slot and begins anew behind it, so that the slot itself lies
// outside of the text.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/host/content/content_steps.h"

namespace host {

struct Scope {
  int parent;
  int depth;
  bool isText;
  // The slots in front of the scope and behind it.
  uint32_t begin;
  uint32_t end;
};

class ScopeTree {
 public:
  /// `interrupted` says for each slot whether it interrupts a text.
  ScopeTree(const std::vector<ContentStep>& steps, const std::vector<bool>& interrupted);

  const Scope& At(int scope) const { return scopes_[scope]; }
  int OfStep(uint32_t step) const { return ofStep_[step]; }
  int OfSlot(uint32_t slot) const { return ofSlot_[slot]; }
  /// The innermost scope that holds both.
  int Common(int a, int b) const;
  int Deeper(int a, int b) const { return scopes_[a].depth >= scopes_[b].depth ? a : b; }
  /// The scope directly inside `outer` that holds `inner`; `outer` itself when there is none between them.
  int Below(int outer, int inner) const;
  /// The text object between the two, `inner` included. Marks must not cross it. `outer` when there is none.
  int TextBetween(int outer, int inner) const;

 private:
  int Open(int parent, bool isText, uint32_t begin);

  std::vector<Scope> scopes_;
  std::vector<int> ofStep_;
  std::vector<int> ofSlot_;
};

}  // namespace host
