// The names under which written content can use resources.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/content/resource.h"

namespace host {

class ResourceNames {
 public:
  virtual ~ResourceNames() = default;
  /// The name of a resource of that category ("Font", "XObject"); its own name when it has no value.
  virtual std::string NameOf(std::string_view category, const Resource& resource) = 0;
};

}  // namespace host
