// The text of one show operator: character codes and kerning, and where they stand.
//
// Measures are in text space: the font size, spacing and offsets as the content gives them, before horizontal scaling.
// The matrix of the object takes scaling and rise into account.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/host/content/page_object.h"
#include "platform/host/content/shown_text.h"
#include "platform/host/content/text_entry.h"
#include "platform/host/content/text_place.h"

namespace host {

/// The entries as the plug-in edits them: a value for each entry after the first stands at one index less.
struct TextArrays {
  std::vector<uint32_t> codes;
  std::vector<float> positions;
};

/// What a text that was cut remembers, so that it can be written where the whole text stood.
struct TextPart {
  /// The numbers for the look of the whole text, and of the part.
  uint64_t whole = 0;
  uint64_t look = 0;
  int index = 0;
  int count = 0;
  /// The font of the whole text; a part may have another one.
  std::shared_ptr<const Resource> font = nullptr;
};

class TextObject final : public CopiedPageObject<TextObject> {
 public:
  /// `shown` is the operand of the show operator.
  TextObject(StatePtr state, const TextPlace& place, ContentBytes shown);

  PageObjectType Type() const override { return kPageObjectText; }

  const TextState& State() const { return state->text; }
  /// The entries. The first one is a character.
  const std::vector<TextEntry>& Entries() const;
  /// Frees the memory of the entries until somebody asks for them again.
  void ForgetEntries();
  /// The matrix from text space, with the first character at its origin, to the space of the list.
  FloatMatrix Matrix() const { return PreciseMatrix().Rounded(); }
  host::Matrix PreciseMatrix() const;

  /// How far the character moves the text, spacing included; 0 for kerning.
  float Advance(int entry) const;
  /// The width of the text: the sum of all advances and kerning.
  float Width() const;
  /// The origin of the character or kerning in text space.
  FloatPoint Origin(int entry) const;
  /// The box of one character in the space of the list; all zero for kerning.
  FloatRect CharBox(int entry) const;
  /// The box of one character in text space.
  FloatRect CharBoxInText(int entry) const;

  /// A copy of the entries for the plug-in to work on. It lives until the entries are replaced.
  TextArrays* Arrays();
  /// Replaces the text. `x` and `y` are where the first character stands in the space of the list. The offsets of
  /// characters are measured anew.
  void SetEntries(std::vector<TextEntry> entries, double x, double y);

  /// Cuts the text into objects that show the same together, each in its old place. A new one begins at each of the
  /// entries, which ascend.
  std::vector<std::unique_ptr<TextObject>> Cut(const std::vector<int>& entries,
                                               const std::vector<ShownAddition>& additions = {}) const;
  /// Makes a text with the same marks that begins where this one ends.
  std::unique_ptr<TextObject> Following(StatePtr state, std::string operand) const;
  /// Lets the texts be written in the place of this one, as long as they stand together. They may differ from it in
  /// their font alone, and must end where it does.
  void HandPlaceTo(const std::vector<std::unique_ptr<TextObject>>& parts) const;
  /// What the part remembers of the whole text. Null for a whole text, and for a part that was changed since.
  const TextPart* AsPart() const { return part_.look == Look() ? &part_ : nullptr; }

  // The place of the text, for writing it into content.
  const TextPlace& Place() const { return place_; }
  /// Appends the operand of a TJ or Tj and the operator.
  void AppendShow(std::string* out) const;

 private:
  FloatRect Measure() const override;
  void Read() const;
  /// The operand of a TJ or Tj.
  std::string Operand() const;
  /// Makes a text with the same marks, at that distance behind the place of this one.
  std::unique_ptr<TextObject> NewAt(double distance, StatePtr state, std::string operand) const;

  TextPlace place_;
  TextPart part_;
  /// The operand as the content has it; empty once the entries were replaced.
  ContentBytes shown_;
  mutable bool isRead_ = false;
  mutable std::vector<TextEntry> entries_;
  /// The place of the first character, which kerning can precede.
  mutable double start_ = 0;
  mutable double width_ = 0;
  /// The arrays of this object alone; copies of the object make their own.
  struct OwnArrays : std::unique_ptr<TextArrays> {
    OwnArrays() = default;
    OwnArrays(const OwnArrays&) : std::unique_ptr<TextArrays>() {}
    OwnArrays& operator=(const OwnArrays&) {
      reset();
      return *this;
    }
  };
  OwnArrays arrays_;
};

}  // namespace host
