#include "extension/repeated_blocks.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "extension/page_geometry.h"
#include "extension/page_text_entries.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/text_object.h"
#include "platform/windows/characters.h"

namespace accessibility_plugin {

namespace {

/// The text of an object, normalised, and its font size in twentieths of a point.
using KeyPart = std::pair<std::u16string, long>;
/// What blocks are compared by.
using BlockKey = std::vector<KeyPart>;

struct TextBlock {
  BlockKey key;
  std::vector<lumarch::PageObjectLocation> objects;
  bool isCentral = false;
};

/// Returns the text in lower case, with single blanks between the words.
std::u16string NormalizeBlockText(std::u16string_view text) {
  std::u16string result;
  for (const char16_t character : text) {
    if (!IsSpace(character)) {
      result += windows::ToLower(character);
    } else if (!result.empty() && result.back() != u' ') {
      result += u' ';
    }
  }
  if (result.ends_with(u' ')) result.pop_back();
  return result;
}

/// Reads the text and the size of an object; nothing when its text cannot be read.
std::optional<KeyPart> ReadKeyPart(QPD_PageObject* object) {
  constexpr float kStepsPerPoint = 20;
  std::u16string text;
  for (int i = 0, count = TextObjectCountChars(object); i < count; ++i)
    text += GetCharacterText(object, i).value_or(u"");
  const float size = TextObjectGetFontSize(object);
  if (text.empty() || size <= 0) return {};
  return KeyPart(NormalizeBlockText(text), std::lround(size * kStepsPerPoint));
}

/// The blocks of one page.
class BlockFinder {
 public:
  explicit BlockFinder(QPD_Page* page) : geometry_(page), texts_(CollectPageTextEntries(page)) {
    std::erase_if(texts_, [](const PageTextEntry& text) { return !IsBodyText(text); });
  }

  /// The index of the last text in front of `end` that a block can end with; -1 when there is none.
  int FindEndBefore(int end) const {
    for (int i = end - 1; i >= 0; --i) {
      const std::optional<KeyPart> part = ReadKeyPart(texts_[i].object);
      if (part && !part->first.empty()) return i;
    }
    return -1;
  }
  int FindLastEnd() const { return FindEndBefore(static_cast<int>(texts_.size())); }

  TextBlock GetTextBlockEndingAt(int last) const {
    constexpr size_t kMostObjects = 16;
    constexpr long kSizeTolerance = 6;
    TextBlock block;
    long size = 0;
    for (int i = last; i >= 0 && block.objects.size() < kMostObjects; --i) {
      const std::optional<KeyPart> part = ReadKeyPart(texts_[i].object);
      if (!part) break;
      if (i < last && (!AreNear(texts_[i].box, texts_[i + 1].box) || std::abs(part->second - size) > kSizeTolerance))
        break;
      size = part->second;
      if (!part->first.empty()) block.key.push_back(*part);
      block.objects.push_back(texts_[i].location);
      block.isCentral |= IsInCentralBand(texts_[i].box);
    }
    std::ranges::reverse(block.objects);
    return block;
  }

 private:
  static bool AreNear(const FloatRect& a, const FloatRect& b) {
    constexpr float kNear = 24;
    return IsSameTextLine(a, b) || GetTextDistance(a, b) <= kNear;
  }

  bool IsInCentralBand(const FloatRect& box) const {
    const float place = lumarch::GetCentre(geometry_.RectToPageViewSpace(box)).y / geometry_.GetViewHeight();
    return place > kPageMarginShare && place < 1 - kPageMarginShare;
  }

  PageGeometry geometry_;
  PageTextEntries texts_;
};

BlockFinder ReadPage(QPD_Document* document, int pageIndex) {
  return BlockFinder(lumarch::GetProvider().GetPage(document, pageIndex));
}

void FindRepeatedBlocksElsewhere(QPD_Document* document, const std::set<BlockKey>& keys, RepeatedBlockMap& blocks) {
  if (keys.empty()) return;
  for (int page = 0, count = PDFDocumentGetPageCount(document); page < count; ++page) {
    if (blocks.contains(page)) continue;
    const BlockFinder finder = ReadPage(document, page);
    for (int end = finder.FindLastEnd(); end >= 0 && !blocks.contains(page); end = finder.FindEndBefore(end)) {
      TextBlock block = finder.GetTextBlockEndingAt(end);
      if (block.isCentral && keys.contains(block.key)) blocks[page] = std::move(block.objects);
    }
  }
}

}  // namespace

RepeatedBlockMap CollectRepeatedBlocks(QPD_Document* document) {
  std::map<BlockKey, RepeatedBlockMap> lastBlocks;
  for (int page = 0, count = PDFDocumentGetPageCount(document); page < count; ++page) {
    const BlockFinder finder = ReadPage(document, page);
    TextBlock block = finder.GetTextBlockEndingAt(finder.FindLastEnd());
    if (block.isCentral) lastBlocks[block.key][page] = std::move(block.objects);
  }
  RepeatedBlockMap blocks;
  std::set<BlockKey> repeated;
  for (auto& [key, pages] : lastBlocks) {
    if (pages.size() < 2) continue;
    repeated.insert(key);
    blocks.merge(pages);
  }
  FindRepeatedBlocksElsewhere(document, repeated, blocks);
  return blocks;
}

std::vector<lumarch::PageObjectLocation> GetRepeatedBlock(const RepeatedBlockMap& blocks, int pageIndex) {
  const auto block = blocks.find(pageIndex);
  return block == blocks.end() ? RepeatedBlockMap::mapped_type() : block->second;
}

}  // namespace accessibility_plugin
