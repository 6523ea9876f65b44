using System.Collections;

namespace WrackleGame;

/// <summary>Looks for room on the deck of the project's target, lies down, and sleeps until the sun is up.</summary>
public sealed class SleepOnGround : TaskBase
{
    /// <summary>Metres between two sleepers who don't lie on each other.</summary>
    const float Room = 2.4f;

    static readonly PerScene<List<HierarchicalNodeMarker>> TakenPlaces = new(() => []);

    [Authored] public IconProperties? IconProperties;

    /// <summary>Seconds that even the latest sleeper gets.</summary>
    [Authored] public float MinimumTime;

    HierarchicalNodeMarker? _place;

    public override TaskType Type => TaskType.SleepOnGround;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        yield return GoToPlace(project.TargetBuildable);
        agent.UpdateActivity(Activity.Sleeping);
        if (IconProperties is not null) agent.WorldIconHandler.AddIcon(IconProperties);
        for (var time = 0f; time <= MinimumTime || !TimeManager.ReturnIsDayTime(); time += TimeManager.GetDeltaTime())
            yield return null;
        AgentEvent.Dispatch(GameEventType.AgentSleptOnGround, agent);
        Stop();
    }

    public override void Stop()
    {
        if (IconProperties is not null) _agent.WorldIconHandler.RemoveIcon(IconProperties);
        TakenPlaces.Value.Remove(_place!);
    }

    IEnumerator GoToPlace(Buildable? deck)
    {
        if (!deck.Exists() || (_place = FindPlace(deck)).OrNull()?.Node is not { } node) yield break;
        TakenPlaces.Value.Add(_place!);
        yield return MoveAgentCoroutine(new PathfindingNodeTarget(node));
        while (!node.IsRemoved && StepTowards(node.RootPosition)) yield return null;
        // Along the rim, so that neither head nor feet hang over the water.
        var local = deck.Transform.ToLocal(_agent.Transform.Position);
        var isAtSide = deck.Properties.Width - MathF.Abs(local.X) < deck.Properties.Depth - MathF.Abs(local.Z);
        _agent.Transform.Rotation = deck.Transform.Rotation * Angles.FromEuler(0, isAtSide ? 0 : 90, 0);
    }

    /// <summary>The nearest with room around it; on a crowded deck the one with the most.</summary>
    [OnlyAlive]
    HierarchicalNodeMarker? FindPlace(Buildable deck) => deck.GetAllInChildren<HierarchicalNodeMarker>()
        .Where(marker => marker.Node is not null && marker.GetAllInChildren<HierarchicalNodeMarker>().Count == 1)
        .OrderBy(marker => Distance(marker, _agent))
        .MaxBy(marker => TakenPlaces.Value.Select(taken => Distance(marker, taken)).Append(Room).Min());

    static float Distance(Component a, Component b) => Vector3.Distance(a.Transform.Position, b.Transform.Position);
}
