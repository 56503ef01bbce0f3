/*
 * Fills the static data in steps: texts, chat words, tables, then the indexes over the tables.
 * Files are parsed into a Build on a worker thread, and each step's answer comes back on the main
 * thread, where the next step starts. Texts are committed file by file, even after an error, while
 * tables and indexes share one Build that is committed only when both have succeeded. The state
 * records the outcome and the language loaded last.
 */
#include "data/Datatable.h"

#include <memory>
#include <utility>

#include "data/Cells.h"
#include "data/ColumnFile.h"
#include "data/LiveOverride.h"
#include "data/Loaded.h"
#include "data/ProhibitedWords.h"
#include "data/Table.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Value.h"
#include "framework/Global.h"
#include "framework/Logger.h"

namespace Tarn::Datatable {
namespace {

using Engine::Value;

// No work handed to a worker touches this, only main thread code, so it has no lock.
struct State {
  bool isLoaded = false;
  std::string currentLanguage;
};
State state;
const Engine::OnResetWorld reset([] { state = {}; });

constexpr const char* DATATABLE_NAME = "tarndatas";

// Runs the work on a worker thread, as part of the build, then answers on the main thread.
void InBuild(std::shared_ptr<Build> build, std::string place, std::function<void()> work,
             std::function<void(bool ok)> cb) {
  ZU::Global::PushThreadTask([=] {
    bool ok = false;
    // An error in the work becomes ok = false, so the answer still comes and the chain of
    // callbacks goes on. The scope ends with this block, before the answer is queued.
    try {
      Build::Scope scope(*build);
      work();
      ok = true;
    } catch (...) {
      Engine::LogError(ZU::Logger::Write("error", place, Engine::CurrentErrorText()));
    }
    ZU::Global::PushTask([cb, ok] { cb(ok); });
  });
}

// Loads the file and reads it into the build.
void LoadFile(const std::string& name, const std::string& place, std::shared_ptr<Build> build,
              std::function<void(const Value&)> read, std::function<void(bool ok)> cb) {
  Engine::LogInfo(ZU::Logger::Write("Loading", name));
  LoadJsonFileByThread("dt/" + name + ".json", [=](Value file) {
    if (file.isNull()) {
      Engine::LogError(ZU::Logger::Write("Failed " + place, name));
      cb(false);
      return;
    }
    Engine::LogInfo(ZU::Logger::Write("Loaded", name));
    // std::function copies what it captures, so the parsed file is shared instead of copied along
    // with the lambda.
    auto shared = std::make_shared<const Value>(std::move(file));
    InBuild(build, place, [read, shared] { read(*shared); }, cb);
  });
}

void ReadTable(const Value& file, TableBase& table) {
  const Value* rows = file.Find(table.name());
  if (!rows) throw CellError("table " + std::string(table.name()) + " is missing");
  table.Read(*rows);
}

void LoadTexts(std::string language, std::function<void(bool ok)> cb) {
  // With "en" as both default and chosen language, the second call ends here, because the first
  // has just recorded "en".
  if (language.empty() || language == state.currentLanguage) {
    cb(true);
    return;
  }
  // Stays empty if the load fails, so the same language isn't taken for loaded and can be tried
  // again.
  state.currentLanguage.clear();
  LoadColumnFile(
      "ml." + language, [] {},
      [](const std::string& key, const ColumnRow& row) { dtML.Edit()[key] = row.Text("Text"); },
      [=](bool ok) {
        if (ok) state.currentLanguage = language;
        cb(ok);
      });
}

void ReplaceTexts(const std::string& defaultLanguage, std::string language,
                  std::function<void(bool ok)> cb) {
  Build::Change([] {
    dtML.Edit().clear();
    if (AddBuiltInString) AddBuiltInString();
  });
  // Without this, LoadTexts would skip a language that was current before the texts were cleared.
  state.currentLanguage.clear();
  // The chosen language is loaded even when the default one has failed, but the answer is true
  // only if both went well.
  LoadTexts(defaultLanguage,
            [=](bool defaultOk) { LoadTexts(language, [=](bool ok) { cb(defaultOk && ok); }); });
}

}  // namespace

void LoadColumnFile(const std::string& name, std::function<void()> prepare, RowSink sink,
                    std::function<void(bool ok)> cb) {
  auto build = std::make_shared<Build>();
  LoadFile(
      name, "LoadML", build,
      [=](const Value& file) {
        prepare();
        ReadColumnFile(file, sink);
      },
      [=](bool ok) {
        // Committed whether or not the read went well: this is what keeps the rows before a bad
        // one.
        build->Commit();
        cb(ok);
      });
}

void Load(std::string defaultLanguage, std::string language, std::function<void(bool)> cb) {
  state.isLoaded = false;
  ForgetOverrides();
  ReplaceTexts(defaultLanguage, language, [=](bool textsOk) {
    LoadProhibitedChat([=](bool wordsOk) {
      // From here on cb takes a failure flag, the reverse of the ok flags inside.
      if (!textsOk || !wordsOk) {
        cb(true);
        return;
      }
      auto build = std::make_shared<Build>();
      LoadFile(DATATABLE_NAME, "LoadDT", build, LoadDatatable, [=](bool tablesOk) {
        if (!tablesOk) {
          cb(true);
          return;
        }
        Engine::LogInfo(ZU::Logger::Write("LoadDone"));
        // Uses the same build as the tables, so the indexes are made from the rows just read and
        // both go live in one commit.
        InBuild(build, "MakeClientDT", MakeClientDT, [=](bool ok) {
          if (ok) build->Commit();
          state.isLoaded = ok;
          cb(!ok);
        });
      });
    });
  });
}

bool isLoaded() { return state.isLoaded; }

void LoadLanguage(std::string defaultLanguage, std::string language, std::function<void()> cb) {
  ReplaceTexts(defaultLanguage, std::move(language), [cb](bool) { cb(); });
}

void SetLanguage(std::string language, std::function<void()> cb) {
  LoadTexts(std::move(language), [cb](bool) { cb(); });
}

const std::string& currentLanguage() { return state.currentLanguage; }

void LoadDatatable(const Value& file) {
  for (TableBase* table : TableBase::All()) ReadTable(file, *table);
}

void UnsafeLoadDatatable(const Value& file) {
  for (TableBase* table : TableBase::All()) {
    // The try is inside the loop, so the tables after a bad one are still read.
    try {
      ReadTable(file, *table);
    } catch (const std::exception& e) {
      Engine::LogError(ZU::Logger::Write("error", "LoadDT", e.what()));
    }
  }
}

}  // namespace Tarn::Datatable
