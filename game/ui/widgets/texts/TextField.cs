namespace WrackleGame;

/// <summary>A text whose colour says whether it is good news.</summary>
public sealed class TextField : UiElement
{
    public enum States { Neutral = 0, Positive = 1, Negative = 2 }

    public struct StateColor
    {
        [Authored] public States State;
        [Authored] public Color Color;
    }

    [Authored] Label _text = null!;
    [Authored] StateColor[] _stateColors = [];
    [Authored] Color _defaultColor = Color.White;

    public void SetText(string text, bool activate = false)
    {
        _text.Text = text;
        if (activate) SceneObject.SetActive(true);
    }

    public void SetText(string text, States state, bool activate = false)
    {
        SetText(text, activate);
        var index = Array.FindIndex(_stateColors, entry => entry.State == state);
        if (index < 0) Log.Warning($"No color defined for State '{state}'", this);
        _text.Color = index < 0 ? _defaultColor : _stateColors[index].Color;
    }
}
