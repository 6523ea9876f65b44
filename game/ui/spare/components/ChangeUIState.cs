namespace WrackleGame;

/// <summary>Its button says what the player does now.</summary>
public sealed class ChangeUIState : SceneBehaviour
{
    [Authored] UIState _uIState;
    [Authored] Button? _resetButton;

    protected override void OnCreated()
    {
        base.OnCreated();
        Get<Button>()?.Clicked.Add(ChangeState);
        _resetButton.OrNull()?.Clicked.Add(ResetState);
    }

    public void ChangeState() => UIManager.SetState(_uIState);

    public void ResetState() => UIManager.SetState(UIState.Normal);
}
