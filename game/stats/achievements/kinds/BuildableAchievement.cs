namespace WrackleGame;

/// <summary>Have so many buildings of a kind.</summary>
public sealed class BuildableAchievement : AchievementBase
{
    [Authored] BuildableProperties _buildableProperties = null!;
    [Authored] int _requirement = 1;

    protected override void Initialize() => Listeners.Add<BuildableEvent>(GameEventType.BuildableBuilt, OnBuilt);

    void OnBuilt(BuildableEvent built)
    {
        if (built.BuildableProperties != _buildableProperties) return;
        UnlockIf(_requirement == 1 || Buildings.Count(building => building.Properties == _buildableProperties) >= _requirement);
    }
}
