#pragma once
#include "ui/Panel.h"

namespace Tarn {

// What the panel asks of the page that it holds.
class DetailHeroPage {
 public:
  virtual void Open() = 0;
  virtual void Init(bool isFade, const Args& values) = 0;  // the tab and the hero, both optional
  virtual void Close() = 0;
  virtual int32_t currentTabIndex() const = 0;
  virtual int32_t currentItemID() const = 0;  // the chosen hero
  virtual bool IsShowCoreList() const = 0;
  virtual void CloseCoreList() = 0;
  virtual bool IsShowHeroSelectList() const = 0;
  virtual void CloseHeroSelectList() = 0;

 protected:
  ~DetailHeroPage() = default;
};

// The screen of one hero. The page itself is the template "UIDetailHeroPageHandler". Coming back,
// the player finds the same tab and hero.
class DetailPanel : public Panel {
  SCENE_CLASS(DetailPanel, Panel)
 public:
  void OnCreated() override;
  bool OnCallByBackButtonManager() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  Ref<DetailHeroPage> m_HeroPageHandler;
};

}  // namespace Tarn
