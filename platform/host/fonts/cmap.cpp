/*
 * Splits the bytes of strings into codes and turns codes into CIDs or text. The Add methods
 * collect ranges, Finish sorts them, and the lookups rely on that order for their binary search.
 * Cid and Text try the map's own ranges first and then ask the base. Codespaces are copied from
 * the base instead, so Next and Length look at one list only.
 */
#include "platform/host/fonts/cmap.h"

#include <algorithm>

#include "platform/host/fonts/code_points.h"

namespace host {

namespace {

/// Sorts ranges by their first code. When several begin with the same code, the one written last counts.
template <typename Range>
void Sort(std::vector<Range>& ranges) {
  const auto before = [](const Range& a, const Range& b) { return a.first < b.first; };
  if (!std::is_sorted(ranges.begin(), ranges.end(), before)) std::stable_sort(ranges.begin(), ranges.end(), before);
}

template <typename Range>
const Range* Find(const std::vector<Range>& ranges, uint32_t code) {
  auto after = std::upper_bound(ranges.begin(), ranges.end(), code,
                                [](uint32_t value, const Range& range) { return value < range.first; });
  if (after == ranges.begin()) return nullptr;
  // Only the last range that begins at or before the code is tested. Among equal first codes that
  // is the one added last, because the sort is stable.
  const Range& range = *std::prev(after);
  return code <= range.last ? &range : nullptr;
}

}  // namespace

std::shared_ptr<const CMap> CMap::Identity(bool vertical) {
  auto map = std::make_shared<CMap>();
  // Finish is not needed here: a list with one entry is already in order.
  map->AddCodespace(2, 0, 0xFFFF);
  map->AddCids(0, 0xFFFF, 0);
  map->SetVertical(vertical);
  return map;
}

std::shared_ptr<const CMap> CMap::Unicode() {
  auto map = std::make_shared<CMap>();
  // Counting up from 1 gives back the code as a character: for 0x41 it is 1 + 0x40 = 0x41. Code 0
  // has no text.
  map->AddText(1, 0xFFFF, u"\1");
  return map;
}

/// True when the codespace has the code. It is a box: each byte of the code lies between the same bytes of its corners.
bool CMap::Codespace::Holds(uint32_t code) const {
  for (int shift = 0; shift < length * 8; shift += 8) {
    const uint32_t byte = code >> shift & 0xFF;
    // With the corners 0x8140 and 0x9FFC the code 0x8230 is outside, though it lies between them
    // as a number, since 0x30 is below 0x40.
    if (byte < (low >> shift & 0xFF) || byte > (high >> shift & 0xFF)) return false;
  }
  return true;
}

void CMap::AddCodespace(int length, uint32_t low, uint32_t high) {
  constexpr size_t kMost = 256;  // real maps have a handful; each is looked at for every code
  if (length >= 1 && length <= 4 && codespaces_.size() < kMost) codespaces_.push_back({length, low, high});
}

void CMap::AddCids(uint32_t first, uint32_t last, uint32_t cid) {
  if (first <= last) cids_.push_back({first, last, cid});
}

void CMap::AddText(uint32_t first, uint32_t last, std::u16string_view text) {
  if (first > last || text.empty()) return;
  texts_.push_back({first, last, static_cast<uint32_t>(pool_.size()), static_cast<uint32_t>(text.size())});
  pool_ += text;
}

void CMap::SetBase(std::shared_ptr<const CMap> base) {
  if (!base) return;
  for (const Codespace& space : base->codespaces_) AddCodespace(space.length, space.low, space.high);
  base_ = std::move(base);
}

void CMap::Finish() {
  Sort(cids_);
  Sort(texts_);
  std::stable_sort(codespaces_.begin(), codespaces_.end(),
                   [](const Codespace& a, const Codespace& b) { return a.length < b.length; });
}

uint32_t CMap::Next(std::string_view bytes, size_t* at) const {
  uint32_t code = 0;
  int length = 0;
  const size_t left = bytes.size() - *at;
  for (const Codespace& space : codespaces_) {
    if (static_cast<size_t>(space.length) > left) break;
    // The bytes read so far are kept for the next codespace, which is at least as long after
    // Finish.
    for (; length < space.length; ++length) code = code << 8 | static_cast<uint8_t>(bytes[*at + length]);
    if (!space.Holds(code)) continue;
    *at += length;
    return code;
  }
  const size_t end = *at + std::min(InvalidLength(bytes[*at]), left);
  // Starts again, since the loop above may have read more bytes than are skipped. At least one
  // byte is taken, so a caller that loops gets on.
  for (code = 0; *at < end; ++*at) code = code << 8 | static_cast<uint8_t>(bytes[*at]);
  return code;
}

size_t CMap::InvalidLength(char first) const {
  const auto byte = static_cast<uint8_t>(first);
  for (const Codespace& space : codespaces_) {
    const int shift = (space.length - 1) * 8;
    if (byte >= (space.low >> shift & 0xFF) && byte <= (space.high >> shift & 0xFF)) return space.length;
  }
  return codespaces_.empty() ? 2 : codespaces_.front().length;
}

int CMap::Length(uint32_t code) const {
  for (const Codespace& space : codespaces_) {
    // Holds looks at the low bytes only, so a code with more bytes is ruled out first. Length 4
    // stands apart because shifting 32 bits by 32 is undefined.
    const bool fits = space.length == 4 || code >> (space.length * 8) == 0;
    if (fits && space.Holds(code)) return space.length;
  }
  return codespaces_.empty() ? 2 : codespaces_.front().length;
}

uint32_t CMap::Cid(uint32_t code) const {
  if (const Cids* range = Find(cids_, code)) return range->cid + (code - range->first);
  return base_ ? base_->Cid(code) : 0;
}

std::u16string CMap::Text(uint32_t code) const {
  const Texts* range = Find(texts_, code);
  if (!range) return base_ ? base_->Text(code) : std::u16string();
  std::u16string text(pool_, range->offset, range->length);
  if (code == range->first) return text;
  // The text "ab" at the first code 0x10 becomes "ad" for 0x12. A surrogate pair counts up as one
  // character.
  const char32_t last = TakeLastCodePoint(&text) + (code - range->first);
  AppendCodePoint(last, &text);
  return text;
}

bool CMap::StatesText(uint32_t code) const {
  const Texts* range = Find(texts_, code);
  // The whole range decides, not the single code: 0x20 to 0xFF passes, 0xF0 to 0x110 does not.
  return range && range->first >> 8 == range->last >> 8;
}

}  // namespace host
