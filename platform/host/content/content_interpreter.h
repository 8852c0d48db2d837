// Follows a content stream, operator by operator, and knows the graphics state at each.
//
// Operators that a viewer would ignore (operands missing or of the wrong kind, a Q too many) change nothing here
// either.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/content_bytes.h"
#include "platform/host/content/content_lexer.h"
#include "platform/host/content/graphics_state.h"
#include "platform/host/content/read_content.h"
#include "platform/host/content/text_cursor.h"

namespace host {

class ContentInterpreter {
 public:
  ContentInterpreter(QPD_Document* document, QPD_Dictionary* resources, const ReadContent& content);

  /// Follows the operator at which the lexer stands.
  void Apply(const ContentLexer& lexer);

  StatePtr State() const { return state_; }
  /// The states that Q will bring back, the outermost first.
  const std::vector<std::shared_ptr<GraphicsState>>& Saved() const { return saved_; }

  bool IsInText() const { return isInText_; }
  /// The place of the next character.
  const TextPlace& Place() { return text_.Place(); }

  /// What the last show operator showed; empty when it showed nothing.
  const ContentBytes& Shown() const { return shown_; }
  const TextPlace& ShownPlace() const { return shownPlace_; }

  /// True while a path is being built. A single point counts too: once it is closed, a line with round ends shows it.
  bool HasPath() const { return hasPath_; }
  /// The operators of that path, up to `end`.
  ContentBytes PathUpTo(uint32_t end) const { return {content_, pathBegin_, end}; }

  /// A resource by the name in the operand; without a value when it is missing.
  Resource Find(std::string_view category, const ContentLexer& lexer, const Token& name) const;

 private:
  struct FontResource {
    std::shared_ptr<const Resource> resource;
    QPD_Font* font;
  };

  /// The state, for a change to the field. Objects that have the present state keep it.
  GraphicsState& Edit(uint32_t field);
  void ApplyState(const ContentLexer& lexer);
  void ApplyColor(const ContentLexer& lexer);
  void ApplyPath(const ContentLexer& lexer);
  void ApplyText(const ContentLexer& lexer);

  void Restore();
  std::shared_ptr<Frame> NewFrame(Frame::Kind kind, FramePtr outer) const;
  void AddMatrix(const Matrix& step);
  void AddExternalState(const Resource& resource);
  void SetExternalFields(QPD_Dictionary* entries);
  void SetExternalDash(QPD_Array* dash);
  void SetExternalFont(QPD_Array* font);
  void AddClipPath(uint32_t end);
  void AddClipText();

  void SetColor(bool stroke, Color color);
  void SetColorComponents(const ContentLexer& lexer, bool stroke);
  void SetFont(const ContentLexer& lexer);
  void SetFont(std::shared_ptr<const Resource> resource, QPD_Font* font, double size);
  void SetDash(const ContentLexer& lexer, const Token& lengths, double phase);

  void Show(const ContentLexer& lexer);

  QPD_Document* document_;
  QPD_Dictionary* resources_;
  std::shared_ptr<const std::string> content_;
  const uint64_t contentNumber_;
  const std::vector<ReadContent::Move> moves_;

  /// The place in the content where the present operator begins.
  uint32_t place_ = 0;
  std::shared_ptr<GraphicsState> state_ = std::make_shared<GraphicsState>();
  std::vector<std::shared_ptr<GraphicsState>> saved_;
  std::map<std::string, FontResource, std::less<>> fonts_;
  /// The colour that was set last. Most objects set the same one again.
  std::shared_ptr<const Color> color_;

  bool isInText_ = false;
  TextCursor text_;
  ContentBytes shown_;
  TextPlace shownPlace_;
  std::vector<ClipText> clipText_;

  uint32_t pathBegin_ = 0;
  bool hasPath_ = false;
  Operator clip_ = Operator::kUnknown;
};

}  // namespace host
