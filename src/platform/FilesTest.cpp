/*
 * Checks files, resources and preferences against a real temporary folder. The fixture resets the
 * world first and then asks for the storage folder, which makes a new one; the reset at the end
 * removes it with everything in it. The preferences tests also read and damage the stored file
 * directly, to see what comes back.
 */
#include "platform/Files.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/Preferences.h"

namespace Platform {
namespace {

struct FilesTest : testing::Test {
  FilesTest() {
    Engine::ResetWorld();
    folder = Files::StorageFolder();
  }
  ~FilesTest() override { Engine::ResetWorld(); }
  std::string folder;
};

TEST_F(FilesTest, WritesWholeFilesOrNothing) {
  // With its length given, the text keeps the zero byte in its middle.
  std::string path = folder + "/a", bytes("x\0y", 3);
  Files::Write(path, "older and longer");
  // Shorter than the first text, so remains of the old content would show.
  Files::Write(path, bytes);
  EXPECT_EQ(Files::Read(path), bytes);
  // The folder is missing, so not even the unfinished neighbour can be made.
  EXPECT_THROW(Files::Write(folder + "/none/a", ""), std::exception);
  EXPECT_THROW(Files::Read(folder + "/none"), std::exception);

  Files::MakeFolder(folder + "/b");
  EXPECT_THROW(Files::Write(folder + "/b", "x"), std::exception);  // fails at the last step
  // The failed write has removed its neighbour, and the folder "b" isn't listed as a file.
  EXPECT_THAT(Files::List(folder), testing::ElementsAre("a"));
  Files::Write(path + ".unfinished-abcdef", "the app was ended while it wrote");
  Files::DeleteUnfinished(folder);
  EXPECT_THAT(Files::List(folder), testing::ElementsAre("a"));
  EXPECT_TRUE(Files::Delete(path));
  EXPECT_FALSE(Files::Exists(path));
  EXPECT_FALSE(Files::Exists(folder + "/b"));
}

TEST_F(FilesTest, FindsResourcesByName) {
  Files::MakeFolder(folder + "/r/config");
  Files::Write(folder + "/r/config/global.json", "{}");
  // Both paths end with "/", which has to be gone from the storage folder below.
  Files::SetFolders(folder + "/s/", folder + "/r/");
  EXPECT_EQ(Files::Resource("config/global"), "{}");
  EXPECT_EQ(Files::Resource("config/other"), std::nullopt);
  // Resolved, this path would lead to the file that exists, so the empty answer shows that the
  // name itself is refused.
  EXPECT_EQ(Files::Resource("config/../../r/config/global"), std::nullopt);
  EXPECT_EQ(Files::StorageFolder(), folder + "/s");
}

TEST_F(FilesTest, NamesFromOutsideStayInTheirFolder) {
  for (std::string name : {"", ".", "..", "../private.json", "a/b", "a\\b"})
    EXPECT_FALSE(Files::IsPlainName(name)) << name;
  EXPECT_FALSE(Files::IsPlainName(std::string_view("a\0b", 3)));
  EXPECT_TRUE(Files::IsPlainName("e69de29bb2d1d6434b8b29ae775ad8c2e48c5391"));
}

TEST_F(FilesTest, PreferencesAreKeptAndUnreadable) {
  EXPECT_EQ(Preferences::Read("UID"), std::nullopt);
  EXPECT_TRUE(Preferences::Write("UID", "1234567890123"));
  EXPECT_TRUE(Preferences::Write("Text", ""));
  EXPECT_TRUE(Preferences::Write("UID", "9876543210987"));
  EXPECT_EQ(Preferences::Read("UID"), "9876543210987");
  EXPECT_EQ(Preferences::Read("Text"), "");
  // The value must not stand in the file as plain text.
  EXPECT_THAT(Files::Read(folder + "/preferences"), testing::Not(testing::HasSubstr("98765")));
  EXPECT_TRUE(Preferences::Delete("UID"));
  EXPECT_EQ(Preferences::Read("UID"), std::nullopt);
}

TEST_F(FilesTest, DamagedPreferencesReadAsAbsent) {
  Preferences::Write("a", "first");
  Preferences::Write("b", "second");
  std::string path = folder + "/preferences", whole = Files::Read(path);
  // Every cut that takes more than the last byte must lose the second entry.
  for (size_t size = 0; size < whole.size() - 1; ++size) {
    Files::Write(path, whole.substr(0, size));
    EXPECT_EQ(Preferences::Read("b"), std::nullopt);
  }
  // The file is still cut short from the last round, yet the entry before the damage can be read.
  EXPECT_EQ(Preferences::Read("a"), "first");
  for (size_t i = 0; i < whole.size(); ++i) {
    std::string bad = whole;
    // Flips the lowest bit of one byte at a time, starting from the whole file each time.
    bad[i] ^= 1;
    Files::Write(path, bad);
    auto a = Preferences::Read("a"), b = Preferences::Read("b");
    // One damaged byte may cost one entry but not both. A line end is left out of this check, as
    // it stands between entries.
    if (whole[i] != '\n') EXPECT_TRUE(a == "first" || b == "second") << i;
    // Whatever the damage, an entry reads as absent or with its right value, never with a wrong
    // one.
    EXPECT_TRUE((!a || a == "first") && (!b || b == "second")) << i;
  }
  Files::Write(path, whole);
  // With an unusable key the intact file reads as absent too, but the next Write has to work
  // again.
  Files::Write(path + ".key", "short");
  EXPECT_EQ(Preferences::Read("a"), std::nullopt);
  EXPECT_TRUE(Preferences::Write("a", "again"));
  EXPECT_EQ(Preferences::Read("a"), "again");
}

}  // namespace
}  // namespace Platform
