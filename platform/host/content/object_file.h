// Page objects in a file: each as content of its own, with the numbers of the resources that it uses. A plug-in can
// keep copies there while it does not need them.
//
// A record is a dictionary, "Length" bytes of content and a line end. Nothing in it is trusted.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/host/base/file_access.h"
#include "platform/host/content/page_object.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/content/resource_names.h"

struct QPD_PageObjectWriter : private host::ResourceNames {
  void SetFile(QS_FileAccess* file) { file_ = file; }
  /// False when the object did not reach the file.
  bool Add(const QPD_PageObject& object);

 private:
  std::string NameOf(std::string_view category, const host::Resource& resource) override;
  std::string Content(const QPD_PageObject& object);

  QS_FileAccess* file_ = nullptr;
  /// Number of the object behind each name, by category.
  std::map<std::string, std::map<std::string, uint32_t>, std::less<>> resources_;
};

struct QPD_PageObjectReader {
  /// Numbers are looked up in the document of the list.
  QPD_PageObjectReader(QPD_PageObjectHolder* list, std::string_view bytes);

  /// The next object; null at the end and on damaged bytes.
  std::unique_ptr<QPD_PageObject> Next();

 private:
  void AddResources(QPD_Dictionary* numbers);

  QPD_Document* document_;
  std::string bytes_;
  size_t at_ = 0;
  QPD_Dictionary* resources_;
};
