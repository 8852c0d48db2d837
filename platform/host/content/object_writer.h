// Writes page objects so that each looks as it does by its own operators alone, wherever it stands.
//
// Objects with the same surroundings share them: clips and matrices are written once for a run of such objects, and of
// the rest of the state only what changes from one to the next.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/image_object.h"
#include "platform/host/content/page_object.h"
#include "platform/host/content/resource_names.h"
#include "platform/host/content/text_place.h"

namespace host {

class ObjectWriter {
 public:
  /// `isPage` is true when fields that nobody has set have their default value. In a form they are inherited.
  ObjectWriter(ResourceNames* names, bool isPage, std::string* out);

  /// False when no operator leads from one state to the other, only Q: matrices and clips cannot be taken back.
  bool CanReach(const GraphicsState& from, const GraphicsState& to) const;
  /// Sets the state that is in force in front of the next objects.
  void Begin(StatePtr inForce);

  void Write(const QPD_PageObject& object);
  /// Opens the surroundings that the following objects have in common.
  void Enter(const FramePtr& frame);
  /// Closes what `Enter` has opened.
  void Leave();

  /// Appends the operators that lead from one state to another.
  void WriteChange(const GraphicsState& from, const GraphicsState& to);

  /// Writes matrix and line of a text behind its BT.
  static void WritePlace(std::string* out, const TextPlace& place);

 private:
  /// Writes the way from one frame to the other. True when the fields of the state are the same afterwards.
  bool WriteFrames(const Frame* from, const Frame* to);
  void WriteFrame(const Frame& frame);
  void WriteClipText(const Frame& frame);
  void WriteFields(const GraphicsState& from, const GraphicsState& to, bool isKnown);
  void WriteTextFields(const TextState& text, uint32_t fields);
  /// The fields whose values differ.
  static uint32_t Differences(const GraphicsState& from, const GraphicsState& to);
  void WriteColor(const Color* color, bool stroke);
  void WritePath(const ContentBytes& path);
  void WriteInlineImage(const QPD_Image& image);
  void WriteLine(std::string_view text);

  ResourceNames* names_;
  const bool isPage_;
  std::string* out_;
  /// A state that q has saved, to write objects in other surroundings.
  struct Level {
    FramePtr frame;
    StatePtr savedState;
    bool wasKnown;
  };
  void OpenLevel(const FramePtr& frame);
  void CloseLevel();

  std::vector<Level> levels_;
  /// The surroundings that are open now.
  FramePtr frame_;
  /// The state that is in force now. An external state can have set any field: then nothing is known of them.
  StatePtr state_;
  bool isKnown_ = true;
};

}  // namespace host
