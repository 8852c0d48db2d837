/*
 * Recolours a report file for the dark theme and back. The light text is kept in memory and each
 * dark version is made from it, so switching back needs no reverse replacement.
 */
#include "ui/checker/themed_report.h"

#include <string_view>

#include "common/new_files.h"
#include "platform/interface/file.h"
#include "platform/interface/holders.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

/// Reports are UTF-16LE, their byte-order mark being the first character.
std::u16string ReadReport(const std::u16string& path) {
  const HostHolder<FileStreamClose> file(FileStreamOpenRead(path.c_str()));
  // The size is in bytes, so 7 bytes give 3 characters and the odd byte is dropped.
  std::u16string text(FileStreamGetSize(file) / sizeof(char16_t), u'\0');
  return FileStreamRead(file, text.data(), 0, text.size() * sizeof(char16_t)) ? text : std::u16string();
}

bool WriteReport(const std::u16string& path, const std::u16string& text) {
  NewFiles files;
  QS_FileWriteStream* stream = FileAccessGetWriteStream(files.Open(path));
  // Commit is reached only when the whole text was appended.
  return FileWriteStreamAppendBlock(stream, text.data(), text.size() * sizeof(char16_t)) && files.Commit();
}

}  // namespace

std::u16string MakeDarkReport(std::u16string report) {
  constexpr std::u16string_view kStyle = u"\"text/css\">";
  report = ReplaceAll(report, u"background-color: #E2E2E2", u"background-color: #5a5a5a");
  report = ReplaceAll(report, u"background-color: #FFF", u"background-color: #4a4a4a");
  report = ReplaceAll(report, u"background-color: #ccc", u"background-color: #3b3b3b");
  const size_t style = report.find(kStyle);
  if (style == report.npos) return report;
  report.insert(style + kStyle.size(), u"a:link{color:#FB8A41}");
  // Searching from the style block on skips any earlier "body" in the file.
  const size_t body = report.find(u"body", style);
  const size_t end = body == report.npos ? body : report.find(u'}', body);
  if (end != report.npos) report.insert(end, u"background-color: #333333; filter: invert(100%);");
  return report;
}

void ThemedReport::Open(const std::u16string& path) {
  path_ = path;
  light_ = written_ = ReadReport(path);
}

void ThemedReport::Apply(bool dark) {
  if (path_.empty()) return;
  // A file that differs from the last known text was written by somebody else and becomes the new
  // light version.
  if (const std::u16string now = ReadReport(path_); now != written_) light_ = written_ = now;
  const std::u16string wanted = dark ? MakeDarkReport(light_) : light_;
  // After a failed write written_ stays as it was, so the next call tries again.
  if (wanted != written_ && WriteReport(path_, wanted)) written_ = wanted;
}

}  // namespace accessibility_plugin
