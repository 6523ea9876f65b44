using System.Collections;

namespace WrackleGame;

/// <summary>Takes a landmark apart. The work runs for as long as a ticked category holds items.</summary>
public sealed partial class LandmarkActionSalvage : LandmarkAction, ISalvageTarget
{
    [Authored] TermRef _categoriesLockedTooltip;

    readonly InventoryAuditor _auditor = new();
    readonly List<Salvageable> _salvageables = [];
    Routine? _compositionUpdate;

    /// <summary>Once at the end of a frame in which its heaps changed.</summary>
    public Signal CompositionUpdated { get; } = new();

    /// <summary>Shown and saved; it doesn't change what is fetched.</summary>
    public Dictionary<ItemProperties, bool> ItemFilter { get; } = [];

    /// <summary>In the order of the panel.</summary>
    public List<Category> Categories { get; } = [];

    public override GameEventType InteractableEventType => GameEventType.LandmarkActionSalvageInteractable;

    public override bool HasWorkLeft => !ReturnIsSalvaged();

    public override void Initialize(LandmarkBehaviour landmarkBehaviour)
    {
        base.Initialize(landmarkBehaviour);
        _salvageables.Clear();
        Categories.Clear();
    }

    public override void OnLandmarkSpawned(LandmarkActionPersistentData? record)
    {
        base.OnLandmarkSpawned(record);
        ItemFilter.Clear();
        CompositionUpdated.Clear();
        _compositionUpdate = null;
        foreach (var (index, heap) in Landmark.GetAllInChildren<LandmarkSalvageable>().Index())
        {
            var member = index < _salvageables.Count ? _salvageables[index] : AddSalvageable(heap);
            member.Instance = heap;
            heap.InitializeComposition(member.VariationIndex, member.CompositionItems);
            heap.IsInteractable = true;
            heap.CompositionUpdatedEvent.Add(OnCompositionUpdated);
            heap.InitializeItemFilter(member.Category.ItemFilter);
        }
        Sorting.SlowSort(Categories, static (a, b) => a.Order.CompareTo(b.Order));
        if (record is not null) return;
        foreach (var category in Categories) category.InitializeUnlockables(Landmark.Unlockables);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        foreach (var member in _salvageables)
        {
            if (member.Instance is not { } heap) continue;
            heap.CompositionUpdatedEvent.Remove(OnCompositionUpdated);
            (member.CompositionItems, member.Instance) = (heap.ReturnComposition(), null);
        }
        // The action stays with the place, and must not keep the landmark in memory.
        _compositionUpdate = null;
        foreach (var category in Categories) category.InitializeUnlockables([]);
    }

    public override void UpdateState()
    {
        using var wanted = ReturnSalvageableItems(includeReserved: true, markedForSalvageOnly: true);
        if (wanted.Count == 0) Deactivate();
        else if (State == ILandmarkActionStates.Inactive) Activate();
        else
            foreach (var assignment in Project?.Assignments ?? [])
                if (assignment.Flags.HasFlag(ProjectAssignmentFlags.Salvaging)) PopulateItemsToHaul(assignment);
    }

    public bool ReturnIsAnyCategoryToggled() => Categories.Exists(category => category.IsToggled);

    /// <summary>The panel has no line for them, so nobody could call their work off.</summary>
    public void UntickBeyondMeans()
    {
        var lost = Categories.FindAll(category => category is { IsToggled: true, IsWithinMeans: false });
        foreach (var category in lost) category.Toggle();
        if (lost.Count > 0) UpdateState();
    }

    public bool AreAllCategoriesUnlocked() => Categories.TrueForAll(category => category.Unlocked);

    public bool ReturnIsCompleted() => Categories.TrueForAll(category => category.IsCompleted);

    /// <summary>Not at one that the town has never been near, whose categories aren't known yet.</summary>
    public bool ReturnHasCompletedCategory() => Categories.Exists(category => category.IsCompleted);

    /// <summary>Nothing is locked, and nothing is left that the town could take.</summary>
    public bool IsLandmarkSalvaged() =>
        AreAllCategoriesUnlocked()
        && ReturnCountedSalvageableItems().TrueForAll(kind => kind.ReturnCount(InventoryAuditor.CountType.All) < 1);

    /// <summary>What the town lacks the duty or the building for doesn't count.</summary>
    public override float ReturnProgress()
    {
        if (Categories.Count == 0) return 0;
        _auditor.Reset();
        var total = 0f;
        foreach (var category in Categories.Where(category => category.IsWithinMeans))
        {
            total += category.TotalItemCount;
            category.CountItems(_auditor);
        }
        return total == 0 ? 1 : 1 - _auditor.TotalItemCount / total;
    }

    public override bool TryReturnInteractableTooltip(out TermRef tooltip)
    {
        tooltip = ReturnIsInteractable() || AreAllCategoriesUnlocked() ? default : _categoriesLockedTooltip;
        return !tooltip.IsEmpty;
    }

    public override void CountItems(InventoryAuditor auditor, Landmark landmark)
    {
        foreach (var heap in landmark.GetAllInChildren<LandmarkSalvageable>()) heap.CountComposition(auditor);
    }

    public override void InitializeUI(LandmarkPanel panel) =>
        panel.ReturnLandmarkActionUI<LandmarkActionSalvageUINew>().Initialize(this);

    protected override Project ReturnProject() => new(ReturnWork(UseBoat), Landmark.SceneObject, this)
    {
        AssignmentLimit = Math.Max(AssignmentLimit, AssignmentLimitMinimum),
    };

    protected override void OnProjectFinished(Project? project, bool success)
    {
        // A tick that stayed on would promise work that nobody does.
        foreach (var category in Categories)
            if (category is { IsToggled: true, IsCompleted: false }) category.Toggle();
        base.OnProjectFinished(project, AreAllCategoriesUnlocked() && ReturnIsCompleted());
    }

    protected override void OnCompleted()
    {
        foreach (var member in _salvageables) member.Instance.OrNull()?.CompositionUpdatedEvent.Remove(OnCompositionUpdated);
    }

    static ProjectProperties? ReturnWork(bool byBoat) =>
        byBoat ? ProjectSettings.Instance.SalvagePOIProperties : ProjectSettings.Instance.SalvagePOISwimProperties;

    // A heap that was restored already shows its variation.
    Salvageable AddSalvageable(LandmarkSalvageable heap) =>
        AddSalvageable(heap, heap.Inventory.Exists() ? heap.VariationIndex : heap.ReturnRandomVariationIndex(), null);

    Salvageable AddSalvageable(LandmarkSalvageable heap, int variationIndex, CountedItemProperty[]? remaining)
    {
        var asset = heap.ReturnCategoryAsset(variationIndex);
        var category = Categories.Find(other => other.CategoryAsset == asset);
        if (category is null) Categories.Add(category = new(this, asset));
        CountedItemProperty[] full =
            [.. heap.ReturnAssetComposition(variationIndex).Select(kind => new CountedItemProperty(kind))];
        var member = new Salvageable(category, variationIndex, full) { CompositionItems = remaining ?? full };
        category.Members.Add(member);
        _salvageables.Add(member);
        return member;
    }

    void OnCompositionUpdated(float progress)
    {
        if (_compositionUpdate is not { IsDone: false } && Landmark.Exists())
            _compositionUpdate = Landmark.StartRoutine(ReportCompositionUpdate());
    }

    IEnumerator ReportCompositionUpdate()
    {
        yield return Wait.EndOfFrame;
        CompositionUpdated.Raise();
        UpdatedEvent.Raise(this);
        if (IsLandmarkSalvaged()) OnProjectFinished(Project, success: true);
    }
}
