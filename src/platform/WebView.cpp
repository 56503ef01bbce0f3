#include "platform/WebView.h"

#include "engine/SceneData.h"

namespace Platform {

using namespace Engine;

SCENE_DATA(WebView)

void WebView::LoadURL(const std::string& url) {
  history_.push_back(url);
  scripts_.clear();
  Invoke(&WebView::Loaded, 0);
}

void WebView::GoBack() {
  if (!CanGoBack()) return;
  history_.pop_back();
  scripts_.clear();
  Invoke(&WebView::Loaded, 0);
}

void WebView::Loaded() {
  hasCookies_ = true;
  onLoaded(url());
}

}  // namespace Platform
