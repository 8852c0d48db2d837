// What a table cell says of itself.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace lumarch {

enum CellType : uint32_t {
  kHeaderCell = 0,
  kDataCell = 1,
  /// Only for writing: each cell keeps its type.
  kKeepType = 2,
};

inline constexpr char kScopeRow[] = "Row";
inline constexpr char kScopeColumn[] = "Column";
inline constexpr char kScopeBoth[] = "Both";
/// Only for writing: takes the scope away.
inline constexpr char kScopeNone[] = "None";

/// The type, the ID and the attributes of the owner "Table". A copy: changing it changes no cell.
struct CPDF_CellAttribute {
  /// Only for writing: each cell keeps its span.
  static constexpr int kKeepSpan = -1;

  CellType type = kHeaderCell;
  /// The scope of a header cell; empty when it has none. Writing an empty one lets each cell keep its scope.
  std::string scope;
  int rowSpan = 1;
  int colSpan = 1;
  std::u16string id;
  /// The IDs of the cells that head this one.
  std::vector<std::u16string> headers;
};

/// Which of the values that are a single cell's own are written with the others.
struct CellWrites {
  bool id = false;
  bool headers = false;
};

}  // namespace lumarch
