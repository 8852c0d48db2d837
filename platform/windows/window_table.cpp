#include "platform/windows/window_table.h"

#include <map>

namespace windows {
namespace {

struct Table {
  std::map<HWND, std::unique_ptr<Window>> windows;
  uintptr_t lastHandle = 0x10000;
};

// The table of all windows. It is never destroyed, since objects with windows may go later than any static object.
Table& TheTable() {
  static Table* table = new Table;
  return *table;
}

}  // namespace

Window* Find(HWND window) {
  auto& windows = TheTable().windows;
  const auto found = windows.find(window);
  return found == windows.end() ? nullptr : found->second.get();
}

Window& Add(std::unique_ptr<Window> window) {
  Table& table = TheTable();
  table.lastHandle += 16;
  window->handle = reinterpret_cast<HWND>(table.lastHandle);
  if (Window* parent = Find(window->parent)) parent->children.push_back(window->handle);
  return *(table.windows[window->handle] = std::move(window));
}

void Remove(HWND window) {
  const Window* removed = Find(window);
  if (!removed) return;
  if (Window* parent = Find(removed->parent)) std::erase(parent->children, window);
  TheTable().windows.erase(window);
}

std::vector<HWND> AllWindows() {
  std::vector<HWND> handles;
  for (const auto& [handle, window] : TheTable().windows) handles.push_back(handle);
  return handles;
}

}  // namespace windows
