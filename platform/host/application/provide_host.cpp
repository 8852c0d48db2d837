/*
 * Fills the shared function tables with the operations of each folder of the host, first those of
 * the other folders and then those of the editor itself.
 */
#include "platform/host/annotations/provide.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/provide.h"
#include "platform/host/content/provide.h"
#include "platform/host/drawing/provide.h"
#include "platform/host/fonts/provide.h"
#include "platform/host/pdf/provide.h"
#include "platform/host/pdfua/provide.h"
#include "platform/host/recognition/provide.h"
#include "platform/host/structure/provide.h"
#include "platform/host/text_page/provide.h"
#include "platform/host/validation/provide.h"

namespace host {

void ProvideHost() {
  // The initializer of a static local runs once, and other threads wait for it to end. None of the
  // functions called here may call ProvideHost again, since that would enter the unfinished
  // initialization.
  static const bool provided = [] {
    FunctionTables& tables = FunctionTables::Get();
    ProvideBase(tables);
    ProvidePdf(tables);
    ProvideFonts(tables);
    ProvideContent(tables);
    ProvideTextPages(tables);
    ProvideStructure(tables);
    ProvideAnnotations(tables);
    ProvideRecognition(tables);
    ProvideDrawing(tables);
    ProvideValidation(tables);
    ProvidePdfUa(tables);

    ProvideApplication(tables);
    ProvideServices(tables);
    ProvideMessages(tables);
    ProvideDocuments(tables);
    ProvideViews(tables);
    ProvideRibbon(tables);
    ProvideConversion(tables);
    return true;
  }();
  // Keeps compilers from warning about an unused variable.
  static_cast<void>(provided);
}

}  // namespace host
