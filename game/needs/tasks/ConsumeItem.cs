using System.Collections;

namespace WrackleGame;

/// <summary>Eats or drinks the items that the drifter has taken on, each where it lies or a few steps from there.</summary>
public sealed class ConsumeItem : TaskBase
{
    const float PersonalSpace = 0.7f;

    /// <summary>Seconds an item.</summary>
    [Authored] public float Duration = 3;

    HierarchicalNodeMarker? _place;

    public override TaskType Type => TaskType.ConsumeItem;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        while (_assignment.TryReturnItemToHaul(ItemToHaul.HaulState.Pickup, out var meal))
        {
            if (meal.TryDropLostItem()) continue;
            yield return MoveAgentCoroutine(meal.MoveToTarget);
            yield return MakeRoom();
            agent.UpdateActivity(ItemSettings.Current.GetConsumeActivity(meal.Item));
            for (var time = 0f; time < Duration; time += Clock.Delta) yield return null;
            Stop();
            if (meal.TryDropLostItem()) continue;
            agent.Vitals.ConsumeItem(meal.Item);
            meal.Remove();
        }
    }

    public override void Stop()
    {
        if (_place.Exists()) _place.ReservedForIdling = false;
        _place = null;
    }

    /// <summary>At mealtimes many come to one store. Who would stand in somebody else goes to a free spot close by.</summary>
    IEnumerator MakeRoom()
    {
        if (_agent.Navigator.Terrain != Navigator.TerrainType.Construction) yield break;
        if (IsClear(_agent.Transform.Position) || Doorstep?.Marker.OrNull() is not { } here) yield break;
        var place = MoveToFreeNode.GetNeighbours(here).Find(spot => spot.IsFree && IsClear(spot.Transform.Position));
        if (!place.Exists() || place.Node is not { } node) yield break;
        place.ReservedForIdling = true;
        _place = place;
        yield return MoveAgentCoroutine(new PathfindingNodeTarget(node));
        while (!node.IsRemoved && StepTowards(node.RootPosition)) yield return null;
    }

    bool IsClear(Vector3 spot) => !Community.PlayerCommunity!.Agents.Exists(other => other != _agent
        && other.CurrentActivity != Activity.Moving && other.Transform.Position.IsInRangeXZ(spot, PersonalSpace));
}
