/*
 * Keeps the addresses of loaded pages as a stack and reports through Invoke, so the callbacks come
 * after the call that caused them; a failed load leaves the stack and the page's scripts as they
 * were.
 */
#include "platform/WebView.h"

#include "engine/SceneData.h"
#include "platform/Services.h"

namespace Platform {

using namespace Engine;

SCENE_DATA(WebView)

void WebView::LoadURL(const std::string& url) {
  ServiceAnswer page = TakeAnswer("webView", "load", Map{{"url", url}});  // it may redirect
  if (error_ = page.error; !error_.empty()) return Invoke(&WebView::Failed, 0);
  history_.push_back(page.Text("url"));
  scripts_.clear();
  Invoke(&WebView::Loaded, 0);
}

void WebView::Failed() { onError(error_); }

void WebView::GoBack() {
  if (!CanGoBack()) return;
  history_.pop_back();
  scripts_.clear();
  Invoke(&WebView::Loaded, 0);
}

void WebView::Loaded() { onLoaded(url()); }

}  // namespace Platform
