/*
 * Fills four labels from the town's weight, tier and engine, both on activation and on each
 * TownWeightUpdated event, so an open panel keeps up with the town.
 */
namespace WrackleGame;

/// <summary>In the heart's panel: what the town weighs, what a metre costs it, and when that will rise.</summary>
public sealed class WeightInformationPanel : UiElement, IBuildablePanelElement
{
    const string None = "-";

    [Authored] Label _weight = null!, _weightTierValue = null!, _nextTierThreshold = null!, _movementCost = null!;

    public BuildablePanelElementId Id => BuildablePanelElementId.WeightInformation;

    protected override void OnCreated() => GameEventDispatcher.AddListener(GameEventType.TownWeightUpdated, _ => Refresh());

    public bool Activate(Buildable buildable, bool finished)
    {
        // A refusal leaves the object as active or inactive as it was.
        if (!buildable.Properties.ReturnShowElement(this, finished)) return false;
        SceneObject.SetActive(true);
        Refresh();
        return true;
    }

    public void Deactivate() => SceneObject.SetActive(false);

    void Refresh()
    {
        var index = GameplaySettings.GetCurrentTownWeightTierIndex();
        _weight.Text = Community.PlayerCommunity!.ReturnWeightOverCapacityString();
        _weightTierValue.Text = $"{index}";
        // At tier 2 this looks up tier 3; when that lookup fails, the dash stands in for a
        // threshold.
        _nextTierThreshold.Text = GameplaySettings.TryGetWeightTierData(index + 1, out var next) ? $"{next.Threshold:F0}" : None;
        // Without an engine there is no cost to show; otherwise 2.50 reads 2.5 and 3.0 reads 3.
        _movementCost.Text = Community.PlayerCommunity.Engine.OrNull() is { } engine ? $"{engine.ReturnEelsPerUnit():0.#}" : None;
    }
}
