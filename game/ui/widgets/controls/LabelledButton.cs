/*
 * A button that lets other code reach its authored label.
 */
namespace WrackleGame;

public sealed class LabelledButton : CustomButton
{
    [Authored("label")] Label _label = null!;

    public Label Label => _label;
}
