namespace WrackleGame;

/// <summary>What a search needs to know of whoever travels. Worker threads read it, so none of it changes in play.</summary>
public interface INavigator
{
    /// <summary>The least clearance of a cell that it fits through.</summary>
    byte RequiredClearance { get; }

    byte PreferredClearance { get; }

    /// <summary>What it costs to step from a deck into the water.</summary>
    int TransitionCost { get; }

    /// <summary>The factor on the cost of every step on that terrain.</summary>
    float ReturnTerrainPenalty(Navigator.TerrainType terrain);
}
