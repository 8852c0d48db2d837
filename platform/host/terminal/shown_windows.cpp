/*
 * Finds the windows that are open and gives each the front that suits its kind. The list of all
 * windows is narrowed to the shown panel and the floating dialogs, and the last modal one among
 * them holds up the rest. The fronts here keep only the window's handle and look up its object
 * anew in each call.
 */
#include "platform/host/terminal/shown_windows.h"

#include <algorithm>

#include "platform/host/application/moves.h"
#include "platform/host/terminal/dialog_front.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "platform/windows/color_dialog.h"
#include "platform/windows/file_dialog.h"
#include "platform/windows/window_table.h"

namespace host::terminal {
namespace {

Kivra::Dialog* AsDialog(HWND window) { return dynamic_cast<Kivra::Dialog*>(Kivra::BaseGUIObject::FromWindow(window)); }

template <class Kind = CDialog>
Kind* AsSystemDialog(HWND window) {
  // Null when the window's object is of another kind, so the cast is both the test and the access.
  return dynamic_cast<Kind*>(CWnd::FromHandle(window));
}

/// A report in front of the person, who reads its page in a browser.
class ReportFront : public Front {
 public:
  explicit ReportFront(HWND window) : window_(window) {}

  HWND GetWindow() const override { return window_; }
  void Print() const override {
    Say(TitleOf(window_));
    const QN_HtmlView* view = Application::Get().htmlViews.Find(window_);
    const bool hasPage = view && !view->content.empty();
    Say(hasPage ? u"shows the file " + text::FromUtf8(text::RealPath(view->address)) : u"empty", 1);
  }

 private:
  HWND window_;
};

/// A dialog of the system. A file or a colour is typed as text. Any other one is worked with keys.
class SystemDialogFront : public Front {
 public:
  explicit SystemDialogFront(HWND window) : window_(window) {}

  HWND GetWindow() const override { return window_; }
  void Print() const override {
    // The special kinds are asked for first, as the general text below would fit them too.
    if (const auto* file = AsSystemDialog<MFC_CFileDialog>(window_))
      return Say(Join({u"Type the path of the file to write", u"such as " + std::u16string(file->m_ofn.lpstrFile)}));
    if (AsSystemDialog<CColorDialog>(window_)) return Say(u"Type a colour: red, green and blue, each from 0 to 255");
    Say(u"Pop-up: the arrow keys move, Return chooses");
    Say(AsSystemDialog(window_)->GetWindowTextW(), 1);
  }
  void Type(const std::u16string& label, const std::u16string& text) override {
    // An empty path is passed on to the base class, since a file dialog is no colour dialog.
    if (auto* file = AsSystemDialog<MFC_CFileDialog>(window_); file && !text.empty())
      return file->Choose(PathForPlugin(text::ToUtf8(text)));
    auto* colors = AsSystemDialog<CColorDialog>(window_);
    if (!colors) return Front::Type(label, text);
    const std::vector<float> parts = ReadNumbers(text, 3);
    // Clamped before the cast, which has no defined result for values that do not fit: 300 becomes
    // 255 and -5 becomes 0.
    const auto part = [&](int index) { return static_cast<uint8_t>(std::clamp(parts[index], 0.f, 255.f)); };
    colors->SetCurrentColor(RGB(part(0), part(1), part(2)));
    colors->EndDialog(IDOK);
  }
  void Cancel() override { AsSystemDialog(window_)->EndDialog(IDCANCEL); }

 private:
  HWND window_;
};

}  // namespace

HWND PanelWindow() {
  QN_Document* document = Application::Get().ActiveDocument();
  const QN_Panel* panel = document ? document->Panels().Shown() : nullptr;
  if (!panel || !panel->callbacks.viewWindow) return nullptr;
  return panel->callbacks.viewWindow(panel->callbacks.clientData, document->Pdf());
}

std::vector<HWND> ShownWindows() {
  const HWND panel = PanelWindow();
  std::vector<HWND> shown = windows::AllWindows();
  std::erase_if(shown, [&](HWND window) {
    // A dialog inside another window is a child and does not float, but the panel stays, child or
    // not.
    const bool floats = !windows::Find(window)->isChild && (AsDialog(window) || AsSystemDialog(window));
    return !IsWindowVisible(window) || (window != panel && !floats);
  });
  return shown;
}

HWND ModalWindow() {
  HWND modal = nullptr;
  // The list runs from oldest to newest, so the last match wins. Dialogs of the UI library say
  // whether they are modal; those of the system count as modal.
  for (const HWND window : ShownWindows())
    if (AsDialog(window) ? AsDialog(window)->IsModalMode() : AsSystemDialog(window) != nullptr) modal = window;
  return modal;
}

std::u16string TitleOf(HWND window) {
  // Asked first, since the panel can be a dialog as well. The window must not be null, which would
  // match a panel that is not there.
  if (window == PanelWindow()) return u"Panel " + Application::Get().ActiveDocument()->Panels().Shown()->Title();
  return AsDialog(window) ? u"Dialog " + AsDialog(window)->GetWindowTitle() : u"Dialog";
}

std::unique_ptr<Front> MakeFront(HWND window) {
  // Among the shown windows only the panel can be neither kind of dialog, and it is then treated
  // as a report.
  if (Kivra::Dialog* dialog = AsDialog(window)) return std::make_unique<DialogFront>(*dialog);
  if (AsSystemDialog(window)) return std::make_unique<SystemDialogFront>(window);
  return std::make_unique<ReportFront>(window);
}

}  // namespace host::terminal
