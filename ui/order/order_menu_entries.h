// What the floating dialog, the page menu and the menu of the Order panel all offer.
#pragma once

#include <functional>

#include "common/dialogs/command_menu.h"
#include "engine/order/order.h"

namespace accessibility_plugin {

/// One thing that content can be tagged as.
struct TagCommand {
  lumarch::OrderTagType type;
  const char16_t* menuKey;
  /// The name of its button in the dialog.
  const char16_t* button;
};

/// What content can be tagged as, in the order of the menus.
inline constexpr TagCommand kTagCommands[] = {
    {lumarch::kTagAsParagraph, u"IDS_STR_ORDER_TAGAS_TEXT", u"pbt_text"},
    {lumarch::kTagAsFigure, u"IDS_STR_ORDER_TAGAS_FIGURE", u"pbt_figure"},
    {lumarch::kTagAsForm, u"IDS_STR_ORDER_TAGAS_FORM_FIELD", u"pbt_formField"},
    {lumarch::kTagAsFigureWithCaption, u"IDS_STR_ORDER_TAGAS_FIGURE_CAPTION", u"pbt_figureOrCaption"},
    {lumarch::kTagAsHeading1, u"IDS_STR_ORDER_TAGAS_H1", u"pbt_h1"},
    {lumarch::kTagAsHeading2, u"IDS_STR_ORDER_TAGAS_H2", u"pbt_h2"},
    {lumarch::kTagAsHeading3, u"IDS_STR_ORDER_TAGAS_H3", u"pbt_h3"},
    {lumarch::kTagAsHeading4, u"IDS_STR_ORDER_TAGAS_H4", u"pbt_h4"},
    {lumarch::kTagAsHeading5, u"IDS_STR_ORDER_TAGAS_H5", u"pbt_h5"},
    {lumarch::kTagAsHeading6, u"IDS_STR_ORDER_TAGAS_H6", u"pbt_h6"},
    {lumarch::kTagAsTable, u"IDS_STR_ORDER_TAGAS_TABLE", u"pbt_table"},
    {lumarch::kTagAsCell, u"IDS_STR_ORDER_TAGAS_CELL", u"pbt_cell"},
    {lumarch::kTagAsFormula, u"IDS_STR_ORDER_TAGAS_FORMULA", u"pbt_formula"},
    {lumarch::kTagAsArtifact, u"IDS_STR_ORDER_TAGAS_ARTIFACT", u"pbt_bgdOrArtifact"},
    {lumarch::kTagAsReference, u"IDS_STR_ORDER_TAGAS_REFERENCE", u"pbt_reference"},
    {lumarch::kTagAsNote, u"IDS_STR_ORDER_TAGAS_NOTE", u"pbt_note"},
};

/// Adds a separator, then an entry for each of the tag commands.
void AddTagEntries(MenuEntries& menu, const std::function<void(lumarch::OrderTagType type)>& tagAs);
/// Adds the entry that shows the floating dialog or ends the visible one, then a separator.
void AddDialogEntry(MenuEntries& menu, bool isChecked);
/// Adds the entries for what the overlay shows, then a separator.
void AddDisplayEntries(MenuEntries& menu);

/// Asks whether tags may be lost. False also when the document has closed meanwhile.
bool ConfirmClearing(QPD_Document* document);

}  // namespace accessibility_plugin
