/*
 * Answers the export to XML: it opens its files, shows its progress, supplies facts about the user
 * and the machine, and has the document tagged. Pictures that can't be written are only noted, in
 * hasTooBig_ and refusedFolder_, from which LacksPictures answers afterwards. EnsureTagged keeps
 * the figures' alternate texts over the tagging.
 */
#include "ui/export/xml_export_callback.h"

#include <cstdlib>
#include <ctime>

#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"
#include "platform/windows/gdi.h"
#include "platform/windows/machine.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/export/figure_texts.h"

namespace accessibility_plugin {

void QXExport_XML::SetProgress(uint32_t page) {
  constexpr int kAllPagesRead = 90;
  // This value is a mark and not a page, so it must be caught before the calculation below.
  if (page == kFinishedPage) {
    bar_.MoveTo(ProgressBar::kFull);
    return;
  }
  const int count = PDFDocumentGetPageCount(bar_.GetDocument());
  const int index = static_cast<int>(page);
  const WideStringHolder text(LocaleFormatCounts(Translate(u"IDS_EXPORT_PROCESSING").c_str(), index + 1, count));
  bar_.SetText(WideStringGetCStr(text));
  // Pages count from 0 here and from 1 in the text. The third of 10 pages shows as 3 and moves the
  // bar to 2 * 90 / 10 = 18.
  bar_.MoveTo(index * kAllPagesRead / count);
}

bool QXExport_XML::CanEdit() { return CGeneralUtils::CanEditDocument(document_); }

std::u16string QXExport_XML::GetProducer() { return Utf8ToWide(HostBytes(AppGetProducerText)); }

void QXExport_XML::GetAuthorAndTitle(std::u16string& author, std::u16string& title) {
  char16_t user[MAX_PATH] = {};
  DWORD size = MAX_PATH;
  if (GetUserNameW(user, &size)) author = user;
  title = HostText(DocumentGetName, document_);
}

void QXExport_XML::GetLocalTime(LocalTimeRecord& time) {
  constexpr int kFirstYear = 1900;
  constexpr int kSecondsPerHour = 3600;
  const std::time_t now = std::time(nullptr);
  // Copied at once, because localtime and gmtime may share one buffer.
  const std::tm local = *std::localtime(&now);
  std::tm universal = *std::gmtime(&now);
  universal.tm_isdst = local.tm_isdst;
  // mktime takes the universal time for local time, so the difference is the zone's offset. At two
  // hours ahead, 12:00 local is 10:00 universal, which gives 7200. The copied summer time flag
  // keeps an extra hour out.
  const int offset = static_cast<int>(std::difftime(now, std::mktime(&universal)));
  time.year = static_cast<uint16_t>(local.tm_year + kFirstYear);
  time.month = static_cast<uint16_t>(local.tm_mon + 1);
  time.day = static_cast<uint16_t>(local.tm_mday);
  time.hour = static_cast<uint16_t>(local.tm_hour);
  time.minute = static_cast<uint16_t>(local.tm_min);
  time.second = static_cast<uint16_t>(local.tm_sec);
  time.offsetHours = offset / kSecondsPerHour;
  // An offset of 19800 gives 5 hours and 30 minutes, one of -12600 gives -3 and 30.
  time.offsetMinutes = static_cast<uint16_t>(std::abs(offset) % kSecondsPerHour / 60);
}

double QXExport_XML::GetAvailableMemoryMB() {
  constexpr double kMegabyte = 1024 * 1024;
  MEMORYSTATUS status;
  GlobalMemoryStatus(&status);
  return static_cast<double>(status.dwAvailPhys) / kMegabyte;
}

void QXExport_XML::GetScreenDpi(uint32_t& x, uint32_t& y) {
  HDC screen = GetDC(nullptr);
  x = GetDeviceCaps(screen, LOGPIXELSX);
  y = GetDeviceCaps(screen, LOGPIXELSY);
  ReleaseDC(nullptr, screen);
}

void QXExport_XML::ReportImageTooBig(uint32_t neededMB) {
  hasTooBig_ = true;
  ShowMessage({.text = FormatWString(Translate(u"IDS_FORMART_IMGTOOBIG").c_str(), neededMB)});
}

std::u16string QXExport_XML::GetImageFolder() {
  // For C:\out\a.xml this is C:\out\images.
  const std::u16string folder = path_.substr(0, path_.rfind(u'\\')) + u"\\images";
  if (files_.MakeFolder(folder)) return folder;
  refusedFolder_ = folder;
  return {};
}

QS_FileAccess* QXExport_XML::OpenImageFile(const std::u16string& path) {
  QS_FileAccess* file = files_.Open(path);
  if (!file) refusedFolder_ = path.substr(0, path.rfind(u'\\'));
  return file;
}

std::u16string QXExport_XML::GetOutputName() {
  const std::u16string name = PathFindFileNameW(path_.c_str());
  // Only the last extension goes: report.v2.xml becomes report.v2. A name without a dot stays
  // whole.
  return name.substr(0, name.rfind(u'.'));
}

bool QXExport_XML::EnsureTagged() {
  // Tagging changes the document, so without the right to edit it nothing is begun.
  if (!CanEdit()) return false;
  FigureTexts texts(bar_.GetDocument());
  // The document is tagged under the export's own bar. Cancelling the tagging cancels the export, and the old file
  // stays.
  if (!theApp.GetAutoTag()->AutoTagWithin(bar_, ProgressBar::kFull)) return false;
  texts.GiveBack();
  return true;
}

}  // namespace accessibility_plugin
