#include "engine/export/exports.h"

#include "engine/export/accessibility_export.h"
#include "engine/export/xml_exporter.h"

namespace lumarch {

std::unique_ptr<IPDF_QXExports> CreateExports(ExportKind kind, QPD_Document* document) {
  if (kind == ExportKind::kXml) return std::make_unique<CXMLExporter>(document);
  return std::make_unique<QPD_AccessbilityExport>(document);
}

}  // namespace lumarch
