namespace WrackleGame;

/// <summary>A developer's switches for drifters.</summary>
public static class AgentDevTools
{
    static readonly PerProcess<(bool IsOn, float Factor)> Athletics = new(() => (false, 1));

    public static bool OverrideAthleticsModifier { get => Athletics.Value.IsOn; set => Athletics.Value.IsOn = value; }

    public static float AthleticsModifier { get => Athletics.Value.Factor; set => Athletics.Value.Factor = value; }
}
