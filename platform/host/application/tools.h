// The page tools, and the one that is active.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"

struct QN_Tool {
  std::string name;
  /// The record of the tool. All of it is null once the tool was destroyed, so that its handle stays safe to pass.
  _qn_tool_callbacks_ callbacks;
  /// True when the tool can be found by its name.
  bool registered = false;
};

namespace host {

class Tools {
 public:
  /// Makes the editor's own tools, and "Hand" the active one.
  Tools();

  QN_Tool* Add(std::string_view name, const _qn_tool_callbacks_* callbacks);
  /// Withdraws the tool without calling it. "Hand" takes its place when it was active.
  void Remove(QN_Tool* tool);
  /// The registered tool of that name; null when there is none.
  QN_Tool* Find(std::string_view name) const;

  /// All tools, also those without a name in the list, and those that were withdrawn.
  const std::vector<std::unique_ptr<QN_Tool>>& All() const { return tools_; }

  QN_Tool* Active() const { return active_; }
  /// Makes the tool the active one and tells both tools. Either may choose yet another tool meanwhile; the latest
  /// choice holds.
  void Activate(QN_Tool* tool);

  /// Withdraws every tool of a plug-in.
  void Reset();

 private:
  std::vector<std::unique_ptr<QN_Tool>> tools_;
  QN_Tool* active_ = nullptr;
};

}  // namespace host
