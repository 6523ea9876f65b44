using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Angles or winches item after item out of the sea. Each one leaves the water when the drifter's clip says so.
/// </summary>
public sealed class SalvageAtSalvager : WorkplaceTask
{
    Salvager? _salvager;

    public override TaskType Type => TaskType.SalvageAtSalvager;

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!TryReturnTargetBuildableExtendable<Salvager>(project, out var salvager) || !salvager.IsEnabled()
            || !salvager.CanRun())
            return ProjectBlocker.BuildingNotAvailable;
        return salvager.TryReturnClosestAvailableItem(out _) ? ProjectBlocker.None : ProjectBlocker.NoItemAvailable;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        if (!TryReturnTargetBuildableExtendable<Salvager>(project, out var salvager)) yield break;
        yield return StepTo(salvager.SalvageSlots);
        _salvager = salvager;
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, agent, salvager.DrifterAttribute);
        AnimatorHelper.AddDirfterRigEventListener(agent, OnDrifterRigItemEvent);
        for (var isFirst = true; TryReturnNextItemToSalvage(salvager, isFirst, out var item); isFirst = false)
        {
            salvager.StartSalvage(item, agent);
            while (salvager.SalvageableState == Salvager.State.Salvaging)
            {
                salvager.Salvage(agent);
                yield return null;
            }
            if (salvager.SalvageableState == Salvager.State.SalvagingFinished) yield return LandCatch();
        }
        Leave();
        yield return StepBack();
    }

    // Whoever has come all the way catches one thing at least.
    bool TryReturnNextItemToSalvage(Salvager salvager, bool isFirst, [NotNullWhen(true)] out Item? item)
    {
        item = null;
        return (isFirst || MayStay()) && salvager.CanRun() && salvager.TryReturnClosestAvailableItem(out item);
    }

    IEnumerator LandCatch()
    {
        AnimatorHelper.SetTransitionTrigger(_agent);
        var start = Clock.Now;
        // The animator enters the clip later in this frame.
        do yield return null;
        while (Clock.Now - start < AnimatorHelper.ReturnCurrentAnimatorStateLength(_agent)
            && (_salvager!.CurrentItem is not null
                || _agent.DrifterRig.MeshAnimator.Animator.CurrentState?.Clip?.Loops == false));
    }

    protected override void Leave()
    {
        if (_salvager is not { } salvager) return;
        _salvager = null;
        if (salvager.SalvagingAgent == _agent) salvager.StopSalvage(_agent);
        AnimatorHelper.RemoveDirfterRigEventListener(_agent, OnDrifterRigItemEvent);
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, _agent, salvager.DrifterAttribute);
    }

    void OnDrifterRigItemEvent(DrifterRigItemEvent moment)
    {
        var isLettingGo = moment.Id == DrifterRigItemEvent.ID.ClearItem;
        if (isLettingGo) moment.ClearItem();
        // The town may have sailed away from it meanwhile.
        if (_salvager is not { CurrentItem: { } item } salvager)
            Log.Info(isLettingGo ? "Unable to clear salvager item." : "Unable to set salvager item.", _agent);
        else if (!isLettingGo) moment.SetObject(item.ReturnSubItem().Properties.StorageVisualPrefab.OrNull()?.SceneObject);
        else if (salvager.SalvageItem(out var caught))
            ReportWork(GameEventType.AgentActionSalvagedSalvagerItem, caught, salvager.DrifterAttribute);
    }
}
