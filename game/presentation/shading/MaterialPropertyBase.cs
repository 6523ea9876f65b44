/*
 * Each subclass makes a colour or a float from the number it is given and writes that to the
 * material under Name, so a caller can apply a mixed set without knowing the kinds.
 */
namespace WrackleGame;

/// <summary>Turns one number into a named value of a material.</summary>
public abstract class MaterialPropertyBase
{
    [Authored] string _name = "";

    public string Name => _name;

    /// <summary>
    /// The number is the caller's; nothing here advances or clamps it.
    /// </summary>
    public abstract void Apply(Material material, float time);
}

public sealed class MaterialGradient : MaterialPropertyBase
{
    [Authored] ColorGradient _gradient = null!;

    public override void Apply(Material material, float time) => material.Values.Set(Name, _gradient.Evaluate(time));
}

public sealed class MaterialRangedFloat : MaterialPropertyBase
{
    [Authored] RangedFloat _rangedFloat = new(0, 1);

    public override void Apply(Material material, float time) => material.Values.Set(Name, _rangedFloat.Evaluate(time));
}

/// <summary>Hands the number on as it is.</summary>
public sealed class MaterialTime : MaterialPropertyBase
{
    public override void Apply(Material material, float time) => material.Values.Set(Name, time);
}
