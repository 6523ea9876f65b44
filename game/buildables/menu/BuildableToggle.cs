using System.Collections;

namespace WrackleGame;

/// <summary>A card of the drawer. While its thing can't be placed it is grey, but can still be pointed at to learn why.</summary>
public class BuildableToggle
    : UiElement, IBuildableToggle, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler
{
    static readonly PerScene<BuildableToggle?> ActiveToggle = new(() => null);

    /// <summary>The one that the drawer was opened for, until the player turns to a card himself.</summary>
    static readonly PerScene<BuildableToggle?> PointedOut = new(() => null);

    [Authored] Image _iconImage = null!;
    [Authored] CanvasGroup _look = null!;
    [Authored] float _greyedAlpha = 0.42f;
    [Authored] SoundEvent? _refusalSound;
    [Authored] float _tooltipDelayMouseAndKeyboard = 0.1f;
    [Authored] float _tooltipDelayJoystick = 0.33f;

    Toggle _toggleComponent = null!;
    PanelContainer? _panelContainer;
    Routine? _tooltipCoroutine;
    bool _interactable = true, _checkRequirements, _isPointerOver, _isSelected, _isTooltipped;

    public IPlaceable Placeable { get; private set; } = null!;

    public bool IsOn { get; private set; }

    public BuildableCategory Category => Placeable.Category;

    public Signal<IPlaceable> LockUpdatedEvent { get; } = new();

    public bool Interactable
    {
        get => _interactable;
        set
        {
            (_interactable, _look.Alpha) = (value, value ? 1 : _greyedAlpha);
            if (value) TooltipPanel.CloseErrorTooltip(this);
        }
    }

    /// <summary>Whether its category has a tab for its sake.</summary>
    public virtual bool ShowsCategory => Placeable.IsCategoryEnabled;

    protected virtual bool IsListed => Placeable.IsToggleEnabled;

    protected virtual bool HasTooltip => true;

    protected override void OnEnabled() => CheckRequirements();

    protected override void OnLateFrame()
    {
        UpdateRequirements();
        UpdateTooltip();
    }

    protected override void OnDisabled()
    {
        _isPointerOver = _isSelected = false;
        if (PointedOut.Value == this) PointedOut.Value = null;
        TooltipPanel.CloseErrorTooltip(this);
        UpdateTooltip();
    }

    public virtual void Initialize(IPlaceable placeable)
    {
        (Placeable, _iconImage.Sprite, SceneObject.Name) = (placeable, placeable.Icon, ((Asset)placeable).Name);
        _panelContainer = GetInParents<PanelContainer>(includeInactive: true);
        _toggleComponent = Get<Toggle>()!;
        _toggleComponent.ValueChanged.Add(_ => Submit());
        var town = Community.PlayerCommunity!;
        town.BuildablesUpdatedEvent.Add(CheckRequirements);
        town.Inventory.InventoryUpdatedEvent.Add(CheckRequirements);
        if (placeable.RequiresMooringPoint) town.MooringPointsUpdatedEvent.Add(CheckRequirements);
        GameEventDispatcher.AddListener(GameEventType.TownWeightUpdated, _ => CheckRequirements());
        GameEventDispatcher.AddListener(GameEventType.UnlockableUnlocked, OnUnlockableUnlocked);
        CheckRequirementsImmediately();
        UpdateLockedState(placeable);
    }

    public bool UpdateLockedState(IPlaceable placeable)
    {
        if (placeable != Placeable) return false;
        SceneObject.SetActive(IsListed);
        return true;
    }

    public void CheckRequirements() => _checkRequirements = true;

    public void UpdateRequirements()
    {
        if (_checkRequirements) CheckRequirementsImmediately();
        _checkRequirements = false;
    }

    public virtual void CheckRequirementsImmediately() =>
        Interactable = IsOn || Placeable.ReturnCanBePlaced(Community.PlayerCommunity!);

    public virtual void Submit()
    {
        // The control has flipped by itself; the card is on exactly while its cursor runs.
        _toggleComponent.SetIsOnWithoutNotify(IsOn);
        // Also when the new thing can't be had: the next click is meant for that, and not for what was in hand before.
        GameManager.CursorManager.OrNull()?.TryCancel();
        if (!Interactable)
        {
            AudioManager.PlayOneShot(_refusalSound);
            var middle = RectTransform.ScreenRect.Center;
            TooltipPanel.DisplayErrorTooltip(this, new(middle.X, middle.Y), Placeable.ExplainRefusal());
            return;
        }
        ActiveToggle.Value = this;
        Toggle(true);
        Trigger();
    }

    // The press that closes a quick menu may have reached the card already.
    void IBuildableToggle.Trigger()
    {
        if (!IsOn) Submit();
    }

    public void Toggle(bool toggled)
    {
        IsOn = toggled;
        _toggleComponent.SetIsOnWithoutNotify(toggled);
        CheckRequirementsImmediately();
    }

    public void Remove() => SceneObject.Destroy();

    /// <summary>In sight with its tooltip, and the first that a gamepad has in hand.</summary>
    public void PointOut()
    {
        PointedOut.Value = this;
        GetInParents<SelectableGroup>()?.OnCurrentSelectedSelectableChanged(_toggleComponent);
    }

    public void OnPointerEnter(PointerEvent e)
    {
        _isPointerOver = true;
        PointedOut.Value = null;
    }

    public void OnPointerExit(PointerEvent e)
    {
        _isPointerOver = false;
        TooltipPanel.LeaveErrorTooltip(this);
        UpdateTooltip();
    }

    public void OnSelect(UiEvent e)
    {
        _isSelected = true;
        if (PointedOut.Value != this) PointedOut.Value = null;
    }

    public void OnDeselect(UiEvent e)
    {
        _isSelected = false;
        UpdateTooltip();
    }

    protected virtual void Trigger()
    {
        Placeable.ActivateCursor(OnCursorDeactivated);
        UIManager.SetState(UIState.Building);
        if (Placeable is BuildableProperties building)
            BuildableEvent.Dispatch(GameEventType.BuildableSelectedInBuildMenu, building);
        else if (Placeable is DecorationProperties decoration) DecorationEvent.DispatchSelectedInBuildMenu(decoration);
    }

    protected virtual void OnCursorDeactivated(CursorProperties cursorProperties, bool canceled)
    {
        Toggle(false);
        if (ActiveToggle.Value.OrNull() is { } active && active != this) return;
        ActiveToggle.Value = null;
        UIManager.EndState(UIState.Building, UIState.Normal);
    }

    void UpdateTooltip()
    {
        // A click selects the card too, but a mouse asks by resting on it. A finger rests on nothing: what it has tapped or held
        // explains itself until the next touch, unless it is in hand.
        var asksBySelecting = WrackleInputManager.IsJoystick || WrackleInputManager.IsTouch;
        var isPointedAt = _isPointerOver || PointedOut.Value == this || (_isSelected && asksBySelecting && !IsOn);
        var isWanted = HasTooltip && isPointedAt && _panelContainer is { IsAlive: true, State: PanelContainerState.Open };
        if (isWanted == _isTooltipped) return;
        _isTooltipped = isWanted;
        _tooltipCoroutine?.Stop();
        if (isWanted) _tooltipCoroutine = StartRoutine(ShowTooltip());
        else Placeable.HideTooltip();
    }

    IEnumerator ShowTooltip()
    {
        if (PointedOut.Value == this) GetInParents<ScrollView>()?.Center(RectTransform);
        var delay = WrackleInputManager.IsJoystick ? _tooltipDelayJoystick : _tooltipDelayMouseAndKeyboard;
        for (; delay > 0; delay -= GameSpeedManager.PausableUnscaledDeltaTime) yield return null;
        Placeable.ShowTooltip(SceneObject, delayed: false);
    }

    void OnUnlockableUnlocked(GameEvent? gameEvent)
    {
        if (gameEvent is UnlockableEvent { Unlockable: IPlaceable unlocked } && UpdateLockedState(unlocked))
            LockUpdatedEvent.Raise(unlocked);
    }
}
