namespace WrackleGame;

/// <summary>Filters a list by what is typed. Shortcuts rest meanwhile.</summary>
public sealed class SearchBar : InputField
{
    [Authored] Button _clearButton = null!;

    UIState? _previousUIState;

    public void Clear() => Text = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        _clearButton.Clicked.Add(StartOver);
        ValueChanged.Add(text => _clearButton.SceneObject.SetActive(text.Length > 0));
        EditBegun.Add(TakeState);
        EditEnded.Add(_ => ReturnState());
        _clearButton.SceneObject.SetActive(Text.Length > 0);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
        ReturnState();
    }

    // Whoever clears it types the next word, which mustn't run into the shortcuts.
    void StartOver()
    {
        Clear();
        if (!WrackleInputManager.NeedsLetters) ActivateEditing();
    }

    void TakeState()
    {
        _previousUIState ??= UIManager.State;
        UIManager.SetState(UIState.Typing);
    }

    void ReturnState()
    {
        if (_previousUIState is { } previous) UIManager.EndState(UIState.Typing, previous);
        _previousUIState = null;
    }
}
