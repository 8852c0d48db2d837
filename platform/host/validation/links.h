// What the links of a document say, and where they lead.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "platform/host/content/page_object_holder.h"

namespace host {

class Links {
 public:
  /// Adds the links of a page with that content. Links without text, such as those on pictures, are ignored.
  void Add(const QPD_PageObjectHolder& page, const std::vector<QPD_Dictionary*>& links);

  /// True when links with the same text lead to different places.
  bool AreAmbiguous() const { return areAmbiguous_; }

 private:
  void Add(std::u16string text, const std::string& target);

  /// The goal of the first link with each text.
  std::unordered_map<std::u16string, std::string> targets_;
  bool areAmbiguous_ = false;
};

}  // namespace host
