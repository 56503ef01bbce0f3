/*
 * Turns a JSON bundle into a flat list of entries, makes an asset when it is first requested and
 * keeps a reference to it for later requests. The readers of the kinds enter themselves in a table
 * during static initialisation, and the constructor looks up the sections of a file there. Open
 * bundles stand in one list, which FindScene searches and a reset of the world closes. Object
 * templates have no kind: they are built as scene objects, and those that outlive their bundle
 * wait in a second list for DiscardLeftovers.
 */
#include "engine/AssetBundle.h"

#include <algorithm>

#include "engine/Animator.h"
#include "engine/Audio.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneTree.h"
#include "platform/Base64.h"
#include "platform/Files.h"

namespace Engine {

// The type lets a typed request pass over an entry without making it.
struct AssetKindData {
  std::type_index type;
  std::function<Asset*(const Value&)> make;
};

namespace {

using Kinds = std::map<std::string, AssetKindData, std::less<>>;
Kinds& kinds() {
  // Created on first use, because registrations run during static initialisation, when a plain
  // global might not exist yet.
  static auto* k = new Kinds;
  return *k;
}

std::vector<AssetBundle*>& open() {
  static auto* all = new std::vector<AssetBundle*>;
  return *all;
}

// Object templates of bundles that were closed without them.
std::vector<Ref<SceneObject>>& leftovers() {
  static auto* all = new std::vector<Ref<SceneObject>>;
  return *all;
}

// Parts of a bundle that are no assets.
bool IsHead(std::string_view key) { return key == "name" || key == "main" || key == "scene"; }

}  // namespace

void RegisterAssetKind(const char* name, std::type_index type,
                       std::function<Asset*(const Value&)> make) {
  // The first registration of a name stays; emplace ignores a later one.
  kinds().emplace(name, AssetKindData{type, std::move(make)});
}

// Entries point into the file's value and copy neither names nor data, so file_ must stay
// unchanged while the bundle lives. One unknown kind fails the whole bundle.
AssetBundle::AssetBundle(std::shared_ptr<const Value> file) : file_(std::move(file)) {
  if (auto* name = file_->Find("name")) name_ = name->AsText();
  for (auto& [kind, assets] : file_->AsMap()) {
    if (IsHead(kind)) continue;
    const AssetKindData* data = nullptr;
    if (kind != "template") {
      auto it = kinds().find(kind);
      if (it == kinds().end()) throw ValueError("there are no assets of the kind " + kind);
      data = &it->second;
    }
    for (auto& [name, said] : assets.AsMap()) entries_.push_back({name, data, &said});
  }
}

Ref<AssetBundle> AssetBundle::Open(std::string_view bytes) {
  Ref<AssetBundle> bundle;
  Guard("asset bundle", [&] {
    bundle = new AssetBundle(std::make_shared<Value>(ReadJson(bytes)));
    // Comes after the constructor, so a bundle that failed to read never gets into the list.
    open().push_back(bundle.get());
  });
  return bundle;
}

Ref<AssetBundle> AssetBundle::OpenFile(const std::string& path) {
  std::string bytes;
  if (!Guard("asset bundle", [&] { bytes = Platform::Files::Read(path); })) return {};
  return Open(bytes);
}

std::vector<std::string> AssetBundle::assetNames() const {
  std::vector<std::string> names;
  for (auto& e : entries_) names.emplace_back(e.name);
  return names;
}

bool AssetBundle::Is(const Entry& e, std::type_index type) {
  // The type must match exactly: asking for a base class such as Asset doesn't find a sprite.
  return type == (e.kind ? e.kind->type : std::type_index(typeid(SceneObject)));
}

Ref<Entity> AssetBundle::Made(Entry& e) {
  // An asset destroyed elsewhere reads as none here and is made afresh. So is one whose making
  // failed: each request tries again.
  if (e.made) return e.made;
  Guard("asset " + std::string(e.name), [&] {
    if (!e.kind) {
      e.made = ReadObject(e.name, *e.said);
      return;
    }
    Asset* a = e.kind->make(*e.said);
    a->SetName(std::string(e.name));
    e.made = a;
  });
  return e.made;
}

Ref<Entity> AssetBundle::Load(std::string_view name) {
  for (auto& e : entries_)
    if (e.name == name) return Made(e);
  return {};
}
// Unlike the untyped search, which takes the first entry of that name, this one goes on past
// entries of other kinds. A texture and a sprite may thus share a name.
Ref<Entity> AssetBundle::Load(std::string_view name, std::type_index type) {
  for (auto& e : entries_)
    if (e.name == name && Is(e, type)) return Made(e);
  return {};
}
std::vector<Ref<Entity>> AssetBundle::LoadAll(std::type_index type) {
  std::vector<Ref<Entity>> all;
  for (auto& e : entries_)
    if (Is(e, type))
      if (auto a = Made(e)) all.push_back(a);
  return all;
}
Ref<Entity> AssetBundle::mainAsset() {
  auto* main = file_->Find("main");
  return main ? Load(main->AsText()) : Ref<Entity>();
}

// Entries never asked for have nothing to end. Without their bundle, assets just live on, while
// templates go to the leftovers. The bundle deletes itself, so it must come from new, as in Open,
// and mustn't be touched after this call.
void AssetBundle::Close(bool withAssets) {
  for (auto& e : entries_) {
    if (!e.made) continue;
    if (!withAssets) {
      if (!e.kind) leftovers().push_back(e.made.As<SceneObject>());
    } else if (e.kind) {
      delete e.made.get();
    } else {
      SceneTree::Discard(e.made.As<SceneObject>().get());
    }
  }
  std::erase(open(), this);
  delete this;
}

void AssetBundle::DiscardLeftovers() {
  // The list is emptied before anything is discarded, so the loop runs over a list that nobody
  // else can change.
  for (auto& o : std::exchange(leftovers(), {}))
    if (o) SceneTree::Discard(o.get());
}

// The result points at the scene but shares ownership of the whole file, so it stays readable
// after the bundle is closed. If several open bundles have the name, the one opened first wins.
std::shared_ptr<const Value> AssetBundle::FindScene(std::string_view name) {
  for (auto* bundle : open())
    if (auto* scenes = bundle->file_->Find("scene"))
      if (auto* scene = scenes->Find(name)) return {bundle->file_, scene};
  return nullptr;
}

const std::vector<std::string>& BundleManifest::DependenciesOf(std::string_view bundle) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::vector<std::string> none;
  auto it = bundles.find(bundle);
  return it == bundles.end() ? none : it->second;
}

// ----- kinds -----

namespace {

Rect RectFrom(const Value& v) {
  Vector4 r;
  ReadValue(r, v);
  return {r.x, r.y, r.z, r.w};
}

// A missing member leaves the value as it was, so defaults hold: a font without "size" keeps 32.
template <class T>
void ReadMember(T& to, const Value& v, std::string_view member) {
  if (auto* m = v.Find(member)) ReadValue(to, *m);
}

// The bytes of a picture, or {"size": [width, height]} for one that nobody reads.
const AssetKind<Texture> texture("texture", [](Texture& t, const Value& v) {
  if (v.isText()) {
    auto bytes = Platform::DecodeBase64(v.AsText());
    auto picture = bytes ? Texture::FromBytes(*bytes) : Ref<Texture>();
    if (!picture) throw ValueError("this is no picture");
    t.width = picture->width, t.height = picture->height;
    // Only the size is wanted. The decoded picture is an asset of its own that nobody would own,
    // so it ends here.
    delete picture.get();
    return;
  }
  Vector2 size(t.width, t.height);
  ReadMember(size, v, "size");
  t.width = static_cast<int32_t>(size.x), t.height = static_cast<int32_t>(size.y);
});

// A list of names, or the rectangle of each.
const AssetKind<SpriteAtlas> atlas("atlas", [](SpriteAtlas& a, const Value& v) {
  // The atlas takes the sprites over and ends them with itself. Those given by name alone keep the
  // default rectangle.
  auto add = [&](const std::string& name) {
    auto* s = new Sprite;
    s->SetName(name);
    a.sprites.push_back(s);
    return s;
  };
  if (v.isMap())
    for (auto& [name, rect] : v.AsMap()) add(name)->rect = RectFrom(rect);
  else
    for (auto& name : v.AsList()) add(name.AsText());
});

const AssetKind<Sprite> sprite("sprite", [](Sprite& s, const Value& v) {
  if (auto* rect = v.Find("rect")) s.rect = RectFrom(*rect);
});
const AssetKind<TextAsset> text("text", [](TextAsset& t, const Value& v) { t.text = v.AsText(); });
const AssetKind<Font> font("font", [](Font& f, const Value& v) { ReadMember(f.size, v, "size"); });
const AssetKind<Material> material("material", [](Material& m, const Value& v) {
  ReadMember(m.shader, v, "shader");
  if (auto* colors = v.Find("colors"))
    for (auto& [name, color] : colors->AsMap()) ReadValue(m.colors[name], color);
  if (auto* floats = v.Find("floats"))
    for (auto& [name, number] : floats->AsMap()) ReadValue(m.floats[name], number);
});
const AssetKind<AudioClip> audio("audio", [](AudioClip& a, const Value& v) {
  a.length = v.AsDouble();  // in seconds
});
const AssetKind<AnimatorController> animator("animator", [](AnimatorController& a, const Value& v) {
  a.Read(v);
});
const AssetKind<BundleManifest> manifest("manifest", [](BundleManifest& m, const Value& v) {
  for (auto& [bundle, needs] : v.AsMap()) ReadValue(m.bundles[bundle], needs);
});

}  // namespace

// ----- files -----

std::shared_ptr<FileRequest> FileRequest::Start(std::string address) {
  auto r = std::make_shared<FileRequest>();
  if (address.starts_with("file://")) address.erase(0, 7);
  r->address_ = std::move(address);
  // The posted call holds the request, which therefore lives until it was read even if the caller
  // lets go of it.
  PostToMainThread([r] { r->Read(); });
  return r;
}

void FileRequest::Read() {
  try {
    bytes_ = Platform::Files::Read(address_);
  } catch (...) {
    error_ = CurrentErrorText();
  }
  // Set last and after a failure too, so whoever waits always goes on and finds either the bytes
  // or the error.
  done_ = true;
}

namespace Resources {

std::optional<std::string> Text(std::string_view path) {
  for (auto* extension : {".json", ".txt"})
    if (auto text = Platform::Files::Resource(path, extension)) return text;
  return std::nullopt;
}
Ref<Texture> LoadTexture(std::string_view path) {
  // The path is tried as it stands first. The first file found decides, even if it turns out to be
  // no picture. Its name is the last part, "Loading" for "img/Loading"; without a slash, npos + 1
  // is 0 and the whole path remains.
  for (auto* extension : {"", ".png", ".jpg"})
    if (auto bytes = Platform::Files::Resource(path, extension))
      return Texture::FromBytes(*bytes, std::string(path.substr(path.rfind('/') + 1)));
  return {};
}

}  // namespace Resources

// Close takes the bundle out of this very list, so the loop asks for the last one each time
// instead of iterating.
static const OnResetWorld reset([] {
  while (!open().empty()) open().back()->Close(true);
});

}  // namespace Engine
