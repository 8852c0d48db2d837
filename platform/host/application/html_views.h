// HTML pages shown in windows. A page is read when it is shown; following a link is up to the window's owner.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/interface/records.h"

struct QN_HtmlView {
  /// A Windows path or an address.
  std::u16string address;
  QN_HtmlViewCallbacks callbacks;
  /// The content of the file; empty for an address.
  std::string content;
  int width = 0;
  int height = 0;
  bool visible = true;

  /// Follows a link that the user clicks. False when the owner of the window has taken care of it.
  bool Follow(std::u16string_view link);
};

namespace host {

class HtmlViews {
 public:
  /// Shows a page in the window, in place of its earlier one. Null without a window.
  QN_HtmlView* Show(QN_Window* window, std::u16string_view address, const QN_HtmlViewCallbacks* callbacks);
  /// The view in the window. Null when there is none, and for a window that was destroyed.
  QN_HtmlView* Find(QN_Window* window) const;
  void Reset() { views_.clear(); }

 private:
  std::map<QN_Window*, std::unique_ptr<QN_HtmlView>> views_;
};

}  // namespace host
