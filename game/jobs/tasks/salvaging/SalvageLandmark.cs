using System.Collections;
using static WrackleGame.ItemToHaul;

namespace WrackleGame;

/// <summary>Takes a landmark apart on foot, and carries armful after armful to the boat that waits there.</summary>
public sealed class SalvageLandmark : SalvageTaskBase
{
    public override TaskType Type => TaskType.SalvageLandmark;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var trips = _assignment.ItemsToHaul.Count;
        var arms = _assignment.ReturnTransitInventory().ReturnInventory(SubInventoryType.Storage)!;
        if (agent.ReturnNavigator().Terrain != Navigator.TerrainType.VessaNavMesh)
        {
            _assignment.Stop(ProjectFlags.BugFix | ProjectFlags.OutOfBounds);
            yield break;
        }
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, agent, Attribute);
        for (; trips > 0 && _assignment.ItemsToHaul.Count > 0; trips--)
        {
            yield return Gather(arms);
            yield return Deliver();
        }
        if (_assignment.ItemsToHaul.Count is > 0 and var left)
            Log.Error($"[{project.Properties}] '{agent.Name}' finished SalvageLandmark task with {left} remaining ItemToHaul.");
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, agent, Attribute);
    }

    protected override void OnItemSalvaged(Item salvagedItem) =>
        ReportWork(GameEventType.AgentActionSalvagedLandmarkItem, salvagedItem, Attribute);

    static bool CanSalvageItem(SubInventory arms, ItemToHaul load) =>
        arms.Count < load.TargetInventory.ReturnInventory(load.TargetSubInventory)?.AvailableCapacity;

    IEnumerator Gather(SubInventory arms)
    {
        while (arms.HasCapacity && _assignment.TryReturnItemToHaul(HaulState.Pickup, out var load))
        {
            if (CanSalvageItem(arms, load))
            {
                yield return SalvageItem(load);
                continue;
            }
            _assignment.RemoveItemToHaul(load);
            Log.Error($"[{_project.Properties}] '{_agent.Name}' is unable to salvage item '{load.Item.Properties}' because it "
                + $"would not fit target inventory '{load.TargetInventory}'", _agent);
        }
    }

    IEnumerator Deliver()
    {
        while (_assignment.TryReturnItemToHaul(HaulState.Transit, out var load))
        {
            yield return MoveAgentCoroutine(load.MoveToTarget);
            yield return load.IncrementStateCoroutine(AnimationEventType, DrifterAttributes.AttributeType.None);
            // The work has lost its target and is about to be stopped; until then this loop must not spin.
            if (load.State == HaulState.Transit) yield return null;
        }
    }
}
