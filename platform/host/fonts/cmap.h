// A character map: how the bytes of a string split into codes, and what a code stands for. The "Encoding" of a
// composite font maps codes to CIDs; "ToUnicode" maps codes to text, and the maps of the known character collections
// map their CIDs to text. A map may build on another one, which answers what it leaves open.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace host {

class CMap {
 public:
  /// The map of "Identity-H" and "Identity-V", whose codes have two bytes and are their own CIDs.
  static std::shared_ptr<const CMap> Identity(bool vertical);
  /// The map that these names stand for as "ToUnicode": its codes are characters of Unicode.
  static std::shared_ptr<const CMap> Unicode();

  // These fill the map. `Finish` comes last; only then the map may be asked.
  void AddCodespace(int length, uint32_t low, uint32_t high);
  void AddCids(uint32_t first, uint32_t last, uint32_t cid);
  /// Adds a text for the first code. For the following codes its last character counts up.
  void AddText(uint32_t first, uint32_t last, std::u16string_view text);
  void SetVertical(bool vertical) { vertical_ = vertical; }
  void SetBase(std::shared_ptr<const CMap> base);
  void Finish();

  bool IsVertical() const { return vertical_; }
  bool HasText() const { return !texts_.empty() || (base_ && base_->HasText()); }

  /// Reads the code at `at`, which lies inside the bytes, and moves behind it.
  uint32_t Next(std::string_view bytes, size_t* at) const;
  /// The number of bytes of a code that `Next` gave.
  int Length(uint32_t code) const;

  /// The CID of the code; 0 when it is not known.
  uint32_t Cid(uint32_t code) const;
  /// The text of the code; empty when it is not known.
  std::u16string Text(uint32_t code) const;
  /// True when every reader finds that text: it stands in this map itself, in a range whose codes differ in the last
  /// byte only.
  bool StatesText(uint32_t code) const;

 private:
  struct Codespace {
    int length;
    uint32_t low;
    uint32_t high;
    bool Holds(uint32_t code) const;
  };
  struct Cids {
    uint32_t first;
    uint32_t last;
    uint32_t cid;
  };
  struct Texts {
    uint32_t first;
    uint32_t last;
    uint32_t offset;  // in pool_
    uint32_t length;
  };

  /// The number of bytes to skip when no codespace has the code: as many as codes have that begin with this byte.
  size_t InvalidLength(char first) const;

  std::vector<Codespace> codespaces_;
  std::vector<Cids> cids_;
  std::vector<Texts> texts_;
  std::u16string pool_;
  std::shared_ptr<const CMap> base_;
  bool vertical_ = false;
};

}  // namespace host
