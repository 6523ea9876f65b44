namespace WrackleGame;

/// <summary>Shows how many drifters live in the town, and for how many there are beds.</summary>
public sealed class PopulationCounter : SceneBehaviour
{
    [Authored] public Label PopulationText = null!;
    [Authored] public Label HousesText = null!;

    protected override void OnStarted()
    {
        Community.PlayerCommunity?.HouseUpdateEvent.Add(UpdateCounter);
        Community.PlayerCommunity?.AgentsUpdatedEvent.Add(UpdateCounter);
        UpdateCounter();
    }

    void UpdateCounter()
    {
        PopulationText.Text = $"{Community.PlayerCommunity?.Agents.Count ?? 0}";
        HousesText.Text = $"{Community.PlayerCommunity?.ReturnMaximumAgentCapacity() ?? 0}";
    }
}
