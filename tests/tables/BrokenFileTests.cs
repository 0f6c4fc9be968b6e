using System.Text;
using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.ProfileInternals;

namespace Tests.Tables;

/// <summary>Whatever has become of a file, the game says so or goes on. It never stumbles.</summary>
public sealed class BrokenFileTests : WorldTest
{
    const int rounds = 3000;

    readonly Random chance = new(5);

    [Fact]
    public void Broken_tables_are_read_or_refused()
    {
        var texts = TablesConfig.tableNames.Select(static name => Content.Text(TablesConfig.PathOf(name))!).ToArray();
        var refused = 0;
        for (var round = 0; round < rounds; round++)
        {
            var place = chance.Next(texts.Length);
            var name = TablesConfig.tableNames[place];
            var table = (Iproto)Activator.CreateInstance(typeof(TablesConfig).Assembly.GetType("Proto." + name)!)!;
            table.LoadFromJson(Encoding.UTF8.GetString(Break(Encoding.UTF8.GetBytes(texts[place]))));
            try { table.lazy_load(); }
            catch (InvalidDataException e)
            {
                Assert.StartsWith(TablesConfig.PathOf(name), e.Message);
                refused++;
                continue;
            }
            foreach (var _ in table.BrokenLinks()) { }
        }
        Assert.InRange(refused, rounds / 3, rounds - 1);
    }

    [Fact]
    public void Broken_settings_are_read_or_set_aside()
    {
        Profile.Reset();
        var folder = Path.GetDirectoryName(ProfileFiles.PathOf(""))!;
        Profile.user.stats.RecordKill(VikingType.Tank);
        Profile.SetCompletionCount(CampaignDifficulty.Hard, 1);
        Profile.SaveUserSave();
        Profile.SaveSettings();
        ProfileFiles.Flush();
        var files = new[] { "user", "settings" }
            .Select(static name => (Path: ProfileFiles.PathOf(name), Content: File.ReadAllBytes(ProfileFiles.PathOf(name)))).ToArray();
        for (var round = 0; round < rounds / 10; round++)
        {
            foreach (var (path, content) in files) File.WriteAllBytes(path, Break(content));
            Profile.Reset();
            Profile.RecordKill(VikingType.Tank);
            Assert.False(Profile.user.inventory.IsStarting(new()));
            Profile.settings.Apply(markDirty: false);
            Assert.InRange(Profile.settings.displaySafeArea, UserSettings.minSafeArea, 1);
        }
        Directory.Delete(folder, recursive: true);
        Profile.Reset();
        scene.Add(new SceneObject("Master") { new GameMaster() });
        Frames();    // the messages about broken files come here, and not in the next test
    }

    /// <summary>Cuts, doubles or changes a few pieces.</summary>
    byte[] Break(byte[] content)
    {
        var broken = content.ToList();
        for (var times = chance.Next(1, 4); times > 0 && broken.Count > 0; times--)
        {
            var (start, length) = (chance.Next(broken.Count), chance.Next(1, 12));
            length = Math.Min(length, broken.Count - start);
            switch (chance.Next(4))
            {
                case 0: broken.RemoveRange(start, length); break;
                case 1: broken.InsertRange(start, broken.GetRange(start, length)); break;
                case 2: broken[start] = (byte)chance.Next(256); break;
                default: broken[start] = (byte)"{}[],:\"0-9.enul"[chance.Next(15)]; break;
            }
        }
        return [.. broken];
    }
}
