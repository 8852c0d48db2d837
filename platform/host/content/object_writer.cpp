/*
 * Turns page objects into content operators that carry their state with them. Write closes and
 * opens q levels until the frames match, writes the fields that differ from the state in force,
 * and then paints. The members levels_, frame_, state_ and isKnown_ together describe what is in
 * force at the end of the output, so they have to change along with each q, Q and field that is
 * written. Leave must follow the last object, or its levels stay open.
 */
#include "platform/host/content/object_writer.h"

#include <utility>
#include <vector>

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/shading_object.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdf/object.h"

namespace host {

ObjectWriter::ObjectWriter(ResourceNames* names, bool isPage, std::string* out)
    : names_(names), isPage_(isPage), out_(out) {
  // Until Begin is called again, the output is taken to start from a default state.
  Begin(std::make_shared<const GraphicsState>());
}

bool ObjectWriter::CanReach(const GraphicsState& from, const GraphicsState& to) const {
  // Fields that a form has not set come from outside, and no operator brings these values back.
  const bool isInherited = !isPage_ && (from.set & ~to.set);
  return !isInherited && Frame::Holds(from.frame.get(), to.frame.get());
}

// Levels that are open stay as they are, so this belongs where none is open: a later Q would bring
// back the older state.
void ObjectWriter::Begin(StatePtr inForce) {
  state_ = std::move(inForce);
  frame_ = state_->frame;
  isKnown_ = true;
}

// Levels are closed until the open frame is the wanted one or encloses it. The frame given to
// Begin has no level of its own that could be closed, so it must enclose all frames that are
// entered.
void ObjectWriter::Enter(const FramePtr& frame) {
  while (!levels_.empty() && !Frame::Holds(frame_.get(), frame.get())) CloseLevel();
  // Opens a level even though no frame is missing. The fields written next then end with its Q and
  // do not reach what follows.
  if (levels_.empty() && Frame::AreSame(frame_.get(), frame.get())) return OpenLevel(frame);
  // A long way is gone by halves, so that what the next objects share with this one is not written again.
  constexpr uint32_t kShortWay = 8;
  while (!Frame::AreSame(frame_.get(), frame.get())) {
    // No frame at all counts as depth 0.
    const uint32_t present = frame_ ? frame_->depth : 0;
    const uint32_t missing = frame->depth - present;
    // From depth 0 to 20, 20 frames are missing, so the first level ends at 10. Then 10 are
    // missing and the next ends at 15. The last 5 are a short way and go into one level, up to 20.
    const uint32_t next = missing > kShortWay ? present + missing / 2 : frame->depth;
    // Walks outwards from the wanted frame to the one at that depth.
    const FramePtr* stop = &frame;
    while ((*stop)->depth > next) stop = &(*stop)->outer;
    OpenLevel(*stop);
  }
}

void ObjectWriter::OpenLevel(const FramePtr& frame) {
  // Taken before the frames are written, since Q brings back what was in force at the q.
  levels_.push_back({frame_, state_, isKnown_});
  *out_ += "q\n";
  // Once unknown, the fields stay unknown through further levels, until Write has written them or
  // Q goes back to a known state.
  isKnown_ &= WriteFrames(frame_.get(), frame.get());
  frame_ = frame;
}

void ObjectWriter::CloseLevel() {
  *out_ += "Q\n";
  // Takes back in the members what Q takes back in the output.
  frame_ = std::move(levels_.back().frame);
  state_ = std::move(levels_.back().savedState);
  isKnown_ = levels_.back().wasKnown;
  levels_.pop_back();
}

void ObjectWriter::Leave() {
  while (!levels_.empty()) CloseLevel();
}

void ObjectWriter::Write(const QPD_PageObject& object) {
  // An empty mark paints nothing, so it must not disturb the levels that its neighbours share.
  if (object.Type() == kPageObjectEmptyMark) return;
  // In a form, fields that the object has not set come from outside, and only Q brings their values back.
  while (!isPage_ && !levels_.empty() && (state_->set & ~object.state->set)) CloseLevel();
  // Frames come before fields: an external state among them can set fields, and those of the
  // object have to win.
  Enter(object.state->frame);
  WriteFields(*state_, *object.state, isKnown_);
  // The next object is compared with this one, so a run of objects with equal states and frames
  // writes its fields once.
  state_ = object.state;
  isKnown_ = true;
  switch (object.Type()) {
    case kPageObjectText: {
      const auto& text = static_cast<const TextObject&>(object);
      *out_ += "BT\n";
      // BT sets the text matrix back to identity, so the place is written for each text, even when
      // it equals that of the last one.
      WritePlace(out_, text.Place());
      text.AppendShow(out_);
      *out_ += "\nET\n";
      break;
    }
    case kPageObjectPath: {
      const auto& path = static_cast<const PathObject&>(object);
      // The state is complete by now. No operator that changes it may stand between the building
      // of a path and its painting.
      WritePath(path.Operators());
      WriteLine(NameOf(path.Paint()));
      break;
    }
    case kPageObjectImage:
      AppendName(out_, names_->NameOf("XObject", static_cast<const ImageObject&>(object).Name()));
      WriteLine("Do");
      break;
    case kPageObjectForm:
      AppendName(out_, names_->NameOf("XObject", static_cast<const FormObject&>(object).Name()));
      WriteLine("Do");
      break;
    case kPageObjectShading:
      AppendName(out_, names_->NameOf("Shading", static_cast<const ShadingObject&>(object).Name()));
      WriteLine("sh");
      break;
    default:
      // What remains is an image whose data stands in the content itself, without a resource to
      // name.
      WriteInlineImage(*static_cast<const ImageObject&>(object).Image());
  }
}

// Writes no q, so the change lasts. It works only where CanReach is true, and it leaves the
// writer's own record of the state untouched.
void ObjectWriter::WriteChange(const GraphicsState& from, const GraphicsState& to) {
  const bool isKnown = WriteFrames(from.frame.get(), to.frame.get());
  WriteFields(from, to, isKnown);
}

bool ObjectWriter::WriteFrames(const Frame* from, const Frame* to) {
  std::vector<const Frame*> frames;
  // The chain leads from the innermost frame outwards, but the operators must come outermost
  // first, so the frames are collected here and written in reverse. If `from` is not met, the
  // whole chain is written.
  for (; to && !Frame::AreSame(from, to); to = to->outer.get()) frames.push_back(to);
  bool keepsFields = true;
  for (auto frame = frames.rbegin(); frame != frames.rend(); ++frame) {
    WriteFrame(**frame);
    // Matrices and path clips touch no field. An external state can set many, and a text clip
    // leaves its font behind.
    keepsFields &= (*frame)->kind == Frame::kMatrix || (*frame)->kind == Frame::kClipPath;
  }
  return keepsFields;
}

void ObjectWriter::WriteFrame(const Frame& frame) {
  switch (frame.kind) {
    case Frame::kMatrix:
      AppendMatrix(out_, frame.step);
      return WriteLine("cm");
    case Frame::kClipPath:
      WritePath(frame.path);
      // The n ends the path without painting it, so that only the clip remains.
      return WriteLine(frame.evenOdd ? "W* n" : "W n");
    case Frame::kClipText:
      return WriteClipText(frame);
    case Frame::kExternalState:
      AppendName(out_, names_->NameOf("ExtGState", frame.externalState));
      return WriteLine("gs");
  }
}

// Writes a text for its clip alone, since the text itself is an object of its own.
void ObjectWriter::WriteClipText(const Frame& frame) {
  constexpr uint32_t kAll = GraphicsState::kFont | GraphicsState::kCharSpace | GraphicsState::kWordSpace |
                            GraphicsState::kHorizontalScale | GraphicsState::kRise;
  *out_ += "BT\n7 Tr\n";
  // All texts share one BT and ET, because the clip takes effect at ET as the union of their
  // glyphs. With a pair for each text, only the area where they overlap would remain.
  for (const ClipText& text : frame.text) {
    WriteTextFields(text.state, kAll);
    AppendMatrix(out_, text.matrix);
    WriteLine("Tm");
    *out_ += text.show.View();
    // The stored operand tells the operator: an array goes with TJ, a plain string with Tj.
    WriteLine(text.show.View().front() == '[' ? "TJ" : "Tj");
  }
  *out_ += "ET\n";
  // Sets the text fields back, since the state of the surroundings must not keep what only the clip needed.
  WriteTextFields({}, kAll & ~GraphicsState::kFont);
  WriteLine("0 Tr");
}

uint32_t ObjectWriter::Differences(const GraphicsState& from, const GraphicsState& to) {
  uint32_t fields = 0;
  const auto compare = [&](uint32_t field, const auto& a, const auto& b) { fields |= a == b ? 0 : field; };
  compare(GraphicsState::kFill, from.fill, to.fill);
  compare(GraphicsState::kStroke, from.stroke, to.stroke);
  compare(GraphicsState::kLineWidth, from.lineWidth, to.lineWidth);
  compare(GraphicsState::kLineCap, from.lineCap, to.lineCap);
  compare(GraphicsState::kLineJoin, from.lineJoin, to.lineJoin);
  compare(GraphicsState::kMiterLimit, from.miterLimit, to.miterLimit);
  compare(GraphicsState::kFlatness, from.flatness, to.flatness);
  compare(GraphicsState::kDash, from.dash, to.dash);
  compare(GraphicsState::kIntent, from.intent, to.intent);
  compare(GraphicsState::kCharSpace, from.text.charSpace, to.text.charSpace);
  compare(GraphicsState::kWordSpace, from.text.wordSpace, to.text.wordSpace);
  compare(GraphicsState::kHorizontalScale, from.text.horizontalScale, to.text.horizontalScale);
  compare(GraphicsState::kLeading, from.text.leading, to.text.leading);
  compare(GraphicsState::kRise, from.text.rise, to.text.rise);
  compare(GraphicsState::kRenderMode, from.text.renderMode, to.text.renderMode);
  // Resource and size share one field, since Tf sets both: a new size alone also writes the font
  // again.
  compare(GraphicsState::kFont, from.text.resource, to.text.resource);
  compare(GraphicsState::kFont, from.text.size, to.text.size);
  return fields;
}

// When the fields are not known, comparing them proves nothing. Each field that either state has
// set is then written with the value of `to`, so a line width that only `from` has set is written
// too.
void ObjectWriter::WriteFields(const GraphicsState& from, const GraphicsState& to, bool isKnown) {
  // A field that `from` has not set is written even when both values look equal, since a form inherits the true one.
  const uint32_t fields = isKnown ? Differences(from, to) | (to.set & ~from.set) : from.set | to.set;
  const auto number = [&](uint32_t field, double value, std::string_view name) {
    if (!(fields & field)) return;
    AppendNumber(out_, value);
    WriteLine(name);
  };
  if (fields & GraphicsState::kFill) WriteColor(to.fill.get(), false);
  if (fields & GraphicsState::kStroke) WriteColor(to.stroke.get(), true);
  number(GraphicsState::kLineWidth, to.lineWidth, "w");
  number(GraphicsState::kLineCap, to.lineCap, "J");
  number(GraphicsState::kLineJoin, to.lineJoin, "j");
  number(GraphicsState::kMiterLimit, to.miterLimit, "M");
  number(GraphicsState::kFlatness, to.flatness, "i");
  // Without a dash this gives an empty array and phase 0, a solid line.
  if (fields & GraphicsState::kDash) {
    *out_ += '[';
    if (to.dash)
      for (const double length : to.dash->lengths) AppendNumber(out_, length);
    *out_ += ']';
    AppendNumber(out_, to.dash ? to.dash->phase : 0);
    WriteLine("d");
  }
  if (fields & GraphicsState::kIntent) {
    // The default of PDF, for a state that names no intent.
    AppendName(out_, to.intent ? *to.intent : "RelativeColorimetric");
    WriteLine("ri");
  }
  WriteTextFields(to.text, fields);
}

void ObjectWriter::WriteTextFields(const TextState& text, uint32_t fields) {
  const auto number = [&](uint32_t field, double value, std::string_view name) {
    if (!(fields & field)) return;
    AppendNumber(out_, value);
    WriteLine(name);
  };
  number(GraphicsState::kCharSpace, text.charSpace, "Tc");
  number(GraphicsState::kWordSpace, text.wordSpace, "Tw");
  // Kept as a factor, while Tz takes percent: 0.5 is written as 50.
  number(GraphicsState::kHorizontalScale, text.horizontalScale * 100, "Tz");
  number(GraphicsState::kLeading, text.leading, "TL");
  number(GraphicsState::kRise, text.rise, "Ts");
  number(GraphicsState::kRenderMode, text.renderMode, "Tr");
  // Tf needs a name, so a size without a font cannot be written.
  if (!(fields & GraphicsState::kFont) || !text.resource) return;
  AppendName(out_, names_->NameOf("Font", *text.resource));
  AppendNumber(out_, text.size);
  WriteLine("Tf");
}

void ObjectWriter::WriteColor(const Color* color, bool stroke) {
  // No colour stands for the initial one, black in DeviceGray.
  if (!color) return WriteLine(stroke ? "0 G" : "0 g");
  const std::string& space = color->space.name;
  const size_t components = color->components.size();
  const bool isGray = space == "DeviceGray" && components == 1;
  const bool isRgb = space == "DeviceRGB" && components == 3;
  const bool isCmyk = space == "DeviceCMYK" && components == 4;
  // The short operators fit only a device space without an object of its own and with the right
  // number of components: DeviceRGB with 1, 0, 0 becomes 1 0 0 rg. With two components it takes
  // the long way below.
  if (!color->space.value && (isGray || isRgb || isCmyk)) {
    for (const double component : color->components) AppendNumber(out_, component);
    return WriteLine(isGray ? (stroke ? "G" : "g") : isRgb ? (stroke ? "RG" : "rg") : (stroke ? "K" : "k"));
  }
  AppendName(out_, color->space.value ? names_->NameOf("ColorSpace", color->space) : space);
  WriteLine(stroke ? "CS" : "cs");
  // The space alone is enough here, since choosing it also sets its initial colour.
  if (components == 0 && color->pattern.name.empty()) return;
  for (const double component : color->components) AppendNumber(out_, component);
  // The pattern name has to be the last operand, behind the components that colour an uncoloured
  // pattern.
  if (!color->pattern.name.empty()) AppendName(out_, names_->NameOf("Pattern", color->pattern));
  WriteLine(stroke ? "SCN" : "scn");
}

// Copies the operators that build the path as they are spelled, so numbers keep their digits, and
// drops others such as painting and clipping.
void ObjectWriter::WritePath(const ContentBytes& path) {
  const std::string_view content = path.View();
  ContentLexer lexer(content);
  while (lexer.NextOperator())
    if (IsPathConstruction(lexer.Code())) WriteLine(content.substr(lexer.Begin(), lexer.End() - lexer.Begin()));
}

// Copies the image text unchanged except for colour space names, which belong to the resources it
// was read with and may mean something else, or nothing, where it is written.
void ObjectWriter::WriteInlineImage(const QPD_Image& image) {
  const std::string_view content = image.inlineImage.View();
  QPD_Dictionary* spaces = image.resources ? image.resources->GetDictionary("ColorSpace") : nullptr;
  ContentLexer lexer(content);
  // Steps over the BI.
  lexer.NextToken();
  size_t copied = 0;
  // Keys and values come in pairs. The ID behind the last pair is not a name and ends the loop,
  // before any image data is read as tokens.
  for (Token key = lexer.NextToken(); key.kind == Token::kName; key = lexer.NextToken()) {
    const Token value = lexer.NextToken();
    const bool isSpace = lexer.Text(key) == "/CS" || lexer.Text(key) == "/ColorSpace";
    const Resource named{isSpace ? lexer.NameOf(value) : std::string()};
    QPD_Object* space = spaces && !named.name.empty() ? spaces->Value(named.name) : nullptr;
    // Names that the resources do not list, such as those of device spaces, stay as they are.
    if (!space) continue;
    *out_ += content.substr(copied, value.begin - copied);
    AppendName(out_, names_->NameOf("ColorSpace", {named.name, space}));
    // Text up to here is done. In /CS /A /W 8, what precedes /A is copied, the new name takes its
    // place, and copying goes on behind /A.
    copied = value.end;
  }
  WriteLine(content.substr(copied));
  // Without an EI, the operators that follow would be read as image data.
  if (IsCutOff(content)) WriteLine("EI");
}

void ObjectWriter::WritePlace(std::string* out, const TextPlace& place) {
  // Identity is what BT has just set, so it needs no Tm.
  if (place.matrix != Matrix()) {
    AppendMatrix(out, place.matrix);
    *out += " Tm\n";
  }
  // Both offsets go into one Td: a line at 10 with a shift of 5 gives 15.
  const double x = place.lineX + place.shiftX;
  const double y = place.lineY + place.shiftY;
  if (x == 0 && y == 0) return;
  AppendNumbers(out, {x, y});
  *out += " Td\n";
}

void ObjectWriter::WriteLine(std::string_view text) {
  AppendWord(out_, text);
  *out_ += '\n';
}

}  // namespace host
