using System.Collections;

namespace WrackleGame;

/// <summary>Owns the world that the town sails through.</summary>
public sealed class WorldManager : SceneBehaviour
{
    public static bool IsInInteractionRadius(Vector3 position) =>
        position.IsInRange(Construction.TownheartPosition, GameplaySettings.ReturnInteractionRadius());

    public void Initialize()
    {
        if (GameSettings.Instance?.SessionSettings.StartingScenario is not { } scenario) return;
        var heart = Session.Profile?.ActiveRun?.TownheartProperties is { } chosen ? chosen.Prefab : scenario.Townheart;
        heart.Instantiate(scenario.PositionTownheart, Quaternion.Identity);
    }

    /// <summary>A new game's world.</summary>
    public IEnumerator GenerateCommunitiesAndPopulateWorldAsync()
    {
        _ = new Community(Session.Profile?.ActiveRun?.CommunityName ?? "", CommunityType.Player);
        yield break;
    }
}
