// Finds the names under which a list can use resources, and adds those that it lacks under free names.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/resource.h"

namespace host {

class ResourceNames {
 public:
  explicit ResourceNames(QPD_PageObjectHolder* list) : list_(list) {}

  /// The name of the resource in the list's own resources. A resource of another document is copied first.
  std::string NameOf(std::string_view category, const Resource& resource);

 private:
  QPD_Dictionary* Category(std::string_view category);
  std::string Add(QPD_Dictionary* entries, const Resource& resource);

  QPD_PageObjectHolder* list_;
};

}  // namespace host
