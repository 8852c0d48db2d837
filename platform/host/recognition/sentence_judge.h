// The judge of order. Many rules guess from the painting of a page, or from what stands where, in which order its texts
// are read. Each is right for some pages and would tear others, so those that move running text ask here: an order is
// changed only when as many sentences as before go on from one text to the next. Names, values and labels have no
// sentences. Any order leaves them whole, and there the rule itself has to know.
#pragma once

#include <span>
#include <string_view>

#include "platform/interface/geometry.h"

namespace host {

/// A line or a paragraph. One without a text stands for something else that is heard between two of them, such as a
/// table.
class HeardText {
 public:
  HeardText() = default;
  HeardText(std::u16string_view text, const FloatRect& box, double size, bool isBold);
  /// Adds text that goes on in the same line.
  void Add(std::u16string_view text, const FloatRect& box, double size);
  void Add(const HeardText& next);

  /// Whether both have letters of the same size and weight.
  bool IsLike(const HeardText& other) const;
  /// Whether it has larger or bolder letters than the next text, as a heading has.
  bool Heads(const HeardText& next) const;
  bool EndsSentence() const { return hasWords_ && endsInStop_; }
  /// Whether a sentence that is open here goes on there.
  bool GoesOnIn(const HeardText& next) const;
  /// Whether an open sentence goes on in the line right below. In another column, small letters may follow by chance.
  bool GoesOnBelow(const HeardText& next) const;

 private:
  FloatRect box_;
  double size_ = 0;
  bool isBold_ = false;
  bool beginsSmall_ = false;
  bool hasWords_ = false;
  bool endsInStop_ = false;
};

/// Counts how often a sentence goes on in the next text when they are heard in this order. One that goes on in the line
/// right below counts twice.
int CountWhole(std::span<const HeardText> texts);
/// Whether many of the lines hold sentences that go on in the next one. Names, values and labels have none.
bool IsRunningText(std::span<const HeardText> texts);

}  // namespace host
