#pragma once
#include <string>
#include <vector>

#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// Brings the content on the device up to date: what the present list no longer names goes, what is
// wanted from the start is fetched. Asks the player first.
class DownloadManager : public Component {
  SCENE_CLASS(DownloadManager, Component)
 public:
  static Ref<DownloadManager> Inst();

  // `downloadProgress` gets the files that have arrived and all that are fetched. Without anything
  // to fetch only `downloadComplete` runs.
  void DoDownload(Action<> downloadStart, Action<> downloadComplete,
                  Action<int32_t, int32_t> downloadProgress);
  // Begins the start again; the download doesn't ask then.
  void RetryDownload();
  void AskToRetry();  // something that is needed couldn't be had

  void OnCreated() override { instance() = this; }

  // All names that begin with the path. With isML there is a file for each language, and its name
  // begins or ends with the language's code.
  struct DownloadFolderWhiteData {
    using Self = DownloadFolderWhiteData;
    void DescribeScene(SceneFields& s);
    std::string path;
    bool isML = false;
  };

 private:
  static Ref<DownloadManager>& instance();
  struct Plan {
    std::vector<std::string> ids;
    int64_t size = 0;  // bytes
  };
  Plan MakeDownloadFiles(const std::vector<std::pair<std::string, std::string>>& files) const;
  bool CheckFile(const std::string& fileName, const std::string& language) const;
  void ShowDownloadAlertPopup(int64_t downloadSizeMB, Action<> download);
  void StartDownload();
  void OnDownloaded();

  std::vector<std::string> downloadFileWhiteList;  // names that are always fetched
  std::vector<DownloadFolderWhiteData> downloadFolderWhiteList;
  bool isRetryDownload = false;

  Action<> m_Start, m_Complete;
  Action<int32_t, int32_t> m_Progress;
  Plan m_Plan;
  int32_t m_Open = 0, m_Done = 0;
};

}  // namespace Tarn
