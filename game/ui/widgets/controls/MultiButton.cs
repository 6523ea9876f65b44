namespace WrackleGame;

/// <summary>Does something else for the right mouse button.</summary>
public sealed class MultiButton : CustomButton
{
    public Signal RightClicked { get; } = new();

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (e.Button == MouseButton.Right && IsUsable) RightClicked.Raise();
    }
}
