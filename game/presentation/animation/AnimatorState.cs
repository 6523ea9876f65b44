/*
 * Captures as one value what an agent's animation depends on. The constructor reads the agent and
 * folds special cases, such as landmarks and boats, into the fields. Equals builds a fresh state
 * from its arguments and compares the two by record equality, so a new property with a backing
 * field joins the comparison by itself.
 */
namespace WrackleGame;

/// <summary>All that decides how a drifter is animated. While it stays equal, his animator is left alone.</summary>
[Serializable]
public readonly record struct AnimatorState
{
    public const int NoBoat = -1;

    public AnimatorState(Agent agent, bool triggerActivity, int loopBlock)
    {
        var terrain = agent.ReturnNavigator(true).Terrain;
        var isOnLandmark = terrain == Navigator.TerrainType.VessaNavMesh;
        Alive = agent.IsAlive;
        // A landmark is treated as construction ground; only idling has an activity of its own
        // there.
        Terrain = isOnLandmark ? Navigator.TerrainType.Construction : terrain;
        Activity = isOnLandmark && agent.CurrentActivity == Activity.Idling ? Activity.Landmark_Idling : agent.CurrentActivity;
        // A dead agent on a vessel gets NoBoat, as does a living one without a boat.
        BoatID = Alive && terrain == Navigator.TerrainType.Vessel && agent.Boat.OrNull() is { } boat
            ? boat.BoatAnimationID
            : NoBoat;
        (TriggerActivity, LoopBlocked) = (triggerActivity, loopBlock);
        AttributeVariation = agent.DrifterRig.OrNull()?.AttributeVariation ?? 0;
    }

    public bool Alive { get; init; }

    public Navigator.TerrainType Terrain { get; init; }

    public int BoatID { get; init; }

    public Activity Activity { get; init; }

    public bool TriggerActivity { get; init; }

    /// <summary>For the parameter "LoopBlocker"; -1 leaves it alone.</summary>
    public int LoopBlocked { get; init; }

    public int AttributeVariation { get; init; }

    /// <summary>
    /// The trigger counts as well: a state kept with true differs from one asked for with false,
    /// though the agent is unchanged.
    /// </summary>
    public bool Equals(Agent agent, bool triggerActivity, int loopBlocked) =>
        this == new AnimatorState(agent, triggerActivity, loopBlocked);
}
