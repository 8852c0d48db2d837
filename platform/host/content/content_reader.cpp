/*
 * Walks through the operators of a content stream and makes a page object for those that paint
 * something. `Read` hands each operator to `ReadOperator`, which has the interpreter follow the
 * graphics state and calls the fitting Add method. All of these end in `Add`, which attaches marks
 * and state and notes the place in the bytes, so `content_.objects` and `objects_` run in
 * parallel. Marks go around the interpreter and are kept in `open_`.
 */
#include "platform/host/content/content_reader.h"

#include <utility>

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/empty_mark_object.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/shading_object.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// The most marks around an object. Marks inside more of them are left out, since each object has a list of all marks
/// around it.
constexpr size_t kDeepestMark = 50;

}  // namespace

// The lexer and the interpreter work on `content_`, so it must stay declared before them.
ContentReader::ContentReader(QPD_Document* document, QPD_Dictionary* resources, std::string content, int64_t most)
    : document_(document),
      resources_(resources),
      most_(most),
      content_{QPD_PageObject::NextNumber(), std::make_shared<const std::string>(std::move(content)), {}},
      lexer_(*content_.bytes),
      interpreter_(document, resources, content_) {}

std::vector<std::unique_ptr<QPD_PageObject>> ContentReader::Read() {
  while (lexer_.NextOperator()) {
    // Tested only once a further operator is found, so content that ends right after the last
    // allowed object still counts as whole.
    isWhole_ = std::ssize(objects_) < most_;
    if (!isWhole_) break;
    ReadOperator();
  }
  // Marks that were left out have nothing to close. Those still open are ended as if by EMC, so
  // that empty ones get their object.
  tooDeep_ = 0;
  while (!open_.empty()) EndMark();
  return std::move(objects_);
}

void ContentReader::ReadOperator() {
  const Operator code = lexer_.Code();
  if (IsMark(code)) return code == Operator::kEndMark ? EndMark() : BeginMark();
  if (IsShow(code)) {
    interpreter_.Apply(lexer_);
    return AddText();
  }
  // The path is taken before `Apply`, because painting ends it. Text is the other way round, since
  // `AddText` needs what the interpreter has just shown.
  if (IsPathPainting(code) && code != Operator::kEndPath && interpreter_.HasPath()) AddPath();
  interpreter_.Apply(lexer_);
  if (code == Operator::kPaintObject) AddNamedObject();
  if (code == Operator::kPaintShading) AddShading();
  if (code == Operator::kInlineImage) AddInlineImage();
}

const MarkList& ContentReader::Marks() {
  if (!marks_ && !open_.empty()) {
    auto items = std::make_shared<MarkItems>();
    items->reserve(open_.size());
    for (const OpenMark& mark : open_) items->push_back(mark.item);
    marks_ = std::move(items);
  }
  return marks_;
}

void ContentReader::Add(std::unique_ptr<QPD_PageObject> object, uint32_t begin, uint32_t end) {
  object->marks = Marks();
  // Objects share equal states, since a page has few of them, but writers set them anew for each line.
  if (!objects_.empty() && *objects_.back()->state == *object->state) object->state = objects_.back()->state;
  if (!open_.empty()) open_.back().isEmpty = false;
  content_.objects.push_back({object->Look(), begin, end});
  objects_.push_back(std::move(object));
  ++weight_;
}

void ContentReader::BeginMark() {
  if (open_.size() == kDeepestMark) {
    // Counted so that the matching EMC closes no other mark: with 52 nested marks, the first two
    // EMC only count down.
    ++tooDeep_;
    return;
  }
  open_.push_back({std::make_shared<QPD_ContentMarkItem>(lexer_, content_.bytes, resources_)});
  // Earlier objects keep the old list, and `Marks` makes a new one for the next object.
  marks_ = nullptr;
}

void ContentReader::EndMark() {
  if (tooDeep_ > 0) {
    --tooDeep_;
    return;
  }
  if (open_.empty()) return;
  // A sequence without objects gets a placeholder of zero length in front of its EMC.
  if (open_.back().isEmpty) Add(std::make_unique<EmptyMarkObject>(), lexer_.Begin(), lexer_.Begin());
  open_.pop_back();
  // `Add` clears the flag of the innermost mark alone, so the outer one learns here that it holds
  // something.
  if (!open_.empty()) open_.back().isEmpty = false;
  marks_ = nullptr;
}

void ContentReader::AddPath() {
  const ContentBytes path = interpreter_.PathUpTo(lexer_.NameBegin());
  Add(std::make_unique<PathObject>(interpreter_.State(), path, lexer_.Code()), lexer_.Begin(), lexer_.End());
}

void ContentReader::AddText() {
  const ContentBytes& shown = interpreter_.Shown();
  // An operand that only moves gives no object; the interpreter has already applied it.
  if (!HasCharacters(shown.View())) return;
  Add(std::make_unique<TextObject>(interpreter_.State(), interpreter_.ShownPlace(), shown), lexer_.Begin(),
      lexer_.End());
}

void ContentReader::AddNamedObject() {
  if (lexer_.Operands().empty()) return;
  Resource resource = interpreter_.Find("XObject", lexer_, lexer_.Operands().back());
  QPD_Stream* stream = resource.value ? resource.value->Stream() : nullptr;
  if (!stream) return;
  if (stream->Dict()->IsName("Subtype", "Image")) {
    QPD_Image image;
    image.stream = stream;
    Add(std::make_unique<ImageObject>(interpreter_.State(), std::move(image), std::move(resource)), lexer_.Begin(),
        lexer_.End());
  } else if (stream->Dict()->IsName("Subtype", "Form")) {
    QPD_Form* form = FormContent(document_, stream, resources_);
    // With `most_` 100 and a weight of 90, a form of weight 20 stays closed. Its object is still
    // added and counts as one.
    if (form && weight_ + form->Weight() > most_) form = nullptr;
    if (form) weight_ += form->Weight();
    Add(std::make_unique<FormObject>(interpreter_.State(), std::move(resource), form), lexer_.Begin(), lexer_.End());
  }
}

void ContentReader::AddShading() {
  if (lexer_.Operands().empty()) return;
  Resource resource = interpreter_.Find("Shading", lexer_, lexer_.Operands().back());
  if (resource.value)
    Add(std::make_unique<ShadingObject>(interpreter_.State(), std::move(resource)), lexer_.Begin(), lexer_.End());
}

void ContentReader::AddInlineImage() {
  QPD_Image image;
  // The image shares the bytes of the content, from the operator's name to its end.
  image.inlineImage = {content_.bytes, lexer_.NameBegin(), lexer_.End()};
  image.resources = resources_;
  Add(std::make_unique<ImageObject>(interpreter_.State(), std::move(image)), lexer_.Begin(), lexer_.End());
}

}  // namespace host
