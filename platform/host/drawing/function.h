// A function of a PDF file: numbers in, numbers out. Colour spaces and shadings are made of them.
#pragma once

#include <memory>
#include <vector>

#include "platform/interface/types.h"

namespace host {

class Function {
 public:
  struct Range {
    double lowest = 0;
    double highest = 1;
    double Clip(double value) const;
  };

  /// The function of a dictionary or a stream; null for an unknown or a damaged one.
  static std::unique_ptr<Function> Of(QPD_Object* object);
  virtual ~Function() = default;

  /// Calculates the outputs. Missing inputs count as 0.
  std::vector<double> operator()(std::vector<double> inputs) const;

 protected:
  static std::unique_ptr<Function> Of(QPD_Object* object, int* partsLeft);
  /// Calculates the outputs. There are as many `inputs` as the domain has, and they lie in it.
  virtual std::vector<double> Evaluate(const std::vector<double>& inputs) const = 0;

  std::vector<Range> domain_;
  /// Empty when the outputs are not limited.
  std::vector<Range> range_;

 private:
  friend class StitchedFunction;
};

/// Reads pairs of numbers; none for null.
std::vector<Function::Range> ReadRanges(QPD_Array* numbers);
std::vector<double> ReadNumbers(QPD_Array* numbers);

}  // namespace host
