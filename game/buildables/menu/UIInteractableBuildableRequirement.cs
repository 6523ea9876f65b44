/*
 * Answers whether the player's town has a producer, a research station or a listed building, and
 * runs Check again when a building is built, salvaged or kept.
 */
namespace WrackleGame;

/// <summary>The town has a certain building.</summary>
public sealed class UIInteractableBuildableRequirement : UIInteractableRequirementBase
{
    public enum BuildableType { PropertiesList = 0, Producer = 1, ResearchStation = 2 }

    [Authored] BuildableType _type;
    [Authored] BuildableProperties[] _buildableProperties = [];

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt, Check);
        GameEventDispatcher.AddListener(GameEventType.BuildableSalvaged, Check);
        GameEventDispatcher.AddListener(GameEventType.BuildableKept, Check);
        // The events tell only of later changes, so what already stands is looked at here.
        Check();
    }

    /// <summary>
    /// False without a player community. An empty list is met by any town.
    /// </summary>
    protected override bool ReturnIsMet() => Community.PlayerCommunity is { } town && _type switch
    {
        BuildableType.Producer => town.Producers.Count > 0,
        BuildableType.ResearchStation => town.Research.HasBuiltResearchStation(),
        _ => _buildableProperties.Length == 0 || town.Buildables.Any(IsListedAndFinished),
    };

    bool IsListedAndFinished(Buildable building) =>
        building.BuildPhase == BuildPhase.Finished && _buildableProperties.Contains(building.Properties);
}
