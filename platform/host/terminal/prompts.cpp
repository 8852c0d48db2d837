/*
 * Asks for one answer in text: a prompt prints what can be answered, and a later step calls Click,
 * Pick or Type on it. A valid answer is stored and marks the prompt as answered, which ends the
 * session's wait. A refused one throws before anything is stored, so the prompt goes on waiting.
 */
#include "platform/host/terminal/prompts.h"

#include "platform/kivra/file_dialog.h"
#include "platform/text/text.h"

namespace host::terminal {
namespace {

std::vector<const Kivra::MenuItem*> EntriesOf(const Kivra::ContextMenu& menu) {
  std::vector<const Kivra::MenuItem*> entries;
  for (const Kivra::MenuItem& item : menu.GetItems())
    if (!item.isSeparator) entries.push_back(&item);
  return entries;
}

void PrintEntries(const Kivra::ContextMenu& menu, int depth) {
  for (const Kivra::MenuItem* entry : EntriesOf(menu)) {
    const char16_t* tick = entry->isChecked ? u"checked" : entry->isCheckable ? u"not checked" : u"";
    Say(Join({Spoken(entry->text), tick, entry->isEnabled ? u"" : u"disabled"}), depth);
    if (entry->submenu) PrintEntries(*entry->submenu, depth + 1);
  }
}

const Kivra::MenuItem& FindEntry(const Kivra::ContextMenu& menu, const std::u16string& name) {
  const std::vector<const Kivra::MenuItem*> entries = EntriesOf(menu);
  std::vector<std::u16string> labels;
  for (const Kivra::MenuItem* entry : entries) labels.push_back(entry->text);
  // The labels are in the order of the entries, so one index fits both. Disabled entries are
  // searched too, so that the refusal can say why.
  const Kivra::MenuItem& entry = *entries[FindLabel(labels, name, u"entry")];
  if (!entry.isEnabled) throw Refusal(Quoted(Spoken(entry.text)) + u" is disabled");
  return entry;
}

}  // namespace

QuestionPrompt::QuestionPrompt(Question& question) : question_(question) {
  if (question.buttons == Question::kYesNo) {
    labels_ = {u"Yes", u"No"};
    answers_ = {Kivra::kAnswerYes, Kivra::kAnswerNo};
  } else if (question.buttons == Question::kOk) {
    labels_ = {u"OK"};
    answers_ = {Kivra::kAnswerOK};
  } else {
    labels_ = {u"OK", u"Cancel"};
    answers_ = {Kivra::kAnswerOK, Kivra::kAnswerCancel};
  }
  // Stands until a button is clicked, so a cancelled question is declined with No or Cancel. A
  // plain message has just OK to give.
  answer_ = answers_.back();
}

void QuestionPrompt::Print() const {
  Say((labels_.size() == 1 ? u"Message: " : u"Question: ") + question_.text);
  if (!question_.checkBox.empty())
    Say(Join({Spoken(question_.checkBox), u"check box", question_.checked ? u"checked" : u"not checked"}), 1);
  for (const std::u16string& label : labels_) Say(Join({label, u"button"}), 1);
}

void QuestionPrompt::Click(const std::u16string& label) {
  std::vector<std::u16string> labels = labels_;
  if (!question_.checkBox.empty()) labels.push_back(question_.checkBox);
  const size_t index = FindLabel(labels, label, u"button");
  // The check box was added behind the buttons, so next to Yes and No it has index 2. It changes
  // the caller's question at once and leaves the prompt waiting for a button.
  if (index == answers_.size()) {
    question_.checked = !question_.checked;
    return;
  }
  answer_ = answers_[index];
  isAnswered_ = true;
}

void MenuPrompt::Print() const {
  Say(u"Menu");
  PrintEntries(menu_, 1);
}

void MenuPrompt::Pick(const std::u16string&, const std::u16string& entry) {
  const Kivra::ContextMenu* menu = &menu_;
  const Kivra::MenuItem* chosen = nullptr;
  // For "Add | Text" the first turn finds Add and moves into its submenu; the second finds Text,
  // which has none, so the menu ends up null. A menu left over means that the way stops too early.
  for (const std::u16string& name : Split(entry, u'|')) {
    if (!menu) throw Refusal(Quoted(Spoken(chosen->text)) + u" has no entries");
    chosen = &FindEntry(*menu, name);
    menu = chosen->submenu.get();
  }
  if (menu) throw Refusal(u"name one of its entries too: " + Quoted(entry + u" | ENTRY"));
  // Only kept here; the session runs it after the wait.
  command_ = chosen->command;
  isAnswered_ = true;
}

void FilePrompt::Print() const {
  const char16_t* wanted = request_.type == Kivra::kChooseFolder ? u"Type the path of a folder"
                           : request_.type == Kivra::kSaveFile   ? u"Type the path of the file to write"
                                                                 : u"Type the path of the file to read";
  Say(Join({wanted, request_.title, request_.name.empty() ? u"" : u"such as " + request_.name}));
}

void FilePrompt::Type(const std::u16string&, const std::u16string& path) {
  // An empty path is what a cancelled prompt returns, so it cannot be an answer.
  if (path.empty()) throw Refusal(u"the path is missing");
  path_ = PathForPlugin(text::ToUtf8(path));
  isAnswered_ = true;
}

}  // namespace host::terminal
