#pragma once
#include <string>
#include <vector>

#include "engine/Component.h"

namespace Platform {

// A web page laid over the game; it goes with its object. Nothing is drawn: a page counts as loaded
// in the frame after it was asked for, and Follow stands for what the player does on it.
class WebView : public Engine::Component {
  SCENE_CLASS(WebView, Engine::Component)
 public:
  using Callback = Engine::Action<const std::string&>;
  Callback onMessage;  // from a script of the page
  Callback onError, onHttpError;
  Callback onLoaded;  // with the page's address
  std::string userAgent;

  void LoadURL(const std::string& url);
  void SetVisibility(bool isVisible) { isVisible_ = isVisible; }
  void SetMargins(int left, int top, int right, int bottom) {}
  void ClearCookies() {}  // it keeps none
  bool CanGoBack() const { return history_.size() > 1; }
  void GoBack();
  void EvaluateJS(const std::string& script) { scripts_.push_back(script); }

  // ----- the stand-in -----
  void Follow(const std::string& url) { LoadURL(url); }
  std::string url() const { return history_.empty() ? "" : history_.back(); }
  bool isVisible() const { return isVisible_; }
  const std::vector<std::string>& scripts() const { return scripts_; }  // run on this page

 private:
  void Loaded();
  void Failed();
  std::vector<std::string> history_, scripts_;
  std::string error_;
  bool isVisible_ = false;
};

}  // namespace Platform
