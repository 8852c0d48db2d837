// A list of page objects as it is at one moment: its objects, what they show, and their sequences.
#pragma once

#include <memory>
#include <vector>

#include "platform/host/content/page_object_holder.h"

namespace host {

class ListState {
 public:
  explicit ListState(QPD_PageObjectHolder* list);

  /// True when the list has changed since.
  bool IsPast() const { return list_->Fingerprint() != fingerprint_; }
  /// Makes the list what it was then, and keeps the state that it had until now.
  void Exchange();

 private:
  QPD_PageObjectHolder* list_;
  uint64_t fingerprint_;
  /// The objects, with snapshots of their sequences.
  std::vector<ListedObject> objects_;
  /// The sequences themselves. A snapshot leads back to its sequence only while that lives.
  std::vector<MarkList> sequences_;
  /// A copy of each object; null for forms, which follow their own list.
  std::vector<std::shared_ptr<const QPD_PageObject>> looks_;
};

}  // namespace host
