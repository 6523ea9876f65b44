namespace WrackleGame;

/// <summary>Lists how laden a town can be, from light to heavy.</summary>
public sealed class TownWeightTiersWidget : ParameterWidget<TextWidget.Parameters>
{
    [Authored] Engine _engine = null!;
    [Authored] Label _text = null!;

    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) =>
        new TextWidget.Parameters(string.Join('\n', _engine.WeightTiers.Select(tier => $"\t- {tier.Name}")));

    protected override void Show(TextWidget.Parameters parameters) => _text.Text = parameters.Text;
}
