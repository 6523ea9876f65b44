/*
 * Carries the energy system's news: amounts made or used, a grid whose state changed, and the two
 * ends of a cable.
 */
namespace WrackleGame;

/// <summary>Energy was made or used.</summary>
public sealed class EnergyEvent(GameEventType type, float amount) : GameEvent(type)
{
    /// <summary>
    /// Energy for the step, already multiplied by its duration, not a rate.
    /// </summary>
    public float Amount => amount;
}

public sealed class EnergyGridEvent(GameEventType type, EnergyGrid grid) : GameEvent(type)
{
    public EnergyGrid Grid => grid;
}

/// <summary>A cable was laid or cut.</summary>
public sealed class EnergyGridConnectionEvent(GameEventType type, EnergyGridConnector a, EnergyGridConnector b) : GameEvent(type)
{
    /// <summary>
    /// On removal both ends have already let go of each other.
    /// </summary>
    public EnergyGridConnector ComponentA => a;
    public EnergyGridConnector ComponentB => b;

    public static void Dispatch(GameEventType type, EnergyGridConnector a, EnergyGridConnector b) =>
        new EnergyGridConnectionEvent(type, a, b).Dispatch();
}
