// The operations of the editor itself, by the headers of the host interface that declare them.
#pragma once

#include "platform/host/base/function_tables.h"

namespace host {

void ProvideApplication(FunctionTables& tables);  // application.h, tool.h, panel_manager.h, theme.h, function_tables.h
void ProvideServices(FunctionTables& tables);     // application_extension.h, action.h, preferences.h, html_view.h
void ProvideMessages(FunctionTables& tables);     // message_box.h, progress_bar.h
void ProvideDocuments(FunctionTables& tables);    // document.h, page.h, annotation.h
void ProvideViews(FunctionTables& tables);        // view.h, selection.h
void ProvideRibbon(FunctionTables& tables);       // ribbon.h
void ProvideConversion(FunctionTables& tables);   // tagged_conversion.h

/// Every operation of the host, by every folder of it. Further calls do nothing.
void ProvideHost();

}  // namespace host
