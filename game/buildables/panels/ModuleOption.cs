/*
 * Fills one option with either a building's upgrade or one of its modules. Both Initialize
 * overloads work out the cost and the added weight, hand them to Show for the common parts, and
 * then set the button's state and action. Show has to come first, because it sets a tooltip reason
 * that they may replace. ModulePanel fills its cached options anew at each update.
 */
namespace WrackleGame;

/// <summary>An upgrade or a module: what it does, what it costs, and its button.</summary>
public sealed class ModuleOption : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _titleField = null!;
    [Authored] Label _descriptionField = null!;
    [Authored] BuildablePropertiesBar _facts = null!;
    [Authored] ChildBehaviourCache<BuildableTooltipItemSlot> _itemSlotCache = new();
    [Authored] Label _notes = null!;
    [Authored] Button _button = null!;
    [Authored] Label _buttonLabel = null!;
    [Authored] TermRef _buttonLabelUpgrade, _buttonLabelCancelUpgrade, _buttonLabelInstall;
    [Authored] TermRef _buttonLabelActive, _buttonLabelLocked;
    [Authored] TermRef _activeReason;

    Action? _onClick;

    /// <summary>
    /// Added once, and looks up _onClick at each press, so Initialize can swap the action without
    /// stacking handlers on the button.
    /// </summary>
    protected override void OnCreated() => _button.Clicked.Add(() => _onClick?.Invoke());

    /// <summary>
    /// The building's properties must name an upgrade, which ModulePanel checks before it calls.
    /// The weight handed to Show is a difference: an upgrade of 12 in place of a building of 10
    /// adds 2.
    /// </summary>
    public void Initialize(Buildable buildable)
    {
        var isCancel = buildable.BuildPhase.IsBeingUpgraded();
        var upgrade = buildable.Properties.Upgrade!;
        // What an upgrade under way still lacks stands above, with the building's materials.
        Show(upgrade, isCancel ? [] : buildable.Properties.UpgradeResources,
            upgrade.GetPlacedWeight() - buildable.Properties.GetPlacedWeight(),
            isCancel ? _buttonLabelCancelUpgrade : _buttonLabelUpgrade);
        _facts.Initialize(upgrade);
        _button.Interactable = isCancel || buildable.CanUpgrade();
        // Replaces the research reason that Show has just set.
        _button.Get<NonInteractableTooltip>()!.ExactReason = buildable.ExplainNoUpgrade;
        _onClick = isCancel ? buildable.CancelUpgrade : buildable.Upgrade;
    }

    public void Initialize(ModuleManager manager, ModuleProperties module)
    {
        var isActive = manager.IsActiveModule(module);
        // An active module is already in place, so it adds 0 and gets an empty cost, which also
        // hides the notes.
        var addedWeight = isActive ? 0 : manager.Buildable.ReturnAddedWeight(module);
        Show(module, isActive ? [] : module.GetCost(manager.Buildable, excludeItemsinInventory: true), addedWeight,
            isActive ? _buttonLabelActive : _buttonLabelInstall);
        _facts.ShowAddedWeight(addedWeight);
        _button.Interactable = !isActive && module.CanBeDone(manager.Buildable);
        // For a module that isn't active, the research reason from Show stays.
        if (isActive) _button.Get<NonInteractableTooltip>()!.ExactReason = () => _activeReason.Text;
        // Once the module is placed the button goes dead; if PlaceModule returns false, it can be
        // pressed again.
        _onClick = () => _button.Interactable = !manager.PlaceModule(module);
    }

    void Show(ResearchUnlockable offer, CountedItemProperty[] cost, float addedWeight, TermRef buttonLabel)
    {
        (_icon.Sprite, _titleField.Text, _descriptionField.Text) = (offer.GetIcon(), offer.GetName(), offer.GetDescription());
        var research = GameSettings.Instance!.TechTree;
        research.TryGetUnlockableNode(offer, out var idea);
        _button.Get<NonInteractableTooltip>()!.ExactReason = () => research.DescribeLock(offer);
        // If idea is null, %IDEA% simply vanishes from the label, since Replace takes a null
        // replacement as nothing.
        _buttonLabel.Rewrite = text => text.Replace("%IDEA%", idea?.GetNameUnknownified("?"), StringComparison.Ordinal);
        _buttonLabel.Term = offer.IsUnlocked() ? buttonLabel : _buttonLabelLocked;
        BuildableTooltipItemSlot.Fill(_itemSlotCache, cost);
        // Either text may be empty; the join below skips such a note, so no blank line appears.
        string[] notes = [ResourceManager.ExplainShortage(cost), Engine.ReturnPriceWarning(addedWeight)];
        _notes.Text = string.Join('\n', notes.Where(note => note != ""));
        // Stocks change all the time: it keeps its room, and no button moves under the pointer.
        _notes.SceneObject.SetActive(cost.Length > 0);
    }
}
