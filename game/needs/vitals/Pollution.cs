using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The dirt that a drifter has taken in from foul water and what floats in it, and the disease that comes of it.
/// </summary>
public sealed class Pollution(Vitals vitals) : Vital(vitals)
{
    /// <summary>Seconds for which a drifter whom a clinic has turned away goes about its work.</summary>
    const float TimeBetweenVisits = 5;

    float _nextVisitTime;

    public override VitalType VitalType => VitalType.Pollution;

    public float Level { get; private set; }
    public float LevelNormalized => Level / Properties.PollutionMaximum;

    public Disease? CurrentDisease { get; private set; }
    public bool CurrentDiseaseDiagnosed { get; set; }

    /// <summary>The pod that is kept for the drifter; the pod sets and clears it.</summary>
    public MedPod? CurrentDiseaseMedPod { get; set; }

    /// <summary>With none when the drifter is well again.</summary>
    public Signal<Disease?> OnCurrentDiseaseUpdatedEvent { get; } = new();

    static ProjectProperties? ClinicVisit => ProjectSettings.Instance.VisitClinic;

    /// <summary>Somebody could be cured, if the stores had what that takes.</summary>
    public static bool IsMedicineMissing(Community town)
    {
        foreach (var drifter in town.Agents)
            if (drifter.Vitals.Pollution is { CurrentDisease.Medication: { } cure } sick && !sick.HasProject()
                && town.Inventory.ReturnCount(cure) == 0) return true;
        return false;
    }

    public override void LateUpdate()
    {
        if (IsSwimming() && WorldManager.TryReturnCurrentRegion(out var region))
            Increase(Properties.ReturnSwimmingPollutionPerSecond(region.PollutionLevel) * TimeManager.GetDeltaTime());
        if (Project is not { Assignments.Count: 0 } visit || visit.Properties != ClinicVisit) return;
        if (CurrentDisease is null || !VisitClinic.TryReturnAvailableClinic(out _)) visit.Stop(ProjectFlags.Cancelled);
    }

    public override void OnDayStarted() => CurrentDisease?.OnDayStarted(Agent);

    public override void Reset() => Set(0);

    public override void ConsumeItem(Item item)
    {
        if (CurrentDisease is { } disease && disease.Medication == item.Properties)
        {
            disease.FinishDisease(Agent);
            AgentItemPropertiesEvent.Dispatch(GameEventType.AgentMedicated, Agent, item.Properties);
        }
        else Increase(item.Properties.ConsumptionPollution);
    }

    public override void OnKillAgent()
    {
        base.OnKillAgent();
        CurrentDisease?.OnFinishEvent.Remove(OnDiseaseFinish);
        CurrentDisease = null;
        GameManager.AgentManager?.UnregisterDiseasedAgent(Agent);
    }

    // Who steers a boat stays dry, though the boat is on the water.
    public bool IsSwimming() => Agent.CurrentActivity is Activity.Moving or Activity.MovingWithItem
        && Agent.Navigator.Terrain == Navigator.TerrainType.WaterSurface;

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
        AnnounceChange();
    }

    /// <summary>That one, or one drawn by lot. A drifter has one at a time.</summary>
    public void AssignDisease(Disease? definition = null)
    {
        if (CurrentDisease is not null) return;
        definition ??= Properties.Diseases.GetRandom()!;
        CurrentDisease = definition.CreateInstance();
        CurrentDisease.StartDisease(Agent);
        Watch(CurrentDisease);
    }

    public void RestoreDisease(DiseasePersistentData data)
    {
        if (!PersistenceManager.TryReturnPropertiesReference<Disease>(data.DiseaseProperties, out var definition)) return;
        CurrentDisease = definition.CreateInstance();
        CurrentDisease.RestoreDisease(Agent, data);
        Watch(CurrentDisease);
    }

    /// <summary>For a drifter who gets no pod: a visit to an open clinic, with the medicine set aside for it.</summary>
    public void TryBookClinicVisit()
    {
        if (HasProject() || Clock.Now < _nextVisitTime || !Agent.IsInPlayerCommunity()) return;
        if (ClinicVisit is not { } visit || CurrentDisease?.Medication is not { } medication) return;
        if (VisitClinic.TryReturnAvailableClinic(out _)
            && Agent.Community!.Inventory.TryReserveItem(medication, out var medicine))
            InstantiateProject(visit, Agent.SceneObject, [medicine]);
    }

    /// <summary>The first clinic that has a doctor in it, and the cure for the current disease on its own shelves.</summary>
    public bool TryReturnAttendedClinicWithMedication([NotNullWhen(true)] out Clinic? clinic,
        [NotNullWhen(true)] out Item? medication)
    {
        if (CurrentDisease?.Medication is { } cure)
            foreach (var building in Agent.Community?.Buildables ?? [])
                if (building.TryReturnBuildableExtendable(out clinic) && clinic.Doctor.Exists()
                    && (medication = building.Inventory.ReturnItem(cure)) is not null) return true;
        (clinic, medication) = (null, null);
        return false;
    }

    protected override void OnProjectFinished(Project project, bool success)
    {
        base.OnProjectFinished(project, success);
        _nextVisitTime = Clock.Now + TimeBetweenVisits;
    }

    void Watch(Disease disease)
    {
        disease.OnFinishEvent.Add(OnDiseaseFinish);
        OnCurrentDiseaseUpdatedEvent.Raise(disease);
        GameManager.AgentManager?.RegisterDiseasedAgent(Agent);
    }

    void OnDiseaseFinish(Disease disease)
    {
        disease.OnFinishEvent.Remove(OnDiseaseFinish);
        (CurrentDisease, CurrentDiseaseDiagnosed) = (null, false);
        OnCurrentDiseaseUpdatedEvent.Raise(null);
        GameManager.AgentManager?.UnregisterDiseasedAgent(Agent);
    }
}
