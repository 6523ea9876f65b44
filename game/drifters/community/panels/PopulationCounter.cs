namespace WrackleGame;

/// <summary>Shows how many drifters live in the town, and for how many there are beds.</summary>
public sealed class PopulationCounter : SceneBehaviour
{
    [Authored] public Label PopulationText = null!;
    [Authored] public Label HousesText = null!;

    Community? _town;

    protected override void OnStarted()
    {
        _town = Community.PlayerCommunity;
        _town?.HouseUpdateEvent.Add(UpdateCounter);
        _town?.AgentsUpdatedEvent.Add(UpdateCounter);
        UpdateCounter();
    }

    protected override void OnDestroyed()
    {
        _town?.HouseUpdateEvent.Remove(UpdateCounter);
        _town?.AgentsUpdatedEvent.Remove(UpdateCounter);
    }

    void UpdateCounter()
    {
        PopulationText.Text = $"{_town?.Agents.Count ?? 0}";
        HousesText.Text = $"{_town?.ReturnMaximumAgentCapacity() ?? 0}";
    }
}
