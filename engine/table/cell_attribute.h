// What a table cell says of itself.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace lumarch {

enum CellType : uint32_t {
  kHeaderCell = 0,
  kDataCell = 1,
  /// To be written, it leaves each cell its own.
  kKeepType = 2,
};

inline constexpr char kScopeRow[] = "Row";
inline constexpr char kScopeColumn[] = "Column";
inline constexpr char kScopeBoth[] = "Both";
/// To be written, it takes the scope away.
inline constexpr char kScopeNone[] = "None";

/// The type, the ID and the attributes of the owner "Table". A copy: changing it changes no cell.
struct CPDF_CellAttribute {
  /// As a span to be written: each cell keeps its own.
  static constexpr int kKeepSpan = -1;

  CellType type = kHeaderCell;
  /// Of header cells only. Empty for a cell without one; to be written, empty leaves each cell its own.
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
