namespace WrackleGame;

/// <summary>A building of that kind stands without a cable to the town heart.</summary>
public sealed class DialogueConditionUncabled : IDialogueCondition
{
    [Authored] BuildableProperties _buildable = null!;

    public bool IsMet() => Community.PlayerCommunity?.Buildables.Exists(building => building.Properties == _buildable
        && building.ReturnExtendable<EnergyGridBuildableComponent>().OrNull()?.EnergyGrid is { IsTownheartGrid: false }) == true;
}
