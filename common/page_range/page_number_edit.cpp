/*
 * Guards a combo box in which the user types page ranges. A key passes IsRefused before the text
 * changes; OnTextChanged then corrects typed numbers, or offers labels and checks the text when
 * the document has them. OnEditingFinished tidies the text or returns to the last sound one.
 * Changes made here go through SetText, which sends no signal and remembers sound text for that
 * return.
 */
#include "common/page_range/page_number_edit.h"

#include <algorithm>
#include <utility>

#include "common/document_access.h"
#include "common/page_range/page_label_text.h"
#include "common/page_range/page_labels.h"
#include "common/page_range/page_tokens.h"
#include "common/titles.h"
#include "common/translation.h"
#include "platform/interface/message_box.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr const char16_t* kTexts = u"Brevant";

/// True for keys that move, erase and copy.
bool IsEditingKey(const Kivra::KeyEvent& event) {
  switch (event.key) {
    case Kivra::kKeyLeft:
    case Kivra::kKeyRight:
    case Kivra::kKeyDelete:
    case Kivra::kKeyControl:
      return true;
    case Kivra::kKeyA:
    case Kivra::kKeyC:
    case Kivra::kKeyV:
    case Kivra::kKeyX:
    case Kivra::kKeyZ:
      // Without Ctrl these are ordinary letters and must pass the character check in IsRefused.
      return event.modifier & Kivra::kModifierControl;
    default:
      return false;
  }
}

/// The character that the key types; 0 when it types nothing.
char16_t GetCharacter(const Kivra::KeyEvent& event) {
  const int keypadDigit = event.key - Kivra::kKeyPad0;
  // Keypad digits are told by their key code, whatever text the event carries: kKeyPad0 + 7 gives
  // "7".
  if (keypadDigit >= 0 && keypadDigit <= 9) return static_cast<char16_t>(u'0' + keypadDigit);
  return event.text.empty() ? 0 : event.text[0];
}

}  // namespace

PageNumberEdit::PageNumberEdit() : document_(GetActivePdfDocument()) {}

bool PageNumberEdit::InitialEdit(std::shared_ptr<Kivra::ComboBox> comboBox) {
  comboBox_ = std::move(comboBox);
  if (!comboBox_) return false;
  comboBox_->SetEditable(true);
  comboBox_->EnableEditListMode(true);
  ShowPages({});
  comboBox_->textChanged.Connect([this](const auto& before, const auto& now) { OnTextChanged(before, now); });
  comboBox_->selectionChanged.Connect([this](int index) { OnLabelPicked(index); });
  comboBox_->editingFinished.Connect([this](const auto& text) { OnEditingFinished(text); });
  comboBox_->SetEventProcedure([this](Kivra::BaseGUIObject*, Kivra::Event* event) {
    return event->type == Kivra::kKeyPress && IsRefused(static_cast<const Kivra::KeyEvent&>(*event));
  });
  return true;
}

void PageNumberEdit::SetDocument(QPD_Document* document) {
  if (!document) return;
  document_ = document;
  // A page count of 0 still gives the bounds 1 to 1, so the maximum is never below the minimum.
  bounds_ = {1, std::max(1, PDFDocumentGetPageCount(document))};
  // Must be known before ShowPages, which picks labels or numbers by it.
  usesLabels_ = HasPageLabels(document);
  ShowPages({});
}

void PageNumberEdit::ShowPages(const std::vector<int>& pages) {
  if (!comboBox_) return;
  const std::u16string text = FormatPageRanges(pages, document_, usesLabels_);
  // Indices 0, 1, 2 become "1-3,". An empty list leaves the field empty, without a lone comma.
  SetText(text.empty() ? text : text + u",", -1);
}

std::vector<int> PageNumberEdit::GetPageArray(bool showErrors) {
  std::vector<int> pages;
  if (!comboBox_) return pages;
  if (usesLabels_) {
    // Here showErrors matters; the branch for plain numbers tells the user nothing.
    pages = ReadLabels(comboBox_->GetText(), showErrors).pages;
  } else {
    AddPagesFromText(comboBox_->GetText(), pages, bounds_.maximum);
  }
  // The text's own order is lost: "5,1-2" reads as 4, 0, 1 and is returned as 0, 1, 4.
  std::ranges::sort(pages);
  return pages;
}

bool PageNumberEdit::ShowPageError(int mode) {
  return mode == 0 && MessageBoxShow(Translate(u"IDS_WARN_NOPAGE", u"Tambrel").c_str(), kButtonOk, kIconQuestion,
                                     nullptr, nullptr, nullptr) == kAnswerOk;
}

// Typing

bool PageNumberEdit::IsRefused(const Kivra::KeyEvent& event) {
  // These keys leave isTyped_ alone, so a deletion or a paste is not corrected at once.
  if (IsEditingKey(event)) return false;
  const char16_t character = GetCharacter(event);
  if (!character) return true;
  constexpr char16_t kBackspace = 8;
  // With labels any character passes, since a label may contain it. ReadLabels judges the text
  // afterwards.
  if (!usesLabels_ && character != kBackspace && !MayStandAtCaret(character)) {
    ShowInputTip();
    return true;
  }
  // OnTextChanged reads this flag when the key's change arrives.
  isTyped_ = character != kBackspace;
  return false;
}

bool PageNumberEdit::MayStandAtCaret(char16_t character) const {
  if (IsDigit(character)) return true;
  if (character != u',' && character != u'-') return false;
  const std::u16string& text = comboBox_->GetText();
  const size_t begin = comboBox_->GetSelectionStart();
  const size_t end = begin + comboBox_->GetSelectionLength();
  if (begin == 0) return !text.starts_with(character);
  // Past the start, a separator needs a digit on its left, and on its right a digit or the end of
  // the text. In "1-3" a comma behind the 1 is refused, because a dash follows. The selection is
  // skipped, as typing replaces it.
  return IsDigit(text[begin - 1]) && (end == text.size() || IsDigit(text[end]));
}

void PageNumberEdit::OnTextChanged(const std::u16string& before, const std::u16string& now) {
  // Once the user changes the text, he has seen what the field put there.
  isTakenBack_ = false;
  if (!usesLabels_) {
    // The flag is used up, so it covers one change and not a later paste.
    if (std::exchange(isTyped_, false)) CorrectNumber(before, now);
    KeepIfSound();
  } else if (comboBox_->GetCurrentIndex() < 0) {
    // Otherwise an entry of the list was picked, whose text is no range; OnLabelPicked follows.
    OfferLabels(now);
    ReadLabels(now, true);
  }
}

void PageNumberEdit::CorrectNumber(const std::u16string& before, const std::u16string& now) {
  const int caret = comboBox_->GetCaretPos();
  // Undoes the typed character; the caret steps back over the place where it stood.
  if (IsBehindLeadingZeros(now, caret)) return SetText(before, caret - 1);
  const std::u16string corrected = BringNumberWithin(now, caret, bounds_);
  if (corrected != now) SetText(corrected, caret);
}

void PageNumberEdit::OnEditingFinished(const std::u16string& text) {
  if (usesLabels_) {
    CloseList();
    ReadLabels(text, true);
  } else if (ValidateNumberText(text)) {
    const std::u16string tidied = BringNumbersWithin(text, bounds_);
    if (tidied != text) SetText(tidied, -1);
  } else {
    SetText(soundText_, -1);
    // Set after SetText, whose blocked signal keeps OnTextChanged from clearing it.
    isTakenBack_ = true;
    ShowInputTip();
  }
}

void PageNumberEdit::SetText(const std::u16string& text, int caret) {
  // Without the blocker the field's own corrections would come back to OnTextChanged as if the
  // user had made them.
  const Kivra::SignalBlocker blocker(comboBox_->textChanged);
  comboBox_->SetText(text);
  comboBox_->SetCaretPos(caret);
  // OnTextChanged is not called for this text, so it must be remembered here.
  KeepIfSound();
}

void PageNumberEdit::KeepIfSound() {
  if (ValidateNumberText(comboBox_->GetText())) soundText_ = comboBox_->GetText();
}

void PageNumberEdit::ShowInputTip() {
  comboBox_->ShowBalloonTip(CGeneralUtils::GetApplicationTitle(), Translate(u"IDS_STRING_INPUTERROR", kTexts),
                            Kivra::kBalloonError);
}

// Labels

LabelTextResult PageNumberEdit::ReadLabels(const std::u16string& text, bool showErrors) {
  LabelTextResult result = ParseLabelText(text, document_);
  // A text without problems takes down the balloon even when showErrors is false. With a problem
  // and no showErrors, the balloon stays as it is.
  if (result.problem == LabelTextResult::kNone) {
    comboBox_->HideBalloonTipEx();
  } else if (showErrors && result.problem == LabelTextResult::kAmbiguous) {
    comboBox_->ShowBalloonTipEx(Translate(u"IDS_STR_WARNINGTIP_SAMEPAGE", kTexts), Kivra::kBalloonWarning, true, true);
  } else if (showErrors) {
    const std::u16string format = Translate(u"IDS_STR_ERRORTIP_NOPAGE", kTexts);
    comboBox_->ShowBalloonTipEx(FormatWString(format.c_str(), result.culprit.c_str()), Kivra::kBalloonError, true,
                                true);
  }
  return result;
}

void PageNumberEdit::OfferLabels(const std::u16string& text) {
  // Old entries go first, so that the list is also gone when nothing fits the new text.
  CloseList();
  const int caret = comboBox_->GetCaretPos();
  const PageTokens tokens = SplitPageText(text);
  const PageToken* token = tokens.FindAt(caret);
  const std::u16string typed = token ? UnquotePageLabel(token->text) : std::u16string();
  if (typed.empty()) return;
  const std::vector<PageLabel> labels = FindPageLabels(document_, typed);
  if (labels.empty()) return;
  // Picking an entry puts its own text into the box, so the typed text and the token's place are
  // kept for OnLabelPicked.
  offer_ = {text, token->begin, token->end};
  for (const PageLabel& label : labels) {
    // The page number tells apart pages that share a label. The label goes along as the item's
    // data.
    comboBox_->AddItem(label.text + FormatWString(u" (%d)", label.pageNumber), label);
  }
  // Windows hides the pointer while somebody types; the list needs it.
  SetCursor(LoadCursorW(nullptr, IDC_ARROW));
  comboBox_->ShowDropDown(true);
}

void PageNumberEdit::CloseList() {
  comboBox_->ShowDropDown(false);
  comboBox_->RemoveAllItems();
}

void PageNumberEdit::OnLabelPicked(int index) {
  // This must be a copy: label points into it and is still used after CloseList has removed the
  // items.
  const Kivra::any data = comboBox_->GetItemData(index);
  const auto* label = Kivra::any_cast<PageLabel>(&data);
  if (!label) return;
  CloseList();
  std::u16string text = offer_.text;
  const int pageCount = CountPagesWithLabel(document_, label->text, LabelUse::kReading);
  if (pageCount > 0) {
    // A shared label would be ambiguous, so the number goes in instead. If pages 4 and 9 are both
    // "iv", picking "iv (9)" inserts 9. With a count of 0 the typed text returns unchanged.
    const std::u16string insertion = pageCount == 1 ? label->insertion : FormatWString(u"%d", label->pageNumber);
    text.replace(offer_.begin, offer_.end - offer_.begin, insertion);
  }
  SetText(text, -1);
  // SetText sent no signal, so the new text has to be checked here to update the balloon.
  ReadLabels(text, true);
}

}  // namespace accessibility_plugin
