using System.Collections;

namespace WrackleGame;

/// <summary>Owns the world that the town sails through.</summary>
public sealed partial class WorldManager : SceneBehaviour
{
    protected override void OnDestroyed() => Community.DestroyAll();

    /// <summary>A new game's world.</summary>
    public IEnumerator GenerateCommunitiesAndPopulateWorldAsync()
    {
        Community.CreateAll();
        if (NewGamePanel.IsNeeded) yield break;
        Townheart.SetUp(Townheart.Spawn(Session.Profile?.ActiveRun?.TownheartProperties ?? Townheart.Scenario.Townheart));
    }
}
