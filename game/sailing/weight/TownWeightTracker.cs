namespace WrackleGame;

/// <summary>The bar of the town's weight against what its engines can pull, over a dim band for each tier.</summary>
public sealed class TownWeightTracker : SceneBehaviour
{
    [Authored] FillField _weightBar = null!;
    [Authored] Label _weightOverCapacityText = null!;
    [Authored] Label _weightTierIndexLabel = null!;
    [Authored] FillField _weightTierThresholdPrefab = null!;
    [Authored] float _weightTierThresholdAlpha = 0.5f;

    bool _initialized;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.TownWeightUpdated, UpdateTownWeight);
        UpdateTownWeight(null);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.TownWeightUpdated, UpdateTownWeight);

    // The tier can't change without the weight or the capacity.
    void UpdateTownWeight(GameEvent? gameEvent)
    {
        if (Community.PlayerCommunity is not { } town) return;
        InitializeThresholds();
        _weightOverCapacityText.Text = town.ReturnWeightOverCapacityString();
        _weightTierIndexLabel.Text = $"{GameplaySettings.GetCurrentTownWeightTierIndex()}";
        _weightBar.Value = Engine.TownUsedTugCapacityPercentage;
        if (Engine.WeightTier is { } tier) _weightBar.Color = tier.Color;
    }

    // The heaviest first, so that each lighter band covers the start of the one before.
    void InitializeThresholds()
    {
        if (_initialized || Engine.ReturnWeightTiers() is not [_, ..] tiers) return;
        _initialized = true;
        var dim = _weightTierThresholdAlpha;
        foreach (var tier in tiers.OrderByDescending(tier => tier.Limits.Minimum))
        {
            var band = _weightTierThresholdPrefab.Instantiate(_weightTierThresholdPrefab.Transform.Parent);
            (band.Color, band.Value) = (new(tier.Color.R * dim, tier.Color.G * dim, tier.Color.B * dim, 1), tier.Limits.Maximum);
            band.SceneObject.SetActive(true);
        }
    }
}

/// <summary>Says the town's weight and capacity above its own text.</summary>
public sealed class WeigthTooltip : Tooltip
{
    protected override string ParsedText() =>
        $"<b>{Community.PlayerCommunity?.ReturnWeightOverCapacityString()}</b>\n{base.ParsedText()}";
}
