using System.Collections;

namespace WrackleGame;

/// <summary>Owns the world that the town sails through.</summary>
public sealed partial class WorldManager : SceneBehaviour
{
    protected override void OnDestroyed() => Community.DestroyAll();

    public void Initialize()
    {
        if (GameSettings.Instance?.SessionSettings.StartingScenario is not { } scenario) return;
        scenario.Townheart.Instantiate(scenario.PositionTownheart, Quaternion.Identity);
    }

    /// <summary>A new game's world.</summary>
    public IEnumerator GenerateCommunitiesAndPopulateWorldAsync()
    {
        Community.CreateAll();
        yield break;
    }
}
