// A composite (Type 0) font: its "Encoding" splits strings into codes and leads each to a CID, and the CID font below
// it gives the CIDs widths and glyphs.
#pragma once

#include <optional>
#include <string>

#include "platform/host/fonts/cid_table.h"
#include "platform/host/fonts/dictionary_font.h"

struct QPD_CIDFont : host::DictionaryFont {
  QPD_CIDFont(host::DocumentFonts& fonts, QPD_Dictionary* dictionary);

  bool IsComposite() const override { return true; }
  bool IsVertical() const override { return encoding_->IsVertical(); }

  uint32_t NextCode(std::string_view bytes, size_t* at) const override { return encoding_->Next(bytes, at); }
  void AppendCode(uint32_t code, std::string* bytes) const override;
  int CodeLength(uint32_t code) const override { return encoding_->Length(code); }
  uint32_t Cid(uint32_t code) const override { return encoding_->Cid(code); }

  bool HasText() const override;
  std::u16string Unicode(uint32_t code) const override;
  host::TextOrigin OriginOfText(uint32_t code) const override;

  float Width(uint32_t code) const override { return WidthOfCid(Cid(code)); }
  float VerticalAdvance(uint32_t code) const override { return VerticalAdvanceOfCid(Cid(code)); }
  FloatPoint VerticalOrigin(uint32_t code) const override;
  float VerticalAdvanceOfCid(uint32_t cid) const;

  uint32_t Glyph(uint32_t code) const override;

 private:
  float WidthOfCid(uint32_t cid) const;
  /// The map from the CIDs of the font's character collection to text; null when the collection is not known.
  const host::CMap* CollectionText() const;

  QPD_Dictionary* const descendant_;
  std::shared_ptr<const host::CMap> encoding_;
  host::CidTable widths_;
  host::CidTable verticals_;
  float defaultWidth_ = 1000;
  float defaultOriginY_ = 880;
  float defaultAdvance_ = -1000;
  mutable std::optional<std::shared_ptr<const host::CMap>> collectionText_;
  mutable std::optional<std::string> glyphsOfCids_;  // "CIDToGIDMap": two bytes for each CID
};
