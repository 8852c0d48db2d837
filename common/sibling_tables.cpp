/*
 * Finds the function tables of other plug-ins by name and keeps them in `siblingTables`.
 * `FindSiblingTables` looks for all five anew, while the `Ensure` functions fill a single gap and
 * load the plug-in for it first.
 */
#include "common/sibling_tables.h"

namespace accessibility_plugin {

SiblingTables siblingTables;

namespace {

constexpr char16_t kRuskelPlugin[] = u"VeltoInnerPluginRuskel";

QN_HFT* FindMorvelTable() { return HFTManagerFindTable("VeltoMorvel extension HFT", 1); }
QN_HFT* FindGannixTable() { return HFTManagerFindTable("Gannix extension HFT", 1); }
QN_HFT* FindRuskelTable() { return HFTManagerFindTableFor("Ruskel extension HFT", 1, kRuskelPlugin); }
QN_HFT* FindTambrelTable() { return HFTManagerFindTable("VeltoTambrel extension HFT", 10000); }

// The reference lets the found table land in `siblingTables`. A known table is answered without
// loading anything; after a failure it stays null, so the next call tries again.
bool EnsureTable(QN_HFT*& table, QN_HFT* (*find)(), const char16_t* pluginName) {
  if (!table) {
    PluginLoaderLoad(pluginName);
    table = find();
  }
  return table;
}

}  // namespace

void FindSiblingTables() {
  // Replaces all five, so a table that is not found now becomes null again.
  siblingTables = {.sabrin = HFTManagerFindTable("Sabrin extension HFT", 1),
                   .morvel = FindMorvelTable(),
                   .gannix = FindGannixTable(),
                   .ruskel = FindRuskelTable(),
                   .tambrel = FindTambrelTable()};
}

bool EnsureMorvelTable() { return EnsureTable(siblingTables.morvel, FindMorvelTable, u"VeltoInnerPluginMorvel"); }
bool EnsureGannixTable() { return EnsureTable(siblingTables.gannix, FindGannixTable, u"VeltoInnerPluginGannix"); }
bool EnsureRuskelTable() { return EnsureTable(siblingTables.ruskel, FindRuskelTable, kRuskelPlugin); }
bool EnsureTambrelTable() { return EnsureTable(siblingTables.tambrel, FindTambrelTable, u"VeltoInnerPluginTambrel"); }

}  // namespace accessibility_plugin
