/*
 * Replaces qpdf's decoder for "FlateDecode" with one that stops runaway growth. For each stream,
 * FlateFilter reads the parameters and builds a chain in which data runs from Inflate through an
 * optional Predictor and an optional FoldedData to the next pipeline. FoldedData compares what
 * comes out with what Inflate has taken in, and throws when the ratio is too high.
 */
#include "platform/host/pdf/flate_filter.h"

#include <memory>
#include <qpdf/Pl_Flate.hh>
#include <qpdf/QPDF.hh>
#include <qpdf/QPDFStreamFilter.hh>
#include <stdexcept>

#include "platform/host/pdf/predictor.h"

namespace host {
namespace {

class Inflate final : public Pl_Flate {
 public:
  explicit Inflate(Pipeline* next) : Pl_Flate("compressed data", next, a_inflate) {}

  void write(const unsigned char* data, size_t length) override {
    // Counted before the data is passed on, since the base class may push output down to
    // FoldedData within this very call, and that reads the count.
    taken_ += length;
    Pl_Flate::write(data, length);
  }
  uint64_t Taken() const { return taken_; }

 private:
  uint64_t taken_ = 0;
};

/// Passes on data that will be unfolded once more, up to a limit. Compressed data hardly shrinks when it is compressed
/// again; data that does is nothing but repetition.
class FoldedData final : public Pipeline {
 public:
  explicit FoldedData(Pipeline* next) : Pipeline("data that was compressed twice", next) {}

  void write(const unsigned char* data, size_t length) override {
    constexpr uint64_t kSmall = uint64_t{1} << 16;
    constexpr uint64_t kMostGrowth = 4;
    passed_ += length;
    // Both bounds must be exceeded. After 10000 compressed bytes four times as much is 40000, so
    // 65536 still pass; after 20000 the bound is 80000.
    if (passed_ > kSmall && passed_ > kMostGrowth * source->Taken())
      throw std::length_error("the stream unfolds without end");
    getNext()->write(data, length);
  }
  void finish() override { getNext()->finish(); }

  const Inflate* source = nullptr;

 private:
  uint64_t passed_ = 0;
};

class FlateFilter final : public QPDFStreamFilter {
 public:
  bool setDecodeParms(QPDFObjectHandle parameters) override {
    // An absent parameter keeps the default of the layout, while one that is no integer makes the
    // filter refuse the stream.
    const auto read = [&](const char* key, int* value) {
      QPDFObjectHandle number = parameters.isDictionary() ? parameters.getKey(key) : QPDFObjectHandle::newNull();
      if (number.isInteger()) *value = number.getIntValueAsInt();
      return number.isInteger() || number.isNull();
    };
    return read("/Predictor", &layout_.predictor) && read("/Columns", &layout_.columns) &&
           read("/Colors", &layout_.colors) && read("/BitsPerComponent", &layout_.bits) && Predictor::Knows(layout_);
  }

  Pipeline* getDecodePipeline(Pipeline* next) override {
    // The chain is built from its end. A next pipeline that inflates means that this output is
    // compressed data itself. This must be tested before the predictor takes the place of `next`.
    // Inflate is a Pl_Flate too, so a further filter in front recognizes it.
    if (dynamic_cast<Pl_Flate*>(next)) next = (folded_ = std::make_unique<FoldedData>(next)).get();
    if (layout_.predictor > 1) next = (predictor_ = std::make_unique<Predictor>(layout_, next)).get();
    inflate_ = std::make_unique<Inflate>(next);
    // Set last, since the source is made after the pipelines that it feeds. The filter owns them
    // all and must outlive their use.
    if (folded_) folded_->source = inflate_.get();
    return inflate_.get();
  }

 private:
  Predictor::Layout layout_;
  std::unique_ptr<FoldedData> folded_;
  std::unique_ptr<Predictor> predictor_;
  std::unique_ptr<Inflate> inflate_;
};

}  // namespace

void UseLimitedFlate() {
  // The static makes the registration happen once, even when threads get here together. Each
  // stream gets a filter of its own, as it keeps the layout and the pipelines.
  static const bool isDone = [] {
    QPDF::registerStreamFilter("/FlateDecode", [] { return std::make_shared<FlateFilter>(); });
    return true;
  }();
  static_cast<void>(isDone);
}

}  // namespace host
