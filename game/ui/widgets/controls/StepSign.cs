namespace WrackleGame;

/// <summary>
/// The plus or minus on the button of a number that can also be endless. Where the next step jumps, the button can show what it
/// leads to.
/// </summary>
public sealed class StepSign : UiElement
{
    [Authored] Sprite _sign = null!, _endless = null!;
    [Authored] Label _number = null!;

    protected override void OnCreated() => Show(null);

    /// <param name="goal">None for one up or down; below 0 is endless.</param>
    public void Show(int? goal)
    {
        Get<Image>()!.Sprite = goal switch { null => _sign, < 0 => _endless, _ => null };
        _number.Text = goal >= 0 ? $"{goal}" : "";
    }
}
