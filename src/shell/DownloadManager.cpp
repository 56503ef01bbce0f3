/*
 * Brings the files on the device in line with the release's list. DoDownload picks what is wanted,
 * and a thread task then deletes what isn't needed and strikes out what is already there. A task
 * pushed back from it adds up the sizes and finishes, starts fetching or asks the player first.
 * StartDownload requests everything at once, and the last answer decides between completion and a
 * retry, which begins again with the resource data.
 */
#include "shell/DownloadManager.h"

#include <algorithm>
#include <set>

#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "net/PersistentStore.h"
#include "net/ResourceManager.h"
#include "platform/Files.h"
#include "records/DeviceSaveManager.h"
#include "server/BootChain.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

namespace Store = ZU::PersistentStore;

void DownloadManager::DownloadFolderWhiteData::DescribeScene(SceneFields& s) { FIELDS(path, isML); }
SCENE_DATA(DownloadManager, FIELDS(downloadFileWhiteList, downloadFolderWhiteList),
           SET(downloadFolderWhiteList, 0))

Ref<DownloadManager>& DownloadManager::instance() {
  static Ref<DownloadManager> i;
  return i;
}
Ref<DownloadManager> DownloadManager::Inst() { return instance(); }

void DownloadManager::RetryDownload() {
  // Makes the next DoDownload start fetching without the question about the size.
  isRetryDownload = true;
  ZU::Global::InitResourceData();
}

// ----- what to fetch -----

bool DownloadManager::CheckFile(const std::string& name, const std::string& language) const {
  // The rules go from the special to the general: single files, then folders, then the prefixes
  // left out, and whatever remains is fetched. So a listed file is taken even from "raw/".
  if (std::find(downloadFileWhiteList.begin(), downloadFileWhiteList.end(), name) !=
      downloadFileWhiteList.end())
    return true;
  for (auto& folder : downloadFolderWhiteList) {
    if (!name.starts_with(folder.path)) continue;
    if (!folder.isML) return true;
    // For the language "en", "x/en_title.png" gives "en_title" and is wanted, as is
    // "x/title_en.png", but not "x/ko_title.png". A name without a slash is used whole, as npos +
    // 1 is 0. The first folder that fits decides, even with no.
    std::string last = name.substr(name.find_last_of('/') + 1);
    last = last.substr(0, last.find_last_of('.'));
    return last.starts_with(language + "_") || last.ends_with("_" + language);
  }
  for (auto* prefix : {"dt/", "raw/", "zip/", "ios/"})  // fetched when they are needed
    if (name.starts_with(prefix)) return false;
  return true;
}

// Files of earlier releases go, and those that came with the app as well.
static void RemoveUnusedFiles(const std::vector<std::pair<std::string, std::string>>& files,
                              const std::string& resID) {
  if (files.empty()) return;  // then nobody knows what is needed
  const auto stored = Platform::Files::List(Store::ObjDir());
  std::set<std::string> unused(stored.begin(), stored.end());
  // This id doesn't come from the list's entries, so it has to be spared separately.
  unused.erase(resID);
  // A listed file is spared unless the app brought its own copy. An id that isn't a plain name is
  // never made into a path here, because that test comes first.
  for (auto& [name, id] : files)
    if (!Platform::Files::IsPlainName(id) ||
        !Platform::Files::Exists(Store::GetStreamingObjectPath(id)))
      unused.erase(id);
  for (auto& name : unused)
    if (name.find('.') == name.npos) Store::DeleteFile(name);  // else it is being written
}

// Two names with the same content share one id, which is taken once; otherwise it would be counted
// and fetched twice. The size is left for later.
DownloadManager::Plan DownloadManager::MakeDownloadFiles(
    const std::vector<std::pair<std::string, std::string>>& files) const {
  const std::string language = DeviceSaveManager::Inst()->GetLanguage();
  Plan plan;
  std::set<std::string> seen;
  for (auto& [name, id] : files)
    if (CheckFile(name, language) && seen.insert(id).second) plan.ids.push_back(id);
  return plan;
}

void DownloadManager::DoDownload(Action<> downloadStart, Action<> downloadComplete,
                                 Action<int32_t, int32_t> downloadProgress) {
  Logger::Write("DownloadManager.CheckAndDownload");
  m_Start = std::move(downloadStart);
  m_Complete = std::move(downloadComplete);
  m_Progress = std::move(downloadProgress);
  ZU::Global::SetLoadState(ZU::Global::LoadState::CheckDownload);

  // The list is copied and the plan made before the thread task starts, so the task needs neither
  // ResourceManager nor the saved language.
  std::vector<std::pair<std::string, std::string>> files;
  for (auto& [name, id] : ResourceManager::resfiles()) files.emplace_back(name, id);
  Plan plan = MakeDownloadFiles(files);
  ZU::Global::PushThreadTask([self = Ref<DownloadManager>(this), files = std::move(files),
                              plan = std::move(plan), resID = ResourceManager::resID()]() mutable {
    RemoveUnusedFiles(files, resID);
    // Comes after the removal, so that the plan fits what is then on the device.
    std::erase_if(plan.ids, [](const std::string& id) { return Store::IsExistFile(id); });
    ZU::Global::PushTask([self, plan = std::move(plan)]() mutable {
      // The object may have gone with its scene while the files were checked.
      if (!self) return;
      // An id without a known size is still fetched; only the total shown to the player is
      // smaller.
      for (auto& id : plan.ids)
        if (auto size = ResourceManager::ressizes().find(id);
            size != ResourceManager::ressizes().end())
          plan.size += size->second;
      self->m_Plan = std::move(plan);
      if (self->m_Plan.ids.empty())
        self->OnDownloaded();
      else if (self->isRetryDownload)
        self->StartDownload();
      else
        self->ShowDownloadAlertPopup(self->m_Plan.size / (1 << 20),
                                     {self.get(), &DownloadManager::StartDownload});
    });
  });
}

void DownloadManager::ShowDownloadAlertPopup(int64_t downloadSizeMB, Action<> download) {
  using Text = UITextEnum;
  // The size was divided in whole numbers, so 900000 bytes arrive here as 0 and get the text for
  // less than 1 MB, while 1500000 arrive as 1.
  const std::string size =
      downloadSizeMB <= 0 ? Datatable::GetUIText(Text::TITLE_DOWNLOAD_UNDER_1MB)
                          : Datatable::GetUIText(Text::TITLE_DOWNLOAD_ABOVE_1MB, downloadSizeMB);
  auto popup = SystemPopupManager::Inst()->ShowTwoButtonPopup(
      Datatable::GetUIText(Text::TITLE_DOWNLOAD_ALERT, size));
  popup->SetHarmless()->SetClickOKButtonAction(download);
  // Refusing doesn't lead past the download: after a message the same question comes again, with
  // the same size and action.
  popup->SetClickCancelButtonAction(Bound(this, [this, downloadSizeMB, download] {
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(Text::TITLE_DOWNLOAD_CANCEL)
        ->SetClickButtonAction(
            Bound(this, [=, this] { ShowDownloadAlertPopup(downloadSizeMB, download); }));
  }));
}

// ----- fetching -----

void DownloadManager::StartDownload() {
  ZU::Global::InvokeLoadingStart();
  const auto total = static_cast<int32_t>(m_Plan.ids.size());
  // Both counters are set before the first request, so an early answer finds them right. m_Open
  // counts the answers still due and m_Done the files that came. There must be at least one id,
  // since only an answer can end the download.
  m_Open = total;
  m_Done = 0;
  m_Start();
  m_Progress(0, total);
  for (auto& id : m_Plan.ids) {
    Store::DownloadObject(
        id,
        [self = Ref<DownloadManager>(this), total](Store::Bytes bytes) {
          if (!self) return;
          // A failed file lowers m_Open but doesn't move the progress. With three files and one
          // failure, m_Open reaches 0 while m_Done is 2, and the player is asked to retry.
          if (bytes) self->m_Progress(++self->m_Done, total);
          if (--self->m_Open > 0) return;
          if (self->m_Done == total) {
            ZU::Global::InvokeLoadingEnd();
            return self->OnDownloaded();
          }
          self->AskToRetry();
        },
        false, true);
  }
}

// Asked once for the whole round, however many files failed. The retry makes a new plan, from
// which the files that are on the device by then drop out.
void DownloadManager::AskToRetry() {
  LogError(Logger::Write("DownloadManager.StartDownload"));
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(UITextEnum::TITLE_DOWNLOAD_FAIL)
      ->SetClickButtonAction({this, &DownloadManager::RetryDownload});
}

// Reached after a full download and also when nothing was missing; in that case m_Start and
// m_Progress never ran.
void DownloadManager::OnDownloaded() {
  Logger::Write("DownloadManager.CheckAndDownload.Done");
  m_Complete();
}

}  // namespace Tarn
