/*
 * Gives the login, platform and purchase classes very small bodies that need no outside service:
 * Login runs its second action at once, ConnectMarket answers false, and the purchase calls return
 * without calling back.
 */
#include "shell/LoginManager.h"
#include "shell/PlatformManager.h"
#include "shell/Purchases.h"
#include "shell/RellPlatformHandler.h"
#include "data/items/ShopTables.h"
#include "engine/SceneData.h"
#include "server/ClientHooks.h"
namespace Tarn {
SCENE_DATA(LoginManager)
SCENE_DATA(PlatformManager)
static Ref<LoginManager> inst;
Ref<LoginManager> LoginManager::Inst(){return inst;}
void LoginManager::OnCreated(){inst=this;}
void LoginManager::OnDestroyed(){}
void LoginManager::Login(Action<> a, Action<> b, Action<>){ b(); }
void PlatformManager::RegisterLocalPushs(){}
void PlatformManager::UnRegisterLocalPushALL(){}
void PlatformManager::ConnectMarket(Action<bool> r){r(false);}
bool PlatformManager::IsIAPInit() const {return true;}
void PlatformManager::OnFirstFrame(){}
void PlatformManager::OnPause(bool){}
void Purchases::Purchase(int32_t, bool, int32_t, Action<bool>){}
void Purchases::Restore(Action<>){}
// The variable exists for its initializer, which sets both hooks during static initialization. The
// version check answers its caller at once.
static bool x=[]{ ClientHooks::CheckVersion=[](ClientHooks::Result r){r("");}; ClientHooks::SetPlatformURL=[](const std::string&){}; return true;}();
}
