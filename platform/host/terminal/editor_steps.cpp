/*
 * Holds the steps that work the editor itself instead of a dialog: ribbon buttons, commands,
 * panels, windows, undo and saving. Where a step takes a name, it collects the candidates in an
 * `Offer` and lets the words choose; without words it prints them and changes nothing. A step that
 * cannot be done ends in a `Refusal`. An `Offer` only borrows its things and lasts for one step.
 */
#include "platform/host/terminal/step_functions.h"
#include "platform/text/text.h"

namespace host::terminal {
namespace {

/// Things that a person knows by a name and by a title.
template <class Thing>
struct Offer {
  // Adds two labels for one thing, so labels 2k and 2k + 1 belong to `things[k]`. `Choose` depends
  // on this.
  void Add(Thing* thing, const std::string& name, const std::u16string& title, std::u16string_view state = {}) {
    things.push_back(thing);
    labels.insert(labels.end(), {title, text::FromUtf8(name)});
    lines.push_back(Join({Spoken(title), text::FromUtf8(name), state}));
  }
  /// Finds the thing that the words name. Without words it lists the things and returns null.
  Thing* Choose(const std::u16string& words, std::u16string_view what) const {
    // Halving turns the label's index into that of the thing: label 5 is the name of `things[2]`.
    // Words that match nothing are refused by `FindLabel`, so null always means that the list was
    // printed.
    if (!words.empty()) return things[FindLabel(labels, words, what) / 2];
    for (const std::u16string& line : lines) Say(line);
    return nullptr;
  }

  std::vector<Thing*> things;
  std::vector<std::u16string> labels;
  std::vector<std::u16string> lines;
};

// Goes down through nested items. An element without a click action is not offered itself, but its
// items still are; one that has both comes before its items.
void AddButtons(QN_RibbonElement& element, Offer<QN_RibbonElement>& buttons) {
  const std::u16string state = Join({element.IsChecked() ? u"checked" : u"", element.IsEnabled() ? u"" : u"disabled"});
  if (element.click) buttons.Add(&element, element.name, element.title, state);
  for (const auto& item : element.items) AddButtons(*item, buttons);
}

}  // namespace

// Throws instead of returning null, so callers can use the document at once.
QN_Document& ActiveDocument() {
  QN_Document* document = Application::Get().ActiveDocument();
  if (!document) throw Refusal(u"no document is open");
  return *document;
}

void PressButton(Session&, const std::u16string& words) {
  Offer<QN_RibbonElement> buttons;
  for (const auto& category : Application::Get().ribbon.categories)
    for (const auto& panel : category->panels)
      for (const auto& element : panel->elements) AddButtons(*element, buttons);
  QN_RibbonElement* button = buttons.Choose(words, u"button");
  // Disabled buttons are offered as well, with their state. Pressing one is refused here.
  if (button && !button->Click()) throw Refusal(Quoted(Spoken(button->title)) + u" is disabled");
}

void RunCommand(Session&, const std::u16string& words) {
  Actions& actions = Application::Get().actions;
  Offer<QN_ActionCommand> commands;
  for (const auto& command : actions.Commands()) commands.Add(command.get(), command->name, command->Title());
  const QN_ActionCommand* command = commands.Choose(words, u"command");
  if (!command) return;
  ActionStep step{command->name, {}};
  // Tried without a person first; only a command that reports `kActionOpened` is run again
  // interactively.
  std::optional<ActionStatus> status = actions.Run(step, /*interactive=*/false);
  // The command runs once more for a person, since what it opens without one is closed again at once.
  if (status == kActionOpened) status = actions.Run(step, /*interactive=*/true);
  if (status == kActionDone || status == kActionOpened) return;
  // No status at all means that the command could not be run; a status other than done or opened
  // means that it ran and failed.
  throw Refusal(Quoted(command->Title()) + (status ? u" failed" : u" is not possible"));
}

void ShowPanel(Session& session, const std::u16string& words) {
  Offer<QN_Panel> panels;
  for (const auto& panel : Application::Get().Panels()) panels.Add(panel.get(), panel->name, panel->Title());
  const QN_Panel* panel = panels.Choose(words, u"panel");
  if (!panel) return;
  // The document is asked for only now, so the panels can be listed while none is open. `Show` may
  // succeed and still leave no panel window, hence the second test.
  if (!ActiveDocument().Panels().Show(panel->name, true) || !PanelWindow())
    throw Refusal(Quoted(panel->Title()) + u" has nothing to show");
  session.TurnTo(PanelWindow());
}

void TurnToWindow(Session& session, const std::u16string& words) {
  Offer<QN_Window> windows;
  // The empty name still takes its place among the labels, which keeps two of them to each thing.
  for (const HWND window : ShownWindows()) windows.Add(window, {}, TitleOf(window));
  if (const HWND window = windows.Choose(words, u"panel or dialog")) session.TurnTo(window);
}

void Undo(Session&, const std::u16string&) {
  if (!ActiveDocument().Undo().Undo()) throw Refusal(u"there is nothing to undo");
}

void Redo(Session&, const std::u16string&) {
  if (!ActiveDocument().Undo().Redo()) throw Refusal(u"there is nothing to redo");
}

// An empty path saves the document where it is. If saving fails, the document's own message
// becomes the reason of the refusal.
void Save(Session&, const std::u16string& path) {
  QN_Document& document = ActiveDocument();
  std::string message;
  if (!(path.empty() ? document.Save(&message) : document.SaveAs(text::ToUtf8(path), &message)))
    throw Refusal(text::FromUtf8(message));
}

}  // namespace host::terminal
