// What is known of a page before its order is searched for: the places and the texts of its lines, and what stands
// among them. In right-to-left text all places are turned around, so that everywhere in this folder reading begins on
// the left.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/sentence_judge.h"

namespace host {

/// A table, a table of contents or a picture.
struct OrderObject {
  FloatRect box;
  /// How many texts were painted before it.
  int textsBefore = 0;
  bool isPicture = false;
};

class OrderPage {
 public:
  /// The lines go in the order of painting, and must outlive this.
  OrderPage(const std::vector<LayoutLine>& lines, std::vector<OrderObject> objects, std::vector<FloatRect> frames,
            std::vector<FloatRect> fields, bool isRightToLeft);

  int LineCount() const { return static_cast<int>(lines_.size()); }
  const LayoutLine& Line(int line) const { return lines_[line]; }
  const FloatRect& BoxOf(int line) const { return boxes_[line]; }
  const HeardText& TextOf(int line) const { return texts_[line]; }
  /// Returns the box around the fields that the line is the label of; empty if there are none.
  const FloatRect& FieldsOf(int line) const { return fields_[line]; }
  /// Whether the line is the label of fields, or the question in front of such labels: "Do you smoke?" before "Yes" and
  /// "No".
  bool IsInFormRow(int line) const { return inFormRow_[line]; }
  const std::vector<OrderObject>& Objects() const { return objects_; }
  /// Returns the smallest frame around the box, or -1.
  int FrameOf(const FloatRect& box) const;
  /// Whether the frame stands within a column, such as program text between two paragraphs. No text flows around it
  /// then, nor does it stand over several columns.
  bool IsInFlow(int frame) const { return areInFlow_[frame]; }
  /// Returns the box around all that stands on the page.
  const FloatRect& All() const { return all_; }
  /// Returns the size of most letters.
  double BodySize() const { return bodySize_; }

 private:
  bool StandsInFlow(const FloatRect& frame) const;
  /// Whether the label of a field stands further right on the line.
  bool IsNamed(size_t line) const;
  /// Gives each field to the nearest line beside it, or to one above or below that is no wider.
  void GiveFieldsToLabels(const std::vector<FloatRect>& fields);

  const std::vector<LayoutLine>& lines_;
  std::vector<OrderObject> objects_;
  std::vector<FloatRect> frames_;
  std::vector<char> areInFlow_;
  std::vector<FloatRect> boxes_;
  std::vector<FloatRect> fields_;
  std::vector<char> inFormRow_;
  std::vector<HeardText> texts_;
  FloatRect all_;
  double bodySize_ = 0;
};

}  // namespace host
