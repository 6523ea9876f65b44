namespace WrackleGame;

/// <summary>Shows its object only the first time in a run.</summary>
public sealed class UIFlagToggle : SceneBehaviour
{
    [Authored] UIFlags _uiFlag;
    [Authored] Button? _close;

    public void Toggle() => SceneObject.SetActive(!SceneObject.ActiveSelf);

    protected override void OnCreated()
    {
        base.OnCreated();
        _close.OrNull()?.Clicked.Add(Toggle);
    }

    protected override void OnStarted()
    {
        if (GameManager.UIManager is not { } ui) return;
        SceneObject.SetActive((ui.Flags & _uiFlag) == 0);
        ui.Flags |= _uiFlag;
    }
}
