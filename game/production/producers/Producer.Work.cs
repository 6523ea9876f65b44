using System.Diagnostics.CodeAnalysis;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>A batch from its first stroke to the finished goods, driven by a drifter's task or by the building's frame.</summary>
public sealed partial class Producer
{
    readonly List<Agent> _attachedWorkers = [];
    IProducerVisualHelper[] _producerVisualHelpers = [];
    bool _showsWork;

    public IReadOnlyList<Agent> AttachedWorkers => _attachedWorkers;
    public AttachableSlots WorkerSlots => _workerSlots;

    /// <summary>A drifter is at work here.</summary>
    public bool IsProducingItems { get; set; }

    /// <summary>
    /// The first batch, unless a later one is in work or could be, while the first waits for its ingredients or for room.
    /// </summary>
    public QueuedRecipe? ProductionRecipe =>
        BatchAtWork ?? (TryReturnNextRecipeToProduce(out var next) ? next : QueuedRecipes is [var first, ..] ? first : null);

    public bool IsProducing => BatchAtWork is not null;
    public bool HasEnergy => Energy?.HasEnergy() ?? true;

    public Signal<Buildable> OnStartProducing { get; } = new();
    public Signal<Buildable> OnStopProducing { get; } = new();

    float ToolSpeed => Buildable.ReturnModifier(ModifierType.ProductionSpeed);

    bool AwaitsFuel => Energy is { BurnsFuel: true } && !HasEnergy;

    QueuedRecipe? BatchAtWork => QueuedRecipes.Find(static batch => batch.RecipeStage == Stage.Producing);

    /// <summary>Whether a drifter can work here now.</summary>
    public bool ReturnCanRun() =>
        IsEnabled() && HasEnergy && TimeManager.ReturnIsDayTime() && GetProductionRecipeEfficiency() > 0;

    public float GetProductionRecipeEfficiency() => ProductionRecipe?.Efficiency ?? 1;

    public float ReturnProgressNormalized(QueuedRecipe? batch = null) => (batch ?? ProductionRecipe)?.NormalizedProgress ?? 0;

    /// <summary>
    /// How long so many seconds of a recipe take whoever is at work, or else an ordinary drifter: without end if no energy comes.
    /// </summary>
    public float ReturnWorkTime(Recipe recipe, float seconds)
    {
        var skill = _attachedWorkers is [var worker, ..] ? worker.Attributes.ReturnAttributeModifier(recipe.Attribute) : 1;
        return seconds / (skill * ToolSpeed * (Energy?.Supply ?? 1));
    }

    public float ReturnEnergyCost() => _properties.EnergyCost * Buildable.ReturnModifier(ModifierType.ProductionEnergyCost);

    public float ReturnCurrentEnergyConsumption() => IsEnabled() && IsProducing ? ReturnEnergyCost() : 0;

    /// <summary>
    /// The energy that the next batch needs, also before it starts, so that somebody goes to the treadwheel for it.
    /// </summary>
    public float ReturnCurrentEnergyRequirement()
    {
        var isReady = !IsFarm && ProductionRecipe is { RecipeStage: Stage.WaitingToProduce };
        return IsEnabled() && (isReady || IsProducing) ? ReturnEnergyCost() : 0;
    }

    public bool TryReturnNextRecipeToProduce([NotNullWhen(true)] out QueuedRecipe? next)
    {
        foreach (var batch in QueuedRecipes)
        {
            if (!batch.IsSupplied || FindPiledUp(batch) is not null) continue;
            next = batch;
            return true;
        }
        next = null;
        return false;
    }

    public void AttachWorker(Agent agent)
    {
        if (_attachedWorkers.AddUnique(agent) && _workerSlots.Count > 0) _workerSlots.Attach(agent.Transform);
    }

    public void DetachWorker(Agent agent, Transform? newParent)
    {
        _attachedWorkers.Remove(agent);
        if (_workerSlots.IsAttached(agent.Transform)) _workerSlots.Detach(agent.Transform, newParent);
    }

    public override List<Agent> GetWorkers(List<Agent> workers)
    {
        workers.AddUniqueRange(_attachedWorkers);
        return workers;
    }

    /// <param name="batch">One of its own.</param>
    /// <param name="autoProduce">No drifter drives the work, so this does.</param>
    public void AdvanceQueuedRecipeStage(QueuedRecipe batch, bool autoProduce)
    {
        switch (batch.RecipeStage)
        {
            case Stage.WaitingToImport:
                ReportStatus(batch, Shared.StatusWaitingForResourcesProperties);
                break;
            case Stage.WaitingToProduce:
                ReportStatus(batch,
                    AwaitsFuel ? Shared.StatusWaitingForResourcesProperties : Shared.StatusWaitingForProducerProperties);
                if (IsBlockedByImport || FindStoppage(batch) is not null) break;
                // Fuel that is still on its way heats nothing.
                if (autoProduce && HasEnergy) StartProducing(batch, 1);
                UpdateProducerVisuals(batch);
                break;
            case Stage.Producing:
                ReportStatus(batch, Shared.StatusWorkingProperties);
                if (autoProduce && HasEnergy) Produce(batch, 1);
                else if (autoProduce) StopProducing();
                UpdateProducerVisuals(batch);
                if (batch.Progress >= batch.ProductionTime) FinishQueuedRecipe(batch);
                break;
            case Stage.WaitingToExportItems:
                ReportStatus(batch, Shared.StatusProducerHaulingItemstoStorageProperties);
                if (batch.RecipeItems.Count == 0) DropEmptyHarvest(batch);
                break;
        }
    }

    /// <param name="batch">One whose ingredients have come.</param>
    /// <param name="modifier">The speed of whoever works on it.</param>
    public void StartProducing(QueuedRecipe batch, float modifier)
    {
        if (!batch.IsSupplied) return;
        batch.RecipeStage = Stage.Producing;
        Buildable.BuildableAnimator.OrNull()?.Animator.OrNull()?.SetFloat("Transition Time", batch.ProductionTime / modifier);
        if (IsFarm) _farmSlots.Display(QueuedRecipes.IndexOf(batch), batch);
        ShowWork(true);
        _queuedUpdated = true;
    }

    public void Produce(QueuedRecipe batch, float agentModifier)
    {
        var step = TimeManager.GetDeltaTime() * agentModifier * ToolSpeed;
        batch.Produce(Energy?.GetProducedAmount(batch, step) ?? step);
        if (IsFarm) _farmSlots.Update(QueuedRecipes.IndexOf(batch), batch.Progress);
    }

    /// <summary>
    /// Stops the work. A batch that was begun keeps its progress. Sound and motion end after the frame, unless the next batch
    /// starts.
    /// </summary>
    public void StopProducing()
    {
        foreach (var batch in QueuedRecipes)
        {
            if (batch.RecipeStage != Stage.Producing || batch.RemainingTime <= 0) continue;
            batch.RecipeStage = Stage.WaitingToProduce;
            if (IsFarm) _farmSlots.Pause(QueuedRecipes.IndexOf(batch));
        }
    }

    // The building has one status. A farm is at work while any of its slots is, whichever of them was asked last.
    void ReportStatus(QueuedRecipe batch, PlaceableAlertProperties status)
    {
        if (batch.RecipeStage == Stage.Producing || !IsProducing) Buildable.SetStatus(status);
    }

    /// <summary>A fire that goes out in the middle of a batch gets what the rest of it needs.</summary>
    void KeepFire()
    {
        if (FindColdBatch() is { } batch) Energy!.OrderFuel(batch);
    }

    /// <summary>The next batch, if it has all but a fire and no fuel is coming.</summary>
    QueuedRecipe? FindColdBatch() =>
        Energy is { BurnsFuel: true } fire && !fire.HasEnergyOrIncomingEnergy() && TryReturnNextRecipeToProduce(out var batch)
            ? batch
            : null;

    void FinishQueuedRecipe(QueuedRecipe batch)
    {
        batch.Finish();
        Inventory.ExportItems(batch.RecipeItems);
        ItemEvent.DispatchItemsProduced(batch.RecipeItems);
        AudioManager.PlayOneShot(_properties.TonalEventReference_FarmItemCompleted, Transform);
        if (IsFarm) _farmSlots.Finish(QueuedRecipes.IndexOf(batch));
        else RemoveQueuedRecipe(batch);
        _queuedUpdated = true;
    }

    void DropEmptyHarvest(QueuedRecipe batch)
    {
        Log.Error("QueuedRecipe with 0 recipe item is waiting to export items which should be impossible...!", this);
        if (IsFarm) ClearFarmSlot(QueuedRecipes.IndexOf(batch));
        else RemoveQueuedRecipe(batch);
    }

    void InitializeVisuals()
    {
        _producerVisualHelpers = [.. GetAllInChildren<IProducerVisualHelper>(includeInactive: true)];
        if (IsFarm)
        {
            _farmSlots.Initialize();
            return;
        }
        _workerSlots.PlaceAtAnchors("worker");
        _importSlots.PlaceAtAnchors("input");
        _exportSlots.PlaceAtAnchors("output");
        _importSlots.Initialize(Inventory, SubInventoryType.Import, Buildable.OutlineRenderer);
        _exportSlots.Initialize(Inventory, SubInventoryType.Export, Buildable.OutlineRenderer);
    }

    void DisplayFarmSlots()
    {
        for (var i = 0; i < QueuedRecipes.Count; i++)
            if (QueuedRecipes[i].RecipeStage >= Stage.WaitingToProduce) _farmSlots.Display(i, QueuedRecipes[i]);
    }

    void UpdateProducerVisuals(QueuedRecipe batch)
    {
        foreach (var helper in _producerVisualHelpers)
        {
            if (batch.RecipeStage == Stage.Producing) helper.SetProgress(batch.NormalizedProgress);
            else helper.Reset();
        }
    }

    void ShowWork(bool isWorking)
    {
        if (isWorking == _showsWork) return;
        _showsWork = isWorking;
        Buildable.ShowWork(isWorking, _properties.TonalEventReference_Production);
        (isWorking ? OnStartProducing : OnStopProducing).Raise(Buildable);
    }
}
