// The resources of a list as names for its content. What is missing there is added under a free name.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/resource_names.h"

namespace host {

class ListResources final : public ResourceNames {
 public:
  explicit ListResources(QPD_PageObjectHolder* list) : list_(list) {}

  /// The name of the resource. One of another document is copied first.
  std::string NameOf(std::string_view category, const Resource& resource) override;

 private:
  QPD_Dictionary* Category(std::string_view category);
  std::string Add(QPD_Dictionary* entries, const Resource& resource);

  QPD_PageObjectHolder* list_;
};

}  // namespace host
