using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Whatever happened to the player's files, the clock or the disk: after a start, a look at the town and a quit, nothing that was
/// good is gone.
/// </summary>
public sealed class DataFolderTests : SaveTest
{
    const string LeftOff = "Reef/Autosaves/Where you left off.wv";

    static readonly (string Name, Func<byte[], byte[]> Do)[] Damages =
    [
        ("emptied", _ => []),
        ("cut in half", file => file[..(file.Length / 2)]),
        ("its last bytes missing", file => file[..^3]),
        ("all zeros", file => new byte[file.Length]),
        ("zeros at its end", file => [.. file[..(file.Length * 3 / 4)], .. new byte[file.Length / 4]]),
        ("one bit flipped", file => [.. file.Select((value, at) => at == file.Length * 2 / 3 ? (byte)(value ^ 16) : value)]),
        ("a byte order mark", file => [0xEF, 0xBB, 0xBF, .. file]),
        ("a line behind", file => [.. file, 13, 10]),
        ("noise", file => [.. file.Select((_, at) => (byte)(at * at * 31 + at * 7 + 129))]),
    ];

    static string PathOf(string file) => Path.Combine(App.DataFolder, file);

    static Dictionary<string, byte[]> ReadAll() =>
        Directory.GetFiles(App.DataFolder, "*", SearchOption.AllDirectories)
            .Where(path => new FileInfo(path).Length > 0)
            .ToDictionary(path => Path.GetRelativePath(App.DataFolder, path).Replace('\\', '/'), File.ReadAllBytes);

    static void WriteAll(Dictionary<string, byte[]> files)
    {
        foreach (var path in Directory.GetFiles(App.DataFolder, "*", SearchOption.AllDirectories)) File.Delete(path);
        foreach (var (name, bytes) in files) File.WriteAllBytes(PathOf(name), bytes);
    }

    /// <summary>Leaves the town on a day as if the window had been closed.</summary>
    void LeaveOn(int day)
    {
        while (Time.Days.Count < day) Time.NextDay();
        Time.CurrentPlayTime += 600;
        App.SetPaused(true);
        App.SetPaused(false);
    }

    [Fact]
    public void A_damaged_file_costs_no_other_and_is_itself_kept()
    {
        StartTown();
        LeaveOn(2);
        Settings.Instance!.AudioPlayerData.MusicVolume = 0.25f;
        Settings.Instance.GameplayPlayerData.AutosaveLimit = 9;
        Settings.Instance.Save();
        AchievementId[] achieved = [.. Enum.GetValues<AchievementId>()[1..20]];
        foreach (var id in achieved) Profile.Statistics.Achievements.UnlockAchievement(id);
        Profile.Save();
        Preferences.Set("Wrackle.Monitor", 2);
        Preferences.Set("Wrackle.Width", 1600);
        Preferences.Set("Wrackle.WindowMode", "Borderless");
        Preferences.Flush();
        var good = ReadAll();

        var lost = new List<string>();
        // Only a restart reads settings and preferences anew.
        foreach (var damaged in good.Keys.OrderByDescending(name => name.EndsWith(".wv")))
            foreach (var (what, damage) in Damages)
            {
                WriteAll(good);
                var bytes = damage(good[damaged]);
                File.WriteAllBytes(PathOf(damaged), bytes);
                if (damaged.EndsWith(".wv"))
                {
                    OpenProfile();
                    Load(() => Session.Runs[0].Continue());
                }
                else Restart();
                Preferences.Flush();
                Profile.Save();
                Settings.Instance!.Save();
                App.TellQuit();
                TakeLog();

                var left = ReadAll();
                var isKept = bytes.Length == 0 || left.Values.Any(file => file.AsSpan().SequenceEqual(bytes));
                void Expect(string file, bool isThere)
                {
                    if (!isThere && (file != damaged || !isKept)) lost.Add($"{file}, as {damaged} had {what}");
                }
                Expect("PlayerSettings.json", Settings.Instance.AudioPlayerData.MusicVolume == 0.25f
                    && Settings.Instance.GameplayPlayerData.AutosaveLimit == 9);
                Expect("statistics.wvt", achieved.All(Profile.Statistics.Achievements.IsAchievementUnlocked));
                Expect("preferences.txt", Preferences.GetInt("Wrackle.Monitor") == 2);
                foreach (var save in good.Keys.Where(name => name.EndsWith(".wv")))
                    Expect(save, left.TryGetValue(save, out var now)
                        && (now.AsSpan().SequenceEqual(good[save]) || save.EndsWith(LeftOff) && save != damaged));
            }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    [Theory]
    [InlineData("preferences.txt", "Wrackle.Width=1280", "Wrackle.Width=99999999")]
    [InlineData("preferences.txt", "Wrackle.RenderScale=1", "Wrackle.RenderScale=NaN")]
    [InlineData("preferences.txt", "Wrackle.FrameRate=60", "Wrackle.FrameRate=-1")]
    public void A_value_that_cannot_be_is_the_usual_one_and_costs_no_other(string file, string good, string bad)
    {
        Display.Window = Display.Window with { Mode = WindowMode.Borderless };
        WrackleGraphics.Save();
        var usual = File.ReadAllText(PathOf(file));
        File.WriteAllText(PathOf(file), usual.Replace(good, bad));
        Restart();
        WrackleGraphics.LoadWindow();
        WrackleGraphics.LoadPicture();
        WrackleGraphics.Save();
        Assert.Equal(usual, File.ReadAllText(PathOf(file)));
        TakeLog();
    }

    [Theory]
    [InlineData(1, 2, 3)]
    [InlineData(1, 3, 2)]
    [InlineData(2, 1, 3)]
    [InlineData(2, 3, 1)]
    [InlineData(3, 1, 2)]
    [InlineData(3, 2, 1)]
    public void The_save_made_last_is_the_newest_whatever_the_clock_said(int first, int second, int third)
    {
        StartTown();
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 2;
        foreach (var year in new[] { first, second, third })
        {
            Game.Step();
            Game.Step(10);
            Clock.WallTime = new(2030 + year, 1, 1, 0, 0, 0, DateTimeKind.Local);
            Time.NextDay();
            Game.Step();
        }
        Game.Step();
        OpenProfile();
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal(["Autosave Day 4", "Autosave Day 3", "Reef"], run.Saves.Select(save => save.Name));
        Load(() => run.Continue());
        Clock.WallTime = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Local);
        LeaveOn(4);
        Assert.Equal("Where you left off", run.MostRecentSave!.Name);
    }
}
