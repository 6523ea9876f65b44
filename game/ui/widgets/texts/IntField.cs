/*
 * Leaves the writing to its formatter, which sets the label's text and, where a range holds the
 * number, its colour.
 */
namespace WrackleGame;

/// <summary>A label that shows a whole number.</summary>
public sealed class IntField : UiElement
{
    [Authored] Label _text = null!;
    [Authored] IntFormatter _format = new();

    public void SetInt(int value, bool activate = false)
    {
        _format.Format(_text, value);
        if (activate) SceneObject.SetActive(true);
    }

    /// <summary>
    /// Also activates the element, which SetInt does only on request.
    /// </summary>
    public void SetFloat(float value) => SetInt((int)Numbers.Round(value), activate: true);
}
