namespace WrackleGame;

/// <summary>
/// An amount in whole millilitres or grams, rounded up. It can be told in every frame, and writes only changes.
/// </summary>
public sealed class UnitField : UiElement
{
    public enum Units { Mililiter = 0, Gram = 1 }

    [Authored] Units _unit;

    int? _shown;

    public void Show(float amount)
    {
        var whole = Numbers.CeilToInt(amount);
        if (whole == _shown) return;
        _shown = whole;
        Get<Label>()!.Text = _unit == Units.Gram ? $"{whole} g" : $"{whole} ml";
    }
}
