/*
 * Turns one line into a call: the name in front is looked up in a table, and the rest goes to the
 * function found there. The general checks come before the call: whether the step takes words, and
 * whether it may run while something waits. Steps such as "click" and "type" are passed to
 * whatever is in front, which does the work or refuses. A refusal leaves through DoStep to the
 * session.
 */
#include "platform/host/terminal/steps.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "platform/host/terminal/keys.h"
#include "platform/host/terminal/step_functions.h"
#include "platform/kivra/dialog.h"
#include "platform/windows/user.h"

namespace host::terminal {
namespace {

/// Reads "LABEL = VALUE", or the value alone.
std::pair<std::u16string, std::u16string> ReadLabelAndValue(std::u16string_view words) {
  // Split at the first sign: "Size = a=b" gives "Size" and "a=b". A value with a sign but no label
  // is written "= a=b", which gives an empty label.
  const size_t sign = words.find(u'=');
  if (sign == words.npos) return {{}, std::u16string(words)};
  return {std::u16string(Trimmed(words.substr(0, sign))), std::u16string(Trimmed(words.substr(sign + 1)))};
}

void Show(Session& session, const std::u16string&) { session.GetFront()->Print(); }
void Cancel(Session& session, const std::u16string&) { session.GetFront()->Cancel(); }
void Click(Session& session, const std::u16string& label) { session.GetFront()->Click(label); }

void Type(Session& session, const std::u16string& words) {
  const auto [label, text] = ReadLabelAndValue(words);
  session.GetFront()->Type(label, text);
}

void Pick(Session& session, const std::u16string& words) {
  const auto [label, entry] = ReadLabelAndValue(words);
  session.GetFront()->Pick(label, entry);
}

void PressKey(Session& session, const std::u16string& words) {
  // A prompt has no window, so the key could not reach it.
  if (session.IsPrompting()) throw Refusal(u"what is in front takes no keys");
  std::vector<std::u16string> names = Split(words, u'+');
  // The last name is the key and those before it are modifiers: "Control+Shift+X" presses X with
  // both, besides what an earlier "hold" left down.
  const int key = ReadKey(names.back());
  names.pop_back();
  Moves::PressKey(key, ReadModifiers(names) | session.GetHeld());
}

void Hold(Session& session, const std::u16string& words) {
  // Replaces what was held: after "hold Shift", "hold Control" leaves only Control down.
  session.Hold(words.empty() ? 0 : ReadModifiers(Split(words, u'+')));
}

void Quit(Session& session, const std::u16string&) { session.End(); }

/// Takes the focus from a field, so that it writes what was typed. A person who turns to the editor does so, too.
void LeaveField() {
  const HWND focus = GetFocus();
  if (!Kivra::Dialog::Around(focus)) return;
  SetFocus(nullptr);
  // Given back, so that a later "key" still goes to the same field.
  SetFocus(focus);
}

// Declared ahead, since the table names Help and Help prints the table.
StepFunction Help;

/// Where a step is taken. One on the editor must wait while a menu, a question or a modal dialog is open.
enum Place { kInFront, kOnEditor };

// An empty `words` makes DoStep refuse anything behind the name. Otherwise the text is only for
// the person: brackets are not enforced, and each function judges what it gets. A step that must
// not run while something is held up needs kOnEditor.
constexpr struct Step {
  std::u16string_view name;
  const char* words;
  const char* help;
  Place place;
  StepFunction* function;
} kSteps[] = {
    {u"help", "", "lists the steps", kInFront, Help},
    {u"show", "", "prints what is in front", kInFront, Show},
    {u"press", "[BUTTON]", "presses a button of the ribbon, or lists them", kOnEditor, PressButton},
    {u"run", "[COMMAND]", "runs a command that asks nothing, or lists them", kOnEditor, RunCommand},
    {u"panel", "[NAME]", "shows a panel, or lists them", kOnEditor, ShowPanel},
    {u"front", "[TITLE]", "turns to the panel or to a floating dialog, or lists them", kOnEditor, TurnToWindow},
    {u"undo", "", "takes the last edit back", kOnEditor, Undo},
    {u"redo", "", "makes it again", kOnEditor, Redo},
    {u"save", "[FILE]", "saves the document; nothing else does", kOnEditor, Save},
    {u"quit", "", "cancels what is open and ends, like the end of the input", kInFront, Quit},

    {u"click", "LABEL", "clicks a button or a check box", kInFront, Click},
    {u"type", "[LABEL =] TEXT", "types over the text of a field, or types a path", kInFront, Type},
    {u"pick", "[LABEL =] ENTRY", "picks from a menu, a list or tabs", kInFront, Pick},
    {u"cancel", "", "closes the dialog, menu or question", kInFront, Cancel},
    {u"key", "KEY", "presses a key where the focus is, such as Delete or Control+X", kInFront, PressKey},
    {u"hold", "[Shift|Control]", "holds the key down for the next steps, or lets go", kInFront, Hold},

    {u"select", "ROW", "clicks a row", kInFront, SelectRow},
    {u"open", "[ROW]", "opens a row and prints what is in it", kInFront, OpenRow},
    {u"close", "[ROW]", "closes a row", kInFront, CloseRow},
    {u"menu", "[ROW]", "opens the menu of a row", kInFront, ShowRowMenu},
    {u"rename", "TEXT", "renames the selected row", kInFront, RenameRow},
    {u"drag", "onto|behind ROW", "drags the selected rows there", kInFront, DragRows},

    {u"page", "NUMBER", "turns to a page", kOnEditor, TurnToPage},
    {u"point", "X Y", "clicks on the page", kOnEditor, ClickPoint},
    {u"context", "X Y", "opens the menu at a point of the page", kOnEditor, ShowPointMenu},
    {u"frame", "X Y X Y", "drags the mouse over the page", kOnEditor, DrawFrame},
    {u"text", "[WORDS]", "selects these words of the page, or none", kOnEditor, SelectText},
    {u"picture", "FILE.png", "saves the page as it is seen, with what lies over it", kOnEditor, Picture},
};

void Help(Session&, const std::u16string&) {
  for (const Step& step : kSteps) std::printf("%-24s %s\n", (OneLine(step.name) + " " + step.words).c_str(), step.help);
  Say(u"A part of a label or title will do, and \"Color#2\" is the second of its kind.");
  Say(u"A ROW is its number, a part of its text, or the way to it from the top: \"First | Second | Third\".");
  Say(u"X and Y are in the page's own points, usually from its lower left corner.");
}

}  // namespace

void DoStep(Session& session, std::u16string_view line) {
  line = Trimmed(line);
  if (line.empty() || line.starts_with(u'#')) return;
  // Without a blank the position is npos, so the whole line is the name and the words are empty.
  const std::u16string_view name = line.substr(0, line.find_first_of(u" \t"));
  const std::u16string words(Trimmed(line.substr(name.size())));
  // The name must match whole and in the same case, so "Undo" is no step.
  const Step* step = std::ranges::find(kSteps, name, &Step::name);
  if (step == std::end(kSteps)) throw Refusal(u"there is no step " + Quoted(name) + u"; \"help\" lists them");
  if (!*step->words && !words.empty()) throw Refusal(Quoted(name) + u" takes nothing behind it");
  // Checked before LeaveField, so that a step refused here does not move the focus.
  if (step->place == kOnEditor && session.IsHeldUp())
    throw Refusal(u"what is in front waits for an answer; \"show\" prints it, \"cancel\" ends it");
  // What was typed must be written before the step runs, or "save" would miss the last field.
  if (step->place == kOnEditor) LeaveField();
  step->function(session, words);
}

}  // namespace host::terminal
