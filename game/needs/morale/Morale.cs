using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// How a drifter feels. Its mood is the sum of its effects; its morale follows the mood, and the band that the morale lies in
/// speeds up or slows down its work and its learning.
/// </summary>
public sealed class Morale : SceneBehaviour
{
    [Serializable]
    public sealed class PersistentData(Morale morale)
    {
        public MoraleEffect.BasePersistentData[] MoraleEffects =
            [.. morale.MoraleEffects.Select(effect => effect.ReturnPersistentData())];

        // The morale takes hours to reach the mood, so the effects alone don't tell where it stood.
        public float CurrentMoraleFloat = morale.CurrentMoraleFloat;

        public void Restore(Morale restored)
        {
            foreach (var record in MoraleEffects)
                if (restored.TryReturnMoraleEffectByIndex(record.PropertiesIndex, out var effect)) effect.Restore(record);
            restored.SetMorale(CurrentMoraleFloat);
        }
    }

    [Authored] MoraleProperties _properties = null!;

    Agent _agent = null!;
    MoraleEffect[] _effects = [];

    public MoraleProperties Properties => _properties;
    public IReadOnlyList<MoraleEffect> MoraleEffects => _effects;

    public int CurrentMood { get; private set; }
    public int CurrentMorale { get; private set; }
    public float CurrentMoraleFloat { get; private set; }
    public MoraleCategory? CurrentMoraleCategory { get; private set; }

    /// <summary>The morale, the mood or one of the effects has changed.</summary>
    public Signal UpdatedEvent { get; } = new();

    public Signal CategoryUpdatedEvent { get; } = new();

    /// <summary>Who has come far asks more of life.</summary>
    public int MoraleNeed => Math.Min(_agent.Attributes.Level, _properties.MoraleNeedCap);

    public float ExperienceMultiplier => CurrentMoraleCategory?.ExperienceMultiplier ?? 1;
    public float SpeedMultiplier => CurrentMoraleCategory?.SpeedMultiplier ?? 1;

    public void Initialize(Agent agent)
    {
        _agent = agent;
        agent.OnDeath.Add(ClearMoraleEffects);
        _effects = [.. _properties.MoralEffectProperties.Select(definition => definition.Copy())];
        foreach (var effect in _effects)
        {
            effect.Initialize(agent);
            effect.UpdatedEvent.Add(Announce);
        }
        InitializeMoodAndMorale();
        // After the effects, which must have heard of the joining when the mood is taken.
        if (!agent.IsInPlayerCommunity())
            GameEventDispatcher.AddListener(GameEventType.AgentAddedToPlayerCommunity, OnAgentAddedToPlayerCommunity);
    }

    protected override void OnFrame()
    {
        if (!_agent.Exists() || !_agent.IsAlive) return;
        var moodBefore = CurrentMood;
        CurrentMood = ReturnMoodScore();
        var hours = TimeManager.TryReturnCurrentDay(out var day) ? Clock.Delta / day.HourLength : 0;
        SetMorale(_properties.Follow(CurrentMoraleFloat, CurrentMood, hours));
        // Some effects change their size without a word.
        if (CurrentMood != moodBefore) UpdatedEvent.Raise();
        foreach (var effect in _effects) effect.Update();
    }

    protected override void OnDestroyed() => ClearMoraleEffects();

    public int ReturnMoodScore() => ReturnMoraleModifierSum() - (_properties.SubtractNeed ? MoraleNeed : 0);

    public int ReturnMoraleModifierSum()
    {
        var sum = 0;
        foreach (var effect in _effects)
            if (effect.IsActive()) sum += effect.ReturnModifier();
        return sum;
    }

    public bool HasNegativeModifier() => Array.Exists(_effects, effect => effect.IsActive() && effect.ReturnModifier() < 0);

    public bool TryReturnMoraleEffectByIndex(int propertiesIndex, [NotNullWhen(true)] out MoraleEffect? effect) =>
        (effect = Array.Find(_effects, candidate => candidate.PropertiesIndex == propertiesIndex)) is not null;

    public bool TryReturnCategory([NotNullWhen(true)] out MoraleCategory? category, int score) =>
        _properties.TryReturnCategory(score, MoraleNeed, _agent.Attributes.MaximumDrifterLevel, out category, out _);

    public bool TryReturnCurrentCategory([NotNullWhen(true)] out MoraleCategory? category) =>
        TryReturnCategory(out category, CurrentMorale);

    public bool TryReturnCurrentCategory([NotNullWhen(true)] out MoraleCategory? category, out int index) =>
        _properties.TryReturnCategory(CurrentMorale, MoraleNeed, _agent.Attributes.MaximumDrifterLevel, out category, out index);

    /// <summary>The morale jumps to the mood.</summary>
    public void InitializeMoodAndMorale()
    {
        CurrentMoraleFloat = CurrentMorale = CurrentMood = ReturnMoodScore();
        UpdateCategory();
    }

    public void SetMorale(float morale)
    {
        CurrentMoraleFloat = morale;
        if (Numbers.RoundToInt(morale) == CurrentMorale) return;
        CurrentMorale = Numbers.RoundToInt(morale);
        UpdateCategory();
        Announce();
    }

    void UpdateCategory()
    {
        var isFound = TryReturnCurrentCategory(out var category);
        if (category == CurrentMoraleCategory) return;
        if (!isFound) Log.Error($"Unable to set morale category for morale score {CurrentMorale}", this);
        CurrentMoraleCategory = category;
        CategoryUpdatedEvent.Raise();
    }

    void Announce()
    {
        UpdatedEvent.Raise();
        GameEventDispatcher.Dispatch(GameEventType.AgentMoraleUpdate);
    }

    void OnAgentAddedToPlayerCommunity(GameEvent? gameEvent)
    {
        if (gameEvent is not AgentEvent news || news.Agent != _agent) return;
        GameEventDispatcher.RemoveListener(GameEventType.AgentAddedToPlayerCommunity, OnAgentAddedToPlayerCommunity);
        InitializeMoodAndMorale();
        Announce();
    }

    void ClearMoraleEffects()
    {
        foreach (var effect in _effects) effect.Destroy();
    }
}
