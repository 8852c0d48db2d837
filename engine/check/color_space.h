// The colours of what the user selected, in the page content or in the structure tree.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/content/content_mgr.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

class CPDF_ContentItem;
class ItemPages;
class ITagTreeNode;

inline constexpr char16_t kSeveralColorSpaces[] = u"Multiple Colorspaces";

/// The values and flags of `ColorConverterConvert`.
struct ColorConversionSettings {
  bool embedProfile = false;
  bool preserveBlack = false;
  bool grayToBlack = false;
  bool preservePrimaries = false;
  uint32_t target = 0;
  uint32_t intent = 0;
};

/// Names and converts the colours of the page objects that were collected. It keeps their positions, so collect anew
/// after an edit.
class CColorSpace {
 public:
  explicit CColorSpace(QPD_Document* document) : document_(document) {}

  /// Takes structure nodes and content items, with all below them, in place of those before. False when there is no
  /// content in them.
  bool Collect(const std::vector<std::shared_ptr<IPDFTreeNode>>& nodes);

  /// The colour space that the content uses; "Multiple Colorspaces" when it uses several, empty when it has no colour.
  std::u16string GetColorSpaceName(const std::u16string& profileFolder);
  /// Converts all colours in one undo step. False when no page could be edited; content that cannot be edited stays as
  /// it is.
  bool ConvertColors(const ColorConversionSettings& settings, const std::u16string& profileFolder);
  /// The pages whose content could not be edited in the last conversion.
  const std::set<int>& GetRefusedPages() const { return refusedPages_; }
  /// Whether the last conversion has met colours that the editor cannot convert, such as those of patterns and
  /// shadings.
  bool HasKeptColors() const { return hasKeptColors_; }

 private:
  /// Gets an object and the resources of the list that holds it. False ends the walk.
  using Action = std::function<bool(const PageObjectLocation& location, QPD_Dictionary* resources)>;

  void AddItem(CPDF_ContentItem& item, ItemPages& pages);
  void AddNode(const std::shared_ptr<ITagTreeNode>& node, ItemPages& pages);
  /// Adds the object, or for a form all objects in it.
  void AddObject(const PageObjectLocation& location);
  void ForEachObject(const Action& action);

  QPD_Document* document_;
  /// The objects of each page, by its object number: the position of each, and the list that holds it.
  std::map<uint32_t, std::map<uint64_t, QPD_PageObjectHolder*>> objectsByPage_;
  std::set<int> refusedPages_;
  bool hasKeptColors_ = false;
};

}  // namespace lumarch
