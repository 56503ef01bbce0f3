/*
 * Shows a login page in a web view and hands the code at its end to the caller's callback.
 * OpenWebviewURL makes the view or reuses the open one, and OnLoaded watches the addresses for a
 * code. Finding one closes the view and answers with it; leaving the page answers with an empty
 * text. The callback is kept in one place and is used up by the first answer.
 */
#include "server/TarnHandlerHelper.h"

#include <utility>

#include "engine/SceneData.h"
#include "engine/Time.h"
#include "framework/Logger.h"
#include "platform/WebView.h"

namespace Tarn {
namespace {

constexpr const char* kUserAgent =
    "Mozilla/5.0 (Linux; Android 10; SM-N971N Build/QP1A.190711.020) AppleWebKit/537.36 (KHTML, "
    "like Gecko) Version/4.0 Chrome/79.0.3945.116 Mobile Safari/537.36 TuvoApp/1.0.0";

// Back and forward, for a view that has no buttons of its own. Pages that have them stay as they
// are.
constexpr const char* kButtons = R"((function() {
  if (document.getElementById('__b1__')) return;
  function add(id, left, text, step) {
    var b = document.createElement('button');
    b.id = id;
    b.textContent = text;
    b.style.cssText = 'position:fixed;top:0px;left:' + left +
        'px;width:40px;height:40px;z-index:10000';
    b.onclick = function() { history.go(step); };
    document.body.appendChild(b);
  }
  add('__b1__', 0, '<', -1);
  add('__b2__', 70, '>', 1);
})();)";

}  // namespace

SCENE_DATA(TarnHandlerHelper)

void TarnHandlerHelper::OpenWebviewURL(const std::string& strUrl,
                                       Action<const std::string&> codeResultCB) {
  // Replaces a callback that is still waiting; that one is then never called.
  m_ResultCodeCB = std::move(codeResultCB);
  if (!webViewObject) {
    webViewObject = SceneObject::Make("WebViewObject")->Add<Platform::WebView>();
    webViewObject->userAgent = kUserAgent;
    webViewObject->onMessage = [](const std::string& msg) {
      LogInfo(ZU::Logger::Write("CallFromJS[" + msg + "]"));
    };
    webViewObject->onError = webViewObject->onHttpError = [](const std::string& msg) {
      LogError(ZU::Logger::Write("CallOnError[" + msg + "]"));
    };
    webViewObject->onLoaded = {this, &TarnHandlerHelper::OnLoaded};
  }
  // The flag counts for one page: it is reset as it is read.
  if (std::exchange(ClearCookie, false)) webViewObject->ClearCookies();
  webViewObject->LoadURL(strUrl);
  webViewObject->SetVisibility(true);
  webViewObject->SetMargins(50, 50, 50, 50);
}

void TarnHandlerHelper::Close() {
  // The reference is emptied before the object is destroyed, so IsExistWebView is already false
  // during the destruction. Without a view nothing happens.
  if (auto view = std::exchange(webViewObject, {})) DestroyNow(Ref<SceneObject>(view->object()));
}
void TarnHandlerHelper::WebViewDestroy() {
  Close();
  Answer("");
}

void TarnHandlerHelper::WebViewGoBackOrDestroy() {
  if (!webViewObject) return;
  if (webViewObject->CanGoBack())
    webViewObject->GoBack();
  else
    WebViewDestroy();
}

void TarnHandlerHelper::OnLoaded(const std::string& url) {
  // What follows the address may be the code of a login.
  LogInfo(ZU::Logger::Write("CallOnLoaded[" + url.substr(0, url.find('?')) + "]"));
  if (url.find("?code=") == std::string::npos) return;
  // For an address ending in ?code=ab12&state=x this leaves ab12&state=x, and the cut at the
  // ampersand below leaves ab12. Without an ampersand the whole rest is the code.
  const std::string code = url.substr(url.find('=') + 1);
  // Closed before the answer, so that a callback which opens another page doesn't have it closed
  // again.
  Close();
  Answer(code.substr(0, code.find('&')));
}

void TarnHandlerHelper::Answer(const std::string& code) {
  // Taken out before it is called: it can't run twice, and it may itself store a new one through
  // OpenWebviewURL.
  if (auto cb = std::exchange(m_ResultCodeCB, {})) cb(code);
}

void TarnHandlerHelper::OnFrame() {
  // Repeated every 60 frames because a newly loaded page lacks the buttons. The script stops at
  // once where it finds its first button.
  if (webViewObject && Time::Frame() % 60 == 0) webViewObject->EvaluateJS(kButtons);
}

}  // namespace Tarn
