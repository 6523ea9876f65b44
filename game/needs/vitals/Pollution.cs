namespace WrackleGame;

/// <summary>The dirt that a drifter has taken in from foul water and what floats in it.</summary>
public sealed class Pollution(Vitals vitals) : Vital(vitals)
{
    public override VitalType VitalType => VitalType.Pollution;

    public float Level { get; private set; }
    public float LevelNormalized => Level / Properties.PollutionMaximum;

    public Disease? CurrentDisease { get; private set; }

    /// <summary>With none when the drifter is well again.</summary>
    public Signal<Disease?> OnCurrentDiseaseUpdatedEvent { get; } = new();

    public void Increase(float amount)
    {
        amount = Agent.Quirks.OnIncreaseVital(VitalType, amount);
        if (amount > 0) Set(Level + amount);
    }

    public void Decrease(float amount)
    {
        if (amount > 0) Set(Level - amount);
    }

    /// <summary>At the maximum it breaks out as a disease, and falls back.</summary>
    public void Set(float amount)
    {
        amount = Math.Clamp(amount, 0, Properties.PollutionMaximum);
        if (amount == Level) return;
        Level = amount < Properties.PollutionMaximum ? amount : Properties.PollutionReturn;
        if (amount >= Properties.PollutionMaximum) AssignDisease();
        AgentEvent.Dispatch(GameEventType.PollutionUpdated, Agent);
        Updated.Raise();
        GameManager.AgentManager?.SendVitalsEvent();
    }

    public override void OnKillAgent()
    {
        base.OnKillAgent();
        CurrentDisease = null;
    }

    void AssignDisease()
    {
        if (CurrentDisease is not null || !Properties.Diseases.TryGetRandom(out var disease)) return;
        CurrentDisease = disease.Copy();
        OnCurrentDiseaseUpdatedEvent.Raise(CurrentDisease);
        GameManager.AgentManager?.RegisterDiseasedAgent(Agent);
    }
}
