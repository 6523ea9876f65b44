namespace WrackleGame;

/// <summary>A cell that holds a priority, told by a sign of its own shape and colour.</summary>
public abstract class AssignmentPriorityBoxBase : DrifterCell
{
    [Authored] Image _imageToChange = null!;

    /// <summary>From None to Highest.</summary>
    [Authored] Sprite[] _prioritySprites = [];

    [Authored] Ink[] _priorityInks = [];

    public AssignmentPriority Priority { get; private set; }

    public override bool CanStep(bool increase) =>
        Interactable && Priority != (increase ? AssignmentPriority.Highest : AssignmentPriority.None);

    public override bool TryStep(bool increase)
    {
        if (!CanStep(increase)) return false;
        ShowPriority(Priority + (increase ? 1 : -1));
        Apply();
        return true;
    }

    /// <summary>Only shows: writing a priority back, even an unchanged one, makes a drifter reconsider its job.</summary>
    protected void ShowPriority(AssignmentPriority priority)
    {
        Priority = priority;
        (_imageToChange.Sprite, _imageToChange.Ink) = (_prioritySprites[(int)priority], _priorityInks[(int)priority]);
    }

    /// <summary>The player has changed the priority.</summary>
    protected abstract void Apply();
}
