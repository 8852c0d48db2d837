/*
 * Builds callable functions from PDF objects and evaluates them. Function::Of reads the domain and
 * range, picks a subclass by "FunctionType" and hands the limits over only once the subclass has
 * been read. A call goes through operator(), which clips the inputs to the domain, runs the
 * subclass's Evaluate and clips the results to the range, so Evaluate can index its inputs without
 * checks. Stitched functions hold further functions read through the same Of, and one counter
 * shared by the whole tree limits how many there can be.
 */
#include "platform/host/drawing/function.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "platform/host/drawing/calculator.h"
#include "platform/host/pdf/object.h"

namespace host {

namespace {

/// The most parts of a function. Functions are made of others, so a file can let them multiply, or contain themselves.
constexpr int kMostParts = 1000;
/// The most inputs of a table. Each further one doubles the number of samples that make a value.
constexpr size_t kMostSampledInputs = 6;

double Interpolate(double value, const Function::Range& from, const Function::Range& to) {
  const double width = from.highest - from.lowest;
  return width == 0 ? to.lowest : to.lowest + (value - from.lowest) * (to.highest - to.lowest) / width;
}

/// A table of samples (type 0).
class SampledFunction : public Function {
 public:
  static std::unique_ptr<Function> Read(QPD_Stream* stream, size_t inputs, size_t outputs) {
    if (!stream || inputs == 0 || inputs > kMostSampledInputs || outputs == 0) return nullptr;
    auto function = std::make_unique<SampledFunction>();
    QPD_Dictionary* dictionary = stream->Dict();
    // Counts single numbers, not grid points, so it starts at the outputs. Checking the limit
    // after each factor keeps the product from overflowing: it is at most 2^28 before the next
    // factor of at most 1e6.
    size_t samples = outputs;
    for (const double size : ReadNumbers(dictionary->GetArray("Size"))) {
      if (size < 1 || size > 1e6) return nullptr;
      function->sizes_.push_back(static_cast<size_t>(size));
      samples *= function->sizes_.back();
      if (samples > size_t{1} << 28) return nullptr;
    }
    function->data_ = stream->Decoded();
    function->bits_ = dictionary->GetInteger("BitsPerSample");
    if (function->sizes_.size() != inputs || function->bits_ < 1 || function->bits_ > 32) return nullptr;
    // Rounded up to whole bytes. Sample() reads without a check of its own, so this test is what
    // keeps it within the data.
    if (function->data_.size() < (samples * function->bits_ + 7) / 8) return nullptr;
    function->outputs_ = outputs;
    function->encode_ = ReadRanges(dictionary->GetArray("Encode"));
    // Inputs without a range in "Encode" run over their whole row of samples.
    for (size_t i = function->encode_.size(); i < inputs; ++i)
      function->encode_.push_back({0, double(function->sizes_[i]) - 1});
    function->decode_ = ReadRanges(dictionary->GetArray("Decode"));
    return function;
  }

 protected:
  std::vector<double> Evaluate(const std::vector<double>& inputs) const override {
    std::vector<size_t> cell(inputs.size());
    std::vector<double> part(inputs.size());
    for (size_t i = 0; i < inputs.size(); ++i) {
      const double last = double(sizes_[i]) - 1;
      const double place = std::clamp(Interpolate(inputs[i], domain_[i], encode_[i]), 0.0, last);
      // The cell stops one short of the last sample, so that it has an upper neighbour. With 4
      // samples, place 3 gives cell 2 and part 1, which is all of sample 3. A row of one sample
      // gives cell 0 and part 0.
      cell[i] = static_cast<size_t>(std::min(std::floor(place), std::max(last - 1, 0.0)));
      part[i] = place - double(cell[i]);
    }
    std::vector<double> result(outputs_);
    // Each corner of the cell is a number whose bit i says whether input i takes its upper
    // neighbour. Two inputs with parts 0.25 and 0.5 give the weights 0.375, 0.125, 0.375 and
    // 0.125, which add up to 1.
    for (size_t corner = 0; corner < size_t{1} << inputs.size(); ++corner) {
      double weight = 1;
      size_t index = 0;
      size_t step = 1;
      for (size_t i = 0; i < inputs.size(); ++i) {
        const bool upper = corner >> i & 1;
        weight *= upper ? part[i] : 1 - part[i];
        // The first input varies fastest. With sizes 3 and 2, cell (1, 1) has index 1 + 1 * 3 = 4.
        // The limit matters for a size of 1, where there is no upper neighbour.
        index += std::min(cell[i] + upper, sizes_[i] - 1) * step;
        step *= sizes_[i];
      }
      if (weight == 0) continue;
      for (size_t i = 0; i < outputs_; ++i) result[i] += weight * Sample(index * outputs_ + i);
    }
    const Range samples{0, std::exp2(bits_) - 1};
    // Without a fitting "Decode" the samples spread over the range, which has one entry for each
    // output because Of() passes its size as the number of outputs.
    const std::vector<Range>& outputs = decode_.size() == outputs_ ? decode_ : range_;
    for (size_t i = 0; i < outputs_; ++i) result[i] = Interpolate(result[i], samples, outputs[i]);
    return result;
  }

 private:
  double Sample(size_t index) const {
    uint64_t value = 0;
    // Samples are packed without gaps, highest bit first. At 12 bits, sample 1 takes bits 12 to
    // 23: the lower half of byte 1 and all of byte 2.
    for (size_t bit = index * bits_; bit < (index + 1) * bits_; ++bit)
      value = value << 1 | (static_cast<uint8_t>(data_[bit / 8]) >> (7 - bit % 8) & 1);
    return static_cast<double>(value);
  }

  std::vector<size_t> sizes_;
  size_t outputs_ = 0;
  int bits_ = 0;
  std::vector<Range> encode_;
  std::vector<Range> decode_;
  std::string data_;
};

/// A way from one value to another, along a power (type 2).
class ExponentialFunction : public Function {
 public:
  explicit ExponentialFunction(QPD_Dictionary* dictionary)
      : from_(ReadNumbers(dictionary->GetArray("C0"))),
        to_(ReadNumbers(dictionary->GetArray("C1"))),
        exponent_(dictionary->GetNumber("N", 1)) {
    if (from_.empty()) from_ = {0};
    if (to_.empty()) to_ = {1};
    // "C0" decides the number of outputs. Evaluate reads both lists by the same index, so the
    // other one is cut or filled with 0 to match.
    to_.resize(from_.size());
  }

 protected:
  std::vector<double> Evaluate(const std::vector<double>& inputs) const override {
    // The first input always exists, since Of() refuses an empty domain. From 1 to 0 with exponent
    // 2, the input 0.5 gives 1 + 0.25 * (0 - 1) = 0.75.
    const double power = std::pow(inputs[0], exponent_);
    std::vector<double> result = from_;
    for (size_t i = 0; i < result.size(); ++i) result[i] += power * (to_[i] - from_[i]);
    return result;
  }

 private:
  std::vector<double> from_;
  std::vector<double> to_;
  double exponent_;
};

/// A program (type 4).
class CalculatorFunction : public Function {
 public:
  CalculatorFunction(Calculator program, size_t outputs) : program_(std::move(program)), outputs_(outputs) {}

 protected:
  std::vector<double> Evaluate(const std::vector<double>& inputs) const override {
    std::vector<double> stack = program_.Run(inputs);
    // The results are the uppermost values.
    if (stack.size() > outputs_) stack.erase(stack.begin(), stack.end() - static_cast<ptrdiff_t>(outputs_));
    // A program that leaves too few values gets zeros behind them, so the number of outputs stays
    // fixed.
    stack.resize(outputs_);
    return stack;
  }

 private:
  Calculator program_;
  size_t outputs_;
};

}  // namespace

/// Other functions side by side (type 3).
class StitchedFunction : public Function {
 public:
  // One unreadable part makes the whole function null. The counter is passed on to the parts, so a
  // function that contains itself uses it up and fails instead of recursing for ever.
  static std::unique_ptr<Function> Read(QPD_Dictionary* dictionary, int* partsLeft) {
    auto function = std::make_unique<StitchedFunction>();
    QPD_Array* parts = dictionary->GetArray("Functions");
    for (int i = 0; parts && i < parts->Count(); ++i) {
      function->parts_.push_back(Of(parts->Value(i), partsLeft));
      if (!function->parts_.back()) return nullptr;
    }
    function->bounds_ = ReadNumbers(dictionary->GetArray("Bounds"));
    function->encode_ = ReadRanges(dictionary->GetArray("Encode"));
    const size_t count = function->parts_.size();
    // Evaluate indexes by part without checks, which relies on these counts: a bound between each
    // two neighbours and an encoding for each part.
    if (count == 0 || function->bounds_.size() != count - 1 || function->encode_.size() != count) return nullptr;
    return function;
  }

 protected:
  std::vector<double> Evaluate(const std::vector<double>& inputs) const override {
    // An input equal to a bound belongs to the part after it. With domain 0..1, bound 0.5 and
    // encodings 0..1, the input 0.5 goes to part 1 as 0, and 0.25 goes to part 0 as 0.5.
    const size_t part = std::upper_bound(bounds_.begin(), bounds_.end(), inputs[0]) - bounds_.begin();
    const Range span{part == 0 ? domain_[0].lowest : bounds_[part - 1],
                     part == bounds_.size() ? domain_[0].highest : bounds_[part]};
    return (*parts_[part])({Interpolate(inputs[0], span, encode_[part])});
  }

 private:
  std::vector<std::unique_ptr<Function>> parts_;
  std::vector<double> bounds_;
  std::vector<Range> encode_;
};

double Function::Range::Clip(double value) const {
  // NaN becomes the lowest value. A range given the wrong way round also yields its lowest,
  // whereas std::clamp would be undefined for it.
  return std::isnan(value) ? lowest : std::max(lowest, std::min(value, highest));
}

std::unique_ptr<Function> Function::Of(QPD_Object* object) {
  int partsLeft = kMostParts;
  return Of(object, &partsLeft);
}

std::unique_ptr<Function> Function::Of(QPD_Object* object, int* partsLeft) {
  QPD_Dictionary* dictionary = object ? object->Dictionary() : nullptr;
  // The counter goes down for each dictionary met, at whatever depth, and is never given back.
  if (!dictionary || --*partsLeft < 0) return nullptr;
  std::vector<Range> domain = ReadRanges(dictionary->GetArray("Domain"));
  std::vector<Range> range = ReadRanges(dictionary->GetArray("Range"));
  if (domain.empty()) return nullptr;
  std::unique_ptr<Function> function;
  switch (dictionary->GetInteger("FunctionType", -1)) {
    case 0:
      function = SampledFunction::Read(object->Stream(), domain.size(), range.size());
      break;
    case 2:
      function = std::make_unique<ExponentialFunction>(dictionary);
      break;
    case 3:
      function = StitchedFunction::Read(dictionary, partsLeft);
      break;
    case 4:
      if (QPD_Stream* stream = object->Stream())
        if (std::optional<Calculator> program = Calculator::Parse(stream->Decoded()))
          function = std::make_unique<CalculatorFunction>(std::move(*program), range.size());
      break;
  }
  if (!function) return nullptr;
  function->domain_ = std::move(domain);
  function->range_ = std::move(range);
  return function;
}

std::vector<double> Function::operator()(std::vector<double> inputs) const {
  // Surplus inputs are dropped. A missing one is clipped like the others, so in a domain of 1..2
  // it ends up as 1.
  inputs.resize(domain_.size());
  for (size_t i = 0; i < inputs.size(); ++i) inputs[i] = domain_[i].Clip(inputs[i]);
  std::vector<double> result = Evaluate(inputs);
  for (size_t i = 0; i < std::min(result.size(), range_.size()); ++i) result[i] = range_[i].Clip(result[i]);
  return result;
}

std::vector<double> ReadNumbers(QPD_Array* numbers) {
  std::vector<double> result;
  for (int i = 0; numbers && i < numbers->Count(); ++i) {
    QPD_Object* number = numbers->Value(i);
    // A missing entry still takes its place as 0, since callers find numbers by position.
    result.push_back(number ? number->Number() : 0);
  }
  return result;
}

std::vector<Function::Range> ReadRanges(QPD_Array* numbers) {
  const std::vector<double> values = ReadNumbers(numbers);
  std::vector<Function::Range> result;
  // A single number left at the end is ignored: five numbers make two ranges.
  for (size_t i = 0; i + 1 < values.size(); i += 2) result.push_back({values[i], values[i + 1]});
  return result;
}

}  // namespace host
