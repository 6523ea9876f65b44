/*
 * Hands the project's target over to the player's town. TypeOfObjectToAdd chooses between Reclaim,
 * which finds a berth for a boat if it needs one, and Rescue, which takes in a castaway and, if
 * there is a mooring point free, his boat. ReturnBlockers looks for a berth beforehand, and
 * Reclaim looks again, as it may have been taken meanwhile.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The project's target, a castaway or a boat that was adrift, becomes the player's.</summary>
public sealed class AddToCommunity : TaskBase
{
    public enum AddToCommunityType { Agent = 0, Boat = 1 }

    [Authored] public AddToCommunityType TypeOfObjectToAdd;

    public override TaskType Type => TaskType.AddToCommunity;

    /// <summary>
    /// RunTaskCoroutine takes the component without a test, so it relies on a target that suits.
    /// </summary>
    public override bool Suits(SceneObject? target) => target.Exists()
        && (TypeOfObjectToAdd == AddToCommunityType.Boat ? target.TryGet<Boat>(out _) : target.TryGet<Agent>(out _));

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        // A boat that already has a mooring point in town needs no other, so a full harbour
        // doesn't block it.
        var needsBerth = TypeOfObjectToAdd == AddToCommunityType.Boat
            && project.Target.OrNull()?.Get<Boat>() is { } boat && !boat.TownMooringPoint.Exists();
        return needsBerth && !TryReturnUnlinkedMooringPoint(Community.PlayerCommunity!, out _)
            ? ProjectBlocker.NoAvailableMooringPointAtTarget
            : ProjectBlocker.None;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (TypeOfObjectToAdd == AddToCommunityType.Boat) Reclaim(project.Target!.Get<Boat>()!);
        else Rescue(project.Target!.Get<Agent>()!);
        yield return null;
    }

    public static bool TryReturnUnlinkedMooringPoint(Community community,
        [NotNullWhen(true)] out MooringPoint? unlinkedMooringPoint)
    {
        // All points are asked for and then judged here: one that is still being built, or has a
        // boat linked to it, doesn't count.
        unlinkedMooringPoint = community.ReturnAllMooringPoints(onlyAvailable: false)
            .Find(point => point.Buildable.BuildPhase == BuildPhase.Finished && !point.LinkedBoat.Exists());
        return unlinkedMooringPoint.Exists();
    }

    void Reclaim(Boat boat)
    {
        if (!boat.TownMooringPoint.Exists())
        {
            if (!TryReturnUnlinkedMooringPoint(_agent.Community!, out var berth))
            {
                _assignment.Stop(ProjectFlags.Exception);
                Log.Error(
                    $"'{_agent.Name}' was unable to reclaim boat '{boat.Buildable.Name}' because there is no mooring point " +
                    "available in the town.", _agent);
                return;
            }
            // The berth is linked before the boat joins, so a boat without a berth never gets as
            // far as the town.
            berth.LinkBoat(boat);
        }
        boat.AddToCommunity(Community.PlayerCommunity!);
    }

    void Rescue(Agent rescued)
    {
        if (!_agent.ReturnNavigator(false).IsInRange(rescued.Get<Target>()))
        {
            _project.Stop(ProjectFlags.Exception);
            Log.Error($"'{rescued.Name}' is not in range and could not be added to the town.", _agent);
            return;
        }
        // A castaway who has died isn't added, and the task ends without an error.
        if (!rescued.IsAlive) return;
        var town = Community.PlayerCommunity!;
        town.AddAgent(rescued, showNotification: true);
        AgentEvent.Dispatch(GameEventType.AgentRescue, rescued);
        if (rescued.Boat.OrNull() is not { } boat) return;
        // The castaway belongs to the town by now, whatever becomes of his boat. Without a free
        // mooring point he abandons it; otherwise it leaves its former community before it joins
        // the town.
        if (!town.IsThereAMooringPointFree())
        {
            boat.Abandon(rescued);
            return;
        }
        boat.RemoveFromCommunity();
        boat.AddToCommunity(town);
    }
}
