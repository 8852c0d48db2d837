// What the links of a document say, and where they lead.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "platform/host/pdf/document.h"

namespace host {

class Links {
 public:
  /// Link annotations of one page. Those without text, on pictures for instance, count for nothing.
  void Add(QPD_Document* document, QPD_Dictionary* page, const std::vector<QPD_Dictionary*>& links);

  /// True when links with the same text lead to different places.
  bool AreAmbiguous() const { return areAmbiguous_; }

 private:
  void Add(std::u16string text, const std::string& target);

  /// Where the first link with a text leads.
  std::unordered_map<std::u16string, std::string> targets_;
  bool areAmbiguous_ = false;
};

}  // namespace host
