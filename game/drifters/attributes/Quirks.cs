/*
 * Lets a drifter's quirks alter the amounts of its vitals. A quirk asset adds itself to the
 * component through ApplyToDrifter and leaves through RemoveFromDrifter. When a vital is set up or
 * rises, the amount passes through the quirks in the order in which they were added.
 */
namespace WrackleGame;

/// <summary>The traits that a drifter has from its backgrounds and that change how its needs behave.</summary>
public sealed class Quirks : Component
{
    /// <summary>
    /// May hold the same quirk twice; removing takes out one of them.
    /// </summary>
    readonly List<VitalQuirkBase> _vitalQuirks = [];

    public void AddVitalQuirk(VitalQuirkBase quirk) => _vitalQuirks.Add(quirk);

    public void RemoveVitalQuirk(VitalQuirkBase quirk) => _vitalQuirks.Remove(quirk);

    /// <summary>
    /// Subclasses match too, so asking for VitalQuirkBase tells whether there is any quirk at all.
    /// </summary>
    public bool HasQuirk<T>() where T : QuirkBase => _vitalQuirks.Exists(quirk => quirk is T);

    public float OnInitializeVital(VitalType vital, float amount)
    {
        foreach (var quirk in _vitalQuirks) amount = quirk.OnInitializeVital(vital, amount);
        return amount;
    }

    /// <summary>
    /// Each quirk receives the result of the one before. With IlDottore, 5 pollution becomes 0, and
    /// a later quirk starts from that 0.
    /// </summary>
    public float OnIncreaseVital(VitalType vital, float amount)
    {
        foreach (var quirk in _vitalQuirks) amount = quirk.OnIncreaseVital(vital, amount);
        return amount;
    }
}

public abstract class QuirkBase : Asset
{
    public abstract void ApplyToDrifter(Quirks quirks);

    public abstract void RemoveFromDrifter(Quirks quirks);
}

/// <summary>Changes how much a vital rises.</summary>
public abstract class VitalQuirkBase : QuirkBase
{
    public override void ApplyToDrifter(Quirks quirks) => quirks.AddVitalQuirk(this);

    public override void RemoveFromDrifter(Quirks quirks) => quirks.RemoveVitalQuirk(this);

    public virtual float OnInitializeVital(VitalType vital, float amount) => amount;

    public virtual float OnIncreaseVital(VitalType vital, float amount) => amount;
}

/// <summary>A doctor takes no pollution.</summary>
public sealed class IlDottore : VitalQuirkBase
{
    /// <summary>
    /// Shares the rule for rises, so that pollution starts at 0 as well.
    /// </summary>
    public override float OnInitializeVital(VitalType vital, float amount) => OnIncreaseVital(vital, amount);

    public override float OnIncreaseVital(VitalType vital, float amount) => vital == VitalType.Pollution ? 0 : amount;
}
