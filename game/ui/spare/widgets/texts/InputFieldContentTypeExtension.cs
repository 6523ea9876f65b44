/*
 * Cuts the field's text at the first character that isn't an ASCII digit: "12a3" becomes "12".
 */
namespace WrackleGame;

/// <summary>Lets a field hold digits only.</summary>
public sealed class InputFieldContentTypeExtension : UiElement
{
    protected override void OnCreated()
    {
        var field = Get<InputField>()!;
        field.ValueChanged.Add(text => field.Text = string.Concat(text.TakeWhile(char.IsAsciiDigit)));
    }
}
