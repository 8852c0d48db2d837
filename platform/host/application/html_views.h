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
  /// What stood in the file; empty for an address.
  std::string content;
  int width = 0;
  int height = 0;
  bool visible = true;

  /// The user clicks a link. False when the owner of the window has taken care of it.
  bool Follow(std::u16string_view link);
};

namespace host {

class HtmlViews {
 public:
  /// Replaces the window's earlier view. Null without a window.
  QN_HtmlView* Show(QN_Window* window, std::u16string_view address, const QN_HtmlViewCallbacks* callbacks);
  /// Null for a window without a view, and for one that was destroyed.
  QN_HtmlView* Find(QN_Window* window) const;
  void Reset() { views_.clear(); }

 private:
  std::map<QN_Window*, std::unique_ptr<QN_HtmlView>> views_;
};

}  // namespace host
