using System.Collections;

namespace WrackleGame;

/// <summary>Works a capstan or a treadwheel until the storages are full, or, without any, for as long as it is needed.</summary>
public sealed class GenerateEnergy : WorkplaceTask
{
    EnergyManualProducer? _producer;

    public override TaskType Type => TaskType.ManualEnergyGeneration;

    public override bool Suits(SceneObject? target) => target.Exists() && target.TryGet<EnergyManualProducer>(out _);

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!TryReturnTargetBuildableExtendable<EnergyManualProducer>(project, out var producer) || !producer.IsHighestPriority())
            return ProjectBlocker.BuildingNotAvailable;
        var grid = producer.EnergyGrid!;
        // At night a drifter would only walk up to it and leave again.
        if (grid.ReturnRequiresEnergyFromProducer(producer))
            return producer.ReturnCanRun() ? ProjectBlocker.None : ProjectBlocker.Idle;
        return grid.IsFull ? ProjectBlocker.EnergyGridRequiresNoEnergy : ProjectBlocker.Idle;
    }

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var producer = project.Target!.Get<EnergyManualProducer>()!;
        yield return StepTo(producer.Slots);
        _producer = producer;
        producer.StartGenerating(agent);
        Report(GameEventType.AgentActionStartedWorking);
        var since = Clock.Now;
        for (var seconds = 0f; IsNeeded(producer) && !IsCalledAway(since); seconds += Clock.Delta)
        {
            if (seconds >= 1)
            {
                Report(GameEventType.AgentActionGeneratedEnergy);
                seconds = 0;
            }
            yield return null;
        }
        Leave();
        yield return StepBack();
    }

    static bool IsNeeded(EnergyManualProducer producer)
    {
        if (!producer.ReturnCanRun() || producer.EnergyGrid is not { } grid) return false;
        if (grid.Storages.Count > 0) return !grid.IsFull;
        return grid.IsHighestPriority(producer) && grid.ReturnRequiresEnergyFromProducer(producer);
    }

    protected override void Leave()
    {
        if (!_producer.Exists()) return;
        _producer.EndGenerating(_agent);
        _producer = null;
        Report(GameEventType.AgentActionStoppedWorking);
    }

    void Report(GameEventType type) => AgentActionEvent.Dispatch(type, _agent, EnergyManualProducer.GenerationAttribute);
}
