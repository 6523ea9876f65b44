namespace WrackleGame;

/// <summary>Makes its own object the UI's selection for as long as it is shown and nothing more important is.</summary>
public sealed class FocusTarget : Component, IFocusTarget
{
    [Authored] int _priority;

    public int Priority => _priority;

    public SceneObject SelectedSceneObject => SceneObject;

    public bool SelectedSceneObjectIsActiveAndEnabled => IsActiveAndEnabled;

    protected override void OnEnabled() => FocusManager.RequestFocus(this);

    protected override void OnLateFrame() => FocusManager.RegainFocus(this);

    protected override void OnDisabled() => FocusManager.ReleaseFocus(this);

    public void OnFocusGained() { }

    public void OnFocusLost() { }

    public void OnCurrentSelectedSelectableChanged(Selectable control) => FocusManager.RequestFocus(this);
}
