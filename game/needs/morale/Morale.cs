using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>How a drifter feels. The band that its score lies in speeds up or slows down its work and its learning.</summary>
public sealed class Morale : SceneBehaviour
{
    [Authored] MoraleProperties _properties = null!;

    Agent _agent = null!;

    public MoraleProperties Properties => _properties;
    public int CurrentMorale { get; private set; }
    public MoraleCategory? CurrentMoraleCategory { get; private set; }

    public Signal UpdatedEvent { get; } = new();
    public Signal CategoryUpdatedEvent { get; } = new();

    /// <summary>Who has come far asks more of life.</summary>
    public int MoraleNeed => Math.Min(_agent.Attributes.Level, _properties.MoraleNeedCap);

    public float ExperienceMultiplier => CurrentMoraleCategory?.ExperienceMultiplier ?? 1;
    public float SpeedMultiplier => CurrentMoraleCategory?.SpeedMultiplier ?? 1;

    public void Initialize(Agent agent)
    {
        _agent = agent;
        UpdateCategory();
    }

    public void SetMorale(int morale)
    {
        if (morale == CurrentMorale) return;
        CurrentMorale = morale;
        UpdateCategory();
        UpdatedEvent.Raise();
        GameEventDispatcher.Dispatch(GameEventType.AgentMoraleUpdate);
    }

    public bool TryReturnCurrentCategory([NotNullWhen(true)] out MoraleCategory? category) =>
        TryReturnCurrentCategory(out category, out _);

    public bool TryReturnCurrentCategory([NotNullWhen(true)] out MoraleCategory? category, out int index) =>
        _properties.TryReturnCategory(CurrentMorale, MoraleNeed, _agent.Attributes.MaximumDrifterLevel, out category, out index);

    void UpdateCategory()
    {
        TryReturnCurrentCategory(out var category);
        if (category == CurrentMoraleCategory) return;
        CurrentMoraleCategory = category;
        CategoryUpdatedEvent.Raise();
    }
}
