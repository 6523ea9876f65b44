/*
 * Feeds changing numbers to the quantity widgets for as long as the object lives. OnStarted sets
 * up the counter and starts Count, which derives each value from one turn number and then waits.
 * The remainders by 2, 3, 4 and 5 make the whole show repeat after 60 turns, or two minutes.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Sends numbers through every widget that shows a quantity.</summary>
public sealed class QuantitiesTour : Component
{
    [Authored] ImageThresholdBar _shares = null!;
    [Authored] BoxStyle[] _shareStyles = [];
    [Authored] ImageSegmentBar _steps = null!;
    [Authored] GroupPrefabDisplay _hearts = null!;
    [Authored] FillField _weight = null!;
    [Authored] TextBoxCounter _counter = null!;
    [Authored] IntField _beauty = null!;
    [Authored] IntText _temperature = null!;
    [Authored] TextField _footprint = null!;
    [Authored] Label _output = null!;
    [Authored] FloatStringTransformer _units = null!;
    [Authored] ChildBehaviourCache<ShowroomModifier> _modifiers = null!;

    protected override void OnStarted()
    {
        _counter.Initialize(0, 12, 3);
        StartRoutine(Count());
    }

    IEnumerator Count()
    {
        for (var turn = 0; ; turn++)
        {
            _shares.Clear();
            // Shares stay between 2 and 6: on turn 0 the first three are 2, 4 and 6.
            for (var i = 0; i < _shareStyles.Length; i++) _shares.Add(2 + (turn + i * 2) % 5).Style = _shareStyles[i];
            _steps.SetValue(3 + turn % 5, 7);
            _hearts.Display(4 - turn % 4);
            _weight.Value = 0.65f + turn % 3 * 0.15f;
            // Goes through 12, 6, 0, -6 and -12, to show both signs and zero.
            _beauty.SetInt(12 - turn % 5 * 6);
            _temperature.SetValue(21 - turn % 4);
            // Text and state change together: 0, 40 and 80 kg go with states 0, 1 and 2.
            _footprint.SetText($"{turn % 3 * 40} kg", (TextField.States)(turn % 3));
            // Runs through 850, 2750, 4650 and 6550, on both sides of a thousand.
            _output.Text = _units.ReturnString(850 + turn % 4 * 1900);
            _modifiers.Reset();
            foreach (var (effect, amount) in ShowroomModifier.Effects) _modifiers.Get(true).Initialize(effect, amount + turn % 2);
            _modifiers.Trim();
            // The loop has no end, so without this wait it would never give the frame back.
            yield return Wait.RealSeconds(2);
        }
    }
}

public sealed class ShowroomModifier : ModifierEntryBase
{
    sealed record Effect(string Name, string Description, Sprite? Icon) : IUIProperties;

    /// <summary>
    /// Built anew at each access, one effect each above, below and at zero; Count adds 1 on odd
    /// turns, so the last switches between 0 and 1.
    /// </summary>
    public static IEnumerable<(IUIProperties, int)> Effects =>
    [
        (new Effect("meal", "A warm meal", Assets.Get<Sprite>("pot")), 8),
        (new Effect("rain", "Rain through the roof", Assets.Get<Sprite>("rain")), -5),
        (new Effect("view", "The same old view", Assets.Get<Sprite>("spyglass")), 0),
    ];
}
