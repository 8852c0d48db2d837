/*
 * Keeps the graphics state up to date while a content stream is read one operator at a time.
 * `Apply` hands the operator at which the lexer stands to the text, path, colour or state group,
 * which reads the operands and changes the state through `Edit`. Matrices, external states and
 * clips are not fields but frames, linked from the innermost outwards and hung on the state, so
 * that q and Q save and restore them with it. Clips are gathered first and become a frame later,
 * at the operator that ends the path or at ET. The operators have to come in the order of the
 * stream.
 */
#include "platform/host/content/content_interpreter.h"

#include <algorithm>
#include <utility>

#include "platform/host/content/path.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// The most matrices in a row that are kept apart; a longer run is multiplied out.
constexpr int kMostSteps = 16;

// The three tests compare ranges, so they depend on the order of the enumerators in `Operator`.
// One that is added in the wrong place goes to the wrong group.
bool IsText(Operator code) { return code >= Operator::kBeginText && code <= Operator::kShowOnNextLineSpaced; }
bool IsColor(Operator code) { return code >= Operator::kStrokeSpace && code <= Operator::kFillCmyk; }
bool IsPath(Operator code) { return code >= Operator::kMoveTo && code <= Operator::kClipEvenOdd; }

// Clamps before the cast, because a double beyond the range of int must not be cast. With `most`
// 2, -3 gives 0, 1.9 gives 1 and 1e20 gives 2.
int Limited(double value, int most) { return static_cast<int>(std::clamp(value, 0.0, static_cast<double>(most))); }

}  // namespace

ContentInterpreter::ContentInterpreter(QPD_Document* document, QPD_Dictionary* resources, const ReadContent& content)
    : document_(document),
      resources_(resources),
      content_(content.bytes),
      contentNumber_(content.number),
      moves_(content.moves) {}

// Copies the state first when somebody else holds it too, be it `saved_` or a caller of `State`,
// so that what they hold does not change. The bit in `set` records that the field was set; 0
// serves for the frame, which has none. Use the returned reference at once: a later call may put
// another object in its place.
GraphicsState& ContentInterpreter::Edit(uint32_t field) {
  if (state_.use_count() > 1) state_ = std::make_shared<GraphicsState>(*state_);
  state_->set |= field;
  return *state_;
}

Resource ContentInterpreter::Find(std::string_view category, const ContentLexer& lexer, const Token& name) const {
  Resource resource{lexer.NameOf(name)};
  if (QPD_Dictionary* entries = resources_ ? resources_->GetDictionary(category) : nullptr)
    resource.value = entries->Value(resource.name);
  // The name stays in the resource even when nothing was found, so a device colour space, say, is
  // still known by it.
  return resource;
}

void ContentInterpreter::Apply(const ContentLexer& lexer) {
  const Operator code = lexer.Code();
  // Has to come before the dispatch, since `NewFrame` numbers the frames by this place.
  place_ = PlaceRead(moves_, lexer.Begin());
  if (IsText(code)) {
    ApplyText(lexer);
  } else if (IsPath(code)) {
    ApplyPath(lexer);
  } else if (IsColor(code)) {
    ApplyColor(lexer);
  } else if (code >= Operator::kSave && code <= Operator::kExternalState) {
    ApplyState(lexer);
  }
}

void ContentInterpreter::ApplyState(const ContentLexer& lexer) {
  double n[6];
  const std::vector<Token>& operands = lexer.Operands();
  switch (lexer.Code()) {
    case Operator::kSave:
      // Saves the pointer alone. The next `Edit` finds two holders and makes the copy, so a q
      // without changes costs no state.
      saved_.push_back(state_);
      return;
    case Operator::kRestore:
      return Restore();
    case Operator::kMatrix:
      if (lexer.ReadNumbers(n, 6)) AddMatrix({n[0], n[1], n[2], n[3], n[4], n[5]});
      return;
    case Operator::kLineWidth:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kLineWidth).lineWidth = n[0];
      return;
    case Operator::kLineCap:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kLineCap).lineCap = Limited(n[0], 2);
      return;
    case Operator::kLineJoin:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kLineJoin).lineJoin = Limited(n[0], 2);
      return;
    case Operator::kMiterLimit:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kMiterLimit).miterLimit = n[0];
      return;
    case Operator::kFlatness:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kFlatness).flatness = n[0];
      return;
    case Operator::kDash:
      // The phase is the last operand and the array stands before it, as in "[3 2] 1 d".
      if (operands.size() >= 2 && lexer.ReadNumbers(n, 1)) SetDash(lexer, operands[operands.size() - 2], n[0]);
      return;
    case Operator::kIntent:
      if (!operands.empty() && operands.back().kind == Token::kName)
        Edit(GraphicsState::kIntent).intent = std::make_shared<const std::string>(lexer.NameOf(operands.back()));
      return;
    default:
      if (!operands.empty()) AddExternalState(Find("ExtGState", lexer, operands.back()));
  }
}

// Brings back the state as a whole. Frames added since the q go with it, so no matrix has to be
// inverted and no clip undone. The text cursor, the path and a waiting clip are members of the
// interpreter and stay as they are.
void ContentInterpreter::Restore() {
  if (saved_.empty()) return;
  state_ = std::move(saved_.back());
  saved_.pop_back();
}

std::shared_ptr<Frame> ContentInterpreter::NewFrame(Frame::Kind kind, FramePtr outer) const {
  // The number of the content fills the upper 32 bits and the place the lower ones, so frames from
  // different contents do not get the same number. Content 3 at place 10 gives 3 * 2^32 + 10.
  return std::make_shared<Frame>(kind, std::move(outer), (contentNumber_ << 32) + place_);
}

// Walks outwards over the matrices that directly enclose the new one and multiplies them on the
// way. With fewer than 16 the product is thrown away and the new matrix gets a frame of its own.
// At the 17th in a row, the 16 before it and the new one become a single frame, which keeps the
// chain short in content that never restores.
void ContentInterpreter::AddMatrix(const Matrix& step) {
  FramePtr outer = state_->frame;
  Matrix whole = step;
  int run = 0;
  // A state that q has saved is still in force, so its frame must lie around all that follows.
  const Frame* saved = saved_.empty() ? nullptr : saved_.back()->frame.get();
  while (outer && outer.get() != saved && outer->kind == Frame::kMatrix && run < kMostSteps) {
    whole = whole * outer->step;
    outer = outer->outer;
    ++run;
  }
  // The run was short, so the walk is undone: the frame goes around the present one with its own
  // step alone.
  if (run < kMostSteps) {
    outer = state_->frame;
    whole = step;
  }
  auto frame = NewFrame(Frame::kMatrix, std::move(outer));
  frame->step = whole;
  // The newer matrix stands on the left, as in the loop above, because coordinates pass through it
  // first.
  frame->matrix = whole * frame->matrix;
  Edit(0).frame = std::move(frame);
}

void ContentInterpreter::SetDash(const ContentLexer& lexer, const Token& lengths, double phase) {
  if (lengths.kind != Token::kArray) return;
  auto dash = std::make_shared<Dash>();
  dash->phase = phase;
  ContentLexer inside = lexer.InsideOf(lengths);
  // Anything in the array that is no number is left out.
  for (Token length = inside.NextToken(); length.kind != Token::kEnd; length = inside.NextToken())
    if (length.kind == Token::kNumber) dash->lengths.push_back(length.number);
  // An empty array means a solid line and is held as null. The bit is set all the same, so "[] 0
  // d" counts as a change.
  Edit(GraphicsState::kDash).dash = dash->lengths.empty() ? nullptr : std::move(dash);
}

void ContentInterpreter::AddExternalState(const Resource& resource) {
  QPD_Dictionary* entries = resource.value ? resource.value->Dictionary() : nullptr;
  if (!entries) return;
  // The fields are set before the test for a repeated state, since other operators may have
  // changed them meanwhile. When a state with LW 2 is followed by "5 w" and set again, the width
  // must return to 2 although no frame is added.
  SetExternalFields(entries);
  SetExternalDash(entries->GetArray("D"));
  SetExternalFont(entries->GetArray("Font"));

  // An external state adds nothing when it is in force already, unless its soft mask depends on the place where it is
  // set.
  const Frame* latest = state_->frame.get();
  // Looks for the nearest external state alone: one farther out may have been overridden by it.
  // The walk is bounded; when it finds none in reach, a frame is added that may be superfluous but
  // changes nothing.
  for (int step = 0; latest && latest->kind != Frame::kExternalState && step < kMostSteps; ++step)
    latest = latest->outer.get();
  // Compares the objects and not the names, so two names for one dictionary count as the same
  // state.
  const bool isInForce =
      latest && latest->kind == Frame::kExternalState && latest->externalState.value == resource.value;
  if (isInForce && !entries->GetDictionary("SMask")) return;
  auto frame = NewFrame(Frame::kExternalState, state_->frame);
  frame->externalState = resource;
  Edit(0).frame = std::move(frame);
}

// An entry that is missing leaves its field as it was, which is why each is asked for with `Has`
// first.
void ContentInterpreter::SetExternalFields(QPD_Dictionary* entries) {
  if (entries->Has("LW")) Edit(GraphicsState::kLineWidth).lineWidth = entries->GetNumber("LW");
  if (entries->Has("ML")) Edit(GraphicsState::kMiterLimit).miterLimit = entries->GetNumber("ML");
  if (entries->Has("FL")) Edit(GraphicsState::kFlatness).flatness = entries->GetNumber("FL");
  if (entries->Has("LC")) Edit(GraphicsState::kLineCap).lineCap = Limited(entries->GetNumber("LC"), 2);
  if (entries->Has("LJ")) Edit(GraphicsState::kLineJoin).lineJoin = Limited(entries->GetNumber("LJ"), 2);
  if (entries->Has("RI"))
    Edit(GraphicsState::kIntent).intent = std::make_shared<const std::string>(entries->GetBytes("RI"));
}

// The entry holds the lengths and the phase in one array, like [[3 2] 1]. Without inner array the
// present dash stays.
void ContentInterpreter::SetExternalDash(QPD_Array* dash) {
  QPD_Array* lengths = dash && dash->Value(0) ? dash->Value(0)->Array() : nullptr;
  if (!lengths) return;
  auto read = std::make_shared<Dash>();
  for (int i = 0; i < lengths->Count(); ++i)
    if (QPD_Object* length = lengths->Value(i)) read->lengths.push_back(length->Number());
  if (QPD_Object* phase = dash->Value(1)) read->phase = phase->Number();
  Edit(GraphicsState::kDash).dash = read->lengths.empty() ? nullptr : std::move(read);
}

void ContentInterpreter::SetExternalFont(QPD_Array* font) {
  QPD_Dictionary* dictionary = font && font->Value(0) ? font->Value(0)->Dictionary() : nullptr;
  if (!dictionary) return;
  // The font gets a new name, since it has none in the resources. A free one is found when it has to be written.
  auto named = std::make_shared<const Resource>(Resource{"F", dictionary});
  SetFont(std::move(named), QPD_Font::Of(document_, dictionary), font->Value(1) ? font->Value(1)->Number() : 0);
}

void ContentInterpreter::ApplyColor(const ContentLexer& lexer) {
  // Sets a device colour from exactly `count` operands, 4 at most, which is the size of `n`. When
  // they cannot be read, the old colour stays.
  const auto device = [&](bool stroke, const char* space, size_t count) {
    double n[4];
    if (!lexer.ReadNumbers(n, count)) return;
    Color color;
    color.space.name = space;
    color.components.assign(n, n + count);
    SetColor(stroke, std::move(color));
  };
  const Operator code = lexer.Code();
  switch (code) {
    case Operator::kStrokeGray:
    case Operator::kFillGray:
      return device(code == Operator::kStrokeGray, "DeviceGray", 1);
    case Operator::kStrokeRgb:
    case Operator::kFillRgb:
      return device(code == Operator::kStrokeRgb, "DeviceRGB", 3);
    case Operator::kStrokeCmyk:
    case Operator::kFillCmyk:
      return device(code == Operator::kStrokeCmyk, "DeviceCMYK", 4);
    case Operator::kStrokeSpace:
    case Operator::kFillSpace:
      // A new space drops the old components and pattern. They stay empty until an operator such
      // as sc sets them.
      if (!lexer.Operands().empty() && lexer.Operands().back().kind == Token::kName)
        SetColor(code == Operator::kStrokeSpace, {Find("ColorSpace", lexer, lexer.Operands().back()), {}, {}});
      return;
    default:
      SetColorComponents(lexer, code == Operator::kStrokeColor || code == Operator::kStrokeColorN);
  }
}

void ContentInterpreter::SetColor(bool stroke, Color color) {
  // An equal colour reuses the object that is there, so a run of objects with one colour shares
  // it, and so do stroke and fill.
  if (!color_ || *color_ != color) color_ = std::make_shared<const Color>(std::move(color));
  GraphicsState& state = Edit(stroke ? GraphicsState::kStroke : GraphicsState::kFill);
  (stroke ? state.stroke : state.fill) = color_;
}

// Keeps the space in force and replaces the rest; without a colour so far the space is DeviceGray.
// "0.2 0.4 /P1 scn" gives the components 0.2 and 0.4 and the pattern P1.
void ContentInterpreter::SetColorComponents(const ContentLexer& lexer, bool stroke) {
  const std::shared_ptr<const Color>& present = stroke ? state_->stroke : state_->fill;
  Color color;
  color.space = present ? present->space : Resource{"DeviceGray"};
  for (const Token& operand : lexer.Operands()) {
    if (operand.kind == Token::kNumber) color.components.push_back(operand.number);
    if (operand.kind == Token::kName) color.pattern = Find("Pattern", lexer, operand);
  }
  if (!lexer.Operands().empty()) SetColor(stroke, std::move(color));
}

// Stores no points, just where the path begins in the content; `AddClipPath` reads the bytes
// again. Construction comes first, then perhaps W, then an operator that ends the path.
void ContentInterpreter::ApplyPath(const ContentLexer& lexer) {
  const Operator code = lexer.Code();
  if (IsPathConstruction(code)) {
    double numbers[6];
    if (!lexer.ReadNumbers(numbers, PathOperands(code))) return;
    // A line or curve cannot begin a path, as it has no point to start from. A second m or re
    // continues the path, so the first beginning is kept.
    if (code == Operator::kMoveTo || code == Operator::kRectangle) {
      if (!hasPath_) pathBegin_ = lexer.Begin();
      hasPath_ = true;
    }
  } else if (code == Operator::kClip || code == Operator::kClipEvenOdd) {
    // W is merely noted. The clip starts after the path has been painted, so the painting itself
    // is not cut by it.
    clip_ = code;
  } else {
    if (hasPath_ && clip_ != Operator::kUnknown) AddClipPath(lexer.Begin());
    // The path is gone after this, so whoever needs it must take it before `Apply` gets the
    // painting operator. The clip is reset even without a path, or a stray W would cut with the
    // next one.
    hasPath_ = false;
    clip_ = Operator::kUnknown;
  }
}

void ContentInterpreter::AddClipPath(uint32_t end) {
  auto frame = NewFrame(Frame::kClipPath, state_->frame);
  frame->path = PathUpTo(end);
  frame->evenOdd = clip_ == Operator::kClipEvenOdd;
  // The path is in user space, hence its box is taken through the frame's matrix before it narrows
  // the clip.
  frame->AddClip(BoxOf(ReadPath(frame->path.View()), frame->matrix));
  Edit(0).frame = std::move(frame);
}

// Spacing, font and the like belong to the state and follow q and Q. The text and line matrices
// live in `text_` and do not.
void ContentInterpreter::ApplyText(const ContentLexer& lexer) {
  double n[6];
  const Operator code = lexer.Code();
  switch (code) {
    case Operator::kBeginText:
      isInText_ = true;
      return text_.Reset();
    case Operator::kEndText:
      isInText_ = false;
      return AddClipText();
    case Operator::kCharSpace:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kCharSpace).text.charSpace = n[0];
      return;
    case Operator::kWordSpace:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kWordSpace).text.wordSpace = n[0];
      return;
    case Operator::kHorizontalScale:
      // The operand is a percentage: "80 Tz" is held as 0.8.
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kHorizontalScale).text.horizontalScale = n[0] / 100;
      return;
    case Operator::kLeading:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kLeading).text.leading = n[0];
      return;
    case Operator::kRise:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kRise).text.rise = n[0];
      return;
    case Operator::kRenderMode:
      if (lexer.ReadNumbers(n, 1)) Edit(GraphicsState::kRenderMode).text.renderMode = Limited(n[0], 7);
      return;
    case Operator::kFont:
      return SetFont(lexer);
    case Operator::kMoveTextSetLeading:
      // "0 -14 TD" sets a leading of 14 and then moves the line like Td, by (0, -14).
      if (lexer.ReadNumbers(n, 2)) Edit(GraphicsState::kLeading).text.leading = -n[1];
      [[fallthrough]];
    case Operator::kMoveText:
      if (lexer.ReadNumbers(n, 2)) text_.MoveLine(n[0], n[1]);
      return;
    case Operator::kTextMatrix:
      if (lexer.ReadNumbers(n, 6)) text_.Reset({n[0], n[1], n[2], n[3], n[4], n[5]});
      return;
    case Operator::kNextLine:
      return text_.MoveLine(0, -state_->text.leading);
    default:
      Show(lexer);
  }
}

void ContentInterpreter::SetFont(const ContentLexer& lexer) {
  double size;
  const std::vector<Token>& operands = lexer.Operands();
  if (operands.size() < 2 || !lexer.ReadNumbers(&size, 1)) return;
  const Token& name = operands[operands.size() - 2];
  if (name.kind != Token::kName) return;
  // The key is the name as written, with slash and escapes. Entries stay valid because the
  // resources do not change during the life of the interpreter; a font that is missing is
  // remembered too.
  auto known = fonts_.find(lexer.Text(name));
  if (known == fonts_.end()) {
    auto resource = std::make_shared<const Resource>(Find("Font", lexer, name));
    QPD_Font* font = QPD_Font::Of(document_, resource->value ? resource->value->Dictionary() : nullptr);
    known = fonts_.emplace(lexer.Text(name), FontResource{std::move(resource), font}).first;
  }
  SetFont(known->second.resource, known->second.font, size);
}

void ContentInterpreter::SetFont(std::shared_ptr<const Resource> resource, QPD_Font* font, double size) {
  TextState& text = Edit(GraphicsState::kFont).text;
  text.resource = std::move(resource);
  text.font = font;
  text.size = size;
}

void ContentInterpreter::Show(const ContentLexer& lexer) {
  // Cleared first, so that each early return below leaves "nothing shown".
  shown_ = {};
  const std::vector<Token>& operands = lexer.Operands();
  if (lexer.Code() == Operator::kShowOnNextLineSpaced && operands.size() >= 3) {
    // The operands are word spacing, character spacing and string: "2 1 (ab)" sets 2 and 1. Both
    // remain in force afterwards.
    Edit(GraphicsState::kWordSpace).text.wordSpace = operands[operands.size() - 3].number;
    Edit(GraphicsState::kCharSpace).text.charSpace = operands[operands.size() - 2].number;
  }
  // The line moves even when no text can be shown, and it moves before the place is taken.
  if (IsShowOnNextLine(lexer.Code())) text_.MoveLine(0, -state_->text.leading);
  if (operands.empty() || !state_->text.font) return;
  const Token& text = operands.back();
  const bool isArray = text.kind == Token::kArray;
  const bool isString = text.kind == Token::kString || text.kind == Token::kHexString;
  if (lexer.Code() == Operator::kShowSpaced ? !isArray : !isString) return;

  shown_ = {content_, text.begin, text.end};
  // Has to be taken before `Show` moves the cursor past the text.
  shownPlace_ = text_.Place();
  text_.Show(state_, shown_);
  // Keeps a copy of the text state, since later operators may change it before ET makes the clip.
  if (state_->text.Clips() && isInText_) clipText_.push_back({state_->text, shownPlace_.Total(), shown_});
}

// All clipping text between BT and ET forms one frame, because the glyphs clip together as one
// shape. A frame for each would leave just their intersection.
void ContentInterpreter::AddClipText() {
  if (clipText_.empty()) return;
  auto frame = NewFrame(Frame::kClipText, state_->frame);
  frame->text = std::move(clipText_);
  clipText_.clear();
  Edit(0).frame = std::move(frame);
}

}  // namespace host
