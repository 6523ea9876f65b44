/*
 * Puts a workshop's controls on top of the shared panel. The buttons, wired once in OnCreated,
 * change the producer or its chosen recipe and mostly leave the display alone; OnLateFrame reads
 * the state back in each frame and sets toggle, tooltips, buttons, progress and time from it.
 * UpdateQueue redraws which batch stands in which place, and OnActivated sees that there are
 * enough cells for that beforehand. The panel also serves briefly as a text provider, for the
 * priority heading.
 */
namespace WrackleGame;

/// <summary>A workshop's orders: what to make and how much, its queue, its fire and its priority.</summary>
public sealed class ProductionPanel : ProducerPanel, ITextParameters
{
    /// <summary>In seconds. From here on the grid has next to no energy.</summary>
    const int LongestTime = 3600;

    [Authored] Image _productionProgress = null!;
    [Authored] Label _remainingTime = null!;
    [Authored] Button _decreaseButton = null!;
    [Authored] Button _increaseButton = null!;
    [Authored] TermRef _decreaseText, _decreaseContinuousText, _increaseText, _increaseContinuousText;
    [Authored] Toggle _continuousToggle = null!;
    /// <summary>One for each place of the queue; a click cancels its batch.</summary>
    [Authored] ChildBehaviourCache<RecipeItemDisplay> _queueDisplays = new();
    [Authored] TermRef _cancelText;
    [Authored] TermRef _cancelOrderText;
    [Authored] TermRef _cancelContinuousText;
    [Authored] ProductionPanelProducerEnergy _producerEnergy = null!;
    [Authored] Label _priorityDividerLabel = null!;
    [Authored] TermRef _priorityDividerLabelPostfix;
    [Authored] Label _priorityText = null!;
    [Authored] Button _decreasePriorityButton = null!;
    [Authored] Button _increasePriorityButton = null!;
    [Authored] InventoryView _importView = null!;

    /// <summary>
    /// The whole seconds that the label shows now. It starts at -1 so that the first frame differs
    /// and writes the text.
    /// </summary>
    float _secondsShown = -1;

    public override BuildablePanelElementId Id => BuildablePanelElementId.Workshop;

    protected override Producer.Type Kind => Producer.Type.Workshop;

    protected override void OnCreated()
    {
        _decreaseButton.Clicked.Add(DecreaseAmountToProduce);
        _increaseButton.Clicked.Add(IncreaseAmountToProduce);
        // The new value is ignored, as the producer flips its own state. OnLateFrame then sets the
        // toggle from the recipe.
        _continuousToggle.ValueChanged.Add(_ => Producer.ToggleSelecteRecipeContinuous());
        _decreasePriorityButton.Clicked.Add(DecreasePriority);
        _increasePriorityButton.Clicked.Add(IncreasePriority);
    }

    protected override void OnLateFrame()
    {
        if (!Producer.Exists()) return;
        var recipe = Producer.SelectedRecipe;
        // Must not notify: the handler from OnCreated would flip the recipe's setting again.
        _continuousToggle.SetIsOnWithoutNotify(recipe.IsContinuous);
        _decreaseButton.Get<Tooltip>()!.LocalizedText = recipe.IsContinuous ? _decreaseContinuousText : _decreaseText;
        _increaseButton.Get<Tooltip>()!.LocalizedText = recipe.IsContinuous ? _increaseContinuousText : _increaseText;
        (_decreaseButton.Interactable, _increaseButton.Interactable) = (recipe.AmountToProduce != 0, !recipe.IsOrderFull);
        _decreasePriorityButton.Interactable = !Producer.HasLowestPriority;
        _increasePriorityButton.Interactable = !Producer.HasHighestPriority;
        for (var place = 0; place < Producer.QueuedRecipes.Count; place++)
        {
            // The cell's index is the place in the queue; OnActivated guarantees a cell for each
            // place that the producer allows.
            var (cell, queued) = (_queueDisplays[place], Producer.QueuedRecipes[place]);
            cell.SetProgress(queued.NormalizedProgress);
            cell.Note = NoteOf(queued);
        }

        // The bar stands between the chosen recipe's ingredients and its product, so it speaks of that recipe only.
        var batch = Producer.ProductionRecipe is { } first && first.Recipe == recipe ? first : null;
        // Without a batch of the chosen recipe the bar is empty, and the time below is that of a
        // whole batch.
        _productionProgress.FillAmount = batch?.NormalizedProgress ?? 0;
        // Rounded up, so that a batch with 0.4 seconds left shows 0:01 and not 0:00. 125 seconds
        // give 125 / 60 = 2 and 125 % 60 = 5, shown as 2:05; from 3600 on the sign for "without
        // end" stands instead. The text is rebuilt only when the whole second changes.
        var seconds = MathF.Ceiling(Producer.ReturnWorkTime(recipe, batch?.RemainingTime ?? recipe.ProductionTime));
        if (seconds != _secondsShown)
            _remainingTime.Text = seconds < LongestTime ? $"{(int)seconds / 60}:{seconds % 60:00}" : "∞";
        _secondsShown = seconds;
    }

    /// <summary>What a press does: of an order, what has no place in the queue yet goes with the batch.</summary>
    TermRef NoteOf(QueuedRecipe batch) => batch switch
    {
        { RecipeStage: QueuedRecipe.Stage.WaitingToExportItems } or { Recipe: null } => default,
        { Recipe.IsContinuous: true } => _cancelContinuousText,
        { Recipe: var recipe } => recipe.IsWaitingToBeQueued() ? _cancelOrderText : _cancelText,
    };

    /// <summary>On a recipe that is made without end, both buttons count on from what is in the queue.</summary>
    public void IncreaseAmountToProduce()
    {
        // Endless production is ended first, so that the increase that follows applies to a
        // counted order.
        if (Producer.SelectedRecipe.IsContinuous) Producer.SelectedRecipe.DisableContinuous();
        Producer.IncreaseSelectedRecipeAmountToProduce();
    }

    public void DecreaseAmountToProduce() => Producer.SelectedRecipe.DecreaseAmountToProduce(1);

    /// <summary>
    /// The index is a place in the queue, as bound to the cell in OnActivated, and not the index of
    /// a recipe.
    /// </summary>
    public void CancelQueueItem(int index) => Producer.CancelRecipe(index);

    public void IncreasePriority()
    {
        Producer.IncreasePriority();
        // Read back from the producer after the change, since OnLateFrame looks after the two
        // buttons but not this label.
        _priorityText.Term = Producer.Priority.Label;
    }

    public void DecreasePriority()
    {
        Producer.DecreasePriority();
        _priorityText.Term = Producer.Priority.Label;
    }

    /// <summary>
    /// Answers a single name, with the name of the producer's duty. Null means that there is no
    /// value from here, be it for another name or for a duty without settings.
    /// </summary>
    public string? GetParameterValue(string name) =>
        name == "ASSIGNMENT_TYPE" && ProjectSettings.TryGetAssignmentSettings(out var duty, Producer.Duty)
            ? duty.Name.Text
            : null;

    protected override void OnActivated()
    {
        // Adds only the cells that are missing, so each gets its click handlers once however often
        // the panel opens. After a workshop with three places, one with five adds places 3 and 4;
        // back at the first, the two extra cells remain and UpdateQueue leaves them empty. The
        // variable belongs to one round of the loop, so each handler keeps its own place.
        while (_queueDisplays.Count < Producer.MaximumQueuedRecipes)
        {
            var cell = _queueDisplays.Get(active: true, out var place);
            cell.OnLeftClickEvent.Add(() => CancelQueueItem(place));
            cell.OnRightClickEvent.Add(() => CancelQueueItem(place));
        }
        // The heading's text asks GetParameterValue for the duty while it is read, so the panel
        // has to be registered around that line. Afterwards the label holds a finished string and
        // the provider is no longer needed.
        Texts.AddProvider(this);
        _priorityDividerLabel.Text = _priorityDividerLabelPostfix.Text;
        Texts.RemoveProvider(this);
        _priorityText.Term = Producer.Priority.Label;
        // A workshop may have no energy part; the display then gets null and hides itself.
        _producerEnergy.Initialize(Producer.Energy);
        _importView.Initialize(Producer.Buildable.Inventory, SubInventoryType.Import);
    }

    protected override void UpdateQueue()
    {
        for (var place = 0; place < _queueDisplays.Count; place++)
        {
            var batch = Producer.QueuedRecipes.ElementAtOrDefault(place);
            // For a free place all of this is null, which empties the cell. The pattern is false
            // for null, so a free place does not count as lacking supplies.
            _queueDisplays[place].Initialize(batch?.Recipe, batch?.ReturnFirstProducedItemProperties(),
                batch is { IsSupplied: false });
            // OnLateFrame visits only occupied places, so a place that has just become free has
            // its bar set back to 0 here.
            _queueDisplays[place].SetProgress(batch?.NormalizedProgress ?? 0);
        }
    }
}
