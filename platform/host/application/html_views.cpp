/*
 * Keeps one HTML view per window: showing a page reads its file at once, and a clicked link is put
 * to the view's callbacks, which may cancel it.
 */
#include "platform/host/application/html_views.h"

#include "platform/host/base/read_file.h"
#include "platform/text/paths.h"
#include "platform/windows/user.h"

bool QN_HtmlView::Follow(std::u16string_view link) {
  std::u16string written;
  for (const char16_t unit : link) {
    if (unit == u'<') {
      written += u"%3C";
    } else if (unit == u'>') {
      written += u"%3E";
    } else {
      written += unit;
    }
  }
  bool cancel = false;
  // Without a procedure `cancel` stays false, and the link may be followed.
  if (callbacks.navigate) callbacks.navigate(callbacks.clientData, nullptr, written.c_str(), &cancel);
  return !cancel;
}

namespace host {

QN_HtmlView* HtmlViews::Show(QN_Window* window, std::u16string_view address, const QN_HtmlViewCallbacks* callbacks) {
  if (!IsWindow(window)) return nullptr;
  auto view = std::make_unique<QN_HtmlView>();
  view->address = address;
  if (callbacks) view->callbacks = *callbacks;
  view->content = ReadFile(text::RealPath(address)).value_or("");
  // The assignment destroys the window's earlier view, so pointers to that one end here.
  return (views_[window] = std::move(view)).get();
}

QN_HtmlView* HtmlViews::Find(QN_Window* window) const {
  const auto found = views_.find(window);
  return found != views_.end() && IsWindow(window) ? found->second.get() : nullptr;
}

}  // namespace host
