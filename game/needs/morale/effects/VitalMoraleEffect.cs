/*
 * Turns the amount of an unmet vital into a morale modifier and an attribute effect. The amount is
 * read live from the drifter's vitals; a VitalsUpdated event only matters when it differs from the
 * last one handled. Subclasses do no more than name their vital.
 */
namespace WrackleGame;

/// <summary>Grows with every day that a need goes unmet, and weakens the drifter with it.</summary>
public abstract class VitalMoraleEffect : MoraleEffect
{
    [Authored] int _perLevelModifier;

    /// <summary>From the first day missed on.</summary>
    [Authored] DrifterAttributesEffect[] _effects = [];

    int _lastValue;

    public abstract VitalType VitalType { get; }

    public int CurrentValue => _agent.Vitals.ReturnVitalAmount(VitalType);

    public override bool IsActive() => CurrentValue > 0;

    public override int ReturnModifier() => _perLevelModifier * CurrentValue;

    public override string ReturnDescription() => ReturnStackedDescription(_description.Text, CurrentValue);

    /// <summary>
    /// Nothing is read from the saved data: the amount comes from the vitals, which must already
    /// hold it here.
    /// </summary>
    public override void Restore(BasePersistentData persistentData) => UpdateAttributeEffect();

    protected override void Subscribe() => Listen(GameEventType.VitalsUpdated, _ =>
    {
        if (CurrentValue == _lastValue) return;
        UpdateAttributeEffect();
        if (IsActive()) Activate();
        else Deactivate();
    });

    /// <summary>
    /// The value is remembered in the same step that sets the effect, so the check in Subscribe
    /// compares with what was last applied.
    /// </summary>
    void UpdateAttributeEffect() => SetCurrentEffect(_effects, _lastValue = CurrentValue);
}

public sealed class NoFoodMoraleEffect : VitalMoraleEffect
{
    public override VitalType VitalType => VitalType.Hunger;
}

public sealed class NoDrinkMoraleEffect : VitalMoraleEffect
{
    public override VitalType VitalType => VitalType.Thirst;
}
