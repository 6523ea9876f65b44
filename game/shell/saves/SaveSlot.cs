namespace WrackleGame;

/// <summary>One save in a list: what it holds, and why it can't be loaded if it can't.</summary>
public class SaveSlot : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Label _date = null!;
    [Authored] Label _version = null!;
    [Authored] Label _drifterCount = null!;
    [Authored] Label _dayCount = null!;
    [Authored] SceneObject _autoSaveIndicator = null!;
    [Authored] SceneObject _incompatibleVersion = null!;
    [Authored] SceneObject _content = null!;
    [Authored] Label _problem = null!;

    public SaveInfo Save { get; private set; } = null!;

    public void Show(SaveInfo save)
    {
        Save = save;
        var problem = save.FindProblem();
        _name.Text = save.Name;
        _date.Text = save.TimeStamp.ToLocalText();
        _version.Text = save.GameVersion.ToString();
        _drifterCount.Text = save.DrifterCount.ToString();
        _dayCount.Text = save.DayAndHour;
        _autoSaveIndicator.SetActive(save.Type == SaveType.Autosave);
        _incompatibleVersion.SetActive(problem == SaveProblem.None && save.IsIncompatible);
        // Nobody knows what a damaged save holds.
        _content.SetActive(problem == SaveProblem.None);
        _problem.SceneObject.SetActive(problem != SaveProblem.None);
        _problem.Term = problem.Reason();
    }
}
