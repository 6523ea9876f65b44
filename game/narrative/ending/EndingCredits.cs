/*
 * Fills in the crew and voyage texts once from the recorded arrival, then scrolls the roll a
 * little each frame after a delay. Without an arrival the crew and saved parts are switched off
 * and only the scrolling runs.
 */
namespace WrackleGame;

/// <summary>The last picture's roll: who came home, then the game's credits. It winds on until the player takes hold.</summary>
public sealed class EndingCredits : UiElement
{
    [Authored] SceneObject _crew = null!;
    [Authored] Label _voyage = null!, _names = null!, _saved = null!;
    [Authored] TermRef _voyageText, _savedText;
    [Authored] ScrollView _roll = null!;
    [Authored] float _delay = 20;
    /// <summary>Units of the canvas a second.</summary>
    [Authored] float _speed = 16;

    float _age, _wound;

    protected override void OnCreated()
    {
        _crew.SetActive(Arrival.Latest is not null);
        _saved.SceneObject.SetActive(Arrival.Latest is not null && !WrackleSaveTask.HasFailed);
        if (Arrival.Latest is not { } arrival) return;
        _voyage.Text = _voyageText.Text
            .Replace("%TOWN%", arrival.TownName, StringComparison.Ordinal)
            .Replace("%DAY%", $"{arrival.Day}", StringComparison.Ordinal)
            .Replace("%COUNT%", $"{arrival.Crew.Count}", StringComparison.Ordinal);
        _saved.Text = _savedText.Text.Replace("%TOWN%", arrival.TownName, StringComparison.Ordinal);
        // No name is split between two lines.
        _names.Text = string.Join(",  ", arrival.Crew.Select(member => member.Name.Replace(' ', '\u00a0')));
    }

    protected override void OnFrame()
    {
        _age += Clock.UnscaledDelta;
        var content = _roll.Content!;
        // _wound is the position this code set last, so a gap above 2 units means something else
        // moved the roll; since _wound then stands still, winding resumes only near that spot.
        var isHeld = MathF.Abs(content.AnchoredPosition.Y - _wound) > 2;
        if (_age < _delay || isHeld) return;
        // Stops at the end: content 1000 high in a viewport of 600 winds to 400, and shorter
        // content stays at 0.
        _wound = MathF.Min(_wound + _speed * Clock.UnscaledDelta, MathF.Max(0, content.Size.Y - _roll.Viewport.Size.Y));
        content.AnchoredPosition = content.AnchoredPosition with { Y = _wound };
    }
}
