using System.Collections;

namespace WrackleGame;

/// <summary>Owns the world that the town sails through.</summary>
public sealed partial class WorldManager : SceneBehaviour
{
    public void Initialize()
    {
        if (GameSettings.Instance?.SessionSettings.StartingScenario is not { } scenario) return;
        scenario.Townheart.Instantiate(scenario.PositionTownheart, Quaternion.Identity);
    }

    /// <summary>A new game's world.</summary>
    public IEnumerator GenerateCommunitiesAndPopulateWorldAsync()
    {
        _ = new Community(Session.Profile?.ActiveRun?.CommunityName ?? "", Community.Type.Player);
        yield break;
    }
}
