// What a call through the host's table costs, beside a virtual call that does the same.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "platform/host/base/provide.h"
#include "platform/host/base/strings.h"
#include "platform/interface/geometry.h"
#include "platform/interface/wide_string.h"
#include "tests/support/host_operations.h"

namespace {

struct Services {
  virtual ~Services() = default;
  virtual int Length(QS_WideString* string) const = 0;
  virtual int ContainsPoint(FloatRect rect, float x, float y) const = 0;
};

/// Its procedures stay calls, as they are when they come from another library.
struct HostServices : Services {
  [[gnu::noipa]] int Length(QS_WideString* string) const override {
    return static_cast<int>(host::View(string).size());
  }
  [[gnu::noipa]] int ContainsPoint(FloatRect rect, float x, float y) const override {
    rect = {std::min(rect.left, rect.right), std::min(rect.bottom, rect.top), std::max(rect.left, rect.right),
            std::max(rect.bottom, rect.top)};
    return rect.left <= x && x <= rect.right && rect.bottom <= y && y <= rect.top;
  }
};

/// The services as a caller gets them: the compiler does not know their class.
const Services* FindServices() {
  static const HostServices services;
  const Services* found = &services;
  benchmark::DoNotOptimize(found);
  return found;
}

[[maybe_unused]] const bool kHost = test::ConnectHost({host::ProvideBase});

void LengthVirtual(benchmark::State& state) {
  const Services* services = FindServices();
  QS_WideString string{u"text"};
  for (auto _ : state) benchmark::DoNotOptimize(services->Length(&string));
}
BENCHMARK(LengthVirtual);

void LengthOperation(benchmark::State& state) {
  QS_WideString string{u"text"};
  for (auto _ : state) benchmark::DoNotOptimize(WideStringGetLength(&string));
}
BENCHMARK(LengthOperation);

void ContainsPointVirtual(benchmark::State& state) {
  const Services* services = FindServices();
  FloatRect rect{0, 0, 10, 10};
  for (auto _ : state) {
    benchmark::DoNotOptimize(rect);
    benchmark::DoNotOptimize(services->ContainsPoint(rect, 5, 5));
  }
}
BENCHMARK(ContainsPointVirtual);

void ContainsPointOperation(benchmark::State& state) {
  FloatRect rect{0, 0, 10, 10};
  for (auto _ : state) {
    benchmark::DoNotOptimize(rect);
    benchmark::DoNotOptimize(FloatRectContainsPoint(rect, 5, 5));
  }
}
BENCHMARK(ContainsPointOperation);

}  // namespace
