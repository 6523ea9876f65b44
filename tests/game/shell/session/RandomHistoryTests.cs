using System.Security.Cryptography;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Long random histories of saving, loading and deleting, with a clock that jumps and files that break. After each deed the sound
/// saves on the disk are held against those before it.
/// </summary>
public sealed class RandomHistoryTests : SaveTest
{
    const int Steps = 60;

    /// <summary>Each as likely as it is often here.</summary>
    static readonly string[] Deeds =
    [
        "dawn", "dawn", "dawn", "leave", "leave", "meanwhile", "quick", "hand", "load", "load", "continue", "kill", "town",
        "clock", "delete", "break",
    ];

    /// <summary>What each sound save held, in the order in which they were made.</summary>
    readonly List<string> _made = [];

    readonly List<string> _history = [];
    int _towns;

    [Theory]
    [InlineData(7)]
    [InlineData(10206)]
    public void A_save_goes_only_by_the_rule_for_its_kind_and_Continue_leads_to_the_newest(int seed)
    {
        var dice = new Dice(seed);
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = dice.Range(1, 4);
        Settings.Instance.Save();
        Do("town", dice);
        for (var step = 0; step < Steps; step++) Do(Deeds[dice.Range(0, Deeds.Length)], dice);
        TakeLog();
    }

    void Do(string deed, Dice dice)
    {
        var before = FindSound();
        var all = Profile.SavedRuns.SelectMany(run => run.Saves.Select(save => (Run: run, Save: save))).ToArray();
        var (run, picked) = all.Length > 0 ? all[dice.Range(0, all.Length)] : default;
        _history.Add($"{deed} {picked}");
        if (Profile.ActiveRun is not null) Time.CurrentPlayTime += 600;
        switch (deed)
        {
            case "dawn": Time.NextDay(); break;
            case "leave":
                App.SetPaused(true);
                App.SetPaused(false);
                break;
            case "meanwhile": Run.SaveMeanwhile(); break;
            case "quick": Run.QuickSave(); break;
            case "hand": Run.Save("By hand", SaveType.Manual); break;
            case "load" when picked is not null: Load(() => run.Continue(picked)); break;
            case "continue": Load(() => Run.Continue()); break;
            case "kill":
                Restart();
                if (Session.TryGetMostRecentlySavedRun(out var newest)) Load(() => newest.Continue());
                else StartTown($"Reef {++_towns}");
                break;
            case "town" when _towns < 2: StartTown($"Reef {++_towns}"); break;
            case "clock": Clock.WallTime = Clock.WallTime.AddDays(dice.Range(-400, 400)); break;
            case "delete" when all.Length > 1 && run.Saves.Count > 1: run.RemoveSave(picked); break;
            case "break" when picked is not null && File.Exists(picked.Path):
                File.WriteAllBytes(picked.Path, File.ReadAllBytes(picked.Path)[..^(dice.Range(0, 2) * 900 + 100)]);
                Profile.FindSaves();
                break;
        }
        Pass();
        while (!PopUpDialog.CanPopup) PopUpDialog.Instance!.ClosePopUp();

        var after = FindSound();
        _made.AddRange(after.Values.Except(_made));
        foreach (var (path, content) in before)
            if (after.GetValueOrDefault(path) != content)
                Expect(MayGo(deed, path, picked?.Path, before, after), $"{path} is lost");
        Assert.True(after.Count == 0 || Session.TryGetMostRecentlySavedRun(out run!));
        if (after.Count > 0)
            Expect(after[run.MostRecentSave!.Path] == _made.Last(after.ContainsValue), $"Continue leads to {run.MostRecentSave}");
    }

    bool MayGo(string deed, string path, string? picked, Dictionary<string, string> before, Dictionary<string, string> after)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        // Of the same kind in the same town, those that were made after it.
        int CountNewer(Dictionary<string, string> saves) => saves.Count(save => save.Key.StartsWith(path[..^(name.Length + 2)])
            && Path.GetFileName(save.Key)[..5] == name[..5] && _made.IndexOf(save.Value) > _made.IndexOf(before[path]));
        return deed switch
        {
            "delete" or "break" => path == picked,
            "quick" => name == "Quick save",
            "hand" => name == "By hand",
            // Another day of that number, or one of too many.
            "dawn" => after.ContainsKey(path) ? name.StartsWith("Autosave Day")
                : CountNewer(after) >= Settings.Instance!.GameplayPlayerData.AutosaveLimit,
            // This sitting's own file, which no other one is newer than.
            _ => name.StartsWith("Where you left off") && path != (deed == "load" ? picked : null) && CountNewer(before) == 0,
        };
    }

    void Expect(bool isTrue, string what) => Assert.True(isTrue, $"{what}, after: {string.Join(", ", _history)}");

    static Dictionary<string, string> FindSound() => Directory.Exists(SaveFolders.Root)
        ? Directory.GetFiles(SaveFolders.Root, "*.wv", SearchOption.AllDirectories).Where(IsSound)
            .ToDictionary(path => path, path => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(path))))
        : [];

    static bool IsSound(string path) => SaveMetaInfo.ReadFacts(path, SaveType.Manual).CheckWorld();
}
