#include "platform/host/fonts/program_check.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "platform/host/fonts/program_form.h"
#include "platform/host/fonts/type1_program.h"

namespace host {

namespace {

/// Reads a big-endian number; 0 behind the end.
uint32_t NumberAt(std::string_view data, size_t at, int bytes) {
  uint32_t number = 0;
  for (int i = 0; i < bytes; ++i)
    number = number << 8 | (at + i < data.size() ? static_cast<uint8_t>(data[at + i]) : 0);
  return number;
}

std::string_view Part(std::string_view data, size_t at, size_t length) {
  return at > data.size() ? std::string_view() : data.substr(at, length);
}

/// A list of byte strings: their count, the size of an offset, the offsets, which count from 1, and the strings.
struct CffIndex {
  CffIndex(std::string_view program, size_t at) {
    constexpr size_t kCountSize = 2;
    const uint32_t count = NumberAt(program, at, kCountSize);
    end = at + kCountSize;
    if (count == 0) return;
    const int size = static_cast<uint8_t>(NumberAt(program, end, 1));
    const size_t offsets = end + 1;
    const size_t strings = offsets + (count + size_t{1}) * size - 1;
    const uint32_t second = NumberAt(program, offsets + size, size);
    first = Part(program, strings + 1, second > 0 ? second - 1 : 0);
    end = strings + NumberAt(program, offsets + size_t{count} * size, size);
  }

  std::string_view first;
  size_t end;
};

/// Where the dictionary of private values lies.
struct PrivatePart {
  uint32_t size = 0;
  uint32_t offset = 0;
};

/// Moves behind a number of decimal digits, which has two digits in a byte and ends with a 15. False for one without
/// digits.
bool SkipDigits(std::string_view dictionary, size_t* at) {
  constexpr int kEnd = 15;
  constexpr int kLastDigit = 9;
  bool hasDigits = false;
  while (*at < dictionary.size()) {
    const auto byte = static_cast<uint8_t>(dictionary[(*at)++]);
    for (const int nibble : {byte >> 4, byte & 0xF}) {
      if (nibble == kEnd) return hasDigits;
      hasDigits |= nibble <= kLastDigit;
    }
  }
  return false;
}

/// False when a number of the dictionary cannot be read.
bool HasSoundNumbers(std::string_view dictionary, PrivatePart* part = nullptr) {
  constexpr int kPrivate = 18;
  std::vector<uint32_t> numbers;
  for (size_t at = 0; at < dictionary.size();) {
    const auto first = static_cast<uint8_t>(dictionary[at++]);
    if (first <= 21) {  // an operator; 12 has a second byte
      if (first == kPrivate && part && numbers.size() == 2) *part = {numbers[0], numbers[1]};
      if (first == 12) ++at;
      numbers.clear();
    } else if (first == 30) {
      if (!SkipDigits(dictionary, &at)) return false;
      numbers.push_back(0);
    } else if (first == 28 || first == 29) {
      const int bytes = first == 28 ? 2 : 4;
      numbers.push_back(NumberAt(dictionary, at, bytes));
      at += bytes;
    } else if (first <= 246) {
      numbers.push_back(first - 139);
    } else {
      numbers.push_back((first - 247) * 256 + NumberAt(dictionary, at++, 1) + 108);
    }
  }
  return true;
}

bool IsSoundCff(std::string_view program) {
  const CffIndex names(program, NumberAt(program, 2, 1));
  const CffIndex tops(program, names.end);
  PrivatePart part;
  return HasSoundNumbers(tops.first, &part) && HasSoundNumbers(Part(program, part.offset, part.size));
}

/// Where a table of a TrueType program lies, as the program says; no length when there is none.
struct TablePlace {
  uint32_t offset = 0;
  uint32_t length = 0;
};

TablePlace FindTable(std::string_view program, std::string_view name) {
  constexpr size_t kHeader = 12;
  constexpr size_t kEntry = 16;
  const size_t tables = NumberAt(program, 4, 2);
  for (size_t i = 0; i < tables; ++i)
    if (const size_t entry = kHeader + i * kEntry; Part(program, entry, 4) == name)
      return {NumberAt(program, entry + 8, 4), NumberAt(program, entry + 12, 4)};
  return {};
}

std::string_view Table(std::string_view program, std::string_view name) {
  const TablePlace place = FindTable(program, name);
  return Part(program, place.offset, place.length);
}

/// False for a table of glyph names that ends before their count.
bool HasSoundNames(std::string_view program) {
  constexpr uint32_t kWithNames = 0x20000;
  constexpr uint32_t kCountEnd = 34;
  const TablePlace names = FindTable(program, "post");
  return names.length == 0 || NumberAt(program, names.offset, 4) != kWithNames || names.length >= kCountEnd;
}

/// Counts the outlines that the glyphs of a TrueType program are put together from.
class Composites {
 public:
  static constexpr int kMost = 10000;

  explicit Composites(std::string_view program)
      : glyphs_(Table(program, "glyf")),
        places_(Table(program, "loca")),
        placeSize_(NumberAt(Table(program, "head"), 50, 2) == 0 ? 2 : 4),
        counts_(places_.size() / placeSize_) {}

  bool AreEndless() {
    for (size_t glyph = 0; glyph < counts_.size(); ++glyph)
      if (Count(glyph, 0) >= kMost) return true;
    return false;
  }

 private:
  /// Counts the outlines of a glyph. `kMost` for more, and for a glyph inside too many others.
  int Count(size_t glyph, int depth) {
    constexpr int kDeepest = 100;
    if (glyph >= counts_.size()) return 0;
    if (counts_[glyph] > 0) return counts_[glyph];
    // Set before the parts are counted, so that a glyph is not followed into itself.
    counts_[glyph] = 1;
    return counts_[glyph] = depth == kDeepest ? kMost : CountParts(glyph, depth);
  }

  int CountParts(size_t glyph, int depth) {
    enum Flag : uint32_t {
      kWords = 1,
      kScale = 8,
      kMore = 0x20,
      kTwoScales = 0x40,
      kMatrix = 0x80,
      kComposite = 0x8000
    };
    constexpr size_t kHeader = 10;
    const uint32_t place = NumberAt(places_, glyph * placeSize_, placeSize_);
    size_t at = placeSize_ == 2 ? size_t{2} * place : place;
    if (!(NumberAt(glyphs_, at, 2) & kComposite)) return 1;
    at += kHeader;
    int count = 1;
    for (uint32_t flags = kMore; flags & kMore && at < glyphs_.size() && count < kMost;) {
      flags = NumberAt(glyphs_, at, 2);
      count += Count(NumberAt(glyphs_, at + 2, 2), depth + 1);
      at += 4 + (flags & kWords ? 4 : 2) + (flags & kScale ? 2 : flags & kTwoScales ? 4 : flags & kMatrix ? 8 : 0);
    }
    return std::min(count, kMost);
  }

  std::string_view glyphs_;
  std::string_view places_;
  int placeSize_;
  std::vector<int> counts_;
};

}  // namespace

bool HasEndlessGlyphs(std::string_view program) { return Composites(program).AreEndless(); }

bool OpensEverywhere(std::string_view program) {
  switch (FormOf(program)) {
    case ProgramForm::kCff:
      return IsSoundCff(program);
    case ProgramForm::kTrueType:
      return HasSoundNames(program);
    case ProgramForm::kType1:
      return HasSoundSubroutines(program);
    default:
      return true;
  }
}

}  // namespace host
