namespace WrackleGame;

/// <summary>
/// A tab, a category, one of several tasks: it greys with what it stands for and keeps a mark once that is done.
/// </summary>
public class AnimatedToggle : MBToggle
{
    [Authored] Graphic? _completedMark;

    protected virtual bool CanFlip => Toggleable is { IsInteractable: true };

    public override void Initialize(IToggleable? toggleable)
    {
        base.Initialize(toggleable);
        // A row that is used again loses the mark of what it stood for before.
        if (_completedMark.Exists()) _completedMark.SceneObject.SetActive(false);
        UpdateParameters();
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        UpdateParameters();
    }

    public void UpdateParameters()
    {
        if (Toggleable is not { } toggleable) return;
        Interactable = CanFlip;
        if (toggleable.IsCompleted) SetCompleted();
    }

    public void SetCompleted() => _completedMark.OrNull()?.SceneObject.SetActive(true);
}
