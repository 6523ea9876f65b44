namespace WrackleGame;

/// <summary>One line of the landmark panel. A click on a locked one pays its price, opens the lock and ticks it.</summary>
public class LandmarkActionToggle : AnimatedToggle
{
    [Authored] Label _label = null!;
    /// <summary>Shown while it is locked.</summary>
    [Authored] SceneObject _lock = null!;
    [Authored] InventoryPanelItemSlot _requiredItemSlot = null!;
    [Authored] TermRef _lockedError;
    [Authored] TermRef _doneError = new("Landmark_Done");

    ILandmarkActionToggleable? _landmarkActionToggleable;

    /// <summary>What is ordered can always be called off.</summary>
    public bool IsToggleable => _landmarkActionToggleable is { IsCompleted: false } line
        && (line.IsToggled ? HasBox : line.IsInteractable && !ProjectButtons.TryReturnError(out _));

    /// <summary>False where the box and the price of another line are for this one, too.</summary>
    protected virtual bool HasBox => true;

    protected override bool CanFlip => base.CanFlip || Toggleable is { IsToggled: true, IsCompleted: false };

    LandmarkPanelProjectButtons ProjectButtons =>
        GetInParents<LandmarkPanel>()!.GetInChildren<LandmarkPanelProjectButtons>(includeInactive: true)!;

    public void Initialize(ILandmarkActionToggleable toggleable)
    {
        base.Initialize(toggleable);
        _landmarkActionToggleable = toggleable;
        _label.Text = toggleable.Label;
        SceneObject.SetActive(true);
        if (toggleable.TryReturnRequiredItemAndCost(out var item, out var cost))
            _requiredItemSlot.Initialize(item, cost, showCounter: true);
        ShowState();
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        ShowState();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TooltipPanel.CloseErrorTooltip(this);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && Validate()) base.OnPointerClick(e);
    }

    public override void OnSubmit(UiEvent e)
    {
        if (Validate()) base.OnSubmit(e);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        TooltipPanel.LeaveErrorTooltip(this);
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        TooltipPanel.CloseErrorTooltip(this);
    }

    public void TriggerErrorTooltip()
    {
        List<TermRef> errors = [];
        if (_landmarkActionToggleable is { IsCompleted: true }) errors.Add(_doneError);
        else PopulateErrors(errors);
        var middle = Transform.ToWorld(new(RectTransform.Rect.Center, 0));
        if (errors.Count > 0) TooltipPanel.DisplayErrorTooltip(this, new(middle.X, middle.Y), errors);
    }

    protected virtual void PopulateErrors(List<TermRef> errors)
    {
        if (_landmarkActionToggleable is { Unlocked: false }) errors.Add(_lockedError);
        if (ProjectButtons.TryReturnError(out var error)) errors.Add(error);
    }

    /// <summary>True when the click may simply flip it.</summary>
    bool Validate()
    {
        if (IsToggleable && _landmarkActionToggleable!.Unlocked) return true;
        if (!IsToggleable || !TryPay(_landmarkActionToggleable!)) TriggerErrorTooltip();
        return false;
    }

    bool TryPay(ILandmarkActionToggleable toggleable)
    {
        if (ProjectButtons.LandmarkBehaviour is not { } behaviour || !toggleable.TryPayPrice())
        {
            Log.Info($"Unable to unlock landmark action '{toggleable.Label}'!", this);
            return false;
        }
        // Run by the landmark, since the panel may close meanwhile and the camera is held until the end.
        behaviour.Landmark!.StartRoutine(toggleable.Unlock());
        // Not after the lock has opened: who saw an empty box until then would click it again, and call the work off.
        if (!toggleable.IsToggled) toggleable.Toggle();
        foreach (var action in behaviour.Actions.ToArray()) action.UpdateState();
        return true;
    }

    // The action ticks and unticks its lines too: all who wait go with one trip, and work that ends leaves no tick.
    void ShowState()
    {
        if (_landmarkActionToggleable is not { } toggleable) return;
        SetIsOnWithoutNotify(toggleable is { IsToggled: true, IsCompleted: false });
        _lock.SetActive(HasBox && !toggleable.Unlocked);
    }
}
