using System.Numerics;
using System.Text;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Whatever happened to the player's files, the clock or the disk: after a start, a look at the town and a quit, nothing that was
/// good is gone.
/// </summary>
public sealed class DataFolderTests : SaveTest
{
    const string LeftOff = "Reef/Autosaves/Mobile Resume.wv";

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
        ("another file's text", _ => Encoding.UTF8.GetBytes("{\"version\":3,\"items\":[{}]}")),
        ("noise", file => [.. file.Select((_, at) => (byte)(at * at * 31 + at * 7 + 129))]),
    ];

    static string PathOf(string file) => Path.Combine(App.DataFolder, file);

    static Dictionary<string, byte[]> ReadAll() =>
        Directory.GetFiles(App.DataFolder, "*", SearchOption.AllDirectories)
            .Where(path => new FileInfo(path).Length > 0)
            .ToDictionary(path => Path.GetRelativePath(App.DataFolder, path), File.ReadAllBytes);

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

    void NextMorning()
    {
        Time.NextDay();
        Pass();
    }

    /// <summary>From what was left on day 4.</summary>
    void GoBackToDay2()
    {
        StartTown();
        Time.NextDay();
        Pass();
        LeaveOn(4);
        Game.Step();
        Load(() => Run.Continue(Saved("Autosave Day 2")));
        Game.Run(2);
    }

    static SaveInfo Saved(string name) => Run.Saves.Single(save => save.Name == name);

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

    [Fact]
    public void The_title_says_what_damaged_files_cost_and_finds_the_saves_that_came_back_meanwhile()
    {
        StartTown();
        var (saves, aside) = (SaveFolders.Root, PathOf("aside"));
        Directory.Move(saves, aside);
        File.WriteAllText(PathOf(Settings.FILENAME), "{\"AudioPlayerData\":{\"Mas");
        File.WriteAllText(PathOf("statistics.wvt"), "{\"achiev");
        File.WriteAllText(PathOf("preferences.txt"), "Wrackle.Wid");
        Restart();
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(0.5f);
        string[] told =
            [Settings.FILENAME, "settings were reset", "statistics.wvt", "achievements", "preferences.txt", "controls"];
        Assert.Contains(Scenes.FindAll<Label>(), label => told.All(label.PlainText.Contains));
        string[] damaged = [Settings.FILENAME, "statistics.wvt", "preferences.txt"];
        Assert.All(damaged, file => Assert.True(File.Exists(PathOf(file + ".unread")), file));
        Directory.Move(aside, saves);
        Game.Click("OK");
        Game.Run(0.5f);
        Assert.Contains(Scenes.FindAll<Button>(), button => button.Name == "Continue");
        Restart();
        Preferences.GetInt("Wrackle.Width");
        Assert.Empty(UnreadFiles.TakeNews());
        TakeLog();
    }

    [Fact]
    public void Who_lost_his_settings_keeps_all_the_autosaves_that_one_can_keep()
    {
        StartTown();
        LeaveOn(2);
        File.Delete(PathOf("PlayerSettings.json"));
        Restart();
        Assert.Equal(20, Settings.Instance!.GameplayPlayerData.AutosaveLimit);
    }

    [Theory]
    [InlineData("PlayerSettings.json", "\"AutosaveLimit\":5", "\"AutosaveLimit\":-5")]
    [InlineData("PlayerSettings.json", "\"AutosaveLimit\":5", "\"AutosaveLimit\":9.5")]
    [InlineData("PlayerSettings.json", "\"UIScale\":1", "\"UIScale\":1e99")]
    [InlineData("PlayerSettings.json", "\"SFXVolume\":0.8", "\"SFXVolume\":null")]
    [InlineData("PlayerSettings.json", "\"EdgeScrolling\":true", "\"EdgeScrolling\":\"yes\"")]
    [InlineData("preferences.txt", "Wrackle.Width=1280", "Wrackle.Width=99999999")]
    [InlineData("preferences.txt", "Wrackle.RenderScale=1", "Wrackle.RenderScale=NaN")]
    [InlineData("preferences.txt", "Wrackle.FrameRate=60", "Wrackle.FrameRate=-1")]
    public void A_value_that_cannot_be_is_the_usual_one_and_costs_no_other(string file, string good, string bad)
    {
        Settings.Instance!.AudioPlayerData.MusicVolume = 0.25f;
        Settings.Instance.Save();
        Display.Window = Display.Window with { Mode = WindowMode.Borderless };
        WrackleGraphics.Save();
        var usual = File.ReadAllText(PathOf(file));
        File.WriteAllText(PathOf(file), usual.Replace(good, bad));
        Restart();
        Assert.Equal(file == Settings.FILENAME ? [PathOf(file)] : [], UnreadFiles.TakeNews());
        WrackleGraphics.LoadWindow();
        WrackleGraphics.LoadPicture();
        Settings.Instance.Save();
        WrackleGraphics.Save();
        Assert.Equal(usual, File.ReadAllText(PathOf(file)));
        TakeLog();
    }

    [Fact]
    public void What_another_game_on_the_folder_saved_meanwhile_stays()
    {
        StartTown();
        LeaveOn(1);
        Run.Save("Theirs", SaveType.Manual);
        Pass();
        var theirs = File.ReadAllBytes(Saved("Theirs").Path);
        var achieved = new PlayerStatistics();
        achieved.Achievements.UnlockAchievement(AchievementId.Specialist_Rescued_Chef);
        File.WriteAllBytes(PathOf("statistics.wvt"), achieved.Write());
        string[] saves = ["Reef/Reef.wv", LeftOff, "Reef/Autosaves/Autosave Day 2.wv"];
        foreach (var save in saves) File.WriteAllBytes(PathOf("Saves/" + save), theirs);
        App.SetFocused(false);
        App.SetFocused(true);

        Run.Save(Saved("Reef"));
        Pass();
        Assert.Equal("Reef (2)", Run.MostRecentSave!.Name);
        Time.NextDay();
        Pass();
        LeaveOn(2);
        Assert.All(saves, save => Assert.Equal(theirs, File.ReadAllBytes(PathOf("Saves/" + save))));
        Assert.Superset(new HashSet<string> { "Reef (2)", "During Day 2", "Autosave Day 2 (2)" },
            Run.Saves.Select(save => save.Name).ToHashSet());
        Profile.Save();
        OpenProfile();
        Assert.True(Profile.Statistics.Achievements.IsAchievementUnlocked(AchievementId.Specialist_Rescued_Chef));
    }

    [Fact]
    public void What_another_game_on_the_folder_writes_in_the_same_moment_stays_too()
    {
        StartTown();
        LeaveOn(1);
        Run.Save("Theirs", SaveType.Manual);
        Pass();
        var theirs = File.ReadAllBytes(Saved("Theirs").Path);
        void WhileTheyWrite(string file, Action save)
        {
            var turn = SaveFolders.AwaitTurn();
            var other = new Thread(() =>
            {
                Thread.Sleep(300);
                File.WriteAllBytes(PathOf("Saves/" + file), theirs);
                turn.Dispose();
            });
            other.Start();
            save();
            other.Join();
            Pass();
            Assert.Equal(theirs, File.ReadAllBytes(PathOf("Saves/" + file)));
        }
        WhileTheyWrite("Reef/Reef.wv", () => Run.Save(Saved("Reef")));
        WhileTheyWrite("Reef/Autosaves/Autosave Day 2.wv", NextMorning);
        WhileTheyWrite(LeftOff, () => LeaveOn(2));
        Assert.Superset(new HashSet<string> { "Reef (2)", "During Day 2", "Autosave Day 2 (2)" },
            Run.Saves.Select(save => save.Name).ToHashSet());

        // Nor is it tidied away as the old one that it was.
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 1;
        Load(() => Run.Continue(Saved("Reef (2)")));
        LeaveOn(3);
        Pass();
        NextMorning();
        Assert.Equal(theirs, File.ReadAllBytes(PathOf("Saves/" + LeftOff)));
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
        Assert.Equal("Mobile Resume", run.MostRecentSave!.Name);
    }

    [Fact]
    public void What_is_saved_here_is_newer_than_what_the_cloud_brought_meanwhile_from_a_computer_whose_clock_is_ahead()
    {
        StartTown();
        LeaveOn(1);
        var years = 0;
        AssertNewest("Mobile Resume", "Reef/Autosaves/During Day 30.wv", () => LeaveOn(1));
        AssertNewest("Autosave Day 2", "Reef/Reef (conflicted copy).wv", NextMorning);
        AssertNewest("Quick save", "Drift/Autosaves/Mobile Resume.wv", () => Run.QuickSave());
        // Over one that the game knows.
        AssertNewest("Evening", "Reef/Reef.wv", () => Run.Save("Evening", SaveType.Manual));

        void AssertNewest(string name, string theirs, Action save)
        {
            var ahead = new SaveInfo(PathOf("Saves/" + theirs), SaveType.Manual, SaveObjectType.SaveMetaInfo);
            ahead.SetMetaData(Run.Saves[0].MetaData with { Order = Clock.WallTime.AddYears(++years).Ticks });
            Directory.CreateDirectory(Path.GetDirectoryName(ahead.Path)!);
            File.WriteAllBytes(ahead.Path, SaveFrame.Pack(new SaveMetaInfo(ahead).Serialize(), WorldIn(Run.Saves[0])));
            save();
            Pass();
            OpenProfile();
            Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
            Assert.Equal(("Reef", name), (run.CommunityName, run.SaveToContinue!.Name));
            Load(() => run.Continue());
        }
    }

    [Fact]
    public void Continue_leads_to_the_town_and_not_to_a_copy_of_its_folder()
    {
        StartTown();
        Directory.CreateDirectory(PathOf("Saves/Backup"));
        foreach (var save in Directory.GetFiles(PathOf("Saves/Reef")))
            File.Copy(save, PathOf($"Saves/Backup/{Path.GetFileName(save)}"));
        OpenProfile();
        Assert.True(Session.TryGetMostRecentlySavedRun(out var run));
        Assert.Equal("Reef", run.CommunityName);
    }

    [Fact]
    public void What_was_left_last_survives_a_look_at_an_older_save_and_another_way_on()
    {
        StartTown();
        Time.NextDay();
        Pass();
        LeaveOn(4);
        Game.Step();
        var left = File.ReadAllBytes(Saved("Mobile Resume").Path);

        // What he did during the look isn't lost either, nor by a shorter one.
        foreach (var seconds in new[] { 20, 5 })
        {
            Load(() => Run.Continue(Saved("Autosave Day 2")));
            Game.Run(seconds);
            App.SetPaused(true);
            App.SetPaused(false);
        }
        Assert.Equal("Mobile Resume", Run.MostRecentSave!.Name);
        Assert.True(Saved("During Day 2").PlayTime > Saved("During Day 2 (2)").PlayTime);
        LeaveOn(3);
        Assert.Equal(left, File.ReadAllBytes(Saved("Mobile Resume").Path));
        Assert.Equal(("During Day 3", 3), (Run.MostRecentSave.Name, Run.MostRecentSave.Day));

        // The architect's "undo" loads the scene anew, which begins no new look.
        Game.Step();
        Assert.True(PersistenceManager.TryTakeSnapShot() && PersistenceManager.SetRestoreSnapShot());
        Load(() => LoadingScreen.LoadScene("_02_GameWorld"));
        File.Delete(Saved("During Day 3").Path);
        App.SetPaused(true);
        App.SetPaused(false);
        Assert.True(File.Exists(Saved("During Day 3").Path));

        Load(() => Run.Continue());
        LeaveOn(5);
        Assert.Equal(left, File.ReadAllBytes(Saved("Mobile Resume").Path));
        Assert.Equal(("During Day 5", 5), (Run.MostRecentSave.Name, Run.MostRecentSave.Day));

        // An hour is one, however often the window was minimised.
        Pass();
        Load(() => Run.Continue(Saved("During Day 3")));
        foreach (var _ in new[] { 1, 2 })
        {
            Time.CurrentDay!.SetPercentualTime(Time.CurrentDay.NormalizedDayProgress + 0.6f / 24);
            App.SetPaused(true);
            App.SetPaused(false);
        }
        Assert.Equal("During Day 3 (2)", Run.MostRecentSave.Name);
    }

    [Theory]
    [InlineData("Drift", 1)]
    [InlineData("Reef", 3)]
    public void After_a_crash_Continue_leads_to_what_was_played_last_and_not_to_what_was_saved_last(string town, int day)
    {
        StartTown("Drift");
        StartTown();
        NextMorning();
        NextMorning();
        Load(() => Run.Continue(Saved("Autosave Day 2")));
        Run.Save("Second way", SaveType.Manual);
        Pass();
        Assert.True(Profile.TryGetPlayerRun(out var run, town));
        Load(() => run.Continue(run.Saves.Single(save => save.Day == day)));
        // More than an hour of the town: nobody only looks at it that long.
        Game.Run(30, 0.1f);

        Restart();
        Assert.True(Session.TryGetMostRecentlySavedRun(out run));
        Assert.Equal((town, day), (run.CommunityName, run.SaveToContinue!.Day));

        // Also when what was saved last gets lost.
        var newest = PathOf("Saves/Reef/Second way.wv");
        File.Move(newest, newest + ".lost");
        Restart();
        Assert.True(Session.TryGetMostRecentlySavedRun(out run));
        Assert.Equal((town, day), (run.CommunityName, run.SaveToContinue!.Day));
        File.Move(newest + ".lost", newest);
        Restart();

        // Nobody opens the newest only to have a look at it.
        Assert.True(Profile.TryGetPlayerRun(out run, "Reef"));
        Load(() => run.Continue(run.Saves.Single(save => save.Name == "Second way")));
        Game.Step();
        Restart();
        Assert.True(Session.TryGetMostRecentlySavedRun(out run));
        Assert.Equal("Second way", run.SaveToContinue!.Name);
    }

    [Fact]
    public void Who_goes_back_twice_finds_both_ways_on_again()
    {
        StartTown();
        Time.NextDay();
        Pass();
        LeaveOn(4);
        Load(() => Run.Continue(Saved("Autosave Day 2")));
        LeaveOn(3);
        Game.Step();
        var first = File.ReadAllBytes(Saved("During Day 3").Path);
        Load(() => Run.Continue(Saved("Autosave Day 2")));
        Time.CurrentPlayTime += 600;
        LeaveOn(3);
        Assert.Equal(first, File.ReadAllBytes(Saved("During Day 3").Path));
        Assert.Equal("During Day 3 (2)", Run.MostRecentSave!.Name);

        // Who goes on from it writes over it.
        LeaveOn(3);
        Assert.Equal(2, Run.Saves.Count(save => save.Name.StartsWith("During Day 3", StringComparison.Ordinal)));

        // They take no morning's place.
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 2;
        Pass();
        Time.NextDay();
        Pass();
        Assert.Superset(new HashSet<string> { "Autosave Day 2", "Autosave Day 4" },
            Run.Saves.Select(save => save.Name).ToHashSet());

        // The farthest of them stays, also when the mornings have got farther.
        Settings.Instance.GameplayPlayerData.AutosaveLimit = 1;
        while (Time.Days.Count < 6) NextMorning();
        Saved("Mobile Resume");
    }

    [Fact]
    public void Who_goes_back_and_plays_on_keeps_the_mornings_of_his_first_attempt()
    {
        StartTown();
        while (Time.Days.Count < 4) NextMorning();
        byte[][] first = [File.ReadAllBytes(Saved("Autosave Day 3").Path), File.ReadAllBytes(Saved("Autosave Day 4").Path)];

        Load(() => Run.Continue(Saved("Autosave Day 2")));
        NextMorning();
        // The next sitting of the second attempt meets the first one's fourth day.
        LeaveOn(3);
        Load(() => Run.Continue());
        Pass();
        NextMorning();
        Assert.Equal(first, [File.ReadAllBytes(Saved("Autosave Day 3").Path), File.ReadAllBytes(Saved("Autosave Day 4").Path)]);
        Assert.Equal((3, 4), (Saved("Autosave Day 3 (2)").Day, Saved("Autosave Day 4 (2)").Day));
    }

    [Fact]
    public void Copies_that_the_player_laid_beside_the_autosaves_stay_and_take_no_place()
    {
        StartTown();
        while (Time.Days.Count < 4) NextMorning();
        string[] copies = ["Autosave Day 2 (good)", "Autosave Day 2 - Copy", "Autosave Day 2 (2)", "During Day 2"];
        foreach (var copy in copies)
            File.Copy(Saved("Autosave Day 2").Path, PathOf($"Saves/Reef/Autosaves/{copy}.wv"));
        File.Copy(Saved("Reef").Path, PathOf("Saves/Reef/Autosaves/Reef.wv"));
        OpenProfile();
        Load(() => Profile.Runs[0].Continue());
        Pass();
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 2;
        NextMorning();
        NextMorning();
        // He went on from the fourth.
        string[] others = ["Autosave Day 4", "Autosave Day 5", "Autosave Day 6", "Reef", "Reef"];
        Assert.Equal(copies.Concat(others).Order(), Run.Saves.Select(save => save.Name).Order());
    }

    [Fact]
    public void Autosaves_that_the_player_fetches_from_a_backup_while_he_plays_are_listed_and_stay()
    {
        StartTown();
        while (Time.Days.Count < 4) NextMorning();
        var second = File.ReadAllBytes(Saved("Autosave Day 2").Path);
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 1;
        NextMorning();
        Assert.DoesNotContain(Run.Saves, save => save.Name == "Autosave Day 2");
        string[] fetched = ["Saves/Reef/Autosaves/Autosave Day 2.wv", "Saves/Reef/Autosaves/Autosave Day 5.wv"];
        foreach (var file in fetched) File.WriteAllBytes(PathOf(file), second);
        App.SetFocused(false);
        App.SetFocused(true);
        Assert.Equal((2, 2), (Saved("Autosave Day 2").Day, Saved("Autosave Day 5").Day));
        NextMorning();
        NextMorning();
        Assert.All(fetched, file => Assert.Equal(second, File.ReadAllBytes(PathOf(file))));
    }

    [Theory]
    [InlineData(DeviceKind.Mouse)]
    [InlineData(DeviceKind.Gamepad)]
    [InlineData(DeviceKind.Touch)]
    public void Who_gives_an_order_in_an_older_save_finds_it_under_Continue_however_soon_he_leaves(DeviceKind device)
    {
        GoBackToDay2();
        Assert.NotNull(Run.LookedAt);
        GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel);
        Game.Run(0.5f);
        var duty = Scenes.FindAll<DrifterCell>()[0];
        if (device == DeviceKind.Mouse) Game.Click(duty);
        else OneDevice.Take(device, Game).Press(duty);
        App.SetPaused(true);
        Assert.Equal(("During Day 2", 2), (Run.MostRecentSave!.Name, Run.MostRecentSave.Day));
    }

    public static readonly TheoryData<DeviceEvent, DeviceEvent, bool> Presses = new()
    {
        { new KeyEvent(Key.Digit3, true), new KeyEvent(Key.Digit3, false), true },
        { new KeyEvent(Key.Digit7, true), new KeyEvent(Key.Digit7, false), true },
        { new MouseButtonEvent(MouseButton.Left, true, Sea), new MouseButtonEvent(MouseButton.Left, false, Sea), true },
        { new KeyEvent(Key.W, true), new KeyEvent(Key.W, false), false },
        { new KeyEvent(Key.Home, true), new KeyEvent(Key.Home, false), false },
        { new MouseButtonEvent(MouseButton.Right, true, Sea), new MouseButtonEvent(MouseButton.Right, false, Sea), false },
        { new MouseWheel(Vector2.UnitY, Sea), new MouseMoved(Sea, Vector2.One), false },
    };

    static Vector2 Sea => new(640, 600);

    [Theory]
    [MemberData(nameof(Presses), DisableDiscoveryEnumeration = true)]
    public void A_key_or_a_click_in_the_sea_is_an_order_too_and_moving_the_view_is_none(
        DeviceEvent press, DeviceEvent release, bool isOrder)
    {
        GoBackToDay2();
        Devices.Post(new MouseMoved(Sea, Vector2.One));
        Game.Step();
        Devices.Post(press);
        Game.Step();
        Devices.Post(release);
        Game.Step(2);
        App.SetPaused(true);
        Assert.Equal(isOrder ? "During Day 2" : "Mobile Resume", Run.MostRecentSave!.Name);
    }
}
