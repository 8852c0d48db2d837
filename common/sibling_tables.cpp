#include "common/sibling_tables.h"

namespace accessibility_plugin {

SiblingTables siblingTables;

namespace {

constexpr const char* kMorvelTable = "VeltoMorvel extension HFT";
constexpr const char* kGannixTable = "Gannix extension HFT";

bool EnsureTable(QN_HFT*& table, const char* name, const char16_t* pluginName) {
  if (!table) {
    PluginLoaderLoad(pluginName);
    table = HFTManagerFindTable(name, 1);
  }
  return table;
}

}  // namespace

void FindSiblingTables() {
  siblingTables.sabrin = HFTManagerFindTable("Sabrin extension HFT", 1);
  siblingTables.morvel = HFTManagerFindTable(kMorvelTable, 1);
  siblingTables.gannix = HFTManagerFindTable(kGannixTable, 1);
  siblingTables.ruskel = HFTManagerFindTableFor("Ruskel extension HFT", 1, u"VeltoInnerPluginRuskel");
  siblingTables.tambrel = HFTManagerFindTable("VeltoTambrel extension HFT", 10000);
}

bool EnsureMorvelTable() { return EnsureTable(siblingTables.morvel, kMorvelTable, u"VeltoInnerPluginMorvel"); }
bool EnsureGannixTable() { return EnsureTable(siblingTables.gannix, kGannixTable, u"VeltoInnerPluginGannix"); }

}  // namespace accessibility_plugin
