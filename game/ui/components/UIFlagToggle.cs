namespace WrackleGame;

/// <summary>Shows its object only the first time in a run.</summary>
public sealed class UIFlagToggle : SceneBehaviour
{
    [Authored] UIFlags _uiFlag;
    [Authored] Button? _close;

    protected override void OnCreated()
    {
        base.OnCreated();
        _close.OrNull()?.Clicked.Add(() => SceneObject.SetActive(false));
    }

    protected override void OnStarted()
    {
        if (GameManager.UIManager is not { } ui) return;
        SceneObject.SetActive((ui.Flags & _uiFlag) == 0);
        ui.Flags |= _uiFlag;
    }
}

/// <summary>Its button says what the player does now.</summary>
public sealed class ChangeUIState : SceneBehaviour
{
    [Authored] UIState _uIState;

    protected override void OnCreated()
    {
        base.OnCreated();
        Get<Button>()?.Clicked.Add(() => UIManager.SetState(_uIState));
    }
}
