namespace WrackleGame;

/// <summary>The architect's drawer: a card for each kind of thing that waits in the store.</summary>
public sealed class StoredBuildableCreation : BuildableCreation
{
    protected override bool AnnouncesOpening => false;

    public override bool CanBeOpened(PanelID id, IPanelContext? context) =>
        id == ID && ArchitectBottomBar.StoredBuildableCount > 0;

    protected override void MakeCreationToggles()
    {
        foreach (var kind in BuildableSettings.Current.Buildables)
            if (TryReturnCategoryToggle(kind.Category, out var toggle)) toggle.TryAddBuildableToggle(kind);
        Community.PlayerCommunity!.OnStoredBuildableAdded.Add(OnStoreChanged);
        Community.PlayerCommunity.OnStoredBuildableRemoved.Add(placeable => OnStoreChanged(placeable, toggleCategory: false));
    }

    void OnStoreChanged(IPlaceable placeable, bool toggleCategory)
    {
        if (!TryReturnCategoryToggle(placeable.Category, out var toggle)) return;
        foreach (var card in toggle.BuildableToggles) card.CheckRequirementsImmediately();
        toggle.UpdateState();
        toggle.BuildableToggleGroup.Initialize(clearSelected: false);
        if (toggleCategory) toggle.IsOn = true;
        UpdateCategories();
    }
}

/// <summary>A card of that drawer, there only while something of its kind is stored.</summary>
public sealed class StoredBuildableToggle : BuildableToggle
{
    [Authored] Label _counterText = null!;
    [Authored] MoveBuildableCursorProperties _cursorProperties = null!;

    /// <summary>Poles share one card, whether they were stored as buildings or as decorations.</summary>
    public int Count
    {
        get
        {
            var town = Community.PlayerCommunity!;
            var buildings = ReturnBuildableKind(Placeable) is { } kind ? town.StoredBuildables.GetValueOrDefault(kind) : null;
            var poles = Placeable is DecorationProperties pole ? town.StoredDecorations.GetValueOrDefault(pole) : null;
            return (buildings?.Count ?? 0) + (poles?.Count ?? 0);
        }
    }

    public override bool ShowsCategory => IsListed;

    protected override bool IsListed => Count > 0;

    // It would name a price that isn't asked; the card's own tooltip has the name.
    protected override bool HasTooltip => false;

    public static BuildableProperties? ReturnBuildableKind(IPlaceable placeable) => placeable is EnergyPoleDecorationProperties
        ? BuildableSettings.Current.EnergyPoleBuildableProperties
        : placeable as BuildableProperties;

    public override void Initialize(IPlaceable placeable)
    {
        base.Initialize(placeable);
        Get<TextTooltip>()!.Text = placeable.Name;
    }

    public override void CheckRequirementsImmediately()
    {
        _counterText.Text = $"{Count}";
        Interactable = IsListed;
        SceneObject.SetActive(IsListed);
    }

    public override void Submit()
    {
        Toggle(false);
        if (Interactable) _cursorProperties.SetSelectedPlaceableProperties(Placeable);
    }
}
