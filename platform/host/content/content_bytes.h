// A stretch of a content stream. It keeps the bytes alive, so that objects can outlast the list that they were read
// from.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace host {

struct ContentBytes {
  std::shared_ptr<const std::string> content;
  uint32_t begin = 0;
  uint32_t end = 0;

  std::string_view View() const {
    return content ? std::string_view(*content).substr(begin, end - begin) : std::string_view();
  }
  bool IsEmpty() const { return begin == end; }
};

}  // namespace host
