namespace WrackleGame;

/// <summary>
/// The plus or minus on the button of a number that can also be endless. It bears no number: beside the one that counts, that
/// would look like two more.
/// </summary>
public sealed class StepSign : UiElement
{
    [Authored] Sprite _sign = null!, _endless = null!;

    protected override void OnCreated() => Show(isEndless: false);

    /// <param name="isEndless">The next step leads there.</param>
    public void Show(bool isEndless) => Get<Image>()!.Sprite = isEndless ? _endless : _sign;
}
