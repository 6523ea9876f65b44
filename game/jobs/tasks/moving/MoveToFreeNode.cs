using System.Collections;

namespace WrackleGame;

/// <summary>Steps aside to the nearest spot of the deck where nobody stands.</summary>
public sealed class MoveToFreeNode : TaskBase
{
    /// <summary>Metres between two who stand side by side: a deck has spots that are nearer to each other.</summary>
    const float ElbowRoom = 0.9f;

    HierarchicalNodeMarker? _reserved;

    public override TaskType Type => TaskType.RescueLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (!Pathfinder.HasInstance) yield return null;
        if (project.Target.OrNull()?.Get<HierarchicalNodeMarker>() is not { } start) yield break;
        var spots = GetNeighbours(start);
        _reserved = spots.Find(spot => spot.IsFree);
        if (_reserved.Exists()) _reserved.ReservedForIdling = true;
        if ((_reserved.OrNull() ?? spots.LastOrDefault()).OrNull()?.Node is not { } node) yield break;

        yield return MoveAgentCoroutine(new PathfindingNodeTarget(node));
        while (!node.IsRemoved && StepTowards(node.RootPosition)) yield return null;
        Stop();
        var navigator = agent.ReturnNavigator(false);
        if (node.IsRemoved) navigator.StopNavigation(ProjectFlags.Exception);
        else navigator.AttachToNode(node);
    }

    public override void Stop()
    {
        if (_reserved.Exists()) _reserved.ReservedForIdling = false;
        _reserved = null;
    }

    /// <summary>The spots within two steps, nearest first, but for those in which one would stand in the other's way.</summary>
    public static List<HierarchicalNodeMarker> GetNeighbours(HierarchicalNodeMarker startNodeMarker)
    {
        if (startNodeMarker.Node is not { } start) return [];
        var place = startNodeMarker.Transform.Position;
        return
        [
            .. ReturnDeckNeighbours(start)
                .SelectMany(neighbour => ReturnDeckNeighbours(neighbour).Prepend(neighbour))
                .Where(node => node != start)
                .OfType<HierarchicalNode>()
                .Select(node => node.Marker)
                .OfType<HierarchicalNodeMarker>()
                .Distinct()
                .Where(marker => !marker.Transform.Position.IsInRange(place, ElbowRoom))
                .OrderBy(marker => Vector3.Distance(marker.Transform.Position, place)),
        ];
    }

    static IEnumerable<PathfindingNode> ReturnDeckNeighbours(PathfindingNode node) =>
        node.Neighbors.Where(neighbour => neighbour.Graph?.GraphType == Graph.Type.Constructions);
}
