/*
 * Turns the number of a ribbon command into a call on the plug-in's tools and tells the ribbon
 * whether that command is enabled or pressed. Running a command passes through the same test that
 * answers for its enabled state, so a click cannot get round it. All three entry points first need
 * an active document and an initialised application. The area commands share one tool and differ
 * only in the mode handed to it.
 */
#include "core/ribbon_commands.h"

#include "common/document_access.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/alternate_text.h"
#include "ui/export/export.h"
#include "ui/order/reading_order_area_tool_handler.h"

namespace accessibility_plugin {

namespace {

/// The active one. None after the unload: the ribbon has no way to take buttons back.
QN_Document* GetDocumentOfCommands() { return theApp.IsInitialised() ? AppGetActiveDocument() : nullptr; }

// Whatever is not one of the first two becomes kApply, so callers must pass only the three area
// commands.
AreaMode ToAreaMode(int command) {
  return command == kSetArea ? AreaMode::kSetArea : command == kSetAreaOrder ? AreaMode::kSetOrder : AreaMode::kApply;
}

}  // namespace

void OnRibbonCommand(int command) {
  // Also guarantees that the document fetched next is not null and that the number is a known one.
  if (!IsCommandEnabled(command)) return;
  QN_Document* document = AppGetActiveDocument();
  switch (command) {
    case kAutoTagDocument:
      theApp.GetAutoTag()->AutotagDoc(document, AutoTagMode::kRibbon);
      return;
    case kAutoTagFormFields:
      theApp.GetAutoTag()->AutoTagFormFields(document);
      return;
    case kFullCheck:
      theApp.GetCheck()->Check(true);
      return;
    case kCheckReport:
      return theApp.GetCheck()->ShowReport();
    case kReadingOrder:
      return theApp.ShowReadingOrderDialog();
    case kAlternateText:
      RunSetAlternateText(DocumentGetPDFDocument(document), nullptr);
      return;
    case kSetArea:
    case kSetAreaOrder:
    case kApplyAreas:
      theApp.GetAreaTool()->RunAreaCommand(ToAreaMode(command));
      return;
    case kExportAccessibleText:
      ExportDocument(lumarch::ExportKind::kAccessibleText);
      return;
    case kExportXml:
      ExportDocument(lumarch::ExportKind::kXml);
      return;
  }
}

bool IsCommandEnabled(int command) {
  QN_Document* document = GetDocumentOfCommands();
  if (!document) return false;
  switch (command) {
    case kAutoTagFormFields:
      return theApp.GetAutoTag()->CanAutoTagFormFields(document);
    case kFullCheck:
    case kCheckReport:
      return IsActiveDocumentReadable();
    case kAutoTagDocument:
    case kReadingOrder:
    case kAlternateText:
      return IsActiveDocumentEditable();
    case kSetArea:
    case kSetAreaOrder:
    case kApplyAreas:
      return theApp.GetAreaTool()->AreaCommandEnabled(ToAreaMode(command));
    case kExportAccessibleText:
    case kExportXml:
      return IsExportAllowed();
  }
  // A number outside the enum ends here, which keeps OnRibbonCommand from acting on it.
  return false;
}

bool IsCommandChecked(int command) {
  // Applying is an action and not a lasting mode, so kApplyAreas never shows as pressed.
  if (!GetDocumentOfCommands() || (command != kSetArea && command != kSetAreaOrder)) return false;
  const CReadingOrderAreaToolHandler& tool = *theApp.GetAreaTool();
  return tool.IsCurrent() && tool.GetMode() == ToAreaMode(command);
}

}  // namespace accessibility_plugin
