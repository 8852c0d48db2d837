// The page tools, and the one that is active.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"

struct QN_Tool {
  std::string name;
  /// All null once the tool was destroyed: its handle stays safe to pass.
  _qn_tool_callbacks_ callbacks;
  /// Found by name.
  bool registered = false;
};

namespace host {

class Tools {
 public:
  /// With the editor's own tools; "Hand" is active.
  Tools();

  QN_Tool* Add(std::string_view name, const _qn_tool_callbacks_* callbacks);
  /// Withdraws the tool without calling it. "Hand" takes its place when it was active.
  void Remove(QN_Tool* tool);
  /// A registered tool; null when none has the name.
  QN_Tool* Find(std::string_view name) const;

  /// Also those that have no name in the list, and those that were withdrawn.
  const std::vector<std::unique_ptr<QN_Tool>>& All() const { return tools_; }

  QN_Tool* Active() const { return active_; }
  /// Both tools hear of it. Either may choose yet another tool meanwhile; the latest choice holds.
  void Activate(QN_Tool* tool);

  /// Withdraws every tool of a plug-in.
  void Reset();

 private:
  std::vector<std::unique_ptr<QN_Tool>> tools_;
  QN_Tool* active_ = nullptr;
};

}  // namespace host
