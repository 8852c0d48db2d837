// The page content that a structure node stands for.
#include <algorithm>

#include "engine/content/content_mgr.h"
#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

// A negative start counts as 0, and one past the end is pulled back to the size, because `substr`
// would throw there. A negative count means the rest. For "word", (1, 2) gives "or", (9, 2) gives
// "" and (2, -1) gives "rd".
std::u16string GetPart(const std::u16string& text, int start, int count) {
  const size_t first = std::clamp<size_t>(std::max(start, 0), 0, text.size());
  return text.substr(first, count < 0 ? std::u16string::npos : count);
}

/// Returns a box for each character that the object adds to `GetContentText`.
std::vector<FloatRect> GetCharacterBoxes(QPD_PageObject* text) {
  QPD_Font* font = TextObjectGetFont(text);
  std::vector<FloatRect> boxes;
  const int count = TextObjectCountChars(text);
  for (int i = 0; i < count; ++i) {
    const uint32_t code = TextObjectGetCharPos(text, i).code;
    // A kerning entry is a shift and no character; a box for it would put all later boxes out of
    // step with the text.
    if (code == kKerningCode) continue;
    std::u16string said = HostText(PDFFontGetUnicode, font, code);
    // A code that the font cannot translate counts as one character, the code itself. Code 0
    // becomes a null character that way and gets no box, just as `GetContentText` drops it.
    if (said.empty()) said = static_cast<char16_t>(code);
    // A ligature stands for several characters.
    const size_t characters = said.size() - std::ranges::count(said, u'\0');
    // Each character of a ligature gets the box of the whole glyph: one that reads "ffi" adds
    // three equal boxes, so that the index of a box stays the index of its character.
    boxes.insert(boxes.end(), characters, TextObjectGetCharBBox(text, i));
  }
  return boxes;
}

}  // namespace

CQPD_PageProxy CTagTreeNode::OpenPage() { return GetProviderProxy()->GetPageProxy(GetDocument(), GetPageIndex()); }

std::vector<PlacedObject> CTagTreeNode::CollectObjects(QPD_Page* page) const {
  return MarkedObjects(page).FindListed(StructNodeGetMCR(hostNode_));
}

std::map<int, std::vector<FloatRect>> CTagTreeNode::GetPageIndexes() {
  std::map<int, std::vector<FloatRect>> rects;
  if (!hostNode_) return rects;
  // Each page is opened once.
  struct Page {
    // Must stay above `objects`, whose initializer reads it: members are initialized in the order
    // of their declaration.
    CQPD_PageProxy page;
    MarkedObjects objects{page.GetPage()};
  };
  std::map<int, Page> pages;
  for (const ITagTree::Node& node : CollectContentKids(shared_from_this())) {
    const int pageIndex = node->GetPageIndex();
    if (QPD_ObjectRef* object = StructNodeGetObjectRef(node->GetHostNode())) {
      // An object without a single page is left out, unless this node is itself that object; its
      // rectangle then stands under the negative index.
      if (pageIndex >= 0 || node.get() == this) rects[pageIndex].push_back(GetKidRect(object));
      continue;
    }
    if (!pages.contains(pageIndex))
      pages.emplace(pageIndex, Page{GetProviderProxy()->GetPageProxy(GetDocument(), pageIndex)});
    const std::vector<FloatRect> found = pages.at(pageIndex).objects.FindRects(StructNodeGetMCR(node->GetHostNode()));
    // A page gets no entry for content without rectangles, so callers do not meet empty lists.
    if (!found.empty()) rects[pageIndex].insert(rects[pageIndex].end(), found.begin(), found.end());
  }
  return rects;
}

std::vector<std::shared_ptr<IPDF_ContentItem>> CTagTreeNode::GetContentItems() {
  const auto content = hostNode_ ? GetContentMgr().GetDocContent(GetDocument(), true) : nullptr;
  // A node without a host node, or a document without content, yields an empty list.
  return content ? content->CollectItemsOfStructNode(hostNode_) : IPDF_DocContent::Items();
}

// Nothing means that the node is no marked content or has no page to open; an empty string means
// that there is no text in the range.
std::optional<std::u16string> CTagTreeNode::GetContentText(int start, int count) {
  const CQPD_PageProxy page = OpenPage();
  if (GetKind() != kStructMarkedContent || !page.GetPage()) return {};
  std::u16string text;
  // The texts keep their outer blanks: a text object may end with the blank between two words, or be one.
  for (const PlacedObject& placed : CollectObjects(page.GetPage())) text += GetUntrimmedText(placed.object);
  // Done before the cut, so that `start` and `count` number the characters in the same way as the
  // boxes in `GetContentBBox`.
  std::erase(text, u'\0');
  return GetPart(text, start, count);
}

std::optional<std::u16string> CTagTreeNode::GetContentTextFromTextPage(int start, int count) {
  const CQPD_PageProxy page = OpenPage();
  if (GetKind() != kStructMarkedContent || !page.GetPage()) return {};
  const std::u16string text =
      ExtractObjectsText(GetDocument(), PDFPageGetDict(page.GetPage()), CollectObjects(page.GetPage()));
  // Stricter than `GetContentText`: for "abc" a start of 3 gives nothing here, but an empty string
  // there. When the text itself is empty, any start gives an empty string.
  if (!text.empty() && start >= static_cast<int>(text.size())) return {};
  return GetPart(text, start, count);
}

std::optional<FloatRect> CTagTreeNode::GetContentBBox(int start, int count) {
  const CQPD_PageProxy page = OpenPage();
  // A negative count has no answer here, whereas the two text methods take it as "up to the end".
  if (GetKind() != kStructMarkedContent || !page.GetPage() || count < 0) return {};
  std::vector<FloatRect> boxes;
  for (const PlacedObject& placed : CollectObjects(page.GetPage()))
    for (const FloatRect& character : GetCharacterBoxes(placed.object))
      boxes.push_back(MatrixTransformRect(placed.matrix, character));
  FloatRect box;
  // The sum is made in `size_t`, so that a huge count cannot overflow an `int`. With 10 boxes and
  // a start of 2, a count of 3 ends at 5 and a count of 20 at 10.
  const int end = static_cast<int>(std::min<size_t>(boxes.size(), std::max(start, 0) + static_cast<size_t>(count)));
  for (int i = std::max(start, 0); i < end; ++i)
    if (!FloatRectIsEmpty(boxes[i])) box = FloatRectUnion(box, boxes[i]);
  // Still the default box when no character in the range has an area, for instance when the start
  // lies past the last one.
  return box;
}

}  // namespace lumarch
