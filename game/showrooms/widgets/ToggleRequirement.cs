namespace WrackleGame;

/// <summary>Met while its toggle is on.</summary>
public sealed class ToggleRequirement : UIInteractableRequirementBase
{
    [Authored] Toggle _toggle = null!;

    protected override bool ReturnIsMet() => _toggle.IsOn;

    protected override void OnStarted()
    {
        _toggle.ValueChanged.Add(_ => Check());
        Check();
    }
}
