namespace WrackleGame;

/// <summary>Swimming or by boat, for a single action. The button that starts it is told why that way may be closed.</summary>
public sealed class LandmarkActionUIProjectToggle : UiElement
{
    [Authored] Toggle _swimToggle = null!, _boatToggle = null!;
    [Authored] TermRef _swimTooltip, _boatTooltip;

    ILandmarkAction? _landmarkAction;
    TooltipButton? _tooltipButton;

    /// <summary>The player chose the other way.</summary>
    public Signal Changed { get; } = new();

    protected override void OnCreated()
    {
        _swimToggle.ValueChanged.Add(isOn => Choose(useBoat: !isOn));
        _boatToggle.ValueChanged.Add(Choose);
    }

    public void Initialize(ILandmarkAction action, TooltipButton tooltipButton)
    {
        (_landmarkAction, _tooltipButton) = (action, tooltipButton);
        Show(action.UseBoat);
    }

    public void SetInteractable(bool swim, bool boat) => (_swimToggle.Interactable, _boatToggle.Interactable) = (swim, boat);

    void Choose(bool useBoat)
    {
        if (_landmarkAction is not { } action || action.UseBoat == useBoat) return;
        action.UseBoat = useBoat;
        Show(useBoat);
        Changed.Raise();
    }

    void Show(bool useBoat)
    {
        // On before off: a group doesn't let its last one go.
        (useBoat ? _boatToggle : _swimToggle).SetIsOnWithoutNotify(true);
        (useBoat ? _swimToggle : _boatToggle).SetIsOnWithoutNotify(false);
        _tooltipButton.OrNull()?.SetTooltipMessage(useBoat ? _boatTooltip : _swimTooltip);
    }
}
