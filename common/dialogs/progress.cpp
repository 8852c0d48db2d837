#include "common/dialogs/progress.h"

#include <algorithm>

#include "platform/interface/progress_bar.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

bool ProgressIsCancelled(void* clientData) {
  const auto* binding = static_cast<ProgressBinding*>(clientData);
  if (!binding) return false;
  return (binding->document && !*binding->document) || (binding->bar && ProgressBarIsCancelled(binding->bar));
}

void ProgressSetPos(void* clientData, int progress) {
  const auto* binding = static_cast<ProgressBinding*>(clientData);
  if (!binding || !binding->bar || progress < 0) return;
  if (progress > 0) {
    const float position = static_cast<float>(progress) * binding->factor + static_cast<float>(binding->base);
    if (position <= static_cast<float>(binding->limit)) ProgressBarSetPos(binding->bar, static_cast<int>(position));
  }
  if (binding->showText) {
    const std::u16string text = FormatWString(binding->textFormat.c_str(), std::max(progress, 1));
    ProgressBarSetText(binding->bar, text.c_str());
  }
  ProgressBarUpdate(binding->bar);
}

template <typename Record>
std::shared_ptr<Record> MakeRecord(ProgressBinding* binding) {
  auto record = std::make_shared<Record>();
  record->clientData = binding;
  record->isCancelled = ProgressIsCancelled;
  record->canContinue = [](void*) { return true; };
  record->setPosition = ProgressSetPos;
  return record;
}

}  // namespace

std::shared_ptr<_qpd_progress_callbacks_> MakeProgressCallbacks(ProgressBinding* binding) {
  return MakeRecord<_qpd_progress_callbacks_>(binding);
}

std::shared_ptr<_qpd_converter_callbacks_> MakeConverterCallbacks(ProgressBinding* binding) {
  return MakeRecord<_qpd_converter_callbacks_>(binding);
}

}  // namespace accessibility_plugin
