using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Works off a workshop's batches one after the other, until none is ready or something else matters more.</summary>
public sealed class ProduceItems : WorkplaceTask
{
    Producer? _producer;
    Producer.Recipe? _recipe;

    public override TaskType Type => TaskType.ProduceItem;

    public override bool Suits(SceneObject? target) => target.Exists() && target.TryGet<Producer>(out _);

    public override ProjectBlocker ReturnBlockers(Project project)
    {
        if (!TryReturnTargetBuildableExtendable<Producer>(project, out var producer)) return ProjectBlocker.BuildingNotAvailable;
        if (!producer.ReturnCanRun()) return ProjectBlocker.EnergyGridFull;
        var isReady = !producer.IsBlockedByImport && producer.TryReturnNextRecipeToProduce(out _);
        return isReady ? ProjectBlocker.None : ProjectBlocker.UnableToProduce;
    }

    public override bool ReturnCanFinish(Project project) =>
        !TryReturnTargetBuildableExtendable<Producer>(project, out var producer) || producer.ReturnCanRun();

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        var producer = _producer = project.Target!.Get<Producer>()!;
        producer.IsProducingItems = true;
        // After loading, the drifter is in the middle of its work.
        var isResuming = producer.TryReturnRestoredProducingRecipe(out var batch);
        if (!isResuming) yield return StepTo(producer.WorkerSlots);
        var started = 0;
        for (; isResuming || TryReturnNextBatch(producer, isFirst: started == 0, out batch); started++)
        {
            isResuming = false;
            yield return Work(producer, batch!);
        }
        if (started == 0) Log.Info("ProduceItems task was started, but production loop was never entered!", producer);
        Leave();
        yield return StepBack();
    }

    // Whoever has come all the way makes one batch at least.
    bool TryReturnNextBatch(Producer producer, bool isFirst, [NotNullWhen(true)] out QueuedRecipe? batch)
    {
        batch = null;
        return (isFirst || MayStay()) && producer.ReturnCanRun() && producer.TryReturnNextRecipeToProduce(out batch);
    }

    IEnumerator Work(Producer producer, QueuedRecipe batch)
    {
        var recipe = _recipe = batch.Recipe!;
        producer.AttachWorker(_agent);
        _agent.UpdateActivity(recipe.Activity);
        // Holds for the whole batch, since the clip that is played to it is as long.
        var modifier = _agent.Attributes.ReturnAttributeModifier(recipe.Attribute);
        _agent.DrifterRig.MeshAnimator.SetFloat("Transition Time", batch.ProductionTime / modifier);
        producer.StartProducing(batch, modifier);
        AgentActionEvent.Dispatch(GameEventType.AgentActionStartedWorking, _agent, recipe.Attribute);
        // Batches are pooled: one that has left the queue may be at work in another building by the next frame.
        while (producer.QueuedRecipes.Contains(batch) && batch.RecipeStage == QueuedRecipe.Stage.Producing
            && producer.ReturnCanRun())
        {
            producer.Produce(batch, modifier);
            producer.AdvanceQueuedRecipeStage(batch, autoProduce: false);
            if (!producer.QueuedRecipes.Contains(batch)) AgentActionRecipeEvent.DispatchProduced(_agent, recipe);
            yield return null;
        }
        StopWorking(producer);
    }

    void StopWorking(Producer producer)
    {
        if (_recipe is null) return;
        producer.StopProducing();
        AgentActionEvent.Dispatch(GameEventType.AgentActionStoppedWorking, _agent, _recipe.Attribute);
        _recipe = null;
    }

    protected override void Leave()
    {
        if (_producer.OrNull() is not { } producer) return;
        StopWorking(producer);
        producer.DetachWorker(_agent, GameManager.AgentManager?.AgentParent);
        producer.IsProducingItems = false;
    }
}
