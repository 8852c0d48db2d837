// What the pages of the property sheet have in common.
#pragma once

#include <functional>
#include <string>

#include "engine/document/document_record.h"

namespace accessibility_plugin {

class CDlgPropertySheet;

/// A page is about the document that was active when it was filled, whichever is active now. What it holds of that
/// document must not be touched once `GetDocument` answers null.
class PropertyPage {
 public:
  explicit PropertyPage(CDlgPropertySheet& sheet) : sheet_(sheet) {}
  PropertyPage(const PropertyPage&) = delete;
  PropertyPage& operator=(const PropertyPage&) = delete;

 protected:
  void TakeActiveDocument();
  QPD_Document* GetDocument() const { return document_.Get(); }
  bool CanEdit() const;
  /// Runs an edit, which answers whether it has changed something, and marks the document as changed then. False when
  /// the document may not be edited; nothing is run then.
  bool Edit(const std::function<bool()>& edit);

  CDlgPropertySheet& sheet_;

 private:
  lumarch::DocumentReference document_{nullptr};
};

/// The value that `read` gives for all of the things. Empty when they differ, and when there are none.
template <typename Things, typename Read>
std::u16string GetCommonValue(const Things& things, const Read& read) {
  if (things.empty()) return {};
  const std::u16string first = read(things.front());
  for (const auto& thing : things)
    if (read(thing) != first) return {};
  return first;
}

}  // namespace accessibility_plugin
