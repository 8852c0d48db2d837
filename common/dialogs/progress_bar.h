// The progress bar of one command, from 0 to 100, shown while this object lives.
//
//   ProgressBar bar(document);
//   for (int page = 0; page < count && bar.MoveTo(100 * page / count); ++page) ...
//
// The user is heard when the bar comes up and whenever it is drawn anew, and may cancel or close the document then.
#pragma once

#include <string>

#include "common/dialogs/progress.h"
#include "engine/document/document_record.h"
#include "platform/interface/holders.h"
#include "platform/interface/progress_bar.h"

namespace accessibility_plugin {

class ProgressBar {
 public:
  enum Kind : int { kPlain = 0, kConversion = 1 };
  static constexpr int kFull = 100;

  explicit ProgressBar(QPD_Document* document, Kind kind = kPlain);

  /// Null once the document has closed.
  QPD_Document* GetDocument() const { return document_.Get(); }
  QN_ProgressBar* GetHandle() const { return bar_; }

  /// False once the user has cancelled or closed the document.
  bool GoesOn() const { return document_ && !ProgressBarIsCancelled(bar_); }
  /// Sets the text that shows with the next drawing.
  void SetText(const std::u16string& text) { ProgressBarSetText(bar_, text.c_str()); }
  // Draw the bar anew and answer `GoesOn`.
  bool Update();
  bool MoveTo(int position);

  /// Lends the positions from `base` to `limit` to a service of the host.
  ProgressBinding Bind(int base, int limit) const {
    return {.bar = bar_, .base = base, .limit = limit, .document = document_};
  }

 private:
  // Declared before the bar, since the document may close while the bar comes up.
  lumarch::DocumentReference document_;
  HostHolder<ProgressBarDestroy> bar_;
};

}  // namespace accessibility_plugin
