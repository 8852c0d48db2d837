// What the links of a document say, and where they lead.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "platform/host/content/page_object_holder.h"

namespace host {

class Links {
 public:
  /// Link annotations of the page with that content. Those without text, on pictures for instance, count for nothing.
  void Add(const QPD_PageObjectHolder& page, const std::vector<QPD_Dictionary*>& links);

  /// True when links with the same text lead to different places.
  bool AreAmbiguous() const { return areAmbiguous_; }

 private:
  void Add(std::u16string text, const std::string& target);

  /// Where the first link with a text leads.
  std::unordered_map<std::u16string, std::string> targets_;
  bool areAmbiguous_ = false;
};

}  // namespace host
