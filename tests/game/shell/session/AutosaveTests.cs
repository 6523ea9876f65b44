using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever goes back to older saves has several attempts at one town, and may return to each of them.</summary>
public sealed class AutosaveTests : SaveTest
{
    /// <summary>Where each attempt has got to, by the order of its last save.</summary>
    readonly HashSet<long> _ends = [];

    /// <summary>Where he went back to last, and may want to go back to again.</summary>
    long? _start;

    readonly Dictionary<string, long> _marks = [];

    /// <summary>By the order of each save, the one before it in its attempt.</summary>
    readonly Dictionary<long, long> _before = [];
    readonly Dictionary<string, (string Path, byte[] File)> _carried = [];

    /// <summary>
    /// A step saves at dawn, on leaving two hours later, or by hand. "step=a" marks what was saved; "a" starts the game anew and
    /// loads it, "on" goes on with Continue. "-a" and "+a" take its file out of the folder and lay it back, as if another
    /// computer had written it.
    /// </summary>
    [Theory]
    [InlineData("hand=a dawn quick=q dawn dawn leave q dawn leave a leave q dawn")]
    [InlineData("hand=a dawn dawn dawn leave a dawn dawn a leave a dawn dawn")]
    [InlineData("hand=a dawn dawn hand=b dawn leave=c a dawn leave=d b dawn leave c dawn d dawn dawn")]
    [InlineData("hand=a dawn leave=b b leave=b b dawn leave=b b dawn leave a dawn dawn dawn dawn")]
    [InlineData("hand=a dawn leave=b -b a dawn dawn +b a dawn dawn")]
    [InlineData("hand=a dawn dawn leave a quick leave on quick leave on quick on quick")]
    public void Of_each_attempt_the_last_state_stays_and_older_ones_go_first(string history)
    {
        foreach (var limit in new[] { 1, 5 })
        {
            Settings.Instance!.GameplayPlayerData.AutosaveLimit = limit;
            Settings.Instance.Save();
            StartTown($"Reef {limit}");
            _ends.Clear();
            _start = null;
            foreach (var step in history.Split(' ')) Follow(step);

            var autosaves = Run.Saves.Where(save => save.Type == SaveType.Autosave).ToArray();
            Assert.Subset(Run.Saves.Select(save => save.Order).ToHashSet(), _ends);
            // As many mornings and as many that were made on leaving, and the one that this game began with.
            Assert.InRange(autosaves.Count(save => !_ends.Contains(save.Order)), 0, 2 * limit + 1);
        }
    }

    [Fact]
    public void What_a_bad_disk_has_damaged_meanwhile_pushes_out_no_sound_autosave()
    {
        Settings.Instance!.GameplayPlayerData.AutosaveLimit = 1;
        Settings.Instance.Save();
        StartTown();
        foreach (var step in "hand=a dawn dawn=sound leave=last a".Split(' ')) Follow(step);
        var path = Run.Saves.Single(save => save.Order == _marks["last"]).Path;
        var (bytes, writtenAt) = (File.ReadAllBytes(path), File.GetLastWriteTimeUtc(path));
        bytes[^100] ^= 1;
        File.WriteAllBytes(path, bytes);
        File.SetLastWriteTimeUtc(path, writtenAt);

        Time.NextDay();
        Pass();
        Assert.Contains(Run.Saves, save => save.Order == _marks["sound"]);
        Assert.Single(TakeLog());
    }

    void Follow(string step)
    {
        if (_marks.TryGetValue(step.TrimStart('-', '+'), out var order))
        {
            if (step[0] is '-' or '+') Carry(step, order);
            else GoBackTo(order);
            return;
        }
        if (step == "on")
        {
            GoBackTo(null);
            return;
        }
        var before = Run.LastKept!.Order;
        Time.CurrentPlayTime += 600;
        switch (step.Split('=')[0])
        {
            case "dawn": Time.NextDay(); break;
            case "hand": Run.Save($"By hand {Run.Saves.Count}", SaveType.Manual); break;
            case "quick": Run.QuickSave(); break;
            case "leave":
                Time.CurrentDay!.SetPercentualTime(Time.CurrentDay.NormalizedDayProgress + 2f / 24);
                App.SetPaused(true);
                App.SetPaused(false);
                break;
        }
        Pass();
        var saved = Run.LastKept.Order;
        Assert.NotEqual(before, saved);
        Assert.True(_start is null || Run.Saves.Any(save => save.Order == _start), $"{step} costs the save that he went back to");
        _ends.Remove(before);
        _ends.Add(saved);
        if (step.Split('=') is [_, var mark]) _marks[mark] = saved;
        _before[saved] = before;
        AssertContinueLeadsBack(step);
    }

    /// <summary>If this newest save were destroyed, what was played until then would go on from the one before it.</summary>
    void AssertContinueLeadsBack(string step)
    {
        var newest = Run.LastKept!;
        var expected = newest.Order;
        do
            if (!_before.TryGetValue(expected, out expected)) return;
        while (Run.Saves.All(save => save.Order != expected));

        var (whole, writtenAt) = (File.ReadAllBytes(newest.Path), File.GetLastWriteTimeUtc(newest.Path));
        File.WriteAllBytes(newest.Path, []);
        var next = new PlayerProfile(new DefaultUser());
        next.Load();
        Assert.True(next.TryGetPlayerRun(out var run, Run.CommunityName));
        Assert.True(expected == run.SaveToContinue!.Order, $"After {step} Continue would lead to {run.SaveToContinue}");
        File.WriteAllBytes(newest.Path, whole);
        File.SetLastWriteTimeUtc(newest.Path, writtenAt);
        Assert.Single(TakeLog());
    }

    void Carry(string step, long order)
    {
        if (step[0] == '-')
        {
            var path = Run.Saves.Single(save => save.Order == order).Path;
            _carried[step[1..]] = (path, File.ReadAllBytes(path));
            File.Delete(path);
        }
        else File.WriteAllBytes(_carried[step[1..]].Path, _carried[step[1..]].File);
        App.SetFocused(false);
        App.SetFocused(true);
    }

    void GoBackTo(long? order)
    {
        var town = Run.CommunityName;
        Restart();
        Assert.True(Profile.TryGetPlayerRun(out var run, town));
        Load(() => run.Continue(order is null ? null : run.Saves.Single(save => save.Order == order)));
        _start = order;
    }
}
