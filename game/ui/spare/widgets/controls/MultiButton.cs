namespace WrackleGame;

/// <summary>Does something else for the right mouse button.</summary>
public sealed class MultiButton : CustomButton
{
    public Signal RightClicked { get; } = new();

    public override void OnPointerClick(PointerEvent e)
    {
        if (!e.IsSecondary) base.OnPointerClick(e);
        else if (IsUsable) RightClicked.Raise();
    }
}
