// Action commands, and the parameters that the steps of an action sequence keep for them.
//
// A step holds dictionaries of parameters by key path. A command never sees a step itself: it makes a parameter store,
// loads the step into it, changes dictionaries there, and saves those that the step shall keep.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/interface/records.h"

struct QN_ActionCommand {
  explicit QN_ActionCommand(const _qn_action_callbacks_& callbacks);

  _qn_action_callbacks_ callbacks;
  std::string name;
  std::string alias;
  /// True when the command can be found by its name and alias.
  bool registered = false;

  std::u16string Title() const;
  bool IsEnabled() const { return !callbacks.isEnabled || callbacks.isEnabled(callbacks.clientData) != 0; }
};

struct QN_ActionDict {
  struct Text {
    std::u16string text;
    int kind = 5;  // 4: a path
    bool operator==(const Text&) const = default;
  };
  using Value = std::variant<bool, int, Text>;

  std::map<std::string, Value, std::less<>> values;

  template <typename Type>
  const Type* Get(std::string_view key) const {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : std::get_if<Type>(&found->second);
  }
};

namespace host {

using KeyPath = std::vector<std::u16string>;

/// One step of an action sequence. Its address is the `actionData` of the command's procedures.
struct ActionStep {
  std::string command;
  std::map<KeyPath, QN_ActionDict> parameters;

  /// The dictionary where commands keep their parameters.
  QN_ActionDict& Parameters() { return parameters[{u""}]; }
};

}  // namespace host

struct QN_ActionData {
  host::ActionStep* step = nullptr;
  std::map<host::KeyPath, QN_ActionDict> dictionaries;
};

namespace host {

class Actions {
 public:
  QN_ActionCommand* Add(const _qn_action_callbacks_* callbacks);
  void Remove(QN_ActionCommand* command);
  /// The registered command with that name or alias; null when there is none.
  QN_ActionCommand* Find(std::string_view name) const;
  const std::vector<std::unique_ptr<QN_ActionCommand>>& Commands() const { return commands_; }

  /// Lets the user edit the parameters of the step. False when the user cancelled.
  bool Edit(ActionStep& step, QN_Window* parent);
  /// Runs the step on the active document; `interactive` says that a user is there to be asked. Nothing for an unknown
  /// or disabled command.
  std::optional<ActionStatus> Run(ActionStep& step, bool interactive);
  /// Called when the user is done with what an interactive step has opened (`kActionOpened`).
  void Finish(const ActionStep& step);
  /// True while a step runs with nobody to be asked.
  bool IsUnattended() const { return unattended_; }

  /// Makes a parameter store, which lasts until the present step ends.
  QN_ActionData* NewStore();

  void Reset();

 private:
  class Running;

  std::vector<std::unique_ptr<QN_ActionCommand>> commands_;
  std::vector<std::unique_ptr<QN_ActionData>> stores_;
  bool unattended_ = false;
};

}  // namespace host
