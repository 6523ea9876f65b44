namespace WrackleGame;

/// <summary>A button that sends somebody to look into a landmark, and how far that has come.</summary>
public sealed class LandmarkActionInvestigateUI : UiElement
{
    [Authored] Label _title = null!, _progress = null!;
    [Authored] Button _button = null!;

    LandmarkActionInvestigate? _action;

    protected override void OnCreated() => _button.Clicked.Add(() => _action?.Activate());

    protected override void OnFrame()
    {
        if (_action is not null) _progress.Text = $"{_action.Progress} %";
    }

    public void Initialize(LandmarkActionInvestigate action)
    {
        (_action, _title.Term) = (action, action.Title);
        if (!action.HasProject) _progress.Text = "0 %";
    }
}
