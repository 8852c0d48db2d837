/*
 * Keeps the list of tools and switches between them. Entries are never erased from tools_: Remove
 * only empties and unregisters them, so a pointer from Add lives as long as the list does.
 */
#include "platform/host/application/tools.h"

#include <iterator>
#include <utility>

namespace host {
namespace {

// The order matters: the first one is the fallback in Remove, and Reset spares as many tools as
// stand here.
constexpr const char* kOwnTools[] = {"Hand", "Select Text", "PageEditor_SelectTool"};

}  // namespace

Tools::Tools() {
  for (const char* name : kOwnTools) Add(name, nullptr)->registered = true;
  active_ = tools_.front().get();
}

QN_Tool* Tools::Add(std::string_view name, const _qn_tool_callbacks_* callbacks) {
  tools_.push_back(std::make_unique<QN_Tool>());
  QN_Tool* tool = tools_.back().get();
  tool->name = name;
  if (callbacks) tool->callbacks = *callbacks;
  return tool;
}

void Tools::Remove(QN_Tool* tool) {
  if (!tool) return;
  tool->callbacks = {};
  tool->registered = false;
  if (active_ == tool) active_ = tools_.front().get();
}

QN_Tool* Tools::Find(std::string_view name) const {
  for (const auto& tool : tools_)
    if (tool->registered && tool->name == name) return tool.get();
  return nullptr;
}

void Tools::Activate(QN_Tool* tool) {
  if (!tool || tool == active_) return;
  // The new tool is set before the old one is told. If deactivate activates a third tool, active_
  // no longer equals `tool`, and its activate is skipped.
  const QN_Tool* old = std::exchange(active_, tool);
  if (old->callbacks.deactivate) old->callbacks.deactivate(old->callbacks.clientData);
  if (active_ == tool && tool->callbacks.activate) tool->callbacks.activate(tool->callbacks.clientData);
}

void Tools::Reset() {
  for (size_t i = std::size(kOwnTools); i < tools_.size(); ++i) Remove(tools_[i].get());
}

}  // namespace host
