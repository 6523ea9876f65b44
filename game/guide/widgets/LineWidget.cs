/*
 * Draws a separating line whose thickness comes from the page file.
 */
namespace WrackleGame;

public sealed class LineWidget : ParameterWidget<LineWidget.Parameters>
{
    public sealed record Parameters(float Height) : BaseParameters;

    [Authored] RectTransform _lineTransform = null!;

    /// <summary>
    /// Replaces only Y of the size; X stays as the template has it.
    /// </summary>
    protected override void Show(Parameters parameters) =>
        _lineTransform.SizeDelta = _lineTransform.SizeDelta with { Y = parameters.Height };

    protected override Parameters Read(Dictionary<string, object?> json) =>
        new(json.Require<long>("height", "Line Widget must have a height."));
}
