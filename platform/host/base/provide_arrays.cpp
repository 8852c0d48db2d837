/*
 * Provides the array and text range operations through which plug-ins use the host's containers. A
 * few templates serve all kinds of arrays, and small lambdas stand in where an operation needs
 * another signature or handles strings. `New` and `Destroy` belong together: what one allocates,
 * the other must free. Indexes out of range get a neutral answer, but the array itself must not be
 * null.
 */
#include "platform/host/base/arrays.h"
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/arrays.h"

namespace host {
namespace {

// Every kind of array is a struct with a vector `values`, so the operations differ only in the type.

template <typename Array>
Array* New() {
  return new Array;
}

template <typename Array>
void Destroy(Array* array) {
  // Frees the array alone; objects that a `QS_PtrArray` points to stay alive.
  delete array;
}

template <typename Array>
int Size(Array* array) {
  return static_cast<int>(array->values.size());
}

template <typename Array>
auto At(Array* array, int index) {
  // Outside the range the answer is a value-initialized element: 0, null or an empty string. The
  // index is checked for being negative first, as it comes signed from the caller.
  return index >= 0 && index < Size(array) ? array->values[index] : typename decltype(array->values)::value_type{};
}

/// Appends a value and returns its index.
template <typename Array, typename Value>
int Add(Array* array, Value value) {
  array->values.push_back(value);
  // The new value is the last one, so the third value added gets index 2.
  return Size(array) - 1;
}

void ProvideValueArrays(FunctionTables& tables) {
  tables.Provide(PtrArrayNew, New<QS_PtrArray>);
  tables.Provide(PtrArrayDestroy, Destroy<QS_PtrArray>);
  tables.Provide(PtrArrayGetSize, Size<QS_PtrArray>);
  tables.Provide(PtrArrayGetAt, At<QS_PtrArray>);
  tables.Provide(PtrArrayAdd, Add<QS_PtrArray, void*>);
  tables.Provide(PtrArrayRemoveAll, [](QS_PtrArray* array) { array->values.clear(); });

  tables.Provide(WordArrayNew, New<QS_WordArray>);
  tables.Provide(WordArrayDestroy, Destroy<QS_WordArray>);
  tables.Provide(WordArrayGetSize, Size<QS_WordArray>);
  tables.Provide(WordArrayGetAt, At<QS_WordArray>);
  // The lambda drops the index that `Add` returns, as this operation gives no result.
  tables.Provide(WordArrayAdd, [](QS_WordArray* array, uint16_t value) { Add(array, value); });

  tables.Provide(DWordArrayNew, New<QS_DWordArray>);
  tables.Provide(DWordArrayDestroy, Destroy<QS_DWordArray>);
  tables.Provide(DWordArrayGetSize, Size<QS_DWordArray>);
  tables.Provide(DWordArrayGetAt, At<QS_DWordArray>);

  tables.Provide(IntArrayNew, New<QS_IntArray>);
  tables.Provide(IntArrayDestroy, Destroy<QS_IntArray>);
  tables.Provide(IntArrayGetSize, Size<QS_IntArray>);
  tables.Provide(IntArrayGetAt, At<QS_IntArray>);
  tables.Provide(IntArrayAdd, Add<QS_IntArray, int>);
}

void ProvideTextArrays(FunctionTables& tables) {
  tables.Provide(WideStringArrayNew, New<QS_WideStringArray>);
  tables.Provide(WideStringArrayDestroy, Destroy<QS_WideStringArray>);
  tables.Provide(WideStringArrayGetCount, Size<QS_WideStringArray>);
  // `At` makes a copy of the string, so the answer does not depend on the array's later life.
  tables.Provide(WideStringArrayGetAt,
                 [](QS_WideStringArray* array, int index, QS_WideString** out) { Answer(out, At(array, index)); });
  // The array keeps its own copy of the characters; the caller's text may go away afterwards.
  tables.Provide(WideStringArrayAdd,
                 [](QS_WideStringArray* array, const char16_t* text) { array->values.emplace_back(View(text)); });
}

/// The ranges of one page; null when it has none.
const std::vector<std::pair<int, int>>* RangesOf(QS_TextRangeSet* set, int page) {
  // Searched with `find`, because `operator[]` would add an empty entry for each page that is
  // merely asked about. The pointer holds only as long as the page's entry stays in the set.
  const auto found = set->ranges.find(page);
  return found == set->ranges.end() ? nullptr : &found->second;
}

void ProvideTextRanges(FunctionTables& tables) {
  tables.Provide(TextRangeSetNew, New<QS_TextRangeSet>);
  tables.Provide(TextRangeSetDestroy, Destroy<QS_TextRangeSet>);
  tables.Provide(TextRangeSetGetPages, [](QS_TextRangeSet* set, QS_IntArray* out) {
    if (!out) return;
    // Pages come in ascending order, as the map sorts them. They are appended, so whatever `out`
    // held before stays in front.
    for (const auto& [page, ranges] : set->ranges)
      if (!ranges.empty()) out->values.push_back(page);
  });
  tables.Provide(TextRangeSetCountRanges, [](QS_TextRangeSet* set, int page) {
    const auto* ranges = RangesOf(set, page);
    return ranges ? static_cast<int>(ranges->size()) : 0;
  });
  tables.Provide(TextRangeSetGetRange, [](QS_TextRangeSet* set, int page, int index) -> uint64_t {
    const auto* ranges = RangesOf(set, page);
    if (!ranges || index < 0 || static_cast<size_t>(index) >= ranges->size()) return 0;
    const auto [first, last] = (*ranges)[index];
    // The last character goes into the upper 32 bits, the first into the lower: 3 to 7 gives
    // 0x0000000700000003. Going through `uint32_t` keeps a negative number from filling the other
    // half with ones. The range 0 to 0 also gives 0, so the count of ranges tells whether an index
    // exists.
    return static_cast<uint64_t>(static_cast<uint32_t>(last)) << 32 | static_cast<uint32_t>(first);
  });
}

}  // namespace

void ProvideArrays(FunctionTables& tables) {
  ProvideValueArrays(tables);
  ProvideTextArrays(tables);
  ProvideTextRanges(tables);
}

}  // namespace host
