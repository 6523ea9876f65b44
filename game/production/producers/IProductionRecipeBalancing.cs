namespace WrackleGame;

/// <summary>The numbers of a recipe that differ with the difficulty.</summary>
public interface IProductionRecipeBalancing
{
    IReadOnlyList<CountedItemProperty> RequiredItems { get; }

    /// <summary>Seconds, for a worker of ordinary skill.</summary>
    float ProductionTime { get; }

    float ProductionExperience { get; }

    float Pollution { get; }
}
