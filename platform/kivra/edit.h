// A field for one line of text.
#pragma once

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/signal.h"
#include "platform/kivra/text_field.h"

namespace Kivra {

/// The window style of a field into which the user can type only digits.
inline constexpr DWORD ES_NUMBER = 0x2000;

class KIVRA_API Edit : public BaseGUIObject {
 public:
  explicit Edit(KIVObject* parent) : Edit(GUIType::kEdit, parent) {}
  ~Edit() override;

  /// The text has changed: (text before, text now). Told also when code sets the text.
  Signal<const std::u16string&, const std::u16string&> textChanged;

  const std::u16string& GetText() const { return field_.GetText(); }
  void SetText(const std::u16string& text, bool redraw = true);

  /// Selects the text from `start` up to `end`; -1 is the end of the text.
  void SetSel(int start, int end) { field_.SetSel(start, end); }
  int GetCaretPos() const { return field_.GetCaretPos(); }
  int GetSelectionLength() const { return field_.GetSelectionLength(); }

  void SetReadOnly(bool readOnly) { isReadOnly_ = readOnly; }
  bool IsReadOnly() const { return isReadOnly_; }
  /// Sets how many UTF-16 units the user can type. Code may set a longer text.
  void SetMaxLength(int length) { maxLength_ = length; }

 protected:
  Edit(GUIType type, KIVObject* parent) : BaseGUIObject(type, parent) {}

  bool OnEvent(Event& event) override;

 private:
  bool OnKey(const KeyEvent& event);
  /// Types a text, without the characters that the field refuses.
  void Type(const std::u16string& typed);

  TextField field_;
  int maxLength_ = 0x7FFFFFFF;
  bool isReadOnly_ = false;
};

}  // namespace Kivra
