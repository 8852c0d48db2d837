// Writes a changed list as content.
//
// Operators that still say what the list says are copied byte for byte; marks are written anew around them. Objects
// that were added, moved or changed are written with their whole state, and what follows them stays where it was.
#pragma once

#include <string>

#include "platform/host/content/content_interpreter.h"
#include "platform/host/content/list_resources.h"
#include "platform/host/content/object_writer.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/write_plan.h"

namespace host {

class ContentWriter {
 public:
  /// `read` is what the list was read from; without content every object is written anew.
  ContentWriter(QPD_PageObjectHolder* list, const ReadContent& read);

  std::string Write();

 private:
  void NameProperties();

  // Writes the marks and objects that stand in a slot.
  void WriteEvents(uint32_t slot);
  void WriteMark(const WritePlan::Event& event);
  void BeginNew();
  void EndNew();
  void LeaveText();
  void ReturnToText(uint32_t slot);
  bool NeedsLine(uint32_t slot) const;

  // Writes a step of the content that was read.
  void WriteStep(uint32_t index);
  void EndImage(const ContentStep& step);
  void DropObject(uint32_t index);
  void DropText(const ContentStep& step);
  void CatchUp(const ContentStep& step);
  void CopyUpTo(uint32_t place);
  void SkipStep(const ContentStep& step);
  void BreakLine();

  QPD_PageObjectHolder* list_;
  const ReadContent& read_;
  WritePlan plan_;
  ContentLexer lexer_;
  ContentInterpreter interpreter_;
  std::string out_;
  ListResources names_;
  ObjectWriter objects_;

  /// The place up to which everything was copied or left out.
  uint32_t copied_ = 0;
  size_t nextEvent_ = 0;

  bool hasLeftText_ = false;
  /// True when the text that is written lags behind what was read, because text was left out or interrupted.
  bool lags_ = false;
  double shownX_ = 0;
  double shownY_ = 0;

  bool isAmongNew_ = false;
  /// True while all saved states are closed, to write what cannot stand inside them.
  bool isOutside_ = false;
  /// True once all saved states had to be closed. The whole content then stands in a state of its own.
  bool isWrapped_ = false;
};

}  // namespace host
