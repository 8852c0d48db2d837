/*
 * Plays the part of a desktop in memory: keys, mouse, cursors, one fixed screen and a queue of
 * user steps. The host or a test sets the state and the handlers, and the Windows functions report
 * it. A waiting dialog draws on the queue through TakeStep. The state belongs to the whole
 * process, so keys and handlers stay set until a caller changes them.
 */
#include "platform/windows/desktop.h"

#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <set>
#include <utility>

#include "platform/windows/files.h"
#include "platform/windows/mfc.h"

struct Cursor {
  int id;
};

namespace {

constexpr RECT kScreen{0, 0, 1920, 1080};
constexpr int kTaskBarHeight = 40;

std::set<int> keysDown;
POINT mouse;

std::deque<std::function<void()>>& Steps() {
  static std::deque<std::function<void()>> steps;
  return steps;
}

std::function<void()>& UnexpectedDialogHandler() {
  static std::function<void()> handler;
  return handler;
}

std::function<bool(const std::u16string&)>& QuestionHandler() {
  static std::function<bool(const std::u16string&)> handler;
  return handler;
}

/// The loaded cursors by module and id. A cursor of a module is loaded once until it is destroyed.
std::map<std::pair<HINSTANCE, int>, std::unique_ptr<Cursor>>& Cursors() {
  // The map is never destroyed, so static objects can still use their cursors while the process
  // ends.
  static auto* cursors = new std::map<std::pair<HINSTANCE, int>, std::unique_ptr<Cursor>>;
  return *cursors;
}

bool HasCursor(HINSTANCE module, int id) {
  if (module) return std::find(module->cursors.begin(), module->cursors.end(), id) != module->cursors.end();
  return id == IDC_ARROW || id == IDC_WAIT || id == IDC_SIZENWSE || id == IDC_SIZENESW;
}

HCURSOR& TheCursor() {
  static HCURSOR cursor = LoadCursorW(nullptr, IDC_ARROW);
  return cursor;
}

}  // namespace

// As 16 bits, -128 is 0xFF80: both a test for a negative value and one with 0x8000 see the key as
// down. The lowest bit, which tells of a toggled key, stays 0.
int16_t GetKeyState(int virtualKey) { return keysDown.count(virtualKey) ? -128 : 0; }

void windows::SetKeyDown(int virtualKey, bool down) {
  if (down)
    keysDown.insert(virtualKey);
  else
    keysDown.erase(virtualKey);
}

void windows::QueueStep(std::function<void()> step) { Steps().push_back(std::move(step)); }

bool windows::TakeStep() {
  if (Steps().empty()) return false;
  // The step leaves the queue before it runs. It may open a dialog that calls TakeStep itself, and
  // that dialog must get the next step, not this one again.
  const std::function<void()> step = std::move(Steps().front());
  Steps().pop_front();
  step();
  return true;
}

size_t windows::CountSteps() { return Steps().size(); }

void windows::ForgetSteps() { Steps().clear(); }

void windows::OnUnexpectedDialog(std::function<void()> handler) { UnexpectedDialogHandler() = std::move(handler); }

void windows::TellUnexpectedDialog() {
  if (UnexpectedDialogHandler()) UnexpectedDialogHandler()();
}

void windows::OnQuestion(std::function<bool(const std::u16string&)> handler) { QuestionHandler() = std::move(handler); }

bool windows::MayWriteTo(const std::u16string& path) {
  if (!PathFileExistsW(path.c_str())) return true;
  const std::u16string question = PathFindFileNameW(path.c_str());
  // The question shows the file name only: "Z:\tmp\a.pdf" asks about "a.pdf".
  return QuestionHandler() && QuestionHandler()(question + u" already exists. Do you want to replace it?");
}

bool GetCursorPos(POINT* point) {
  if (point) *point = mouse;
  return point;
}

bool SetCursorPos(int x, int y) {
  mouse = {x, y};
  return true;
}

HCURSOR LoadCursorW(HINSTANCE module, int id) {
  // Checked before the map is touched, since the lookup below would leave an empty entry for an
  // unknown id.
  if (!HasCursor(module, id)) return nullptr;
  std::unique_ptr<Cursor>& cursor = Cursors()[{module, id}];
  if (!cursor) cursor.reset(new Cursor{id});
  return cursor.get();
}

HCURSOR GetCursor() { return TheCursor(); }

HCURSOR SetCursor(HCURSOR cursor) { return std::exchange(TheCursor(), cursor); }

bool DestroyCursor(HCURSOR cursor) {
  for (auto loaded = Cursors().begin(); loaded != Cursors().end(); ++loaded) {
    // An entry without a module is a system cursor, which cannot be destroyed; the result is then
    // false.
    if (loaded->second.get() != cursor || !loaded->first.first) continue;
    // The erasure below frees the cursor, so GetCursor must no longer return it.
    if (TheCursor() == cursor) TheCursor() = nullptr;
    Cursors().erase(loaded);
    return true;
  }
  return false;
}

int windows::CursorId(HCURSOR cursor) { return cursor ? cursor->id : 0; }

COLORREF GetSysColor(int index) { return index == COLOR_HIGHLIGHTTEXT ? RGB(255, 255, 255) : RGB(0, 0, 0); }

HMONITOR MonitorFromWindow(HWND, DWORD) {
  // Only the address counts: it gives one handle that is not null, the same for every window.
  static char theMonitor;
  return reinterpret_cast<HMONITOR>(&theMonitor);
}

bool GetMonitorInfoW(HMONITOR monitor, MONITORINFO* info) {
  // The caller has to fill in cbSize first; otherwise the call fails and leaves the structure as
  // it was.
  if (!monitor || !info || info->cbSize != sizeof(MONITORINFO)) return false;
  info->rcMonitor = info->rcWork = kScreen;
  // The work area ends at 1080 - 40 = 1040, above the task bar.
  info->rcWork.bottom -= kTaskBarHeight;
  return true;
}
