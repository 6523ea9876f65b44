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
        // A sleeper tips over sideways: along the rim, so that neither head nor feet hang over the water.
        var rim = ToRim(deck, _agent);
        _agent.Transform.Rotation = deck.Transform.Rotation * Angles.FromEuler(0, rim.X < rim.Y ? 90 : 0, 0);
    }

    /// <summary>The nearest with room around it, never in a corner; on a crowded deck the one with the most.</summary>
    [OnlyAlive]
    HierarchicalNodeMarker? FindPlace(Buildable deck) => deck.GetAllInChildren<HierarchicalNodeMarker>()
        .Where(marker => marker.Node is not null && marker.GetAllInChildren<HierarchicalNodeMarker>().Count == 1)
        .Where(marker => ToRim(deck, marker) is var rim && MathF.Max(rim.X, rim.Y) > Room / 2)
        .OrderBy(marker => Distance(marker, _agent))
        .MaxBy(marker => TakenPlaces.Value.Select(taken => Distance(marker, taken)).Append(Room).Min());

    /// <summary>How far it is from the deck's side (x) and from its front or back (y).</summary>
    static Vector2 ToRim(Buildable deck, Component thing)
    {
        var local = Vector3.Abs(deck.Transform.ToLocal(thing.Transform.Position));
        return new(deck.Properties.Width - local.X, deck.Properties.Depth - local.Z);
    }

    static float Distance(Component a, Component b) => Vector3.Distance(a.Transform.Position, b.Transform.Position);
}
