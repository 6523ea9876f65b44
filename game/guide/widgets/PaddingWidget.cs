namespace WrackleGame;

/// <summary>An empty square, so that it makes room in a row as well as in a column.</summary>
public sealed class PaddingWidget : ParameterWidget<PaddingWidget.Parameters>
{
    public sealed record Parameters(float Padding) : BaseParameters;

    [Authored] LayoutElement _layoutElement = null!;

    protected override void Show(Parameters parameters) =>
        _layoutElement.MinWidth = _layoutElement.PreferredWidth = _layoutElement.MinHeight = _layoutElement.PreferredHeight =
            parameters.Padding;

    protected override Parameters Read(Dictionary<string, object?> json) =>
        new(json.Require<long>("padding", "Pading Widget must have padding."));
}
