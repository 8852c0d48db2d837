/*
 * Rebuilds a content stream by walking the steps that were read together with the planned events.
 * Write alternates between the events of a slot and the step behind it; both append to out_, while
 * copied_ tells how far the read bytes are dealt with, so untouched bytes are copied late and in
 * long runs. The interpreter follows the content as it was read, dropped steps included, and the
 * flags record where the output differs from it. A writer serves for one Write, since its cursors
 * are not reset.
 */
#include "platform/host/content/content_writer.h"

#include <cmath>
#include <utility>

#include "platform/host/content/content_syntax.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/syntax.h"

namespace host {

// `read` is kept by reference and must outlive the writer. objects_ receives the addresses of
// names_ and out_, which are therefore declared before it.
ContentWriter::ContentWriter(QPD_PageObjectHolder* list, const ReadContent& read)
    : list_(list),
      read_(read),
      plan_(*list, read),
      lexer_(*read.bytes),
      interpreter_(list->Document(), list->Resources(), read),
      names_(list),
      objects_(&names_, list->IsPage(), &out_) {}

std::string ContentWriter::Write() {
  // Here nothing that was read is kept, and a second writer starts from empty content. The
  // temporary lives until the full expression ends, so the reference to it holds during the inner
  // Write.
  if (plan_.BreaksPath()) return ContentWriter(list_, ReadContent()).Write();
  NameProperties();
  const auto steps = static_cast<uint32_t>(plan_.Steps().size());
  // Slot i lies before step i, so n steps have n + 1 slots, and the last one is written after the
  // loop.
  for (uint32_t i = 0; i < steps; ++i) {
    WriteEvents(i);
    WriteStep(i);
  }
  WriteEvents(steps);
  CopyUpTo(static_cast<uint32_t>(read_.bytes->size()));
  if (!isWrapped_) return std::move(out_);
  BreakLine();
  // One Q for each state the content left open, and one for the q in front: with two left open,
  // three are written.
  for (size_t i = 0; i <= interpreter_.Saved().size(); ++i) out_ += "Q\n";
  return "q\n" + out_;
}

// Moves properties with references into the resources, since content streams cannot hold these.
void ContentWriter::NameProperties() {
  MarkList known;
  for (const QPD_PageObject* object : list_->Objects()) {
    // A run of objects with equal mark lists is handled once.
    if (!object->marks || object->marks == known) continue;
    known = object->marks;
    for (const MarkItem& item : *known) {
      const bool isNamed = item->Parameters() == QPD_ContentMarkItem::kNamed;
      if (!isNamed && !item->HasReferences()) continue;
      if (!isNamed) list_->Document()->Add(item->Properties());
      const Resource list{isNamed ? item->Name() : "MC", item->Properties()};
      item->KeepInResources(names_.NameOf("Properties", list));
    }
  }
}

void ContentWriter::WriteEvents(uint32_t slot) {
  const std::vector<WritePlan::Event>& events = plan_.Events();
  // A single cursor runs through the events, so the plan must give them in ascending order of
  // slots. Without an event nothing is copied yet; the bytes wait for the next change.
  if (nextEvent_ == events.size() || events[nextEvent_].slot != slot) return;
  const std::vector<ContentStep>& steps = plan_.Steps();
  CopyUpTo(slot < steps.size() ? steps[slot].begin : static_cast<uint32_t>(read_.bytes->size()));
  BreakLine();
  for (; nextEvent_ < events.size() && events[nextEvent_].slot == slot; ++nextEvent_) {
    const WritePlan::Event& event = events[nextEvent_];
    const bool isNew = event.object || event.isAroundNew;
    // The order matters: the state of new objects is given up before copied text resumes, and text
    // is left before BeginNew, whose Q may not stand between BT and ET.
    if (!isNew) EndNew();
    if (event.isInText && hasLeftText_) ReturnToText(slot);
    if (!event.isInText && interpreter_.IsInText() && !hasLeftText_) LeaveText();
    if (isNew) BeginNew();
    if (event.object)
      objects_.Write(*event.object);
    else
      WriteMark(event);
  }
  EndNew();
  if (hasLeftText_) ReturnToText(slot);
}

void ContentWriter::WriteMark(const WritePlan::Event& event) {
  // The frame is settled before the operator is written, so the change of frame falls outside the
  // mark.
  if (event.isAroundNew) event.sharesFrame ? objects_.Enter(event.frame) : objects_.Leave();
  if (event.kind == WritePlan::Event::kBeginMark)
    event.mark->AppendOperator(&out_);
  else
    out_ += "EMC";
  out_ += '\n';
}

void ContentWriter::BeginNew() {
  if (isAmongNew_) return;
  isAmongNew_ = true;
  const std::vector<WritePlan::Event>& events = plan_.Events();
  const StatePtr inForce = interpreter_.State();
  const uint32_t slot = events[nextEvent_].slot;
  // Looks ahead over the rest of the slot, so that one decision holds for the whole run: a single
  // object or mark that the state in force cannot lead to moves the run outside.
  for (size_t i = nextEvent_; i < events.size() && events[i].slot == slot && !isOutside_; ++i) {
    const WritePlan::Event& event = events[i];
    // For a mark the frame of its objects is compared, since these can stand in another slot.
    isOutside_ = event.object ? !objects_.CanReach(*inForce, *event.object->state)
                              : event.sharesFrame && !Frame::Holds(inForce->frame.get(), event.frame.get());
  }
  if (!isOutside_) return objects_.Begin(inForce);
  isWrapped_ = true;
  // The extra Q closes the q that Write puts in front of everything, so the new objects start from
  // the default state.
  for (size_t i = 0; i <= interpreter_.Saved().size(); ++i) out_ += "Q\n";
  objects_.Begin(std::make_shared<const GraphicsState>());
}

// After a run outside, this rebuilds the stack that BeginNew closed. With two saved states it
// writes q, the first state, q, the second state, q, and then the current state: three q for the
// three Q. The copied Q operators that follow thus find what they expect.
void ContentWriter::EndNew() {
  if (!isAmongNew_) return;
  isAmongNew_ = false;
  objects_.Leave();
  if (!isOutside_) return;
  isOutside_ = false;
  out_ += "q\n";
  StatePtr around = std::make_shared<const GraphicsState>();
  for (const StatePtr saved : interpreter_.Saved()) {
    objects_.WriteChange(*around, *saved);
    out_ += "q\n";
    around = saved;
  }
  objects_.WriteChange(*around, *interpreter_.State());
}

void ContentWriter::LeaveText() {
  out_ += "ET\n";
  hasLeftText_ = true;
}

void ContentWriter::ReturnToText(uint32_t slot) {
  out_ += "BT\n";
  hasLeftText_ = false;
  // BT resets the text and line matrices, but they need restoring only if something uses them
  // before they are set again.
  if (!NeedsLine(slot)) return;
  const TextPlace& place = interpreter_.Place();
  ObjectWriter::WritePlace(&out_, {place.matrix, place.lineX, place.lineY});
  // The output now stands at the start of the line, while the interpreter may be further along it.
  // CatchUp closes that gap before the next show.
  shownX_ = shownY_ = 0;
  lags_ = true;
}

// The first operator that matters decides: a show or a relative move needs the old line, whereas a
// new matrix, ET or BT makes it irrelevant.
bool ContentWriter::NeedsLine(uint32_t slot) const {
  const std::vector<ContentStep>& steps = plan_.Steps();
  for (; slot < steps.size(); ++slot) {
    const Operator code = steps[slot].code;
    if (code == Operator::kTextMatrix || code == Operator::kEndText || code == Operator::kBeginText) return false;
    if (IsShow(code) || IsTextMove(code)) return true;
  }
  return false;
}

void ContentWriter::WriteStep(uint32_t index) {
  const ContentStep& step = plan_.Steps()[index];
  // The lexer must advance once for each step, marks included, or Apply would read the operands of
  // another operator.
  if (plan_.NeedsState()) lexer_.NextOperator();
  if (IsMark(step.code)) return SkipStep(step);
  if (step.code == Operator::kInlineImage && !plan_.IsDropped(index)) EndImage(step);
  // An operator that paints a path without having one is left out. It shows nothing, but strict readers want a mark
  // around it.
  if (IsPathPainting(step.code) && step.code != Operator::kEndPath && !step.isInsidePath) DropObject(index);
  if (!plan_.NeedsState()) return;
  // Viewers ignore a Q without a saved state, but it would break out of a wrapped content.
  const bool isTooMany = step.code == Operator::kRestore && interpreter_.Saved().empty();
  if (plan_.IsDropped(index))
    DropObject(index);
  else if (isTooMany)
    SkipStep(step);
  else if (lags_)
    CatchUp(step);
  // Applied last, so that the code above sees the state before the step. Dropped steps are applied
  // too, which moves the interpreter's place past text that the output lacks.
  interpreter_.Apply(lexer_);
}

void ContentWriter::EndImage(const ContentStep& step) {
  // An image without its end gets one, or what is written behind it would be read as image data.
  if (!IsCutOff(read_.bytes->substr(step.begin, step.end - step.begin))) return;
  CopyUpTo(step.end);
  BreakLine();
  out_ += "EI\n";
}

void ContentWriter::DropObject(uint32_t index) {
  const ContentStep& step = plan_.Steps()[index];
  // Text cannot just be skipped, because it also moves the place of the text after it.
  if (IsShow(step.code)) return DropText(step);
  SkipStep(step);
  // The path stays and is ended without being painted: it may clip what follows, and other operators may stand in it.
  if (IsPathPainting(step.code) && !step.isPurePath) {
    BreakLine();
    out_ += "n\n";
  }
}

void ContentWriter::DropText(const ContentStep& step) {
  if (const TextState& text = interpreter_.State()->text; text.Clips()) {
    // The text stays, but invisible, since it goes on clipping what follows.
    CopyUpTo(step.begin);
    AppendWord(&out_, "7 Tr\n");
    CopyUpTo(step.end);
    AppendNumber(&out_, text.renderMode);
    AppendWord(&out_, "Tr\n");
    return;
  }
  const bool movesLine = IsShowOnNextLine(step.code);
  // Remembers where the output stands before the first dropped text. Further dropped texts on the
  // line leave this alone, so their widths add up to one gap.
  if (!lags_ && !movesLine) {
    const TextPlace& place = interpreter_.Place();
    shownX_ = place.shiftX;
    shownY_ = place.shiftY;
  }
  SkipStep(step);
  BreakLine();
  // A show that also moves to the next line must still do so when its text goes; the output then
  // stands at the start of that line.
  AppendLineMove(&out_, lexer_);
  if (movesLine) shownX_ = shownY_ = 0;
  lags_ = true;
}

// Puts the next text into its place when the text before it on the line is gone.
void ContentWriter::CatchUp(const ContentStep& step) {
  // These operators set the place from the line or from a new matrix, not from the end of the last
  // text, so the gap no longer counts.
  if (IsTextMove(step.code) || step.code == Operator::kTextMatrix || step.code == Operator::kBeginText ||
      IsShowOnNextLine(step.code)) {
    lags_ = false;
    return;
  }
  if (!IsShow(step.code)) return;
  lags_ = false;
  const TextPlace& place = interpreter_.Place();
  const TextState& text = interpreter_.State()->text;
  const bool isVertical = text.font && text.font->IsVertical();
  const double gap = isVertical ? place.shiftY - shownY_ : place.shiftX - shownX_;
  // A number n in TJ moves by -n / 1000 of the font size, scaled horizontally unless the font is
  // vertical. At size 10, scale 1 and a gap of 25 the unit is 0.01 and the number is -2500.
  const double unit = text.size * (isVertical ? 1 : text.horizontalScale) / 1000;
  // Avoids a needless operator for no gap, and a division by zero for size or scale 0.
  if (std::abs(gap) < 1e-9 || std::abs(unit) < 1e-12) return;
  CopyUpTo(step.begin);
  BreakLine();
  out_ += '[';
  AppendNumber(&out_, -gap / unit);
  out_ += "] TJ\n";
}

void ContentWriter::CopyUpTo(uint32_t place) {
  // Places that were already passed are ignored, so no byte is written twice and callers may ask
  // freely.
  if (place <= copied_) return;
  out_.append(*read_.bytes, copied_, place - copied_);
  copied_ = place;
}

void ContentWriter::SkipStep(const ContentStep& step) {
  CopyUpTo(step.begin);
  copied_ = std::max(copied_, step.end);
  // The blank behind the step stays if the output needs it as a separator; otherwise it goes along
  // with the step.
  if (!out_.empty() && !IsSpace(out_.back())) return;
  while (copied_ < read_.bytes->size() && IsSpace((*read_.bytes)[copied_])) ++copied_;
}

// Begins a new line. Nothing else is safe, since what was copied may end in a comment.
void ContentWriter::BreakLine() {
  if (!out_.empty() && out_.back() != '\n' && out_.back() != '\r') out_ += '\n';
}

}  // namespace host
