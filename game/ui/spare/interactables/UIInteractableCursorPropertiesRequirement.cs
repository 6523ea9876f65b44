namespace WrackleGame;

/// <summary>A certain tool isn't in hand, or may be put away.</summary>
public sealed class UIInteractableCursorPropertiesRequirement : UIInteractableRequirementBase
{
    [Authored] CursorProperties _cursorProperties = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _cursorProperties.OnChangeCanBeDeactivated.Add(OnChanged);
    }

    protected override void OnStarted() => Check();

    protected override bool ReturnIsMet() =>
        GameManager.CursorManager?.Properties != _cursorProperties || _cursorProperties.CanBeDeactivated;

    void OnChanged() => Check();
}
