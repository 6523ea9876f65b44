using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Looks at a screen as a fussy player would, and notes each fault once, with the first screen that had it.</summary>
sealed partial class Inspector(Headless game)
{
    readonly Dictionary<string, string> _faults = [];
    string _screen = "";

    public void Inspect(string screen)
    {
        _screen = screen;
        var sights = Sight.All();
        foreach (var sight in sights)
        {
            CheckPlace(sight);
            if (sight.Graphic is Label label) CheckWords(label);
        }
        CheckOverlaps(sights);
        foreach (var fault in ReadableScreen.Faults()) _faults.TryAdd(fault, $"{fault} ({screen})");
        if (WrackleInputManager.IsJoystick) CheckWays();
        else if (WrackleInputManager.IsTouch) CheckTouchControls();
        else CheckTooltips(sights);
    }

    public void AssertNoFaults()
    {
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Values));
    }

    void Note(Component part, string fault, string detail = "")
    {
        var path = ReadableScreen.PathOf(part);
        _faults.TryAdd($"{path} {fault}", $"{path} {fault} {detail} ({_screen})");
    }

    void CheckWords(Label label)
    {
        if (Placeholder().IsMatch(label.PlainText)) Note(label, "is a placeholder:", label.PlainText);
    }

    /// <summary>A term's name, a variable that nobody filled in, or a number that isn't one.</summary>
    [GeneratedRegex(@"[A-Za-z]_[A-Za-z]|%[A-Za-z_]+%|[{}]|<[a-z/]|MissingTerm|NaN|Infinity|- -\d|-0(?![.,\d])|\d\.\d{3}")]
    private static partial Regex Placeholder();
}
