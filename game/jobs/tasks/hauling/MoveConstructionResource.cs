using System.Collections;
using System.Diagnostics.CodeAnalysis;
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>Builds a site's materials in, one after the other, or takes them out again.</summary>
public sealed class MoveConstructionResource : TaskBase
{
    [Authored] SubInventoryType _from = SubInventoryType.Resources;
    [Authored] SubInventoryType _to = SubInventoryType.Composition;
    [Authored, Limit(0)] float _duration;
    [Authored] GameEventType _movedEvent = GameEventType.AgentActionCompositionAdded;

    public override TaskType Type => TaskType.CompleteComposition;

    public override bool Suits(SceneObject? target) => target.Exists() && target.TryGet<Inventory>(out _);

    /// <summary>Seconds of work for each item.</summary>
    public float Duration => _duration;

    // Or a drifter that is awake would take the job and drop it again in every frame of the night.
    public override ProjectBlocker ReturnBlockers(Agent agent) =>
        TimeManager.ReturnIsDayTime() ? ProjectBlocker.None : ProjectBlocker.BuildingNotAvailable;

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!project.TargetInventory.Exists()) project.Stop(ProjectFlags.Exception);
        else if (project.TargetInventory.TryReturnFirstAvailableItem(_from, out _)) return ProjectBlocker.None;
        return ProjectBlocker.NoItemAvailable;
    }

    public override bool ReturnCanFinish(Project project) => project.TargetInventory.OrNull()?.ReturnIsEmpty(_from) ?? true;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        StartWorking();
        // What is left of a frame goes to the next item, so that building takes as long at every game speed.
        var worked = 0f;
        while (TryReturnNextResource(out var resource))
        {
            _assignment.ReserveItem(resource);
            while (worked < _duration && !project.IsOverstaffed)
            {
                worked += Clock.Delta * agent.Attributes.ReturnAttributeModifier(AttributeType.Construction);
                KeepToPlace();
                yield return null;
            }
            _assignment.UnreserveItem(resource);
            if (worked < _duration) break;
            worked -= _duration;
            project.TargetInventory!.MoveToSubInventory(resource, _to);
            ReportWork(_movedEvent, resource, AttributeType.Construction);
        }
        // One too many leaves at once, or the others would count it and leave as well.
        while (!project.IsOverstaffed && Doorstep is { } deck && StepTowards(deck.RootPosition)) yield return null;
        Stop();
    }

    public override void Stop()
    {
        if (_assignment.ReservedItem is { } resource) _assignment.UnreserveItem(resource);
        _project.TargetBuildable.OrNull()?.BuildSlots.Detach(_agent.Transform, GameManager.AgentManager?.AgentParent);
        ReturnToDeck();
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, _agent, AttributeType.Construction);
    }

    void StartWorking()
    {
        _agent.ReturnNavigator(false).UpdateTerrain(Navigator.TerrainType.Construction, true);
        _project.TargetBuildable.OrNull()?.BuildSlots.Attach(_agent.Transform);
        _agent.UpdateActivity(Activity.Building);
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, _agent, AttributeType.Construction);
    }

    /// <summary>The builders' places move on as the building grows. The few steps to the next cost no working time.</summary>
    void KeepToPlace()
    {
        if (_project.TargetBuildable.OrNull()?.BuildSlots is not { Parent: { } site } slots) return;
        if (!slots.TryReturnPlace(_agent.Transform, out var place) || StepTowards(site.ToWorld(place.Position))) return;
        _agent.UpdateActivity(Activity.Building);
        TurnTowards(site.Rotation * Angles.FromEuler(place.Rotation));
    }

    /// <summary>After loading, the drifter goes on with the item that it had in hand.</summary>
    bool TryReturnNextResource([NotNullWhen(true)] out Item? resource)
    {
        resource = _assignment.ReservedItem;
        if (_project.IsOverstaffed || !TimeManager.ReturnIsDayTime()) return false;
        var site = _project.TargetInventory!;
        if (resource is not null && resource.Inventory == site && resource.SubInventory == _from) return true;
        if (resource is not null) _assignment.UnreserveItem(resource);
        return site.TryReturnFirstAvailableItem(_from, out resource);
    }
}
