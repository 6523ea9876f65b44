namespace WrackleGame;

/// <summary>Lists how laden a town can be, from light to heavy.</summary>
public sealed class TownWeightTiersWidget : BaseWidget
{
    [Authored] Engine _engine = null!;
    [Authored] Label _text = null!;

    public override void Initialize(BaseParameters parameters) =>
        _text.Text = string.Join('\n', _engine.WeightTiers.Select(tier => $"\t- {tier.Name}"));

    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) => new();
}
