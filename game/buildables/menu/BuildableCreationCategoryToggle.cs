/*
 * Runs one category tab together with the group of cards it reveals. Initialize must come first,
 * because cards are instantiated into the group it stores. UpdateState asks the cards what they
 * allow, boils that down to one State and applies it to the tab's visibility and mark. Turning the
 * tab on or off reaches ShowCards through ValueChanged, which shows or hides the group.
 */
namespace WrackleGame;

/// <summary>
/// A tab of the drawer: hidden until something in it is unlocked, and marked while something in it can be built.
/// </summary>
public sealed class BuildableCreationCategoryToggle : AnimatedToggle
{
    public enum State { Disabled = 0, Enabled = 1, ConstructionAvailable = 2 }

    [Authored] BuildableToggle _buildableTogglePrefab = null!;
    [Authored] Image _iconImage = null!;
    [Authored] Tooltip _tooltip = null!;
    [Authored] SceneObject _constructionAvailableMark = null!;

    /// <summary>
    /// Starts as Disabled, which matches the hidden tab that Initialize leaves behind.
    /// </summary>
    State _state;

    public BuildableCategory Category { get; private set; } = null!;

    public SelectableGroup BuildableToggleGroup { get; private set; } = null!;

    public List<BuildableToggle> BuildableToggles { get; } = [];

    public void Initialize(BuildableCategory category, SelectableGroup buildableToggleGroup, bool isOn)
    {
        (Category, BuildableToggleGroup) = (category, buildableToggleGroup);
        (SceneObject.Name, _iconImage.Sprite, _tooltip.LocalizedText) =
            (((Asset)category).Name, category.IconSprite, category.Name);
        SetEnabled(false, isOn);
        // Called directly because the listener is only added on the next line, and the group must
        // match the tab from the start.
        ShowCards(isOn);
        ValueChanged.Add(ShowCards);
        GameEventDispatcher.AddListener(GameEventType.UnlockableUnlocked, OnUnlockableUnlocked);
    }

    public bool TryAddBuildableToggle(IPlaceable placeable) => TryAddBuildableToggle(placeable, _buildableTogglePrefab);

    public bool TryAddBuildableToggle(IPlaceable placeable, BuildableToggle prefab)
    {
        // Tested before the pole is swapped below, so it is the category of the placeable passed
        // in that counts.
        if (placeable.Category != Category) return false;
        var settings = BuildableSettings.Current;
        // A pole is placed as a decoration, which brings its own pontoon where it needs one.
        if (placeable == settings.EnergyPoleBuildableProperties) placeable = settings.EnergyPoleDecorationProperties ?? placeable;
        var card = prefab.Instantiate(BuildableToggleGroup.Transform);
        card.Initialize(placeable);
        // An unlocked card becomes visible, so the group has to take stock of its cards again.
        card.LockUpdatedEvent.Add(_ => BuildableToggleGroup.Initialize(clearSelected: false));
        BuildableToggles.Add(card);
        return true;
    }

    public State ReturnState()
    {
        var state = State.Disabled;
        foreach (var card in BuildableToggles)
        {
            // Checked on the spot, since a card's ordinary check waits for its own late frame and
            // Interactable could be out of date.
            card.CheckRequirementsImmediately();
            if (!card.ShowsCategory) continue;
            // Nothing ranks higher, so the search ends here. Cards that don't count, greyed,
            // available give: skipped, Enabled, ConstructionAvailable.
            if (card.Interactable) return State.ConstructionAvailable;
            state = State.Enabled;
        }
        return state;
    }

    public void SetState(State state)
    {
        if (state == _state) return;
        _state = state;
        _constructionAvailableMark.SetActive(state == State.ConstructionAvailable);
        // A tab that gets hidden also goes off, but one that appears isn't turned on by this.
        SetEnabled(state != State.Disabled, IsOn && state != State.Disabled);
    }

    public void UpdateState() => SetState(ReturnState());

    public void SetEnabled(bool enabled, bool isOn)
    {
        SceneObject.SetActive(enabled);
        IsOn = isOn;
    }

    void ShowCards(bool areShown)
    {
        BuildableToggleGroup.SceneObject.SetActive(areShown);
        if (!areShown) return;
        // Only marks the cards for checking; they do the work in their own late frame.
        foreach (var card in BuildableToggles) card.CheckRequirements();
        BuildableToggleGroup.Initialize(clearSelected: false);
    }

    void OnUnlockableUnlocked(GameEvent? gameEvent)
    {
        // A null event or an unlocked thing that can't be placed fails the pattern and is ignored.
        if (gameEvent is UnlockableEvent { Unlockable: IPlaceable placeable } && placeable.Category == Category) UpdateState();
    }
}
