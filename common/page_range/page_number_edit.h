// Turns a combo box into a field for a range of pages, such as 1-3,5.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "common/page_range/page_numbers.h"
#include "platform/interface/types.h"
#include "platform/kivra/combo_box.h"

namespace accessibility_plugin {

struct LabelTextResult;

/// Refuses keys that cannot belong to a range, keeps numbers within the document while they are typed, and tidies the
/// text when the user is done with it. In a document with page labels (`page_label_text.h`) it takes those too, offers
/// the ones that fit and tells what is wrong with a text. It complains in balloons on the combo box.
///
/// A member of the dialog that the combo box lies in: it must be there for as long as the box has a user.
///
///   pages_.InitialEdit(GetElement<Kivra::ComboBox>(u"comboBox_PageSelect"));
///   pages_.SetDocument(document);
///   pages_.ShowPages({0});
class PageNumberEdit {
 public:
  /// Takes the bounds of the active document, until `SetDocument` names another one.
  PageNumberEdit();
  PageNumberEdit(const PageNumberEdit&) = delete;
  PageNumberEdit& operator=(const PageNumberEdit&) = delete;

  /// Makes the box editable and empties it. False for null.
  bool InitialEdit(std::shared_ptr<Kivra::ComboBox> comboBox);
  /// Takes the bounds of the document, and its labels when it has any. Empties the field. Does nothing for null.
  void SetDocument(QPD_Document* document);
  void UseLabels(bool use) { usesLabels_ = use; }

  /// Writes a range that names the pages, with a comma behind it: the user can go on typing.
  void ShowPages(const std::vector<int>& pages);
  /// The indices of the pages that the text names now, ascending. `showErrors`: tell the user what is wrong with it.
  std::vector<int> GetPageArray(bool showErrors);

  /// True once when the field has replaced a text that names no pages: the user has not seen yet what stands there now.
  bool TakeRefusal() { return std::exchange(isTakenBack_, false); }

  /// With mode 0 tells the user that no page is named, and returns true when he has confirmed. Does nothing with other
  /// modes.
  static bool ShowPageError(int mode);

 private:
  /// True for a key that the field must not get.
  bool IsRefused(const Kivra::KeyEvent& event);
  bool MayStandAtCaret(char16_t character) const;

  void OnTextChanged(const std::u16string& before, const std::u16string& now);
  void OnEditingFinished(const std::u16string& text);

  void CorrectNumber(const std::u16string& before, const std::u16string& now);
  /// Sets the text without a signal. The caret -1 is the end of the text.
  void SetText(const std::u16string& text, int caret);
  void KeepIfSound();
  void ShowInputTip();

  LabelTextResult ReadLabels(const std::u16string& text, bool showErrors);
  void OfferLabels(const std::u16string& text);
  void CloseList();
  void OnLabelPicked(int index);

  std::shared_ptr<Kivra::ComboBox> comboBox_;
  QPD_Document* document_;
  PageBounds bounds_;
  bool usesLabels_ = false;
  /// The user has typed a character, which is about to change the text. A typed number is corrected at once; what is
  /// pasted or half erased waits until the user is done.
  bool isTyped_ = false;
  /// The last sound text. The field returns to it when the user leaves an unsound one.
  std::u16string soundText_;
  bool isTakenBack_ = false;

  /// What the offered labels are for: the typed text, and the part of it that a label replaces.
  struct {
    std::u16string text;
    int begin = 0;
    int end = 0;
  } offer_;
};

}  // namespace accessibility_plugin
