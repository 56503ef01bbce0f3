#pragma once
#include <string>

#include "framework/Singleton.h"

namespace Platform {
class WebView;
}

namespace Tarn {

// The login page of the platform's web accounts. The page ends at an address with a code, which the
// caller gets; the code is empty when the player leaves the page without one.
class TarnHandlerHelper : public Singleton<TarnHandlerHelper> {
  SCENE_CLASS(TarnHandlerHelper, Singleton<TarnHandlerHelper>)
 public:
  static inline bool ClearCookie = false;  // the next page is opened without them

  void OpenWebviewURL(const std::string& strUrl, Action<const std::string&> codeResultCB);
  bool IsExistWebView() const { return static_cast<bool>(webViewObject); }
  void WebViewDestroy();
  void WebViewGoBackOrDestroy();

 private:
  void OnFrame() override;
  void OnLoaded(const std::string& url);
  void Close();
  void Answer(const std::string& code);

  Action<const std::string&> m_ResultCodeCB;
  Ref<Platform::WebView> webViewObject;
};

}  // namespace Tarn
