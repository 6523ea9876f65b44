namespace WrackleGame;

/// <summary>Where a building or decoration is in its life. Saves store the numbers.</summary>
public enum BuildPhase
{
    /// <summary>Builders put the delivered materials in.</summary>
    Build = 0,
    Finished = 1,
    Deconstructing = 2,
    /// <summary>Salvage was ordered and waits until nothing objects.</summary>
    SalvageShutdown = 3,
    /// <summary>Haulers bring the materials.</summary>
    HaulTo = 4,
    /// <summary>Haulers take the freed materials to the stores.</summary>
    HaulFrom = 5,
    /// <summary>An upgrade was ordered and waits until nothing objects.</summary>
    UpgradeShutdown = 6,
    UpgradeHaulTo = 7,
    /// <summary>Haulers take back what was brought for a cancelled upgrade.</summary>
    UpgradeHaulFrom = 8,
}

public static class BuildPhaseExtensions
{
    /// <summary>From the order to the last plank.</summary>
    public static bool IsSalvaging(this BuildPhase phase) =>
        phase is BuildPhase.SalvageShutdown or BuildPhase.Deconstructing or BuildPhase.HaulFrom;

    /// <summary>A salvage that can still be called off.</summary>
    public static bool IsBeingSalvaged(this BuildPhase phase) => phase is BuildPhase.SalvageShutdown or BuildPhase.Deconstructing;

    /// <summary>An upgrade that can still be called off.</summary>
    public static bool IsBeingUpgraded(this BuildPhase phase) => phase is BuildPhase.UpgradeShutdown or BuildPhase.UpgradeHaulTo;

    /// <summary>It takes nothing more in, and waits until what it holds is gone.</summary>
    public static bool IsWindingDown(this BuildPhase phase) => phase is BuildPhase.SalvageShutdown or BuildPhase.UpgradeShutdown;

    /// <summary>Whole, so that its panel shows what is in it.</summary>
    public static bool IsStanding(this BuildPhase phase) => phase is BuildPhase.Finished or BuildPhase.SalvageShutdown;
}
