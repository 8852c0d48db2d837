// What a person does in the editor's window with mouse and keyboard. Tests and the terminal work the editor through
// these moves, and its dialogs and panels through `Kivra::Person`.
//
// What waits to be painted is painted before each move, since nobody is faster than the screen.
#pragma once

#include <string>
#include <vector>

#include "platform/host/application/application.h"
#include "platform/kivra/dialog.h"

namespace host {

/// The moves work on the editor that exists.
class Moves {
 public:
  /// Handles all waiting messages; what was marked is painted.
  static void Paint();

  // These move and press the mouse on the pages. Points are in page space.
  static void MoveTo(QN_PageView& pageView, float x, float y);
  static void PressButton(QN_PageView& pageView, float x, float y);
  static void ReleaseButton(QN_PageView& pageView, float x, float y);
  static void Click(QN_PageView& pageView, float x, float y);
  static void RightClick(QN_PageView& pageView, float x, float y);
  static void Drag(QN_PageView& pageView, FloatPoint from, FloatPoint to);

  /// Presses and releases a key in what has the focus, else in the active document's view. `modifiers` are those of
  /// the UI library.
  static void PressKey(int virtualKey, uint32_t modifiers = 0);

  /// The visible dialogs and panels, oldest first. Those in the windows of documents that are not active cannot be
  /// seen.
  static std::vector<Kivra::Dialog*> ShownDialogs();
};

/// Holds Shift and Control down for a scope, as far as `modifiers` of the UI library name them.
class HeldKeys {
 public:
  explicit HeldKeys(uint32_t modifiers) : modifiers_(modifiers) { Hold(true); }
  ~HeldKeys() { Hold(false); }
  HeldKeys(const HeldKeys&) = delete;
  HeldKeys& operator=(const HeldKeys&) = delete;

 private:
  void Hold(bool down) const;

  uint32_t modifiers_;
};

}  // namespace host
