using System.Security.Cryptography;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Long random histories of saving, loading and deleting, and of what can happen to files meanwhile. After each deed the sound
/// saves on the disk are held against those that were there before it.
/// </summary>
public sealed class SabotageTests : SaveTest
{
    const int Steps = 60;

    /// <summary>Each as likely as it is often here.</summary>
    static readonly string[] Deeds =
    [
        "dawn", "dawn", "dawn", "leave", "leave", "meanwhile", "quick", "quick", "hand", "delete", "load", "load", "kill", "kill",
        "quit", "town", "look", "clock", "dawn", "dawn", .. Enumerable.Repeat("sabotage", 8),
    ];

    /// <summary>A sound save on the disk. A copy has the same content, and so is the same moment.</summary>
    sealed record Moment(string Content, string Path)
    {
        public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);
        public bool IsAutosave => System.IO.Path.GetFileName(System.IO.Path.GetDirectoryName(Path)) == SaveFolders.Autosaves;
    }

    readonly Dictionary<string, bool> _soundness = [];

    /// <summary>By its content, the moment from which each was played on.</summary>
    readonly Dictionary<string, string?> _before = [];

    readonly List<string> _history = [];
    readonly List<(string Path, byte[] File, DateTime WrittenAt)> _backups = [];

    /// <summary>What the game that is being played saved last, or went on from.</summary>
    Moment? _last;

    string? _readOnlyFolder;
    int _towns;

    [Theory]
    [InlineData(7)]
    [InlineData(10206)]
    public void No_sound_save_is_lost_and_Continue_leads_to_what_was_played_last(int seed)
    {
        var dice = new Dice(seed);
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = dice.Range(1, 4);
        Settings.Instance.Save();
        StartNextTown();
        for (var step = 0; step < Steps; step++) Follow(Deeds[dice.Range(0, Deeds.Length)], dice);
        Unlock();
        TakeLog();
    }

    void Follow(string deed, Dice dice)
    {
        switch (deed)
        {
            case "dawn": Save(deed, Time.NextDay); break;
            case "leave": Leave(); break;
            case "meanwhile": Save(deed, Run.SaveMeanwhile, canBeRefused: true); break;
            case "quick":
                Save(deed, () => Run.QuickSave(),
                    mayGo: old => SaveFolders.IsQuickSave(old.Name) && IsBefore(old.Content, _last?.Content));
                break;
            case "hand":
                var name = $"Hand {dice.Range(0, 3)}";
                Save(name, () => Run.Save(name, SaveType.Manual), mayGo: old => old.Name == name);
                break;
            case "delete": Delete(dice); break;
            case "load": GoBack(dice); break;
            case "kill": Restart(deed); break;
            case "quit":
                Leave();
                Restart(deed);
                break;
            case "town":
                if (_towns < 2) StartNextTown();
                break;
            case "look": Look(); break;
            case "clock":
                var days = dice.Range(-400, 400);
                _history.Add($"clock {days}");
                Clock.WallTime = Clock.WallTime.AddDays(days);
                break;
            default: Sabotage(dice); break;
        }
    }

    void Sabotage(Dice dice)
    {
        var files = SavedFiles().ToArray();
        if (files.Length == 0) return;
        var path = files[dice.Range(0, files.Length)];
        var (bytes, writtenAt) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
        switch (dice.Range(0, 13))
        {
            case 0: Write("cut", bytes[..^(bytes.Length / 3)]); break;
            case 1: Write("zero", new byte[bytes.Length]); break;
            case 2: Write("flip", Flip(bytes.Length - 100)); break;
            case 3: Write("flip head", Flip(60)); break;
            case 4 or 5 or 8 or 12 when _readOnlyFolder is not null: break;
            case 4:
                Note("take away");
                File.Delete(path);
                break;
            case 5:
                Note("folder in place of");
                File.Delete(path);
                Directory.CreateDirectory(path);
                break;
            case 6 or 7:
                Note("back up");
                _backups.Add((path, bytes, writtenAt));
                break;
            case 8 when _backups.Count > 0:
                (path, bytes, writtenAt) = _backups[dice.Range(0, _backups.Count)];
                if (Directory.Exists(Path.GetDirectoryName(path)) && !Directory.Exists(path)) Write("put back", bytes);
                break;
            case 9: Lock(Path.GetDirectoryName(path)!); break;
            case 10 or 11: Unlock(); break;
            case 12:
                var town = SaveFolders.PlaceOf(path).Split(Path.DirectorySeparatorChar)[0];
                var copy = Path.Combine(SaveFolders.Of(town), dice.Range(0, 2) == 0 ? "Copy.wv" : Path.GetFileName(path));
                if (Path.Exists(copy)) break;
                // Half of them didn't arrive whole.
                var isWhole = _history.Count % 2 == 0;
                Note(isWhole ? "copy" : "copy badly");
                File.WriteAllBytes(copy, isWhole ? bytes : new byte[bytes.Length]);
                if (isWhole) Look();
                break;
        }

        void Note(string deed) => _history.Add($"{deed} {SaveFolders.PlaceOf(path)}");

        byte[] Flip(int at)
        {
            byte[] flipped = [.. bytes];
            flipped[at] ^= 1;
            return flipped;
        }

        // A bad disk changes no date.
        void Write(string deed, byte[] now)
        {
            var keepsDate = dice.Range(0, 2) == 0;
            Note(keepsDate ? $"{deed} unseen" : deed);
            File.WriteAllBytes(path, now);
            if (keepsDate) File.SetLastWriteTimeUtc(path, writtenAt);
        }
    }

    // An administrator can write there all the same.
    void Lock(string folder)
    {
        if (_readOnlyFolder is not null || OperatingSystem.IsWindows()) return;
        _history.Add($"lock {SaveFolders.PlaceOf(folder)}");
        File.SetUnixFileMode(_readOnlyFolder = folder, UnixFileMode.UserRead | UnixFileMode.UserExecute);
    }

    void Unlock()
    {
        if (_readOnlyFolder is null || OperatingSystem.IsWindows()) return;
        _history.Add("unlock");
        File.SetUnixFileMode(_readOnlyFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        _readOnlyFolder = null;
    }

    void Leave() => Save("leave", () =>
    {
        App.SetPaused(true);
        App.SetPaused(false);
    });

    void Look() => Save("look", () =>
    {
        App.SetFocused(false);
        App.SetFocused(true);
    }, canBeRefused: true);

    void Save(string deed, Action act, Predicate<Moment>? mayGo = null, bool canBeRefused = false)
    {
        _history.Add(deed);
        var (before, last) = (FindMoments(), _last);
        Time.CurrentPlayTime += 600;
        act();
        Pass();
        var isTold = !PopUpDialog.CanPopup;
        CloseDialogs();
        Compare(before, mayGo);
        if (!canBeRefused) Expect(isTold == (_last == last), "A save that failed is told as such, and no other");
    }

    void Compare(Moment[] before, Predicate<Moment>? mayGo = null)
    {
        var after = FindMoments();
        foreach (var fresh in after.Where(moment => !_before.ContainsKey(moment.Content)))
        {
            _before[fresh.Content] = _last?.Content;
            _last = fresh;
            _history.Add($"-> {SaveFolders.PlaceOf(fresh.Path)}");
        }
        foreach (var lost in before.Where(moment => after.All(other => other.Content != moment.Content)))
            Expect(mayGo?.Invoke(lost) == true || lost.IsAutosave && after.Any(other => IsBefore(lost.Content, other.Content)),
                $"{lost.Path} is lost");
        foreach (var entry in TakeLog())
            Expect(entry.Level != LogLevel.Error || entry.Exception?.IsFileFault() == true, $"{entry}");
    }

    void Expect(bool isTrue, string what) => Assert.True(isTrue, $"{what}, after: {string.Join(", ", _history)}");

    bool IsBefore(string earlier, string? later)
    {
        for (; later is not null; later = _before.GetValueOrDefault(later))
            if (later == earlier) return true;
        return false;
    }

    void StartNextTown()
    {
        _history.Add("new town");
        _last = null;
        var before = FindMoments();
        StartTown($"Reef {++_towns}");
        Compare(before);
    }

    void Delete(Dice dice)
    {
        if (Run.Saves.Count < 2) return;
        var save = Run.Saves[dice.Range(0, Run.Saves.Count)];
        _history.Add($"delete {save.Name}");
        var before = FindMoments();
        Run.RemoveSave(save);
        Compare(before, mayGo: old => old.Path == save.Path);
    }

    void GoBack(Dice dice)
    {
        Profile.FindSaves();
        SaveInfo[] saves = [.. Profile.SavedRuns.SelectMany(run => run.Saves)];
        if (saves.Length == 0) return;
        var save = saves[dice.Range(0, saves.Length)];
        _history.Add($"load {SaveFolders.PlaceOf(save.Path)}");
        GoOnFrom(Profile.Runs.First(run => run.Saves.Contains(save)), save);
    }

    void GoOnFrom(PlayerRun run, SaveInfo? save)
    {
        var (before, active) = (FindMoments(), Profile.ActiveRun);
        var path = (save ?? run.SaveToContinue)?.Path;
        var loaded = before.FirstOrDefault(moment => moment.Path == path);
        Load(() => run.Continue(save));
        CloseDialogs();
        Expect(Profile.ActiveRun == (loaded is null ? active : run), "A sound save is loaded, and no other");
        if (loaded is not null)
        {
            _last = loaded;
            Run.EndLook();
            Game.Step(3);
        }
        Compare(before);
    }

    void Restart(string deed)
    {
        _history.Add(deed);
        var before = FindMoments();
        Restart();
        var isFound = Session.TryGetMostRecentlySavedRun(out var run);
        var found = before.FirstOrDefault(moment => moment.Path == run?.SaveToContinue?.Path);
        Expect(before.Length == 0 || found is not null, "Continue leads to a sound save");

        var expected = _last?.Content;
        while (expected is not null && before.All(moment => moment.Content != expected)) expected = _before[expected];
        // Who deletes what he tried goes on with the newest again.
        if (expected is not null && File.Exists(_last!.Path))
            Expect(found!.Content == expected, $"Continue leads to {found.Path} and not to what was played last");
        if (isFound) GoOnFrom(run!, null);
        else StartNextTown();
    }

    static void CloseDialogs()
    {
        while (!PopUpDialog.CanPopup) PopUpDialog.Instance!.ClosePopUp();
    }

    static IEnumerable<string> SavedFiles() => Directory.Exists(SaveFolders.Root)
        ? Directory.GetFiles(SaveFolders.Root, "*.wv", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        : [];

    Moment[] FindMoments() =>
    [
        .. from path in SavedFiles()
           let file = File.ReadAllBytes(path)
           let content = Convert.ToHexString(SHA256.HashData(file))
           where IsSound(content, file)
           select new Moment(content, path),
    ];

    bool IsSound(string content, byte[] file)
    {
        if (_soundness.TryGetValue(content, out var isSound)) return isSound;
        try { SaveFrame.Open(new MemoryStream(file)).UnpackWorld(file); }
        catch (SaveUnreadableException) { return _soundness[content] = false; }
        return _soundness[content] = true;
    }
}
