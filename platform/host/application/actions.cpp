/*
 * Keeps commands that are given as callback records, finds them by name or alias, and calls them
 * to edit, run or finish a step. Edit and Run make their call inside a Running scope, which then
 * frees the parameter stores made meanwhile and restores the unattended flag.
 */
#include "platform/host/application/actions.h"

#include <utility>

#include "platform/host/base/strings.h"

namespace {

std::string TextOf(void (*write)(void* clientData, QS_ByteString* out), void* clientData) {
  QS_ByteString text;
  if (write) write(clientData, &text);
  return text.bytes;
}

}  // namespace

QN_ActionCommand::QN_ActionCommand(const _qn_action_callbacks_& record)
    : callbacks(record), name(TextOf(record.name, record.clientData)), alias(TextOf(record.alias, record.clientData)) {}

std::u16string QN_ActionCommand::Title() const {
  QS_WideString title;
  if (callbacks.title && callbacks.title(callbacks.clientData, nullptr, &title)) return title.text;
  // Widens the name byte by byte, which suits ASCII names.
  return std::u16string(name.begin(), name.end());
}

namespace host {

/// A scope for one call into a command. The parameter stores that the command makes go with it.
class Actions::Running {
 public:
  // Scopes can nest: if 2 stores exist at the start, the end drops those from index 2 on and
  // leaves the outer call its own.
  Running(Actions& actions, bool unattended)
      : actions_(actions),
        firstStore_(actions.stores_.size()),
        outer_(std::exchange(actions.unattended_, unattended)) {}
  ~Running() {
    actions_.stores_.resize(firstStore_);
    actions_.unattended_ = outer_;
  }

 private:
  Actions& actions_;
  const size_t firstStore_;
  const bool outer_;
};

QN_ActionCommand* Actions::Add(const _qn_action_callbacks_* callbacks) {
  if (!callbacks) return nullptr;
  return commands_.emplace_back(std::make_unique<QN_ActionCommand>(*callbacks)).get();
}

void Actions::Remove(QN_ActionCommand* command) {
  std::erase_if(commands_, [&](const auto& one) { return one.get() == command; });
}

QN_ActionCommand* Actions::Find(std::string_view name) const {
  // Of two registered commands with the same name, the one added first wins.
  for (const auto& command : commands_)
    if (command->registered && (command->name == name || command->alias == name)) return command.get();
  return nullptr;
}

bool Actions::Edit(ActionStep& step, QN_Window* parent) {
  const QN_ActionCommand* command = Find(step.command);
  if (!command || !command->callbacks.settings) return false;
  const Running running(*this, false);
  return command->callbacks.settings(command->callbacks.clientData, &step, parent) != 0;
}

std::optional<ActionStatus> Actions::Run(ActionStep& step, bool interactive) {
  const QN_ActionCommand* command = Find(step.command);
  if (!command || !command->callbacks.execute || !command->IsEnabled()) return std::nullopt;
  // A copy, since execute may remove its own command, and afterRun is still to be called then.
  const _qn_action_callbacks_ callbacks = command->callbacks;
  const Running running(*this, !interactive);
  uint32_t status = 0;
  const int done = callbacks.execute(callbacks.clientData, &step, interactive, &status);
  // An interactive step that opened something is not over yet, so its afterRun waits for Finish.
  if (callbacks.afterRun && (status != kActionOpened || !interactive)) callbacks.afterRun(callbacks.clientData);
  // A command that gives up early may leave the status as it was, so its answer counts then.
  return status ? static_cast<ActionStatus>(status) : done ? kActionDone : kActionFailed;
}

void Actions::Finish(const ActionStep& step) {
  const QN_ActionCommand* command = Find(step.command);
  if (command && command->callbacks.afterRun) command->callbacks.afterRun(command->callbacks.clientData);
}

// The store has its own allocation, so its address holds while the vector grows.
QN_ActionData* Actions::NewStore() { return stores_.emplace_back(std::make_unique<QN_ActionData>()).get(); }

// Ends every pointer from Add, Find and NewStore, so no step may be running.
void Actions::Reset() {
  commands_.clear();
  stores_.clear();
}

}  // namespace host
