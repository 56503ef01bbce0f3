/*
 * Builds a pooled row for each account kind in PlatformManager's Provider list and shows whether
 * it is connected. MakeRows fills the rows through SetData, which draws by way of UpdateUI, and a
 * touch hands the row's own kind to the action they share. Whoever keeps the rows gives them back
 * with ReturnRows.
 */
#include "shell/SNSConnectItem.h"

#include <string>

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "shell/PlatformManager.h"
#include "ui/Offer.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(SNSConnectItem, HANDLERS(OnClickBtn), FIELDS(m_SNSIcon, m_TextLinkage),
           UNDER(OnClickBtn, m_SNSIcon), SET(self.rect, "top 80"), PAYS(OnClickBtn))

void SNSConnectItem::SetData(SNSConnectType type, ClickAction clickAction) {
  m_providerType = type;
  m_clickBtnAction = std::move(clickAction);
  // GOOGLE becomes "ICON_GOOGLE", so the names from EnumName have to match the sprites.
  m_SNSIcon->SetSprite(Asset::Named<Sprite>("ICON_" + std::string(EnumName(type))));
  UpdateUI();
}

// The row doesn't notice a changed link by itself; this has to be called again.
void SNSConnectItem::UpdateUI() {
  const bool isLinked = PlatformManager::Inst()->IsConnected(m_providerType);
  m_TextLinkage->SetText(Datatable::GetUIText(isLinked ? UITextEnum::SETTING_ON_LINK
                                                       : UITextEnum::SETTING_NOT_ON_LINK));
  QXExtensions::SetGrayScale(m_SNSIcon, !isLinked);
  SetOffer(*m_SNSIcon,
           isLinked ? "" : Datatable::GetUIText(UITextEnum::POPUP_CONNECT_SNS_ICON_TITLE));
}

void SNSConnectItem::OnClickBtn() { m_clickBtnAction(m_providerType); }

std::vector<Ref<SNSConnectItem>> SNSConnectItem::MakeRows(const Template<SNSConnectItem>& prefab,
                                                          const Ref<SceneObject>& parent,
                                                          const ClickAction& clickAction) {
  std::vector<Ref<SNSConnectItem>> rows;
  for (const auto type : PlatformManager::Inst()->Provider) {
    rows.push_back(GameObjectPool::Pop(prefab, parent));
    rows.back()->SetData(type, clickAction);
  }
  return rows;
}

void SNSConnectItem::ReturnRows(std::vector<Ref<SNSConnectItem>>& rows) {
  // A row may be gone before it is returned, hence the check. Clearing the list keeps a second
  // call from pushing the same rows twice.
  for (const auto& row : rows)
    if (row) GameObjectPool::Push(row->object());
  rows.clear();
}

}  // namespace Tarn
