namespace WrackleGame;

/// <summary>
/// The plus or minus on the button of a number that can also be endless. Where the next step jumps, the button can show what it
/// leads to.
/// </summary>
public sealed class StepSign : UiElement
{
    [Authored] Sprite _sign = null!, _endless = null!;
    [Authored] Label _number = null!;

    int? _goal;

    protected override void OnCreated() => Refresh();

    /// <param name="goal">None for one up or down; below 0 is endless.</param>
    public void Show(int? goal)
    {
        _goal = goal;
        Refresh();
    }

    void Refresh()
    {
        Get<Image>()!.Sprite = _goal switch { null => _sign, < 0 => _endless, _ => null };
        _number.Text = _goal >= 0 ? $"{_goal}" : "";
    }
}
